/** What the box offers to ask while nothing was said yet, and the example in its empty field. */
import type { WandTarget } from '../../arch/edits/wandTarget'
import type { tAiBox } from './texts'

type Text = Parameters<typeof tAiBox>[0]

const SUGGESTIONS: Readonly<Record<WandTarget['kind'] | 'none', readonly Text[]>> = {
  none: ['sugHouse', 'sugGarden', 'sugPool', 'sugOlives', 'sugHedge', 'sugVeg', 'sugTerrace', 'sugPaint'],
  wall: ['sugWallGarage', 'sugWallWindow', 'sugWallBay', 'sugWallPaint'],
  opening: ['sugOpeningWider', 'sugOpeningMove', 'sugOpeningRemove', 'sugOpeningGrey'],
  roof: ['sugRoofVelux', 'sugRoofSlate'],
  room: ['sugRoomParquet', 'sugRoomTiles'],
  face: ['sugBrick', 'sugWood'],
  group: ['sugWood', 'sugGroupRemove'],
  house: ['sugHouseGarden', 'sugHouseFacades', 'sugHouseMep'],
}

const PLACEHOLDERS: Readonly<Partial<Record<keyof typeof SUGGESTIONS, Text>>> = {
  none: 'placeholderBuild',
  wall: 'placeholderWall',
  opening: 'placeholderOpening',
  roof: 'placeholderRoof',
}

export function textsForTarget(target: WandTarget | null) {
  const kind = target?.kind ?? 'none'
  return { suggestions: SUGGESTIONS[kind], placeholder: PLACEHOLDERS[kind] ?? 'placeholderTarget' }
}
