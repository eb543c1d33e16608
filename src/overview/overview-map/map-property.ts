/** A property as the map of the Overview shows it. */
export interface MapProperty {
  id: number;
  /** What the account calls the property, else its street line. */
  name: string;
  /** Groups on the map are named after the cities of their properties. */
  city: string;
  /** Without a position a property is not on the map. */
  latitude: number | null;
  longitude: number | null;
  /** The tag's colour: "#" and six hex digits. */
  color: string | null;
}
