/** The eight styles offered to users, each a general style and a look. */
import { tArchHouse } from '../../houseTexts'
import type { HouseStyle } from '../records'
import { type HouseLook, lookFamily } from './looks'

export interface StylePreset {
  readonly id: string
  readonly style: HouseStyle
  readonly look: HouseLook
  readonly label: string // in the current language, each time it is read
  readonly text: string
}

type TextKey = Parameters<typeof tArchHouse>[0]

function preset(id: string, style: HouseStyle, look: HouseLook, label: TextKey, text: TextKey): StylePreset {
  return {
    id,
    style,
    look,
    get label() {
      return tArchHouse(label)
    },
    get text() {
      return tArchHouse(text)
    },
  }
}

export const STYLE_PRESETS: readonly StylePreset[] = [
  preset('villa', 'villa', 'contemporaine', 'styleVilla', 'styleVillaText'),
  preset('moderne', 'moderne', 'moderne', 'styleModern', 'styleModernText'),
  preset('maison', 'maison', 'pavillon', 'styleHouse', 'styleHouseText'),
  preset('traditionnelle', 'traditionnelle', 'traditionnelle', 'styleTraditional', 'styleTraditionalText'),
  preset('mas', 'traditionnelle', 'mas', 'styleMas', 'styleMasText'),
  preset('bretonne', 'traditionnelle', 'bretonne', 'styleBreton', 'styleBretonText'),
  preset('bois', 'maison', 'bois', 'styleWood', 'styleWoodText'),
  preset('chalet', 'maison', 'chalet', 'styleChalet', 'styleChaletText'),
]

/** The id of the preset that a house of this look belongs to; it is also a brief's `style`. */
export function stylePresetForLook(look: string): HouseStyle {
  if (look === 'contemporaine' || look === 'californienne') return 'villa'
  const family = lookFamily(look)
  if (family === 'modern') return 'moderne'
  return family === 'traditional' && look !== 'pavillon' ? 'traditionnelle' : 'maison'
}
