/** Groups the devices into circuits that keep the limits of the standard. */

import type { MepBuilder } from '../builder/MepBuilder'
import type { Circuit, DedicatedLoad, ElectricDevice, LevelContext, RoomContext } from '../builder/records'
import { cableLabel } from '../catalogue/cableSizing'
import { roomName } from '../names'
import { tArchMep } from '../texts/mep'
import { assignRcds } from './rcds'

const MAX_LIGHTS = 8
const MAX_SOCKETS = 8
const MAX_KITCHEN_SOCKETS = 6
const MAX_SHUTTERS = 10
const MAX_HEATING_POWER = 4500 // W
const USUAL_EMITTER_POWER = 1000 // W

interface Wiring {
  section: number // mm²
  breaker: number // A
}

const LIGHTING: Wiring = { section: 1.5, breaker: 16 }
const SOCKETS: Wiring = { section: 2.5, breaker: 20 }

interface DedicatedRow extends Wiring {
  label: Label
  power: number // W
}

// biome-ignore format: a table reads by its columns
const DEDICATED: Readonly<Record<DedicatedLoad, DedicatedRow>> = {
  hob: { label: 'circuitHob', section: 6, breaker: 32, power: 7200 },
  oven: { label: 'circuitOven', ...SOCKETS, power: 3500 },
  dishwasher: { label: 'circuitDishwasher', ...SOCKETS, power: 2300 },
  washer: { label: 'circuitWasher', ...SOCKETS, power: 2300 },
  heater: { label: 'circuitHeater', ...SOCKETS, power: 3000 },
  vmc: { label: 'circuitVmc', section: 1.5, breaker: 2, power: 60 },
}

/** `orderOf` a room: the nearer to the panel, the lower. */
export function groupCircuits(
  builder: MepBuilder,
  devices: readonly ElectricDevice[],
  orderOf: (rc: RoomContext) => number,
): Circuit[] {
  const drafts = [
    ...builder.levels.flatMap((lv) => {
      const onLevel = devices.filter(({ rc }) => rc.lv === lv)
      return levelCircuits(onLevel.sort((a, b) => orderOf(a.rc) - orderOf(b.rc))).map(
        ({ label, ...draft }) => {
          const texts = { rooms: roomsText(draft.devices), level: levelText(builder, lv) }
          return { ...draft, label: tArchMep(label, texts), level: lv.index }
        },
      )
    }),
    ...dedicatedCircuits(devices),
    ...outdoorCircuits(devices),
  ]
  const circuits = drafts.map(({ section, breaker, ...rest }, index): Circuit => {
    const id = `C${index + 1}`
    return { id, index, section: cableLabel(section), protection: `${breaker} A`, ...rest }
  })
  for (const circuit of circuits) for (const device of circuit.devices) device.circuit = circuit
  assignRcds(circuits, builder.layout)
  return circuits
}

type Label = Parameters<typeof tArchMep>[0]

interface Draft extends Wiring, Pick<Circuit, 'kind' | 'devices' | 'special'> {
  label: Label
}

/** The devices of a level that share circuits. */
function levelCircuits(devices: readonly ElectricDevice[]): Draft[] {
  const ofKind = (kind: ElectricDevice['kind'], special?: ElectricDevice['special']) =>
    devices.filter((device) => device.kind === kind && device.special === special)
  const isInKitchen = ({ rc }: ElectricDevice) => rc.room.usage === 'kitchen'
  const sockets = ofKind('outlet')
  const groups = (kind: Circuit['kind'], label: Label, wiring: Wiring, lists: ElectricDevice[][]): Draft[] =>
    lists.map((own) => ({ kind, label, ...wiring, devices: own }))
  return [
    ...groups('lighting', 'circuitLighting', LIGHTING, splitEvenly(ofKind('light'), MAX_LIGHTS)),
    ...groups(
      'outlets',
      'circuitOutlets',
      SOCKETS,
      packInOrder(roomByRoom(sockets.filter((socket) => !isInKitchen(socket))), MAX_SOCKETS, countOf),
    ),
    ...groups(
      'outlets',
      'circuitKitchen',
      SOCKETS,
      packInOrder(oneByOne(sockets.filter(isInKitchen)), MAX_KITCHEN_SOCKETS, countOf),
    ),
    ...groups(
      'heating',
      'circuitHeating',
      SOCKETS,
      packInOrder(oneByOne(ofKind('outlet', 'radiator')), MAX_HEATING_POWER, emitterPower),
    ),
    ...groups(
      'shutters',
      'circuitShutters',
      LIGHTING,
      packInOrder(oneByOne(ofKind('switch', 'shutter')), MAX_SHUTTERS, countOf),
    ),
  ]
}

