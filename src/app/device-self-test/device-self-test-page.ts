import { Component, inject, type OnInit, signal } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { UtilService } from '~/core/util/util-service';
import { ScrollWrapperComponent } from '~/shell/scroll-wrapper/scroll-wrapper-component';
import { TopNavComponent } from '~/shell/top-nav/top-nav-component';
import { DividerComponent } from '~/ui-kit/layout/divider/divider-component';
import { WrapperComponent } from '~/ui-kit/layout/wrapper/wrapper-component';
import { type DeviceTestName, DeviceTests } from './device-tests';

const RUN_ORDER: DeviceTestName[] = [
  'platform',
  'appInfo',
  'storage',
  'geolocation',
  'notifications',
  'keyboard',
  'splashScreen',
  'browser',
  'videoRecorder',
  'camera',
  'gallery',
  'cameraMultiple',
  'filePicker',
  'exif',
];

/** Tries what the application asks of the phone, one thing at a time or all in a row. For developers and testers. */
@Component({
  selector: 'app-device-self-test-page',
  imports: [DividerComponent, ScrollWrapperComponent, TopNavComponent, WrapperComponent],
  templateUrl: './device-self-test-page.html',
  styleUrl: './device-self-test-page.scss',
  providers: [DeviceTests],
})
export class DeviceSelfTestPage implements OnInit {
  private readonly tests = inject(DeviceTests);
  private readonly util = inject(UtilService);

  protected readonly buttons: { test: DeviceTestName; label: string }[] = [
    { test: 'platform', label: 'Test Platform' },
    { test: 'appInfo', label: 'Test App Info' },
    { test: 'camera', label: 'Test Camera' },
    { test: 'gallery', label: 'Test Gallery' },
    { test: 'geolocation', label: 'Test Geolocation' },
    { test: 'storage', label: 'Test Storage' },
    { test: 'keyboard', label: 'Test Keyboard' },
    { test: 'browser', label: 'Test Browser' },
    { test: 'filePicker', label: 'Test File Picker' },
    { test: 'notifications', label: 'Test Notifications' },
  ];
  protected readonly results = signal<Partial<Record<DeviceTestName, string>>>({});

  ngOnInit(): void {
    console.log('The device self-test page has loaded.');
    void this.run('platform');
  }

  protected async run(name: DeviceTestName): Promise<void> {
    const test = this.tests.all[name];
    if (test.phoneOnly && !Capacitor.isNativePlatform()) {
      this.note(name, test.phoneOnly);
      return;
    }
    try {
      const result = await test.run();
      if (result === null) return;
      this.note(name, result);
      if (test.successToast) this.util.showSuccess(test.successToast);
    } catch (error) {
      console.error(`${test.error}:`, error);
      const hint = name === 'exif' ? '\nNote: Select a photo with EXIF data (e.g., iPhone camera photo)' : '';
      this.note(name, `${test.error}: ${errorText(error)}${hint}`);
      if (test.errorToast) this.util.showError(test.errorToast);
    }
  }

  protected async runAllTests(): Promise<void> {
    this.util.showInfo('Running all automated tests...');
    for (const name of RUN_ORDER) await this.run(name);
    this.util.showSuccess('All automated tests completed!');
  }

  protected clearResults(): void {
    this.results.set({});
    this.tests.reset();
    this.util.showInfo('Results cleared');
  }

  /** Copies all results, also of tests without a button, for a bug report. */
  protected async copyResults(): Promise<void> {
    const report = {
      timestamp: new Date().toISOString(),
      results: Object.fromEntries(RUN_ORDER.map((name) => [name, this.results()[name] ?? ''])),
      metadata: this.tests.metadata,
      platform: Capacitor.getPlatform(),
      isNative: Capacitor.isNativePlatform(),
    };
    await this.util.copyToClipBoard(JSON.stringify(report, null, 2));
  }

  private note(name: DeviceTestName, result: string): void {
    this.results.update((results) => ({ ...results, [name]: result }));
  }
}

/**
 * The text of a failure. Some failures of the browser are not an `Error`: `String` would turn them into "[object …]".
 */
function errorText(error: unknown): string {
  const { message } = error as { message?: string };
  return error instanceof Error ? String(error) : (message ?? String(error));
}
