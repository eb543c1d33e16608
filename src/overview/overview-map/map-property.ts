/** A property as the map of the Overview shows it. */
export interface MapProperty {
  id: number;
  /** What the account calls it, else its street line. */
  name: string;
  /** The map has the names of the places where the properties are from here. */
  city: string;
  /** Without a position a property is not on the map. */
  latitude: number | null;
  longitude: number | null;
  /** Of its tag: "#" and six hex digits. */
  color: string | null;
}
