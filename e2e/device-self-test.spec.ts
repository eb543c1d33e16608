import { expect, test } from './support/test.ts';

test.use({ permissions: ['geolocation'], geolocation: { latitude: 52.5, longitude: 13.4, accuracy: 15 } });

test('each facility of the device answers or says why not', async ({ page }) => {
  await page.goto('/native-bridge-test');
  const press = (name: string) => page.getByRole('button', { name }).click();
  await expect(page.getByText('Platform: 3/3 checks passed\nPlatform: web\nIs Native: false')).toBeVisible();

  await press('Test Geolocation');
  await expect(page.getByText('Lat: 52.500000, Lon: 13.400000\nAccuracy: 15.00m')).toBeVisible();
  await press('Test Storage');
  await expect(page.getByText('4/4 checks passed')).toBeVisible();
  await press('Test Keyboard');
  await expect(page.getByText('Keyboard API only available on native platforms')).toBeVisible();
  await press('Test App Info');
  await expect(page.getByText(/^App Info error: /)).toBeVisible();

  const dialog = page.waitForEvent('filechooser');
  await press('Test File Picker');
  await (await dialog).setFiles({ name: 'keys.txt', mimeType: 'text/plain', buffer: Buffer.from('1234') });
  await expect(page.getByText('File selected: keys.txt (4 bytes)')).toBeVisible();

  await press('CLEAR RESULTS');
  await expect(page.getByText('checks passed')).toHaveCount(0);
});
