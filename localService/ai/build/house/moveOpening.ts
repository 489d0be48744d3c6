/** A door or window that stands goes elsewhere in its wall: "move the front door 1 m to the left". */
import { lengthIn } from '../../language/details'
import type { Wish } from '../../language/wishes'
import type { Scene } from '../../scene/scene'
import { isStep } from '../changes/steps'
import type { Draft } from '../draft'
import { sidesOf } from '../sides'

/** Metres, where only the way was said. */
const STEP = 1

interface Move {
  fields: { change: 'move'; by?: readonly number[]; along?: number; to?: 'center' }
  name: string
}

/**
 * Null where the wish moves nothing. `isOnly`: the house has one of the kind, so that its place can't be what tells
 * which is meant.
 */
export function moveIn(wish: Wish, { site }: Scene, draft: Draft, isOnly: boolean): Move | null {
  const { verb, article, place } = wish
  const isPut = isOnly && article !== 'indefinite' && (verb === null || verb === 'make' || verb === 'change')
  const isShifted = (verb === null || verb === 'change') && isStep(wish) && sideIn(wish) !== undefined // "a bit further left"
  if (verb !== 'move' && !isPut && !isShifted) return null
  const { language } = draft
  if (place.isMiddle || wish.tokens.some(({ text }) => MIDDLE.test(text)))
    return {
      fields: { change: 'move', to: 'center' },
      name: language === 'fr' ? 'au milieu' : 'to the middle',
    }
  const side = sideIn(wish)
  if (!side || !site.home) return null
  const length = lengthIn(wish, 'width')?.value ?? STEP
  const [x, y] = sidesOf(site.home.front)[side]
  return {
    fields: { change: 'move', by: [x * length, y * length], along: side === 'left' ? -length : length },
    name: WAYS[side][language],
  }
}

const MIDDLE = /^(?:milieu|centre|center|middle|central)$/
const WAYS = {
  left: { fr: 'vers la gauche', en: 'to the left' },
  right: { fr: 'vers la droite', en: 'to the right' },
}

/** "A bit further right" is read as no place. */
function sideIn({ place: { side }, tokens }: Wish): keyof typeof WAYS | undefined {
  if (side === 'left' || side === 'right') return side
  const said = tokens.find(({ text }) => /^(?:left|right|gauche|droite)$/.test(text))?.text
  if (!said) return undefined
  return /^(?:left|gauche)$/.test(said) ? 'left' : 'right'
}
