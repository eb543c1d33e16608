/** What the person has added in a message box while the text before it was being sent. */
export function typedOn(sent: string, text: string): string {
  return text.startsWith(sent) ? text.slice(sent.length).trimStart() : text;
}
