import type { CustomField } from '../shared/custom-field';
import type { MappedFieldType } from '../source-mapping';
import { getNotMappedFields, mappingRows } from './mapping-rows';

const field = (id: number, field_name: string, type: MappedFieldType) => ({ id, field_name, type });
const gate = field(1, 'Gate', 'UserCustomField');
const mappings = [
  { id: 10, field: gate, source_data: '{{gate}}' },
  { id: 11, field: field(1, 'Guest', 'OverridableVeskField'), source_data: null },
  { id: 12, field: field(2, 'Guest', 'UserCustomField'), source_data: '{{other}}' },
];

it('makes a row for each name, custom fields last, and tells fields with the same id apart by type', () => {
  expect(mappingRows(mappings, [gate as CustomField])).toEqual([
    { id: 11, name: 'Guest', sourceData: 'None', isCustom: false },
    { id: 10, name: 'Gate', sourceData: '{{gate}}', isCustom: true, customField: gate },
  ]);
});

it('finds fields without a mapping by name, not by id', () => {
  const pets = field(1, 'Pets', 'UserCustomField');
  expect(getNotMappedFields([field(9, 'Guest', 'UserCustomField'), pets], mappings)).toEqual([pets]);
});
