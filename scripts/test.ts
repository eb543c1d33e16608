/** Checks everything, side by side, and says at the end how many tests and checks passed. */
import { check, ESLINT, NG, PLAYWRIGHT, PRETTIER, sumUp, TSC } from './checks.ts';

async function application(): Promise<boolean> {
  const built = await check('build', 'scripts/build.ts');
  await check('unit tests', NG, 'test');
  return built;
}

async function rules(): Promise<void> {
  await check('types', TSC, '-p', 'tsconfig.node.json');
  await check('back-end tests', '--test', '{backend,scripts}/**/*.test.ts');
  await check('translations', 'scripts/translations.ts');
  await check('style', ...ESLINT, '.');
  await check('format', ...PRETTIER, '--check', '.');
}

const [built, hasBrowser] = await Promise.all([
  application(),
  check('browser', 'scripts/browser.ts'),
  rules(),
]);
// Browser tests run alone: beside other work, tests that wait for something would wait too long.
if (built && hasBrowser) await check('browser tests', PLAYWRIGHT, 'test');
sumUp();
