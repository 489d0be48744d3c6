/** "Brique à l'extérieur, blanc à l'intérieur": each side of the picked wall, or of the house's walls, on its own. */
import { mark } from '../../language/details'
import { Lexicon } from '../../language/lexicon'
import { cutIntoSegments } from '../../language/segments'
import { type Token, written } from '../../language/tokens'
import { nameOf, quote } from '../../names'
import type { Scene } from '../../scene/scene'
import { PAINTS } from '../../words/materials'
import type { Draft } from '../draft'

const MATERIAL_WORDS = new Lexicon(PAINTS)
const SIDES = {
  outside: { fr: 'extérieur, dehors', en: 'outside' },
  inside: { fr: 'intérieur, dedans', en: 'inside' },
}
const SIDE_WORDS = new Lexicon(SIDES)

/** False unless every part of the request names a side and what it is to be made of. */
export function paintSides(draft: Draft, { target, objects }: Scene, tokens: readonly Token[]): boolean {
  const parts = cutIntoSegments(tokens).map((segment) => ({
    said: segment.tokens,
    side: SIDE_WORDS.find(segment.tokens)?.id,
    material: MATERIAL_WORDS.find(segment.tokens)?.id,
  }))
  if (parts.length < 2 || parts.some(({ side, material }) => !side || !material)) return false
  const houses = objects.filter(({ isHouse }) => isHouse)
  for (const { said, side, material } of parts) {
    const item = `${nameOf(SIDES[side!], draft.language)} (${nameOf(PAINTS[material!], draft.language)})`
    const paint = {
      type: 'paint',
      material: material === 'bois-chene' && side === 'outside' ? 'bardage-clin' : material,
    }
    mark(said)
    if (target?.kind === 'wall') draft.ask([{ ...paint, target: 'target', side }], item)
    else if (side === 'outside' && houses.length === 1) {
      draft.ask([{ ...paint, target: houses[0]!.ref, part: 'facade' }], item)
    } else draft.lack(quote(written(said), draft.language))
  }
  return true
}
