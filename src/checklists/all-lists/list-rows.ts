import { titleCase } from '~/core/format/title-case';
import { translate } from '~/core/translation/translation-service';
import type { ToDoList } from '~/models/to-do-list';
import type { TableCell } from '~/ui-kit/layout/table/table-cell';
import { onlyWorkOf, readDefaultKey, withWork } from '../default-keys';
import { getRemoteInspectionStatus, inspectionChoices, isKnownInspection } from '../remote-inspection';

// Not translated: the table translates its labels.
export const COLUMNS = ['Name', 'Description', 'Default for', 'Remote Inspection', 'last-column'];

export interface ListRow {
  id: number;
  list: ToDoList;
  Name: TableCell;
  Description: TableCell;
  'Default for': TableCell;
  'Remote Inspection': TableCell & { truncate: string };
}

/** The names of properties by their ids, and of services by their keys. */
export interface Names {
  properties: ReadonlyMap<number, string>;
  services: ReadonlyMap<string, string>;
}

export function buildRow(list: ToDoList, names: Names): ListRow {
  return {
    id: list.id,
    list,
    Name: { value: list.title },
    Description: { value: list.description ?? '', truncate: 80 },
    'Default for': { value: getListDefaultSettings(list, names), truncate: 60 },
    'Remote Inspection': getRemoteInspectionCell(list.before_after_photos_state),
  };
}

/** The list's defaults as text, without unknown properties and services. */
function getListDefaultSettings(list: ToDoList, names: Names): string {
  const entries = (list.default_list_settings ?? []).map(({ key }) => {
    const { addressId, service } = readDefaultKey(key);
    const work = service ? names.services.get(service) : onlyWorkOf(list, key);
    if (service && !addressId) return work;
    const place = addressId ? names.properties.get(addressId) : translate('Account');
    return place && work !== undefined && withWork(place, work);
  });
  return titleCase(entries.filter(Boolean).join(', '));
}

const TIME_LABELS = { before_and_after: 'B&A', before: 'Before', after: 'After' };

function getRemoteInspectionCell(state: string | null): ListRow['Remote Inspection'] {
  const truncate = getRemoteInspectionStatus(state);
  if (!isKnownInspection(state)) return { value: truncate, truncate };
  const choices = inspectionChoices(state);
  if (!choices) return { value: translate('None'), truncate };
  const icon =
    choices.media === 'photos' ? 'assets/svg/camera-outline.svg' : 'assets/svg/videocam-outline.svg';
  return { value: translate(TIME_LABELS[choices.time]), icon, truncate };
}

export function searchRows(rows: readonly ListRow[], text: string): ListRow[] {
  const wanted = text.toLowerCase();
  return rows.filter((row) =>
    [row.Name, row.Description, row['Default for']].some(({ value }) =>
      String(value).toLowerCase().includes(wanted),
    ),
  );
}
