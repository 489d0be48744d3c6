/** The ground that the house stands on: how large it is, and how steep. */
import { formatNumber, type Language } from '../../../shared/language'
import { type Token, textOf } from '../language/tokens'
import { nameOf, sides } from '../names'
import { areaOf, lengthAround } from '../scene/plan'
import type { Scene } from '../scene/scene'
import { fillIn } from '../texts'
import { COMPASS } from '../words/places'
import { inUnitAsked } from './areaUnits'
import { ADVICE } from './texts'

export function sayPlot(
  { site: { isRealTerrain, parcel } }: Scene,
  language: Language,
  asked: readonly Token[] = [],
): string {
  if (!isRealTerrain) return fillIn(ADVICE.noTerrain, language)
  const other = inUnitAsked(areaOf(parcel), asked, language)
  if (other)
    return fillIn(ADVICE.plotArea, language, { other, area: formatNumber(areaOf(parcel), 0, language) })
  const [xs, ys] = [parcel.map(([x]) => x), parcel.map(([, y]) => y)]
  const across = (values: number[]) => Math.max(...values) - Math.min(...values)
  return fillIn(ADVICE.plot, language, {
    area: formatNumber(areaOf(parcel), 0, language),
    sides: sides([across(xs), across(ys)], language),
    around: formatNumber(lengthAround(parcel), 0, language),
  })
}

const LEFT = /\b(?:left|remain\w*|reste\w*|restera\w*)\b/
const GROUND = /\b(?:garden|yard|plot|land|ground|jardin|terrain)\b/

/** "How much garden is left?" */
export function sayFreeGround(tokens: readonly Token[], { site }: Scene, language: Language): string | null {
  const text = textOf(tokens)
  const area = areaOf(site.parcel) - site.builtArea
  const isAsked = LEFT.test(text) && GROUND.test(text) && ASKS_HOW_MUCH.test(text)
  return isAsked && site.isRealTerrain && site.builtArea > 0
    ? fillIn(ADVICE.freeGround, language, { area: formatNumber(area, 0, language) })
    : null
}

const ASKS_HOW_MUCH = /\b(?:how (?:much|big)|much|combien|quelle|beaucoup|what)\b/

export function saySlope({ site: { isRealTerrain, slope } }: Scene, language: Language): string {
  if (!isRealTerrain) return fillIn(ADVICE.noTerrain, language)
  if (!slope) return fillIn(ADVICE.flat, language)
  return fillIn(ADVICE.slope, language, {
    percent: formatNumber(slope.percent, 1, language),
    towards: direction(slope.towards, language),
  })
}

/** The application tells directions in French: "Sud-ouest". */
function direction(towards: string, language: Language): string {
  const french = towards.toLowerCase()
  const words = Object.values(COMPASS).find((names) => nameOf(names, 'fr').replace('l’', '') === french)
  return words && language === 'en' ? nameOf(words, language) : french
}
