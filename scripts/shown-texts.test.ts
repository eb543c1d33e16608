import assert from 'node:assert/strict';
import { test } from 'node:test';
import { textsOfCode, textsOfTemplate } from './shown-texts.ts';

const CODE: [string, string[]][] = [
  [`show('Job saved'); const a = { label: 'Save', tone: 'Red' }`, ['Job saved', 'Save']],
  [`translate('{n} left', { n }); translate('or')`, ['{n} left', 'or']],
  [`if (message === 'No such job' || agent.includes('Mac OS')) show('Not found')`, ['Not found']],
  [`text.replace('The pro', 'Your pro'); reject(new Error('It broke down'))`, ['Your pro']],
  [`// Not translated: a font.\nconst font = 'Some Sans';\nconst next = 'Next step';`, ['Next step']],
];
const TEMPLATES: [string, string[]][] = [
  [`<p>Hello</p><vesk-button text="Save" type="submit" />`, ['Hello', 'Save']],
  [`<app-step-frame title="Add Pros" step="addPros" />`, ['Add Pros']],
  [`{{ (kind === 'in' ? 'arrives' : 'leaves') | translate }}`, ['arrives', 'leaves']],
  [`{{ '{n} of {kind}' | translate: { n: count('jobs'), kind } }}`, ['{n} of {kind}']],
];

for (const [code, texts] of CODE) test(code, () => assert.deepEqual(textsOfCode(code, 'a.ts'), texts));
for (const [template, texts] of TEMPLATES) {
  test(template, () => assert.deepEqual(textsOfTemplate(template, 'a.html'), texts));
}
