/** If several domains are equally similar, the first is suggested. */
const COMMON_EMAIL_DOMAINS = [
  'gmail.com',
  'yahoo.com',
  'hotmail.com',
  'outlook.com',
  'icloud.com',
  'aol.com',
  'live.com',
  'msn.com',
  'me.com',
  'mac.com',
  'ymail.com',
  'protonmail.com',
  'comcast.net',
  'verizon.net',
  'att.net',
  'sbcglobal.net',
  'cox.net',
  'bellsouth.net',
];
const LEAST_SIMILARITY = 0.7;

/** The address that was probably meant ("ann@gmial.com" gives "ann@gmail.com"), or an empty text. */
export function suggestEmailCorrection(address: string): string {
  const [, local, domain] = /^(.+)@(.{3,})$/.exec(address.trim().toLowerCase()) ?? [];
  if (!local || !domain || COMMON_EMAIL_DOMAINS.includes(domain)) return '';

  let suggestion = '';
  let best = 0;
  for (const known of COMMON_EMAIL_DOMAINS) {
    const similarity = 1 - editDistance(domain, known) / Math.max(domain.length, known.length);
    if (similarity >= LEAST_SIMILARITY && similarity > best) {
      best = similarity;
      suggestion = `${local}@${known}`;
    }
  }
  return suggestion;
}

/** How many letters must be inserted, deleted or replaced to turn one text into the other. */
function editDistance(from: string, to: string): number {
  let previous = Array.from({ length: to.length + 1 }, (_, index) => index);
  for (const [row, letter] of [...from].entries()) {
    const current = [row + 1];
    for (const [column, other] of [...to].entries()) {
      current.push(
        Math.min(
          (previous[column + 1] ?? 0) + 1,
          (current[column] ?? 0) + 1,
          (previous[column] ?? 0) + (letter === other ? 0 : 1),
        ),
      );
    }
    previous = current;
  }
  return previous[to.length] ?? 0;
}
