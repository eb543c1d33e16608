import { Capacitor } from '@capacitor/core';

/** Gives a file to the user: as a download, or in the phone app through its share sheet. */
export async function saveFile(name: string, content: Blob): Promise<void> {
  const file = new File([content], name, { type: content.type });
  // Web views cannot download files.
  if (Capacitor.isNativePlatform() && navigator.canShare?.({ files: [file] })) {
    // Closing the sheet without a choice is not a failure.
    return navigator.share({ files: [file] }).catch((error: Error) => {
      if (error.name !== 'AbortError') throw error;
    });
  }
  const address = URL.createObjectURL(file);
  Object.assign(document.createElement('a'), { href: address, download: name }).click();
  setTimeout(() => URL.revokeObjectURL(address), 60_000);
}
