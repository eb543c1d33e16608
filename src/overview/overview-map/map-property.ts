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
  /** What stands out there now, in two or three words: "Cleaning 11a", "2 issues". */
  note?: string;
  /** How much it wants to be seen: red is urgent, amber waits, accent goes as planned, blue is a stay. */
  tone?: 'red' | 'amber' | 'accent' | 'blue';
}
