/** Cuts the map that a deployment without a map service shows into vector tiles. */
import { createHash } from 'node:crypto';
import { existsSync, globSync, mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { GeoJSONVT } from '@maplibre/geojson-vt';
import { fromGeojsonVt } from '@maplibre/vt-pbf';
import type { GeoJSON } from 'geojson';
import { main } from './main.ts';
import { mapShapes, towns } from './map-shapes.ts';

const FOLDER = 'generated/map';
const KEY_FILE = `${FOLDER}/key.txt`;

/** Coasts are known to within half a kilometre, so closer tiles would show nothing more. */
const MAX_ZOOM = 5;
const EXTENT = 8192;
/** How many people a town needs to be on the tiles, by zoom. */
const MIN_PEOPLE = [1_000_000, 500_000, 200_000, 50_000, 20_000, 5_000];
/** Counties are drawn from this zoom on. */
const COUNTIES_ZOOM = 4;

/** Fills the folder with tiles, unless the present ones come from these scripts and packages. */
export function cutMapTiles(): void {
  const sources = [...globSync('scripts/map-*.ts').sort(), 'package-lock.json'];
  const key = createHash('sha256')
    .update(Buffer.concat(sources.map((file) => readFileSync(file))))
    .digest('hex');
  if (existsSync(KEY_FILE) && readFileSync(KEY_FILE, 'utf8') === key) return;
  console.log('Drawing the map …');
  rmSync(FOLDER, { recursive: true, force: true });

  const layers = Object.entries(mapShapes()).map(([name, data]) => ({ name, index: cut(data) }));
  const places = MIN_PEOPLE.map((people) => cut(towns(people)));
  for (let z = 0; z <= MAX_ZOOM; z++) {
    const shown = layers.filter(({ name }) => name !== 'counties' || z >= COUNTIES_ZOOM);
    for (let x = 0; x < 2 ** z; x++) {
      mkdirSync(`${FOLDER}/${z}/${x}`, { recursive: true });
      for (let y = 0; y < 2 ** z; y++) {
        const parts = [...shown, { name: 'places', index: places[z] }].flatMap(({ name, index }) => {
          const tile = index?.getTile(z, x, y);
          return tile?.features.length ? [[name, tile] as const] : [];
        });
        // The open sea has tiles, too: the map would ask for a missing tile again and again.
        const tile = fromGeojsonVt(Object.fromEntries(parts), { version: 2, extent: EXTENT });
        writeFileSync(`${FOLDER}/${z}/${x}/${y}.pbf`, tile);
      }
    }
  }
  writeFileSync(KEY_FILE, key);
}

function cut(data: GeoJSON): GeoJSONVT {
  return new GeoJSONVT(data, {
    maxZoom: MAX_ZOOM,
    indexMaxZoom: MAX_ZOOM,
    indexMaxPoints: 0,
    extent: EXTENT,
    buffer: 128,
    tolerance: 8,
  });
}

if (import.meta.main) await main(cutMapTiles);
