import { readCsv as readRows } from './read-csv';

const readCsv = (picked: Parameters<typeof readRows>[0]) => readRows(picked, ['Address', 'City']);

const file = (content: string | number[], filename = 'list.csv', format = 'text/csv') => {
  const bytes = typeof content === 'string' ? new TextEncoder().encode(content) : content;
  return { filename, format, base64String: btoa(String.fromCharCode(...bytes)) };
};

it.each([
  ['quotes', 'a,b\r\n"1 Main St, Rear","the ""blue"" one"\r\n', [[2, '1 Main St, Rear', 'the "blue" one']]],
  [
    'all line ends, blanks and empty lines',
    'a,b\r\n\n Calle Ñandú ,é\n , \nx,',
    [
      [3, 'Calle Ñandú', 'é'],
      [5, 'x', ''],
    ],
  ],
  [
    'a file without a header',
    '1 Main St,Austin\n2 Main St,Austin',
    [
      [1, '1 Main St', 'Austin'],
      [2, '2 Main St', 'Austin'],
    ],
  ],
  ['a header with numbers', 'Address 1,city\n1 Main St,Austin', [[2, '1 Main St', 'Austin']]],
  ['semicolons and the mark of UTF-8', '\ufeffa;b\n1,5;2', [[2, '1,5', '2']]],
])('reads %s', async (_, text, rows) => {
  expect((await readCsv(file(text))).map(({ number, cells }) => [number, ...cells])).toEqual(rows);
});

it("reads accents of the older encoding, from a file with a spreadsheet program's type", async () => {
  const latin = [...'a\nCaf'].map((character) => character.charCodeAt(0)).concat(0xe9);
  const [row] = await readCsv(file(latin, 'list.CSV', 'application/vnd.ms-excel'));
  expect(row?.cells).toEqual(['Café']);
});

it.each([
  ['', 'list.csv', 'no rows'],
  ['a,b\r\n', 'list.csv', 'no rows'],
  ['PK', 'list.xlsx', 'Please import a CSV file.'],
])('refuses %j in "%s"', async (text, name, message) => {
  await expect(readCsv(file(text, name, name.endsWith('csv') ? 'text/csv' : ''))).rejects.toThrow(message);
});
