import { findItems } from './search-section';

it('finds entries by any part of their title or other words, and leaves out what is empty', () => {
  const sections = [
    { title: 'Pros', icon: '', items: [{ title: 'Chloé M.', link: '' }] },
    {
      title: 'Pages',
      icon: '',
      items: [
        { title: 'Checklists', link: '', searchTerms: ['to-do'] },
        { title: 'Default Checklists', link: '' },
      ],
    },
  ];
  const find = (text: string) =>
    findItems(sections, text).map(
      ({ title, items }) => `${title}: ${items.map((item) => item.title).join()}`,
    );
  expect(find('CHLOE')).toEqual(['Pros: Chloé M.']);
  expect(find(' to-do ')).toEqual(['Pages: Checklists']);
  expect(find('ch')).toEqual(['Pros: Chloé M.', 'Pages: Checklists,Default Checklists']);
  expect(find('nothing')).toEqual([]);
  expect(find('')).toEqual([]);
});
