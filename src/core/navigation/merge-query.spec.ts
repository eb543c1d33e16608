import { mergeQuery, type QueryValues } from './merge-query';

it.each<[string, QueryValues, string]>([
  ['', { propertyId: 5 }, 'propertyId=5'],
  ['tab=jobs', { propertyId: 5 }, 'tab=jobs&propertyId=5'],
  ['propertyId=4&tab=jobs', { propertyId: 5 }, 'propertyId=5&tab=jobs'],
  ['propertyId=4', { propertyId: null }, ''],
  ['off=100%&token=a%3D=&flag', { 'a&b': 'c d' }, 'off=100%&token=a%3D=&flag&a%26b=c%20d'],
])('"%s" with %o is "%s"', (query, values, merged) => {
  expect(mergeQuery(query, values)).toBe(merged);
});
