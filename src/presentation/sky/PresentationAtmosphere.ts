import type {
  Camera,
  DirectionalLight,
  FogExp2,
  HemisphereLight,
  Mesh,
  Texture,
  Vector3,
  WebGLRenderer,
} from 'three'

/** Sky, key light with its shadows, fill light, fog and the light that surroundings give. */
export declare class PresentationAtmosphere {
  constructor(renderer: WebGLRenderer)
  readonly sky: Mesh
  readonly sun: DirectionalLight
  readonly fill: HemisphereLight
  readonly fog: FogExp2
  readonly state: { sun: Vector3; elevation: number }
  setSun(direction: Vector3, elevation: number): void
  environment(): Texture | null
  setTime(seconds: number): void
  setClouds(amount: number): void
  follow(camera: Camera): void
  dispose(): void
}
