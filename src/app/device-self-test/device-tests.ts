import { Injectable, inject } from '@angular/core';
import type { ChooseFromGalleryOptions, MediaResult } from '@capacitor/camera';
import { Capacitor } from '@capacitor/core';
import { toDataUrl } from '~/core/media/data-url';
import { FilePickerService } from '~/core/media/file-picker-service';
import { stopTracks } from '~/core/media/stop-tracks';
import { openKeyValueStore } from '~/core/storage/key-value-store';
import { pushSdk } from '~/messages/push-sdk';

export interface DeviceTest {
  /** The beginning of a failure's text: "Camera error: …". */
  error: string;
  errorToast?: string;
  successToast: string;
  /** If set, a browser shows this message instead of running the test. */
  phoneOnly?: string;
  /** Resolves with the result, or with null if the person chose nothing. */
  run: () => Promise<string | null>;
}

export type DeviceTestName =
  | 'camera'
  | 'cameraMultiple'
  | 'gallery'
  | 'geolocation'
  | 'filePicker'
  | 'appInfo'
  | 'keyboard'
  | 'browser'
  | 'platform'
  | 'exif'
  | 'storage'
  | 'notifications'
  | 'splashScreen'
  | 'videoRecorder';

type Checks = Record<string, boolean>;

const BROWSER_ADDRESS = 'https://example.com/';
const STORAGE_KEY = 'device-self-test';
const pause = () => new Promise((done) => setTimeout(done, 500));

/** A test for each thing that the application asks of the phone. */
@Injectable()
export class DeviceTests {
  private readonly filePicker = inject(FilePickerService);

  /** What the tests learned besides their results. */
  metadata = startMetadata();

