/** The first letters or digits of the first and the last word of a name, in capitals: "North-West Team" gives NT. */
export function parseInitials(name: string | null | undefined): string {
  const firsts = Array.from(
    (name ?? '').matchAll(/([\p{L}\p{N}])[\p{L}\p{N}\p{M}]*/gu),
    ([, first]) => first,
  );
  return [firsts[0], firsts.length > 1 ? firsts.at(-1) : ''].join('').toUpperCase();
}
