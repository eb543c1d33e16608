import { csvFile } from './csv-file';

it('leaves numbers as they are, but no formula that a spreadsheet would run', async () => {
  const cells = ['=1', '+1 (619) 555-0100', '-5;+7', 'a;=1', 'a;-b;@c', 'a;"=1', 'a\n=1\n- b', '- dust', 8];
  const text = await (await csvFile(['@name'], [cells])).text();
  expect(text).toBe(
    `'@name\r\n'=1,+1 (619) 555-0100,-5;+7,a;'=1,a;'-b;'@c,"a;""'=1","a\n'=1\n- b",'- dust,8`,
  );
});
