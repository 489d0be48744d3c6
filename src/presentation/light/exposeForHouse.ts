import { Vector3 } from 'three'
import { isInsideRing } from '../../geometry/polygon'
import { smoothStep } from '../../paint/field'
import type { HouseDescription } from '../../site/scene/records'
import type { Presentation } from '../Presentation'
import { PRESENTATION_TUNING } from './tuning'

const SHADE = { exposure: 1.15, environment: 1.45 }

/**
 * Sets exposure and light of the sky as a photographer does, who meters on the house: the side that turns its back
 * to the sun gets more of both. Called for each frame, since it depends on where the camera stands.
 */
export function exposeForHouse({ atmosphere, info, editor, uniforms, chain }: Presentation) {
  if (!atmosphere || !info) return
  const { renderer, scene, camera } = editor.viewport
  const isInside = isIndoors(camera.position, info.houses)
  uniforms.uIndoors.value = isInside ? 1 : 0
  const [x0, y0, , x1, y1] = info.box
  const towardsCamera = new Vector3(camera.position.x - (x0 + x1) / 2, camera.position.y - (y0 + y1) / 2)
  const shade = shadeOnView(towardsCamera.normalize(), atmosphere.state)
  const { exposure } = atmosphere.levels
  renderer.toneMappingExposure =
    (isInside ? Math.min(exposure, PRESENTATION_TUNING.exposureLow) : exposure) *
    (1 + (SHADE.exposure - 1) * shade)
  if (chain) chain.bloom.enabled = !isInside // lit walls would glare, and bright windows veil the room
  scene.environmentIntensity = atmosphere.levels.environment * (1 + (SHADE.environment - 1) * shade)
}

/** 1 when the walls that face the camera get no sun, 0 when they do or when it is too low to matter. */
export function shadeOnView(
  towardsCamera: Vector3,
  { sun, elevation }: { sun: Vector3; elevation: number },
): number {
  return smoothStep(0.35, -0.05, sun.dot(towardsCamera)) * smoothStep(2, 6, elevation)
}

const isIndoors = ({ x, y, z }: Vector3, houses: readonly HouseDescription[]): boolean =>
  houses.some(
    ({ base, height, footprint }) =>
      z > base && z < base + height && footprint.some((ring) => isInsideRing(x, y, ring)),
  )
