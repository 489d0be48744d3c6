/** Wishes beside a house that stands there: some words mean another thing outdoors than in it. */
import { mark } from '../language/details'
import { Lexicon } from '../language/lexicon'
import { isPlaced } from '../language/places'
import type { Wish } from '../language/wishes'
import type { Scene } from '../scene/scene'
import { TERRACE_COVERS } from '../words/garden'
import { isIn, type Noun } from '../words/nouns'
import { OBJECTS } from '../words/objects'

const COVERS = new Lexicon({ covered: TERRACE_COVERS.covered })

export function asOutdoors(wishes: readonly Wish[], scene: Scene): Wish[] {
  const isOutside = wishes.some(isFurnishingOutside)
  const hasCarport = wishes.some(({ noun, refused }) => noun === 'carport' && !refused)
  const hasPergola = wishes.some(({ noun }) => noun === 'pergola')
  return wishes.flatMap((wish) => {
    const own = isOutside ? asGardenFurniture(wish) : asGardenWall(wish, scene)
    const cover = hasPergola ? null : coverOf(own)
    if (hasCarport && isDrive(own)) {
      mark(own.tokens.filter(({ text }) => text === 'carport'))
      return [{ ...own, place: { thing: 'carport' } }]
    }
    return cover ? [own, cover] : [own]
  })
}

/** "Un mur de 2 m autour du terrain" is one of its own; "the walls" are those of the house. */
function asGardenWall(wish: Wish, { target }: Scene): Wish {
  const isWall =
    wish.noun === 'facade' &&
    wish.article === 'indefinite' &&
    wish.word.every(({ text }) => /^(?:mur|wall)$/.test(text))
  return isWall && !target && (wish.verb === null || wish.verb === 'make') ? { ...wish, noun: 'fence' } : wish
}

/** "Two armchairs and a coffee table on the terrace". */
const isFurnishingOutside = ({ noun, where }: Wish) =>
  (noun === 'furniture' || isIn(OBJECTS, noun)) &&
  where.some(
    ({ place, tokens }) =>
      place.near === 'terrace' ||
      place.near === 'pool' ||
      tokens.some(({ text }) => /^(?:dehors|jardin|outside|outdoors|garden)$/.test(text)),
  )

function asGardenFurniture(wish: Wish): Wish {
  const kind = wish.noun === 'furniture' && wish.word.map(({ text }) => GARDEN_KINDS.get(text)).find(Boolean)
  return kind ? { ...wish, noun: kind } : wish
}

const GARDEN_KINDS = new Map<string, Noun>([
  ['fauteuil', 'chair'],
  ['fauteuils', 'chair'],
  ['armchair', 'chair'],
  ['armchairs', 'chair'],
  ['table', 'table'],
  ['tables', 'table'],
])

/** "A gravel drive and a carport": one leads to the other. */
const isDrive = ({ noun, word, place }: Wish) =>
  noun === 'path' && !isPlaced(place) && !place.to && DRIVE.test(word[0]!.text)

const DRIVE = /^(?:allee|alee|acces|drive|driveway)$/

/** "A covered terrace": a pergola covers it. */
function coverOf(wish: Wish): Wish | null {
  const { noun, refused, verb, article, tokens } = wish
  const isNew = !refused && (verb === null || verb === 'make') && article !== 'definite'
  const cover = noun === 'terrace' && isNew ? COVERS.find(tokens) : null
  if (!cover) return null
  const word = tokens.slice(cover.from, cover.to)
  const bare = { tokens: word, word, mentions: [], parts: [], where: [], count: null, counted: null }
  return { ...wish, ...bare, noun: 'pergola', place: {}, joint: 'with' }
}
