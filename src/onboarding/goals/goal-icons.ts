/** The icons, by the titles that the back end gives the goals. Other goals have none. */
const ICONS = new Map([
  ['Automate Scheduling', 'automate-turnovers'],
  ['Automate Restocking', 'automate-restocking'],
  ['Automate Maintenance Triage', 'smarter-maintenance'],
  ['Automate Bills', 'menu-bills-white'],
  ['Automate Upsells', 'enable-upsells'],
  ['Automate Job Quality Checks', 'improve-job-quality'],
  ['Automate Pro Messaging', 'chat-white'],
  ['Automate Regular Maintenance', 'smarter-maintenance'],
  ['Notify Pros of Change', 'menu-messages-white'],
]);

export function getGoalIcon(title: string): string | null {
  const icon = ICONS.get(title);
  return icon ? `assets/img/${icon}.svg` : null;
}
