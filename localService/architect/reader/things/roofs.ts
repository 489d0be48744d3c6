/** The roof of a house: its shape, its slope, and what covers it. */
import { angle, type Detail, ofThe } from '../grammar/details'
import { changing, type Thing } from '../grammar/things'
import { withoutArticles } from '../language/names'
import type { Table } from '../language/tables'
import { SHADES } from '../words/finishes'
import { ROOF_MATERIALS, ROOFS } from '../words/houses'
import { PAINTS } from '../words/materials'
import { IN_HOUSE } from './inHouse'

const ROOF = {
  roof: {
    fr: 'un toit, toiture, couverture, tuiles, pente de toit, inclinaison du toit',
    en: 'a roof, roofing, roof tiles, roof pitch, pitch of the roof, roof slope',
  },
} satisfies Table

const SLOPES = {
  steeper: {
    fr: 'plus pentu, plus pentue, plus raide, plus incliné, plus inclinée, plus fort',
    en: 'steeper, more pitched',
  },
  flatter: {
    fr: 'moins pentu, moins pentue, moins raide, plus doux, plus douce',
    en: 'shallower, less steep',
  },
} satisfies Table
const STEP = 10 // degrees

/** The covering of a brief is a material by another name. */
const COVERINGS: Partial<Record<keyof typeof ROOF_MATERIALS, string>> = {
  zinc: 'zinc-joint-debout',
  vegetal: 'gazon',
}

/** "A green roof" is planted, but one can also paint it green. */
const covering: Detail<string> = {
  tables: [ROOF_MATERIALS],
  read: (part) => {
    const named = ofThe(ROOF_MATERIALS).read(part)
    return named && (COVERINGS[named] ?? named)
  },
}
const colour: Detail<string> = {
  tables: [PAINTS],
  read: (part) => {
    const named = ofThe(PAINTS).read(part)
    return named === 'acier' ? undefined : named // sheet metal covers it
  },
}

/** "The shed roof" is that of the shed. */
const style: Detail<keyof typeof ROOFS> = {
  tables: [ROOFS],
  read: (part) => (/^sheds?$/i.test(part.text) ? undefined : ofThe(ROOFS).read(part)),
}

const ROOFED = {
  ...{ style, angle, slope: ofThe(SLOPES), shade: ofThe(SHADES) },
  ...{ ofHouse: IN_HOUSE.ofHouse, again: ofThe(withoutArticles(ROOF)) },
}

const MOST_MORE = 15 // degrees: no steep roof has so few

/** Another shape comes first: it brings a covering of its own. */
const roofed = (looks: Record<'first' | 'second', Detail<string>>) =>
  changing({ ...looks, ...ROOFED }, (said, { ref: target }) => {
    const { style, angle, slope, first, second, shade, ofHouse: _, again: __ } = said
    const isMore = slope === 'steeper' && angle !== undefined && angle <= MOST_MORE // "10° steeper"
    const steeper = isMore ? angle : slope && !angle ? (slope === 'steeper' ? STEP : -STEP) : undefined
    const material = first ?? second
    if (first && second) return null
    const steps = [
      ...((style ?? angle ?? steeper)
        ? [{ type: 'houseRoof', target, style, pitch: isMore ? undefined : angle, steeper } as const]
        : []),
      ...((material ?? shade) ? [{ type: 'paint', target, part: 'roof', material, shade } as const] : []),
    ]
    return steps.length > 0 ? steps : { ask: 'whatRoof' }
  })

const covered = roofed({ first: covering, second: colour })
const painted = roofed({ first: colour, second: covering })

export const HOUSE_ROOFS = {
  roof: {
    words: ROOF.roof,
    partOf: 'house',
    example: { fr: 'un toit en ardoise', en: 'a slate roof' },
    can: {
      make: covered,
      replace: covered,
      ...{ resize: painted, paint: painted },
    },
  },
} satisfies Record<string, Thing>
