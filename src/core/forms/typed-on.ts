/** What was typed on in a message box while its text was on its way. All else has gone. */
export function typedOn(sent: string, text: string): string {
  return text.startsWith(sent) ? text.slice(sent.length).trimStart() : text;
}
