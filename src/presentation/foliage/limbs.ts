/** The wood of a plant, and the dense inside of its crown. */
import { BufferGeometry, Color, Float32BufferAttribute, IcosahedronGeometry } from 'three'
import {
  addVec3,
  crossVec3,
  distanceVec3,
  lerpVec3,
  normalizeVec3,
  perpendicularVec3,
  scaleVec3,
  subVec3,
  type Vec3,
} from '../../geometry/vec3'

interface Joint {
  point: Vec3
  radius: number
}

/** An open tube through the joints. Its picture is as wide as the tube is round on average, in metres. */
export function buildLimbTube(joints: readonly Joint[], sides = 6): BufferGeometry {
  const positions: number[] = []
  const normals: number[] = []
  const uvs: number[] = []
  const indices: number[] = []
  const girth = (2 * Math.PI * joints.reduce((sum, { radius }) => sum + radius, 0)) / joints.length
  let across: Vec3 | null = null
  let along = 0
  joints.forEach(({ point, radius }, k) => {
    const before = joints[Math.max(0, k - 1)]!.point
    const heading = normalizeVec3(subVec3(joints[Math.min(joints.length - 1, k + 1)]!.point, before))
    // carried on from ring to ring, so that the tube does not twist
    const aside: Vec3 = across ? crossVec3(heading, across) : perpendicularVec3(heading)
    across = normalizeVec3(crossVec3(aside, heading))
    const other = crossVec3(heading, across)
    along += distanceVec3(before, point)
    for (let i = 0; i <= sides; i++) {
      const angle = (2 * Math.PI * i) / sides
      const out = addVec3(scaleVec3(across, Math.cos(angle)), scaleVec3(other, Math.sin(angle)))
      positions.push(point.x + out.x * radius, point.y + out.y * radius, point.z + out.z * radius)
      normals.push(out.x, out.y, out.z)
      uvs.push((girth * i) / sides, along)
      if (k === 0 || i === 0) continue
      const corner = k * (sides + 1) + i
      const below = corner - sides - 1
      indices.push(below - 1, below, corner, below - 1, corner, corner - 1)
    }
  })
  const tube = new BufferGeometry()
  tube.setAttribute('position', new Float32BufferAttribute(positions, 3))
  tube.setAttribute('normal', new Float32BufferAttribute(normals, 3))
  tube.setAttribute('uv', new Float32BufferAttribute(uvs, 2))
  tube.setIndex(indices)
  return tube
}

interface Limb {
  from: Vec3
  to: Vec3
  radii: readonly [start: number, end: number]
  bend: Vec3 // how far its middle is pushed aside
  segments?: number
}

export function addBentLimb(
  limbs: BufferGeometry[],
  { from, to, radii: [start, end], bend, segments = 4 }: Limb,
): void {
  const joints = Array.from({ length: segments + 1 }, (_, k) => {
    const share = k / segments
    const point = addVec3(lerpVec3(from, to, share), scaleVec3(bend, Math.sin(Math.PI * share)))
    return { point, radius: start + (end - start) * share }
  })
  limbs.push(buildLimbTube(joints))
}

/** Closes the gaps between the leaves, so that no sky shows through the middle of a crown. */
export function buildFoliageCore(center: Vec3, radii: Vec3, color: string): BufferGeometry {
  const core = new IcosahedronGeometry(1, 2)
  const position = core.getAttribute('position')
  const tone = new Color(color)
  const colors: number[] = []
  const uvs: number[] = []
  for (let i = 0; i < position.count; i++) {
    const [x, y, z] = [position.getX(i), position.getY(i), position.getZ(i)]
    const light = 0.75 + 0.35 * z // darker below
    colors.push(tone.r * light, tone.g * light, tone.b * light)
    uvs.push((Math.atan2(y * radii.y, x * radii.x) * (radii.x + radii.y)) / 2, center.z + z * radii.z)
  }
  core.setAttribute('color', new Float32BufferAttribute(colors, 3))
  core.setAttribute('uv', new Float32BufferAttribute(uvs, 2))
  return core.scale(radii.x, radii.y, radii.z).translate(center.x, center.y, center.z)
}
