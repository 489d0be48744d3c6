/** What the box offers to ask while nothing was said yet, and the example in its empty field. */
import type { WandTarget } from '../../arch/edits/wandTarget'
import type { tAiBox } from './texts'

type Text = Parameters<typeof tAiBox>[0]

interface TargetTexts {
  suggestions: readonly Text[]
  placeholder: Text
}

const WITHOUT_TARGET: TargetTexts = {
  suggestions: [
    'sugHouse',
    'sugGarden',
    'sugPool',
    'sugOlives',
    'sugHedge',
    'sugVeg',
    'sugTerrace',
    'sugPaint',
  ],
  placeholder: 'placeholderBuild',
}

const BY_KIND: Readonly<Record<WandTarget['kind'], TargetTexts>> = {
  wall: {
    suggestions: ['sugWallGarage', 'sugWallWindow', 'sugWallBay', 'sugWallPaint'],
    placeholder: 'placeholderWall',
  },
  opening: {
    suggestions: ['sugOpeningWider', 'sugOpeningMove', 'sugOpeningRemove', 'sugOpeningGrey'],
    placeholder: 'placeholderOpening',
  },
  roof: { suggestions: ['sugRoofVelux', 'sugRoofSlate'], placeholder: 'placeholderRoof' },
  room: { suggestions: ['sugRoomParquet', 'sugRoomTiles'], placeholder: 'placeholderTarget' },
  face: { suggestions: ['sugBrick', 'sugWood'], placeholder: 'placeholderTarget' },
  group: { suggestions: ['sugWood', 'sugGroupRemove'], placeholder: 'placeholderTarget' },
  house: {
    suggestions: ['sugHouseGarden', 'sugHouseFacades', 'sugHouseMep'],
    placeholder: 'placeholderTarget',
  },
}

export const textsForTarget = (target: WandTarget | null) => (target ? BY_KIND[target.kind] : WITHOUT_TARGET)
