/**
 * The light of low lamps on the ground. A real light would cost every surface of the picture some work; this is a
 * sheet on the ground that brightens what lies below it.
 */
import {
  BufferGeometry,
  CustomBlending,
  DstColorFactor,
  Float32BufferAttribute,
  MeshBasicMaterial,
  OneFactor,
} from 'three'
import type { PlanPoint } from '../../geometry/plan/planVectors'
import type { GroundAt } from './paths'

const LAMP_HEIGHT = 0.55
const RINGS = [0, 0.2, 0.45, 0.75, 1.1, 1.6, 2.3] // radii
const SIDES = 20
const ABOVE_GROUND = 0.04
/** How many times brighter than by moonlight the ground is at the foot of a lamp. */
const STRENGTH = 14

export function buildLampPools(lamps: readonly PlanPoint[], groundAt: GroundAt): BufferGeometry {
  const positions: number[] = []
  const colors: number[] = []
  const index: number[] = []
  for (const [x, y] of lamps) {
    const first = positions.length / 3
    for (const [ring, radius] of RINGS.entries()) {
      const light = ring === RINGS.length - 1 ? 0 : (1 + (radius / LAMP_HEIGHT) ** 2) ** -1.5
      for (let side = 0; side < SIDES; side++) {
        const angle = (2 * Math.PI * side) / SIDES
        const [px, py] = [x + radius * Math.cos(angle), y + radius * Math.sin(angle)]
        positions.push(px, py, groundAt(px, py) + ABOVE_GROUND)
        colors.push(light, light, light)
        if (ring === 0) continue
        const [here, next] = [first + ring * SIDES, first + (ring - 1) * SIDES]
        const after = (side + 1) % SIDES
        index.push(here + side, here + after, next + side, next + side, here + after, next + after)
      }
    }
  }
  return new BufferGeometry()
    .setAttribute('position', new Float32BufferAttribute(positions, 3))
    .setAttribute('color', new Float32BufferAttribute(colors, 3))
    .setIndex(index)
}

export const createPoolMaterial = () =>
  new MeshBasicMaterial({
    vertexColors: true,
    transparent: true,
    depthWrite: false,
    fog: false,
    blending: CustomBlending, // what is there, and once more as bright as the sheet
    blendSrc: DstColorFactor,
    blendDst: OneFactor,
    polygonOffset: true,
    polygonOffsetFactor: -4,
    polygonOffsetUnits: -8,
  })

export function setPoolLight(material: MeshBasicMaterial, level: number) {
  material.color.set('#ffb870').multiplyScalar(STRENGTH * level)
}
