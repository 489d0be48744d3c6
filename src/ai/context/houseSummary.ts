import { readHouseProgram } from '../../arch/house/readHouse'
import { round2 } from '../../geometry/plan/planGrid'
import type { PlanRect } from '../../geometry/plan/rects'
import type { Model } from '../../model/document/model'
import { readPartMetaOf } from '../../model/document/partMeta'
import { definitionBounds } from '../../model/document/queries'

/** One line about a generated house, in French like all that the service is told. Null for anything else. */
export function describeHouseForAi(model: Model, instanceId: string): string | null {
  const program = readHouseProgram(model, instanceId)
  if (!program) return null
  const { levels, roof, extras, notes = [] } = program
  const rooms = levels.flatMap((level) => level.rooms)
  const bedrooms = rooms.filter(({ usage }) => usage === 'bedroom').length
  const adaptations = notes.length > 0 ? ` ; adaptations : ${notes.join(' ')}` : ''
  return [
    `Maison générée : ${levels.length} niveau${levels.length > 1 ? 'x' : ''}`,
    `${rooms.length} pièces dont ${bedrooms} chambre${bedrooms > 1 ? 's' : ''}`,
    `toit ${roof.style}`,
    ...(extras.pool ? ['piscine'] : []),
  ]
    .join(', ')
    .concat(` ; réseaux : ${networksOf(model, instanceId) || 'aucun (utiliser mep)'}${adaptations}`)
}

function networksOf(model: Model, houseId: string): string {
  const parts = [...model.def(model.instance(houseId).definitionId).instances.values()]
  const names = parts.flatMap(({ definitionId }) => {
    const meta = readPartMetaOf(model, definitionId)
    return meta?.type === 'mep' ? [meta.system === 'electric' ? 'électricité' : 'plomberie'] : []
  })
  return [...new Set(names)].join(' et ')
}

export interface AiRoom {
  name: string // French, as stored
  usage: string
  area: number // square metres of floor
  level: number // 0 on the ground
  sides: [number, number] // of the rectangle around it, the longer first
  plan?: PlanRect // in the house’s own axes, to tell which rooms lie side by side
}

function sidesOf(model: Model, floorId: string): [number, number] {
  const { min, max } = definitionBounds(model, floorId)!
  const [a, b] = [round2(max.x - min.x), round2(max.y - min.y)]
  return [Math.max(a, b), Math.min(a, b)]
}

/** As their floors tell. */
export function roomsForAi(model: Model, houseId: string): AiRoom[] {
  const levels = readHouseProgram(model, houseId)?.levels ?? []
  const planOf = (name: string, level: number) =>
    levels[level]?.rooms.find((room) => room.name === name)?.rect
  const within = (id: string): AiRoom[] =>
    [...model.def(model.instance(id).definitionId).instances.values()].flatMap((part) => {
      const { type, room, usage, area, level } = readPartMetaOf(model, part.definitionId) ?? { type: '' }
      const isRoom = type === 'floor' && typeof room === 'string' && typeof area === 'number'
      const plan = isRoom && planOf(room, Number(level))
      return isRoom
        ? [
            {
              name: room,
              usage: String(usage),
              area: round2(area),
              level: Number(level),
              sides: sidesOf(model, part.definitionId),
              ...(plan && { plan }),
            },
          ]
        : type === 'house-level'
          ? within(part.id)
          : []
    })
  return within(houseId)
}
