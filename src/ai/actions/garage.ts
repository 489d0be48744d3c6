/** The action that builds a garage of its own beside the house, in the same style. */
import {
  houseFacadeMaterial,
  houseRoofMaterial,
  paintHouseFacades,
  paintHouseRoofs,
} from '../../arch/edits/finishes'
import { normalizeHouseProgram } from '../../arch/house/program/normalizeHouseProgram'
import { readHouseProgram } from '../../arch/house/readHouse'
import { type Mat4, multiplyMat4, rotationMat4, translationMat4 } from '../../geometry/mat4'
import { AXIS_Z, vec3 } from '../../geometry/vec3'
import { tAiExec } from '../../i18n/texts/aiExec'
import type { GardenSite } from '../../site/garden/records'
import { analyzeGardenSite } from '../../site/garden/site'
import {
  fromSiteFrame,
  houseExtent,
  isAreaFree,
  isInsideParcelBy,
  siteRect,
} from '../../site/garden/siteQueries'
import { buildHouseOnSite } from '../../site/siting/buildHouseOnSite'
import { siteNotes } from '../../site/siting/siteNotes'
import type { ActionHandler } from './run'

/** In metres: for one car and for two, with room to get out. */
const SIZES = { single: [3.6, 6], double: [6, 6] } as const
const PLAIN_LOOK = 'traditionnelle'
const GAPS = [2.5, 1.5, 4, 6, 9] // to the house
/** For a car that turns in before the door. */
const FORECOURT = 4

export const runGarageAction: ActionHandler = (run, { cars, side }) => {
  const { model } = run
  const site = analyzeGardenSite(model)
  const house = site.house?.instId
  const beside = house === undefined ? null : readHouseProgram(model, house)
  const size = SIZES[cars === 2 ? 'double' : 'single']
  const program = normalizeHouseProgram({
    name: 'Garage',
    levels: [{ rooms: [{ name: 'Garage', usage: 'garage', rect: [0, 0, ...size] }] }],
    roof: beside?.roof ?? { style: 'gable' },
    design: { look: PLAIN_LOOK, ...beside?.design, garageCars: cars === 2 ? 2 : 1 },
    extras: { ground: beside === null },
  })
  const place = beside && placeBesideHouse(site, size, side)
  if (beside && !place && (side === 'left' || side === 'right')) throw new Error(tAiExec('errGarageSide'))
  const { id, seat, garden } = model.attempt(() =>
    buildHouseOnSite(model, program, place ? { transform: place } : {}),
  )
  const facade = house && houseFacadeMaterial(model, house)
  const roof = house && houseRoofMaterial(model, house)
  if (facade) paintHouseFacades(model, id, facade)
  if (roof) paintHouseRoofs(model, id, roof)
  run.remember(program.name, id)
  for (const note of siteNotes({ seat, garden })) run.note(`${note}.`)
  if (seat?.overflow) run.note(tAiExec('parcelOverflow'))
}

/** On the left or right, its door to the same side as the entrance. Null when nothing is free there. */
function placeBesideHouse(
  site: GardenSite,
  [width, depth]: readonly [number, number],
  side: unknown,
): Mat4 | null {
  const [minF, maxF, minL, maxL] = houseExtent(site)
  for (const gap of GAPS) {
    for (const front of [maxF, (minF + maxF + depth) / 2, minF + depth]) {
      const places = { left: maxL + gap, right: minL - gap - width }
      for (const left of side === 'left' || side === 'right' ? [places[side]] : Object.values(places)) {
        const ground = siteRect(site, front - depth, front + FORECOURT, left, left + width)
        if (!isInsideParcelBy(site, ground, 0.5) || !isAreaFree(site, ground, 0.3)) continue
        const [x, y] = fromSiteFrame(site, front - depth / 2, left + width / 2)
        const turn = Math.atan2(site.front[1], site.front[0]) + Math.PI / 2 // its door looks to -Y
        const middle = translationMat4(vec3(-width / 2, -depth / 2))
        return multiplyMat4(translationMat4(vec3(x, y)), multiplyMat4(rotationMat4(AXIS_Z, turn), middle))
      }
    }
  }
  return null
}
