/** "iOS 15.6" or "Safari 15.6" when the browser is too old for parts of the application, else null. */
export function oldVersion(userAgent: string): string | null {
  const system = /OS (\d+)([_\d]*) like Mac OS X/.exec(userAgent);
  if (system) return isOld(system[1]) ? `iOS ${system[1]}${system[2]?.replaceAll('_', '.')}` : null;
  const safari = /Version\/((\d+)[.\d]*) Safari/.exec(userAgent);
  return safari && isOld(safari[2]) ? `Safari ${safari[1]}` : null;
}

function isOld(major?: string): boolean {
  return Number(major) < 16;
}
