import { formatDateTime } from '~/core/format/parse-date-time-pipe';
import { serviceTitle } from '~/core/format/service-title-pipe';
import { translate } from '~/core/translation/translation-service';
import type { Address, AutomaticBookingSetting } from '~/models/address';
import type { TableCell, TableItem } from '~/ui-kit/layout/table/table-cell';
import type { Workflow } from '../shared/workflow';
import { workflowPath } from '../shared/workflow-path';

export const AUTOMATION_COLUMNS = ['Name', 'Properties', 'Trigger', 'Actions', 'Status', 'last-column'];

export interface AutomationRow {
  id: string;
  Name: TableCell | TableItem[];
  Properties: TableCell | TableItem[];
  Trigger: TableCell;
  Actions: TableCell | TableItem[];
  Status: TableCell;
  /** The page that the row opens. */
  path: string;
  addressIds: readonly number[];
}

type Property = Pick<Address, 'id' | 'address_name' | 'address1' | 'color'>;

/** Describes the version that runs, or the draft if none has been published. */
export function workflowRow(workflow: Workflow, properties: readonly Property[]): AutomationRow {
  const version = workflow.published_version ?? workflow.draft_version;
  const trigger = version?.workflow_version_trigger;
  const named = trigger?.input_values?.['address_ids'];
  const addressIds = Array.isArray(named) ? named.map(Number) : [];
  return {
    id: `workflow ${workflow.id}`,
    Name: { value: workflow.name },
    Properties: addressIds.length
      ? addressIds.flatMap((id) => properties.find((property) => property.id === id) ?? []).map(propertyCell)
      : [{ value: translate('All Properties'), icon: 'assets/img/globe-outline-black.svg' }],
    Trigger: trigger ? stepCell(trigger) : {},
    Actions: version?.workflow_version_actions.map(stepCell) ?? [],
    Status: statusCell(!workflow.paused_at),
    path: workflowPath(workflow),
    addressIds,
  };
}

/**
 * With `isNamed`, the name includes the property: on narrow windows, only the names stay in sight when the table is
 * scrolled.
 */
export function autoScheduleRow(
  setting: AutomaticBookingSetting,
  property: Property,
  isNamed = false,
): AutomationRow {
  const name = { value: translate('Auto-Schedule Workflow') };
  return {
    id: `auto-schedule ${property.id}`,
    Name: isNamed ? [name, propertyCell(property)] : name,
    Properties: propertyCell(property),
    Trigger: { value: translate('Reservation created'), icon: 'assets/img/calendar.svg' },
    Actions: { value: bookingSentence(setting), icon: 'assets/img/briefcase.svg', truncate: true },
    Status: statusCell(setting.automatic_booking_enabled),
    path: `automatic-booking-property/${property.id}`,
    addressIds: [property.id],
  };
}

function bookingSentence(setting: AutomaticBookingSetting): string {
  const { booking_start_time_no_earlier_than: start, booking_end_time_no_later_than: end } = setting;
  return translate(
    'Book {service} ({times} no more than {before} days before check in and {after} days after check out)',
    {
      service: serviceTitle(setting.required_team_service?.name ?? ''),
      times: start ? [start, end].map((time) => formatDateTime(time, 'h:mma')).join(' - ') : '',
      before: setting.book_when_days_left_to_check_in_date_is_within ?? '',
      after: setting.max_days_to_perform_job_after_checkout ?? 0,
    },
  );
}

function propertyCell({ id, address_name, address1, color }: Property): TableItem {
  return { value: address_name || address1, color, addressId: id };
}

function stepCell({ name, icon_url }: { name: string; icon_url: string }): TableItem {
  return { value: translate(name), icon: icon_url };
}

function statusCell(isEnabled: boolean): TableCell {
  return { value: isEnabled ? translate('Enabled') : translate('Disabled') };
}
