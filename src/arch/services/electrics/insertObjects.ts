/** Puts panel, devices, emitters and shutter boxes into the model. */

import { OPPOSITE_SIDE } from '../../house/layout/sides'
import { ARCH_LAYERS } from '../../layers'
import type { MepBuilder } from '../builder/MepBuilder'
import type { ElectricDevice, PanelSpot } from '../builder/records'
import { fixtureSpecOf } from '../catalogue/fixtures'
import { roomName } from '../names'
import { atHeight, pointOnSide, rectAgainstSide, SIDE_ROTATION } from '../plan/sides'
import { wallAtFacePosition } from '../plan/wallSpans'
import { tArchMep } from '../texts/mep'
import { CABINET_DISTANCE } from './dataCables'
import { USUAL_WALL_THICKNESS } from './deviceDrops'
import { emitterBottom } from './heating'

/** From the wall to the middle of what is fixed to it. */
const EQUIPMENT_GAP = 0.0125
const EMITTER_GAP = { radiator: 0.05, 'towel-radiator': 0.06 }
const SHUTTER_GAP = 0.02

export function insertPanel(builder: MepBuilder, { rc, side, s }: PanelSpot): void {
  const depth = fixtureSpecOf('panel').size[1]
  const at = atHeight(pointOnSide(rc.interior, side, s, depth / 2), rc.lv.zf)
  builder.fixture('panel', rc.lv.index, at, SIDE_ROTATION[side], tArchMep('panel'))
}

/** Nothing else may stand in its place: it has the wall beside the panel. */
export function insertCommunicationsCabinet(builder: MepBuilder, { rc, side, s }: PanelSpot): void {
  const build = builder.part('electric', rc.lv.index, {
    name: tArchMep('commsBox'),
    meta: { type: 'equipment', kind: 'communication-box', system: 'electric' },
    material: 'plastique-blanc',
    tagId: ARCH_LAYERS.communication.id,
  })
  const rect = rectAgainstSide(rc.interior, side, s + CABINET_DISTANCE, { width: 0.24, depth: 0.09 })
  build?.rectBox(rect, rc.lv.zf + 1.25, rc.lv.zf + 1.75)
}

export function insertDevices(builder: MepBuilder, devices: readonly ElectricDevice[]): void {
  for (const device of devices) if (!device.noFixture) insertDevice(builder, device)
}

function insertDevice(builder: MepBuilder, device: ElectricDevice): void {
  const { kind, rc, wall, p, z, equipment, exterior, circuit } = device
  const level = rc.lv.index
  const name = circuit ? `${device.name} (${circuit.id})` : device.name
  const [, depth, height] = fixtureSpecOf(kind).size
  if (!wall) {
    builder.fixture(kind, level, atHeight(p!, z - height), 0, name)
    return
  }
  const { side, s } = wall
  const rotation = SIDE_ROTATION[exterior ? OPPOSITE_SIDE[side] : side]
  const at = (inset: number) => atHeight(pointOnSide(rc.interior, side, s, inset), z - height / 2)
  if (equipment) builder.equipment(equipment, 'electric', level, at(EQUIPMENT_GAP), rotation, name)
  else if (exterior) {
    const thickness = wallAtFacePosition(rc, wall)?.thickness ?? USUAL_WALL_THICKNESS
    builder.fixture(kind, level, at(-thickness - depth / 2), rotation, name)
  } else builder.fixture(kind, level, at(depth / 2), rotation, name)
}

export function insertEmitters(builder: MepBuilder): void {
  for (const { rc, kind, side, s, power } of builder.emitters) {
    const at = atHeight(pointOnSide(rc.interior, side, s, EMITTER_GAP[kind]), rc.lv.zf + emitterBottom(kind))
    const text = kind === 'radiator' ? 'emitterRadiator' : 'emitterTowel'
    const name = tArchMep(text, { power, room: roomName(rc) })
    builder.equipment(kind, 'electric', rc.lv.index, at, SIDE_ROTATION[side], name, power)
  }
}

export function insertShutterBoxes(builder: MepBuilder): void {
  for (const { rc, side, a, b, top } of builder.shutters) {
    const at = atHeight(pointOnSide(rc.interior, side, (a + b) / 2, SHUTTER_GAP), top)
    const width = Math.round((b - a + 0.1) * 100) // centimetres
    const name = tArchMep('shutterBox', { room: roomName(rc) })
    builder.equipment('shutter-box', 'electric', rc.lv.index, at, SIDE_ROTATION[side], name, width)
  }
}
