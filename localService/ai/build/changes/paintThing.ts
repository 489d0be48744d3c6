/** How a thing that stands outside is to look: a colour or material, a step from the one it has, or that of another. */
import type { Language } from '../../../../shared/language'
import { describing, mark } from '../../language/details'
import { Lexicon } from '../../language/lexicon'
import type { Token } from '../../language/tokens'
import type { Wish } from '../../language/wishes'
import { nameOf } from '../../names'
import type { Scene } from '../../scene/scene'
import { COATS, LIKENED, SHADES, TOO_MUCH } from '../../words/finishes'
import { MATERIALS } from '../../words/materials'
import { isIn } from '../../words/nouns'
import { OBJECTS } from '../../words/objects'
import type { Objects } from '../find'
import { toneBeside } from '../house/finishes/looks'
import { pavingOf } from '../house/terraceSurface'
import { type Edit, type EditProblem, saysObjects } from './edits'

/** Whatever can be said of the look of a thing. */
export const THING_LOOKS = new Lexicon<string>(COATS, LIKENED, SHADES, TOO_MUCH)

/**
 * All that a wish says of a look. The verb may have taken the "too" of "too yellow"; that of "the fence too" says nothing of
 * the green before it.
 */
export function looksIn(wish: Pick<Wish, 'doing' | 'tokens' | 'word'>) {
  const all = [...wish.doing, ...describing(wish).tokens]
  const here = all.filter(({ source }) => source === all[0]!.source).toSorted((a, b) => a.start - b.start)
  const said = TOO.test(here.at(-1)?.text ?? '') ? here.slice(0, -1) : here
  return { tokens: [...said, ...all.filter((token) => !here.includes(token))] }
}
const TOO = /^(?:too|trop)$/

/** "Lighter wood", "a darker stone": another step of what is there, and no other kind. */
export const saysShade = (wish: Pick<Wish, 'doing' | 'tokens' | 'word'>) =>
  THING_LOOKS.findAll(looksIn(wish).tokens).some(({ id }) => isIn(SHADES, id))

/** "White instead of brown". */
export const isOldColour = ({ source, start }: Token) =>
  /(?:instead of|rather than|au lieu d[eu]|plutôt que) (?:the |l[ea] )?$/i.test(source.slice(0, start))

export function paint(objects: Objects, wish: Wish, scene: Scene, language: Language): Edit | EditProblem {
  const look = lookSaid(looksIn(wish).tokens, language)
  if (objects.isHouse || scene.target?.kind === 'house') return 'paintHouse'
  if (!look) return 'whichColour'
  const things = scene.objects.filter(({ ref }) => objects.refs.includes(ref))
  const [thing, other] = things
  const isTerrace = thing?.noun === 'terrace' && !other && !look.isLike
  const paving = isTerrace ? pavingOf(thing, wish, language) : null
  if (paving) return paving
  const isSet = wish.noun === 'chair' && things.some(({ noun }) => noun === 'table') // they keep their table as it is
  const isLaid = things.every(({ noun }) => noun === 'path' || noun === 'terrace')
  return {
    actions: objects.refs.flatMap((target) => {
      const action = { type: 'paint', target, ...(isSet && { part: 'chairs' }) }
      const below = isLaid && look.below ? [{ ...action, material: look.below }] : []
      return [...below, { ...action, ...look.fields }]
    }),
    said: `${language === 'fr' ? 'peindre' : 'paint'} ${isSet ? nameOf(OBJECTS.chair, language, 2) : saysObjects(objects, language)} (${look.name})`,
  }
}

function lookSaid(tokens: readonly Token[], language: Language) {
  const found = THING_LOOKS.findAll(tokens).filter(({ from }) => !isOldColour(tokens[from]!))
  const isComplaint = ({ from }: { from: number }) => TOO.test(tokens[from]!.text)
  const coats = found.filter(
    ({ id, from }) => !isIn(SHADES, id) && !(from > 0 && isComplaint({ from: from - 1 })),
  )
  const colour = coats.findLast(({ id }) => !isIn(MATERIALS, id))
  const coat = colour ?? coats.at(-1) // of "black metal" the colour is what one sees
  const step = found.findLast((one) => isIn(SHADES, one.id) && !(coat && isComplaint(one))) // "too dark, white please"
  const tone = coat && !step ? toneBeside(tokens, coat) : null // "light wood"
  const shade = step ?? tone
  for (const { from, to } of [...found, ...(tone ? [tone] : [])]) mark(tokens.slice(from, to))
  if (!coat && !shade) return null
  const like = coat && tokens[coat.from]!.like
  const named = [
    coat && (like ? like.name : nameOf(COATS[coat.id]!, language)),
    shade && nameOf(SHADES[shade.id as keyof typeof SHADES], language),
  ]
  return {
    fields: { ...(coat && { material: like ? like.id : coat.id }), ...(shade && { shade: shade.id }) },
    name: named.filter(Boolean).join(', '),
    isLike: like !== undefined,
    below: coats.find(({ id }) => id !== coat?.id)?.id, // "brick, the same colour as the roof"
  }
}