function dedicatedCircuits(devices: readonly ElectricDevice[]) {
  return (Object.keys(DEDICATED) as DedicatedLoad[]).flatMap((special) => {
    const { label, section, breaker } = DEDICATED[special]
    return devices
      .filter((device) => device.special === special)
      .map((device) => ({
        kind: 'dedicated' as const,
        label: tArchMep(label),
        section,
        breaker,
        level: device.rc.lv.index,
        devices: [device],
        special,
      }))
  })
}

function outdoorCircuits(devices: readonly ElectricDevice[]) {
  const lights = devices.filter(({ kind }) => kind === 'outdoor-light')
  const sockets = devices.filter(({ special }) => special === 'outdoor')
  return [
    { kind: 'lighting' as const, label: tArchMep('circuitOutdoorLight'), ...LIGHTING, devices: lights },
    { kind: 'outlets' as const, label: tArchMep('circuitOutdoorOutlet'), ...SOCKETS, devices: sockets },
  ]
    .filter((circuit) => circuit.devices.length > 0)
    .map((circuit) => ({ ...circuit, level: 0 }))
}

/** The power that its cable is sized for, in watts. */
export function ratedPower({ kind, special, devices }: Circuit): number {
  switch (kind) {
    case 'lighting':
      return Math.max(1, devices.length) * 100
    case 'outlets':
      return 3680
    case 'heating':
      return emitterPower(devices)
    case 'shutters':
      return devices.length * 150
    case 'dedicated':
      return DEDICATED[special!].power
  }
}

// ---- Groups ----

const countOf = (devices: readonly ElectricDevice[]) => devices.length

function emitterPower(outlets: readonly ElectricDevice[]): number {
  return outlets.reduce((sum, { power = USUAL_EMITTER_POWER }) => sum + power, 0)
}

function splitEvenly<T>(items: readonly T[], most: number): T[][] {
  const count = Math.ceil(items.length / most)
  const start = (i: number) => Math.floor((i * items.length) / count)
  return Array.from({ length: count }, (_, i) => items.slice(start(i), start(i + 1)))
}

/** Whole pieces, in order, as long as they stay within the limit together. */
function packInOrder<T>(pieces: readonly T[][], limit: number, weightOf: (piece: readonly T[]) => number) {
  const packs: T[][] = []
  for (const piece of pieces) {
    const last = packs.at(-1)
    if (last && weightOf([...last, ...piece]) <= limit) last.push(...piece)
    else packs.push([...piece])
  }
  return packs
}

function oneByOne<T>(items: readonly T[]): T[][] {
  return items.map((item) => [item])
}

/** Pieces of one room each, cut where a room has more than a circuit takes. */
function roomByRoom(devices: readonly ElectricDevice[]): ElectricDevice[][] {
  const pieces: ElectricDevice[][] = []
  for (const device of devices) {
    const last = pieces.at(-1)
    if (last && last[0]!.rc === device.rc && last.length < MAX_SOCKETS) last.push(device)
    else pieces.push([device])
  }
  return pieces
}

// ---- Texts ----

function levelText({ levels }: MepBuilder, { index }: LevelContext): string {
  if (levels.length === 1) return ''
  return index === 0 ? tArchMep('levelGround') : tArchMep('levelUpper', { n: index })
}

function roomsText(devices: readonly ElectricDevice[]): string {
  const names = [...new Set(devices.map(({ rc }) => roomName(rc)))]
  return names.length > 2 ? `${names.slice(0, 2).join(', ')}…` : names.join(', ')
}