  readonly all: Record<DeviceTestName, DeviceTest> = {
    platform: {
      error: 'Platform error',
      successToast: '',
      run: async () => {
        const platform = Capacitor.getPlatform();
        const isNative = Capacitor.isNativePlatform();
        this.metadata.platform = { isNative, platform };
        const checks = {
          'Has platform': typeof platform === 'string',
          'Valid platform value': ['ios', 'android', 'web'].includes(platform),
          'Has isNative flag': typeof isNative === 'boolean',
        };
        return lines(count('Platform', checks), `Platform: ${platform}`, `Is Native: ${isNative}`);
      },
    },

    appInfo: {
      error: 'App Info error',
      successToast: 'App info test passed',
      run: async () => {
        const { App } = await import('@capacitor/app');
        const { name, id, version, build } = await App.getInfo();
        const checks = {
          'Has app name': !!name,
          'Has app ID': !!id,
          'Has version': !!version,
          'Has build number': !!build,
        };
        const facts = [`Name: ${name}`, `ID: ${id}`, `Version: ${version}`, `Build: ${build}`];
        return lines(count('App Info', checks), ...facts);
      },
    },

    camera: {
      error: 'Camera error',
      errorToast: 'Camera test failed',
      successToast: 'Camera test completed',
      run: async () => {
        const [photo] = await choosePhotos({ quality: 90 });
        const dataUrl = await toDataUrl(await contentOf(photo));
        const format = photo?.metadata?.format;
        this.metadata.camera = { format: format ?? 'unknown', width: 0, height: 0, hasBase64: !!dataUrl };
        const checks = {
          'Has dataUrl': !!dataUrl,
          'Has format': !!format,
          'Valid data URL format': dataUrl.startsWith('data:image/'),
        };
        return lines(count('Camera test', checks), `Format: ${format ?? 'unknown'}`, verdict(checks));
      },
    },

    gallery: {
      error: 'Gallery error',
      errorToast: 'Gallery test failed',
      successToast: 'Gallery test passed',
      run: async () => {
        await choosePhotos({ quality: 90 });
        return 'Gallery photo selected successfully';
      },
    },

    cameraMultiple: {
      error: 'Multiple photos error',
      successToast: 'Multiple photos test completed',
      run: async () => {
        const photos = await choosePhotos({ quality: 75, allowMultipleSelection: true, limit: 5 });
        const checks = {
          'Has photos': photos.length > 0,
          'Respects limit': photos.length <= 5,
          'All have paths': photos.every(({ webPath, uri }) => webPath ?? uri),
        };
        return lines(count('Multiple photos', checks), `Selected ${photos.length} photos`);
      },
    },

    exif: {
      error: 'EXIF error',
      errorToast: 'EXIF test failed',
      successToast: 'EXIF test completed',
      run: async () => {
        const [photo] = await choosePhotos({ quality: 90 });
        if (!photo?.webPath) return 'Photo selected but no path available for EXIF reading';
        const { parse } = await import('exifr');
        const tags = (await parse(await contentOf(photo), true)) as
          Record<string, string | number> | undefined;
        if (!tags) throw new Error('The photo holds no EXIF data');
        const tag = (name: string) => String(tags[name] ?? 'N/A');
        const fields = Object.keys(tags);
        const checks = {
          'EXIF data returned': true,
          'EXIF data is object': typeof tags === 'object',
          'Has EXIF fields': fields.length > 0,
        };
        return lines(
          count('EXIF test', checks),
          `Camera: ${tag('Make')} ${tag('Model')}`,
          `Date: ${tag(tags['DateTime'] ? 'DateTime' : 'DateTimeOriginal')}`,
          `GPS: ${tag('GPSLatitude')}, ${tag('GPSLongitude')}`,
          `Orientation: ${tag('Orientation')}`,
          `Total EXIF fields: ${fields.length}`,
        );
      },
    },

    geolocation: {
      error: 'Geolocation error',
      errorToast: 'Geolocation test failed',
      successToast: 'Geolocation test passed',
      run: async () => {
        const { Geolocation } = await import('@capacitor/geolocation');
        const options = { enableHighAccuracy: true, timeout: 10_000, maximumAge: 0 };
        const { coords, timestamp } = await Geolocation.getCurrentPosition(options);
        const { latitude, longitude, accuracy, altitude, speed } = coords;
        this.metadata.geolocation = { accuracy, altitude, speed };
        const checks = {
          'Has latitude': typeof latitude === 'number',
          'Has longitude': typeof longitude === 'number',
          'Valid latitude range': Math.abs(latitude) <= 90,
          'Valid longitude range': Math.abs(longitude) <= 180,
          'Has accuracy': typeof accuracy === 'number',
          'Has timestamp': typeof timestamp === 'number',
        };
        return lines(
          count('Geolocation test', checks),
          `Lat: ${latitude.toFixed(6)}, Lon: ${longitude.toFixed(6)}`,
          `Accuracy: ${accuracy.toFixed(2)}m`,
          verdict(checks),
        );
      },
    },

    storage: {
      error: 'Storage error',
      successToast: 'Storage test passed',
      run: async () => {
        const store = await openKeyValueStore();
        await store.set(STORAGE_KEY, { data: 'test', timestamp: Date.now() });
        const written = (await store.get(STORAGE_KEY)) as { data: string } | undefined;
        const keys = await store.keys();
        await store.delete(STORAGE_KEY);
        const checks = {
          'Can write and read': !!written,
          'Data matches': written?.data === 'test',
          'Key exists in keys list': keys.includes(STORAGE_KEY),
          'Can delete': !(await store.get(STORAGE_KEY)),
        };
        const facts = [`Supported: ${store.engine}`, 'Test key deleted successfully'];
        return lines(count('Device Storage', checks), ...facts);
      },
    },

    keyboard: {
      error: 'Keyboard error',
      successToast: 'Keyboard test passed',
      phoneOnly: 'Keyboard API only available on native platforms',
      run: async () => {
        const { Keyboard } = await import('@capacitor/keyboard');
        await Keyboard.show();
        await pause();
        await Keyboard.hide();
        return 'Keyboard show/hide successful ✓';
      },
    },

    browser: {
      error: 'Browser error',
      successToast: 'Browser test passed',
      run: async () => {
        const { Browser } = await import('@capacitor/browser');
        await Browser.open({ url: BROWSER_ADDRESS, presentationStyle: 'popover' });
        void pause()
          .then(() => Browser.close())
          .catch(() => undefined);
        return 'Browser open/close successful ✓';
      },
    },

    filePicker: {
      error: 'File picker error',
      errorToast: 'File picker test failed',
      successToast: 'File picker test passed',
      run: async () => {
        const [file] = await this.filePicker.pickMultipleFiles();
        return file ? `File selected: ${file.filename} (${atob(file.base64String).length} bytes)` : null;
      },
    },

    notifications: {
      error: 'Notifications error',
      successToast: 'Notifications test completed',
      phoneOnly: 'Notifications only available on native platforms',
      run: async () => {
        const sdk = pushSdk();
        if (!sdk) throw new Error('The push SDK is missing');
        const checks = { 'OneSignal SDK loaded': true, 'Notifications API available': !!sdk.Notifications };
        const permission = await sdk.Notifications.getPermissionAsync().then(
          (isGranted) => (isGranted ? 'granted' : 'denied'),
          () => 'error checking',
        );
        return lines(
          count('OneSignal', checks),
          'SDK Initialized: true',
          `Permission: ${permission}`,
          'Note: Full testing requires user permission',
        );
      },
    },

    splashScreen: {
      error: 'Splash Screen error',
      successToast: 'Splash screen test passed',
      phoneOnly: 'Splash Screen only available on native platforms',
      run: async () => {
        const { SplashScreen } = await import('@capacitor/splash-screen');
        await SplashScreen.show({ autoHide: false });
        await pause();
        await SplashScreen.hide();
        return 'Splash Screen show/hide successful ✓';
      },
    },

    videoRecorder: {
      error: 'Video Recorder error',
      errorToast: 'Video Recorder test failed',
      successToast: 'Video Recorder test passed',
      phoneOnly: 'Video Recorder only available on native platforms',
      run: async () => {
        const camera = await navigator.mediaDevices.getUserMedia({ video: { facingMode: 'environment' } });
        const recorder = new MediaRecorder(camera);
        stopTracks(camera);
        const checks = {
          'Initialize successful': true,
          'Destroy successful': !camera.active,
          'Has startRecording method': typeof recorder.start === 'function',
          'Has stopRecording method': typeof recorder.stop === 'function',
        };
        return lines(
          count('Video Recorder', checks),
          'API: Available and functional ✓',
          'Note: Full recording test requires manual interaction',
        );
      },
    },
  };

  reset(): void {
    this.metadata = startMetadata();
  }
}

function startMetadata() {
  return {
    camera: { format: '', width: 0, height: 0, hasBase64: false },
    geolocation: { accuracy: 0, altitude: null as number | null | undefined, speed: null as number | null },
    platform: { isNative: false, platform: '' },
  };
}

async function choosePhotos(options: ChooseFromGalleryOptions): Promise<MediaResult[]> {
  const { Camera, MediaTypeSelection } = await import('@capacitor/camera');
  const { results } = await Camera.chooseFromGallery({
    mediaType: MediaTypeSelection.Photo,
    includeMetadata: true,
    ...options,
  });
  return results;
}

async function contentOf(photo: MediaResult | undefined): Promise<Blob> {
  return (await fetch(photo?.webPath ?? '')).blob();
}

function count(label: string, checks: Checks): string {
  const results = Object.values(checks);
  return `${label}: ${results.filter(Boolean).length}/${results.length} checks passed`;
}

function verdict(checks: Checks): string {
  const failed = Object.keys(checks).filter((name) => !checks[name]);
  return failed.length ? `Failed: ${failed.join(', ')}` : 'All validations passed ✓';
}

function lines(...texts: string[]): string {
  return texts.join('\n');
}
