/** Terraces, which lie against the house unless they are told to lie elsewhere. */
import { areaIn, mark, saidLengthIn, sidesWithin, sizeIn, within } from '../../../language/details'
import { Lexicon } from '../../../language/lexicon'
import type { Wish } from '../../../language/wishes'
import { extentOf, lookingTo } from '../../../scene/plan'
import type { Site } from '../../../scene/site'
import { TERRACE_MATERIALS } from '../../../words/materials'
import { sizeOf, TERRACE_AREAS } from '../../sizeWords'
import { type Maker, optional, surfaceOf } from './maker'

const MATERIAL_WORDS = new Lexicon(TERRACE_MATERIALS)
const USUAL_SIZE = [6.4, 3.8] as const
const USUAL_DEPTH = 3.5 // along the whole house

export const terrace: Maker = (wish, site) => {
  if (wish.mentions.includes('shape')) leaveShape(wish)
  const isConcrete = wish.tokens.some(({ text }) => /^(?:beton|concrete)$/.test(text)) // « une dalle béton » is of no stone
  const size = sidesWithin(sizeIn(wish), 1, 40) ?? alongHouse(wish, site) ?? oneSideOf(wish)
  return {
    type: 'terrace',
    ...optional({
      ...surfaceOf(wish, MATERIAL_WORDS),
      ...(isConcrete && { material: 'beton' }),
      size,
      area: size ? undefined : (within(areaIn(wish), 2, 500) ?? TERRACE_AREAS[sizeOf(wish) ?? 'usual']),
      side: wish.place.side ?? (isAlongBack(wish) ? 'back' : undefined),
    }),
  }
}

/** The letter of "en L" looks like an article. */
function leaveShape({ tokens }: Wish) {
  for (const [i, { text }] of tokens.entries())
    if (text === 'en' && /^[ltu]$/.test(tokens[i + 1]?.text ?? ''))
      for (const token of tokens.slice(i, i + 2)) token.isLeft = true
}

/** "3 m deep", "5 m wide": the other side is the usual one. */
function oneSideOf(wish: Wish): [number, number] | undefined {
  const width = within(saidLengthIn(wish, 'width'), 1, 40)
  const depth = within(saidLengthIn(wish, 'length'), 1, 40)
  return width || depth ? [width ?? USUAL_SIZE[0], depth ?? USUAL_SIZE[1]] : undefined
}

/** "Sur toute la largeur de la maison", "along the whole back of the house". */
function alongHouse(wish: Wish, { home }: Site): [number, number] | undefined {
  const { tokens, where } = wish
  const words = [...tokens, ...where.flatMap((phrase) => phrase.tokens)].toSorted((a, b) => a.start - b.start)
  const from = words.findIndex(({ text }) => /^(?:toute?|whole|full|entire)$/.test(text))
  const to = words.findIndex(({ text }, i) => i > from && WHOLE_SIDE.test(text))
  if (!home || from < 0 || to < 0 || to > from + 2) return undefined
  mark(
    words.filter(({ text }, i) => i >= from || /^(?:sur|along|across|wide|large|long|grande?)$/.test(text)),
  )
  const [width] = lookingTo(home.front).size(extentOf(home.rect))
  return [Math.round(width * 10) / 10, within(saidLengthIn(wish, 'length'), 1, 40) ?? USUAL_DEPTH]
}

const isAlongBack = ({ tokens, where }: Wish) =>
  [...tokens, ...where.flatMap((phrase) => phrase.tokens)].some(({ text }) =>
    /^(?:back|rear|arriere)$/.test(text),
  )

const WHOLE_SIDE = /^(?:largeur|longueur|facade|arriere|width|length|back|rear)$/
