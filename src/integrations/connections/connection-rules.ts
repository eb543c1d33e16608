import type { Workflow, WorkflowTemplate } from '~/automations/shared/workflow';
import { propertyTitle } from '~/properties/shared/property-names';
import type { CustomerIntegration, RemoteAccessAddress, RemoteAccessDevice } from '../remote-access';
import type { GuestReservationSource } from '../shared/reservation-source';
import type { Webhook } from '../shared/webhooks/webhook';

/** A connection of the account. */
export type ActiveIntegration =
  | { format: 'source'; integration: GuestReservationSource }
  | { format: 'lock'; integration: CustomerIntegration }
  | { format: 'notification'; integration: Webhook };

export const SYNC_ISSUE =
  'There was an issue syncing this integration. Please update your integration details.';

/** The vendor's name, for a feed with its property: most accounts have several feeds of one vendor. */
export function sourceName({ address, guest_reservation_source_type }: GuestReservationSource): string {
  return [guest_reservation_source_type.name, propertyTitle(address)].filter(Boolean).join(' · ');
}

/** Says what else ends with a source, for the question before disabling it. Empty without properties, as for a shop. */
export function endOfSource({ addresses }: GuestReservationSource): string {
  if (!addresses.length) return '';
  return 'Its coming reservations go, and the jobs booked for them are cancelled, unless another calendar has the same dates. Jobs for guests who have already arrived stay.';
}

/**
 * Whether the source needs new details, or waits for its first sync. The concierge's sources never wait: people run
 * them.
 */
export function showPendingOrIssueAlert(source: GuestReservationSource): boolean {
  return (
    source.state === 'paused' ||
    (source.guest_reservation_source_type.format !== 'concierge_integration' &&
      !source.last_sync_at &&
      source.guest_reservation_fetch_status === 'pending')
  );
}

/** The workflows with a vendor's name, and the vendor's templates that have no workflow yet. */
export function getIntegrationWorkflows(
  vendor: string,
  allWorkflows: readonly Workflow[],
  allTemplates: readonly WorkflowTemplate[],
): { workflows: Workflow[]; templates: WorkflowTemplate[] } {
  const isOfVendor = ({ name }: { name: string }) => name.toLowerCase().includes(vendor.toLowerCase());
  const workflows = allWorkflows.filter(isOfVendor);
  const templates = allTemplates.filter(
    (template) => isOfVendor(template) && !workflows.some(({ name }) => name === template.name),
  );
  return { workflows, templates };
}

/** The devices in use at a location: none without a linked property. */
export function getInUseDevices(location: RemoteAccessAddress | undefined): RemoteAccessDevice[] {
  return location?.address ? location.remote_access_devices.filter((device) => device.in_use) : [];
}

export function channelLook({ channel }: Webhook): { name: string; icon: string } {
  // Not translated: names.
  return {
    name: channel === 'webhook' ? 'Webhook' : 'Slack',
    icon: `assets/img/integration-images/${channel}.svg`,
  };
}
