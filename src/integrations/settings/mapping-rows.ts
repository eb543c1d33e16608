import { translate } from '~/core/translation/translation-service';
import type { SelectItem } from '~/models/select-item';
import type { CustomField } from '../shared/custom-field';
import type { MappingVariable, OverridableField, ReservationSourceMapping } from '../source-mapping';

/** The choice that maps nothing. */
export const NONE = 'None';

export interface MappingRow {
  /** The mapping's id. */
  id: number;
  name: string;
  /** `NONE` if nothing is mapped. */
  sourceData: string;
  isCustom: boolean;
  customField?: CustomField;
}

const nameOf = (mapping: ReservationSourceMapping) => mapping.field.field_name || mapping.field_name || '';

/** The fields without a mapping, compared by name. */
export function getNotMappedFields(
  fields: readonly OverridableField[],
  mappings: readonly ReservationSourceMapping[],
): OverridableField[] {
  const mapped = new Set(mappings.map(nameOf));
  return fields.filter(({ field_name }) => !mapped.has(field_name));
}

/** A row for each name, the custom fields last. */
export function mappingRows(
  mappings: readonly ReservationSourceMapping[],
  customFields: readonly CustomField[],
): MappingRow[] {
  return mappings
    .filter((mapping, index) => mappings.findIndex((other) => nameOf(other) === nameOf(mapping)) === index)
    .map((mapping) => {
      const isCustom = (mapping.field.type || mapping.type) === 'UserCustomField';
      return {
        id: mapping.id,
        name: nameOf(mapping),
        sourceData: mapping.source_data || NONE,
        isCustom,
        customField: isCustom ? customFields.find(({ id }) => id === mapping.field.id) : undefined,
      };
    })
    .sort((a, b) => Number(a.isCustom) - Number(b.isCustom));
}

export function getParsedVariables(variables: readonly MappingVariable[]): SelectItem<string>[] {
  const options = variables.map(({ variable, value, example }) => {
    const name = variable.replace(/\{\{|\}\}/g, '').trim();
    return {
      value: value || variable,
      viewValue: example ? translate('{name} (e.g. {example})', { name, example }) : name,
      isName: true,
    };
  });
  return [{ value: NONE, viewValue: NONE }, ...options];
}

/** The field's text on the example card. */
export function sampleValue({ sourceData, isCustom }: Pick<MappingRow, 'sourceData' | 'isCustom'>): string {
  if (!isCustom) return sourceData === NONE ? translate('N/A') : sourceData;
  if (sourceData === NONE) return translate(NONE);
  const value = sourceData.replace('{{', '').replace('}}', '');
  if (!value) return translate('N/A');
  return /^none$|\{\{|\}\}/i.test(value) ? value : `{{${value}}}`;
}
