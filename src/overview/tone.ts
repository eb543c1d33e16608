/** How much something wants to be seen: red is urgent, amber waits, accent goes as planned, blue is a stay. */
export type Tone = 'red' | 'amber' | 'accent' | 'blue';
