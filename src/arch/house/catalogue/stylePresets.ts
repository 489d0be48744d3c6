/** The eight styles offered to users, each a general style and a look. */
import { withTexts } from '../../../i18n/messages'
import { tArchHouse } from '../../houseTexts'
import type { HouseStyle } from '../records'
import { type HouseLook, lookFamily } from './looks'

export type StylePreset = ReturnType<typeof preset>

type TextKey = Parameters<typeof tArchHouse>[0]

const preset = (id: string, style: HouseStyle, look: HouseLook, label: TextKey, text: TextKey) =>
  withTexts({ id, style, look }, tArchHouse, { label, text })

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
