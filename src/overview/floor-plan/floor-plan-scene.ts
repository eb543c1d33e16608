import {
  ACESFilmicToneMapping,
  AmbientLight,
  Box3,
  DirectionalLight,
  GridHelper,
  Mesh,
  type Object3D,
  PerspectiveCamera,
  Scene,
  Vector3,
  WebGLRenderer,
} from 'three';
import { OrbitControls } from 'three/addons/controls/OrbitControls.js';
import { USDLoader } from 'three/addons/loaders/USDLoader.js';
import type { MapColors } from '~/core/map/map-colors';
import { ZoomOutDetector } from './zoom-out-detector';

/** Shows a model on a grid, to turn and zoom. Draws only while something moves. Throws without WebGL. */
export class FloorPlanScene {
  private readonly scene = new Scene();
  private readonly camera = new PerspectiveCamera(45, 1, 0.1, 1000);
  private readonly renderer = new WebGLRenderer({
    antialias: true,
    alpha: true,
    powerPreference: 'low-power',
  });
  private readonly controls: OrbitControls;
  private readonly accentLight = this.addLight(0.3, -5, 5, -5);
  private detector = new ZoomOutDetector();
  private readonly resizes = new ResizeObserver(() => this.resize());
  private grid?: GridHelper;
  private frame?: number;
  private isDisposed = false;

  constructor(
    private readonly container: HTMLElement,
    private readonly onZoomOut: () => void,
  ) {
    this.renderer.setPixelRatio(Math.min(devicePixelRatio, 1.5));
    this.renderer.toneMapping = ACESFilmicToneMapping;
    this.renderer.toneMappingExposure = 1.2;
    container.append(this.renderer.domElement);
    this.camera.position.set(5, 5, 5);
    this.controls = Object.assign(new OrbitControls(this.camera, this.renderer.domElement), {
      enableDamping: true,
      dampingFactor: 0.08,
      enablePan: false,
      minDistance: 2,
      maxDistance: 50,
      maxPolarAngle: Math.PI / 2,
    });
    // The damping also moves the camera within a frame, and so asks for the next.
    this.controls.addEventListener('change', () => this.requestFrame());
    this.scene.add(new AmbientLight('white', 0.6));
    this.addLight(1.2, 10, 20, 10);
    this.addLight(0.4, 0, 10, -10);
    this.resizes.observe(container);
  }

  setColors({ accent, border }: MapColors): void {
    this.accentLight.color.set(accent);
    this.grid?.removeFromParent().dispose();
    this.grid = new GridHelper(20, 20, accent, border);
    this.grid.position.y = -0.01;
    this.scene.add(this.grid);
    this.requestFrame();
  }

  /** Throws if the file does not hold a model. */
  async show(usdz: ArrayBuffer): Promise<void> {
    const model = await new Promise<Object3D>((resolve, reject) =>
      new USDLoader().parse(usdz, '', resolve, reject),
    );
    const box = new Box3().setFromObject(model);
    // The loader makes an empty group of whatever it does not understand.
    if (box.isEmpty()) throw new Error('The file holds no model.');
    const size = box.getSize(new Vector3());
    model.position.sub(box.getCenter(new Vector3())).y += size.y / 2;
    this.scene.add(model);
    this.camera.position.setScalar(2 * Math.max(size.x, size.y, size.z));
    this.controls.target.set(0, size.y / 4, 0);
    // The camera's jump away from the empty grid must not count as zooming out.
    this.detector = new ZoomOutDetector();
    // Reports the first distance now: the wheel may turn before the first frame.
    this.detector.reports(this.controls.getDistance());
    this.requestFrame();
  }

  dispose(): void {
    this.isDisposed = true;
    this.resizes.disconnect();
    this.controls.dispose();
    this.scene.traverse((object) => object instanceof Mesh && (object as Mesh).geometry.dispose());
    this.renderer.dispose();
    // Frees the WebGL context: browsers keep only a few alive, and the map needs one.
    this.renderer.forceContextLoss();
  }

  private addLight(intensity: number, x: number, y: number, z: number): DirectionalLight {
    const light = new DirectionalLight('white', intensity);
    light.position.set(x, y, z);
    this.scene.add(light);
    return light;
  }

  private resize(): void {
    const { clientWidth: width, clientHeight: height } = this.container;
    if (!width || !height) return;
    this.camera.aspect = width / height;
    this.camera.updateProjectionMatrix();
    this.renderer.setSize(width, height);
    this.requestFrame();
  }

  private requestFrame(): void {
    this.frame ??= requestAnimationFrame(() => {
      this.frame = undefined;
      // Skips a hidden page, whose container has no size. Its return is a resize.
      if (this.isDisposed || !this.container.clientWidth) return;
      this.controls.update();
      this.renderer.render(this.scene, this.camera);
      if (this.detector.reports(this.controls.getDistance())) this.onZoomOut();
    });
  }
}
