export const SAMPLE_MODEL = 'assets/sample-floorplan.usdz';

/** The full address of a model on the web, in the application's assets or from the local scanner; else null. */
export function modelAddress(address: string): string | null {
  try {
    const { protocol, origin, href } = new URL(address, document.baseURI);
    if (protocol === 'blob:') return origin === location.origin ? href : null;
    // In the phone app the application's own paths have a protocol of their own.
    return ['http:', 'https:', location.protocol].includes(protocol) ? href : null;
  } catch {
    return null;
  }
}

/** Whether the model is part of the application: then the system's own viewer cannot fetch it. */
export const isLocalModel = (address: string): boolean => !/^(https?:|\/|file:|capacitor:)/i.test(address);
