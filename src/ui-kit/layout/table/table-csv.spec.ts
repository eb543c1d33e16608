import { tableCsv } from './table-csv';

it('writes what a spreadsheet reads back unchanged', async () => {
  const values = [
    'Élodie "Lola" Brûlé',
    'two\nlines',
    'a, b',
    0,
    1234.5,
    '+1 (555) 123-4567',
    '-12.5',
    null,
    false,
  ];
  const rows = values.map((value) => ({
    Select: { value: false },
    Name: { value },
    'last-column': {},
    ' ': {},
  }));
  const file = await tableCsv(rows, ['Select', 'Name', ' ', 'last-column']);
  expect([...new Uint8Array(await file.arrayBuffer())].slice(0, 3)).toEqual([0xef, 0xbb, 0xbf]);
  expect(await file.text()).toBe(
    [
      'Select,Name',
      ',"Élodie ""Lola"" Brûlé"',
      ',"two\nlines"',
      ',"a, b"',
      ',0',
      ',1234.5',
      ',+1 (555) 123-4567',
      ',-12.5',
      ',',
      ',',
    ].join('\r\n'),
  );
});

it.each(['=1+1', '@SUM(A1)', '+cmd|calc', '-2+3+cmd', '\t=1'])(
  'does not let %j run as a formula',
  async (value) => {
    const text = await (await tableCsv([{ Name: { value } }], ['Name'])).text();
    expect(text).toContain(`'${value}`);
  },
);

it('writes the plain text of a cell with markup', async () => {
  const file = await tableCsv([{ Name: { value: '<b>Casa &lt;Verde&gt;</b>', markup: true } }], ['Name']);
  expect(await file.text()).toBe('Name\r\nCasa <Verde>');
});
