export type MapLibrary = typeof import('maplibre-gl');

let library: Promise<MapLibrary> | undefined;

/** Loads the library with the first map only: it is larger than the rest of the first screen. */
export function loadMapLibrary(): Promise<MapLibrary> {
  library ??= load().catch((error: unknown) => {
    // Lets the next map try again.
    library = undefined;
    throw error;
  });
  return library;
}

async function load(): Promise<MapLibrary> {
  const [loaded] = await Promise.all([import('maplibre-gl'), loadStyles()]);
  loaded.setWorkerUrl(new URL('assets/map/maplibre-gl-worker.mjs', document.baseURI).href);
  return loaded;
}

function loadStyles(): Promise<void> {
  const link = document.createElement('link');
  link.rel = 'stylesheet';
  link.href = 'assets/map/maplibre-gl.css';
  return new Promise((resolve, reject) => {
    link.onload = () => resolve();
    link.onerror = () => {
      link.remove();
      reject(new Error('The styles of the map could not be loaded.'));
    };
    // The library's styles come first, so that the application's own win.
    document.head.prepend(link);
  });
}
