// The build and the back end's samples use this file too, so it imports no code of the application.
import { BoxGeometry, Mesh, MeshStandardMaterial, Scene } from 'three';
import { USDZExporter } from 'three/addons/exporters/USDZExporter.js';
import type { LaidOutRoom } from './room-layout';

/** The rooms as a 3D model. */
export async function writeUsdz(rooms: readonly LaidOutRoom[]): Promise<Uint8Array<ArrayBuffer>> {
  const scene = new Scene();
  const cube = new BoxGeometry().translate(0.5, 0.5, 0.5);
  const materials = new Map<string, MeshStandardMaterial>();
  for (const { corner, size, color } of rooms.flatMap(({ boxes }) => boxes)) {
    if (!materials.has(color)) materials.set(color, new MeshStandardMaterial({ color, roughness: 0.9 }));
    const mesh = new Mesh(cube, materials.get(color));
    mesh.position.set(...corner);
    mesh.scale.set(...size);
    scene.add(mesh);
  }
  scene.updateMatrixWorld();
  return new Uint8Array(await new USDZExporter().parseAsync(scene, { quickLookCompatible: true }));
}
