interface Named {
  first_name?: string | null;
  last_name?: string | null;
}

/** "Ann Lee", or the one name that somebody has. */
export function nameOf(person: Named | null | undefined): string {
  return `${person?.first_name ?? ''} ${person?.last_name ?? ''}`.trim();
}
