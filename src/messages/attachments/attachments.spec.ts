import { canShowPicture, isCsvUrl, isImageUrl, isPdfUrl } from '../shared/attachments/file-kinds';
import {
  downloadName,
  filenameFromUrl,
  normalizeFilename,
  pictureName,
} from '../shared/attachments/file-names';
import { readCsvTable } from './csv-table';

const HOST = 'https://files.example';
const UUID = '3f2b8c1e-9a4d-4e6f-8b7a-0c1d2e3f4a5b';

it.each([
  [`${HOST}/a/b.PNG?size=2`, 'picture', 'b.PNG'],
  [`${HOST}/message-thread-file/${UUID}`, 'picture', 'File'],
  [`${HOST}/message-thread-file/x/plan.dwg`, 'picture', 'plan.dwg'],
  [`${HOST}/message-thread-file/${UUID}.pdf`, 'pdf', 'PDF File'],
  [`${HOST}/invoices/${UUID}.pdf`, 'pdf', 'invoices'],
  [`${HOST}/Media/ME1/12345`, 'picture', 'Photo'],
  [`${HOST}/Media/ME${UUID.replaceAll('-', '')}`, 'picture', 'Photo'],
  [`${HOST}/message-thread-file/x/stock.csv#top`, 'csv', 'stock.csv'],
  [`${HOST}/My%20Report.xlsx`, 'file', 'My Report.xlsx'],
  [`${HOST}/100%.txt`, 'file', 'File'],
  ['/relative.png', 'file', 'File'],
])('%s is a %s named %s', (address, kind, name) => {
  const kinds = { picture: isImageUrl(address), pdf: isPdfUrl(address), csv: isCsvUrl(address), file: true };
  expect(Object.entries(kinds).find(([, fits]) => fits)?.[0]).toBe(kind);
  expect(filenameFromUrl(address)).toBe(name);
});

it('loads pictures from the web and from memory only', () => {
  const addresses = [
    `${HOST}/a.png`,
    'data:image/png;base64,AAAA',
    'file:///home/a.png',
    'javascript:/Media/ME',
  ];
  expect(addresses.map(canShowPicture)).toEqual([true, true, false, false]);
});

it.each([
  ['My Photo (1).JPG', /^My-Photo-1\.jpg$/],
  ['été.png', /^t\.png$/],
  ['   .pdf', /^\d{13}\.pdf$/],
  ['.env', /^\.env$/],
])('"%s" is uploaded as %s', (name, uploaded) => {
  expect(normalizeFilename(name)).toMatch(uploaded);
});

it.each([
  ['photo1', 'image/jpeg; charset=binary', 'photo1.jpg', 'photo1.jpg'],
  ['a%20b.pdf', 'text/html', 'a b.pdf', 'a b.pdf'],
  ['Media/ME7', 'application/octet-stream', 'ME7.jpg', 'ME7.jpg'],
  ['notes', '', 'notes', 'notes.jpg'],
  ['', 'image/svg+xml', 'download.svg', 'image.svg'],
])('"%s" of the type "%s" is saved as %s, and as a picture %s', (path, type, file, picture) => {
  expect([downloadName(`${HOST}/${path}`, type), pictureName(`${HOST}/${path}`, type)]).toEqual([
    file,
    picture,
  ]);
});

it('previews ten rows of a CSV file and counts them all', async () => {
  const lines = ['a, b ,c', '', 'plain,"with, comma","a ""quote"""', '  ', ...Array<string>(24).fill('1;2')];
  const table = await readCsvTable(lines.join('\r\n'));
  expect(table).toMatchObject({ headers: ['a', 'b', 'c'], totalRows: 25, rows: { length: 10 } });
  expect(table?.rows.slice(0, 2)).toEqual([['plain', 'with, comma', 'a "quote"'], ['1;2']]);
  expect(await readCsvTable('\n \n')).toBeNull();
});
