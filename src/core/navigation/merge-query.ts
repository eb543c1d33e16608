export type QueryValues = Readonly<Record<string, string | number | boolean | null | undefined>>;

/** The query with these values: known names keep their place, new ones go to the end, and the rest stays as it was. */
export function mergeQuery(query: string, values: QueryValues): string {
  const left = new Map(Object.entries(values));
  const pieces = query.split('&').flatMap((piece) => {
    const name = nameOf(piece);
    if (!name) return [];
    if (!(name in values)) return [piece];
    const value = left.get(name);
    left.delete(name);
    return write(name, value);
  });
  return [...pieces, ...[...left].flatMap(([name, value]) => write(name, value))].join('&');
}

function write(name: string, value: QueryValues[string]): string[] {
  return value === null || value === undefined
    ? []
    : [`${encodeURIComponent(name)}=${encodeURIComponent(value)}`];
}

function nameOf(piece: string): string {
  const [name = ''] = piece.split('=');
  try {
    return decodeURIComponent(name);
  } catch {
    // The name has a stray "%".
    return name;
  }
}
