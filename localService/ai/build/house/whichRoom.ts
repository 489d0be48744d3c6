/** Which room of the house that stands is meant: "bedroom 2", "the back bedroom", "the nursery". */
import { mark } from '../../language/details'
import { Lexicon } from '../../language/lexicon'
import { articleBefore, isPlural } from '../../language/nouns'
import type { Wish } from '../../language/wishes'
import { nameOf } from '../../names'
import type { SceneObject } from '../../scene/scene'
import { ROOMS as ROOM_NAMES, type RoomKind } from '../../words/houses'
import type { Noun } from '../../words/nouns'
import type { Draft } from '../draft'
import { nameOfNumbered, numbersAfter } from './floors'

const ROOM_WORDS = new Lexicon(ROOM_NAMES)
const WALL = /^(?:murs?|cloisons?|walls?|partitions?)$/

/** What a wish says of its room. */
type Naming = Pick<Wish, 'noun' | 'tokens' | 'word' | 'place'>

/** "The kids' room", "the nursery". */
const KINDS: { readonly [N in Noun]?: RoomKind } = {
  bedroom: 'bedroom',
  suite: 'bedroom',
  bathroom: 'bathroom',
  office: 'office',
  laundry: 'laundry',
  pantry: 'storage',
}

export const roomIn = ({ noun, mentions, place, tokens }: Wish): RoomKind | undefined =>
  place.room ??
  (noun === 'entranceDoor' ? undefined : ROOM_WORDS.find(tokens)?.id) ??
  [...(noun ? [noun] : []), ...mentions].map((one) => KINDS[one]).find((kind) => kind !== undefined)

/** One of several rooms: the words that say which, and how answers do. */
export const WHICH = [
  {
    id: 'largest',
    words: /^(?:master|main|parentale?|parents|principale?|largest|biggest)$/,
    name: { fr: 'la plus grande', en: 'the largest' },
  },
  { id: 'smallest', words: /^(?:smallest|littlest)$/, name: { fr: 'la plus petite', en: 'the smallest' } },
  { id: 'back', words: /^(?:fond|back|rear|arriere)$/, name: { fr: 'au fond', en: 'at the back' } },
  { id: 'front', words: /^(?:front|devant|avant)$/, name: { fr: 'devant', en: 'in front' } },
  { id: 'left', words: /^(?:gauche|left)$/, name: { fr: 'à gauche', en: 'on the left' } },
  { id: 'right', words: /^(?:droite|right)$/, name: { fr: 'à droite', en: 'on the right' } },
] as const

/** "La plus petite", "the small bedroom". */
const isLeast = (tokens: Naming['tokens'], at: number) =>
  /^(?:petite|small|little)$/.test(tokens[at]!.text) &&
  (tokens[at - 1]?.text === 'plus' || /^(?:chambre|bedroom)$/.test(tokens[at + 1]?.text ?? ''))

/** "La plus grande chambre"; and "our bedroom" is that of the parents. */
const isMostLarge = (tokens: Naming['tokens'], at: number) =>
  (tokens[at]!.text === 'grande' && tokens[at - 1]?.text === 'plus') ||
  (/^(?:notre|our)$/.test(tokens[at]!.text) && /^(?:chambre|bedroom|room)$/.test(tokens[at + 1]?.text ?? ''))

/** The fields by which the application knows the room, and what answers call it. */
export function roomMeant(kind: RoomKind, wish: Naming, { rooms }: SceneObject, draft: Draft) {
  const [number] = numbersAfter(kind, wish)
  const alike = rooms.filter(({ usage }) => usage === kind)
  const numbered = number ? nameOfNumbered(alike, number) : undefined
  const which =
    alike.length === 1
      ? undefined
      : WHICH.find(({ id, words }) =>
          wish.tokens.some(
            ({ text }, i) =>
              words.test(text) ||
              (id === 'largest' && isMostLarge(wish.tokens, i)) ||
              (id === 'smallest' && isLeast(wish.tokens, i)),
          ),
        )
  mark(wish.tokens.filter(({ text }) => WHICH.some(({ words }) => words.test(text))))
  const isEach = isPlural(wish.tokens) && !which && !numbered
  const name = nameOf(ROOM_NAMES[kind], draft.language, isEach ? alike.length : 1)
  return {
    isUnclear: kind === 'bedroom' && isOneBedroom(wish) && alike.length > 1 && !which && !numbered, // "the kids' room"
    fields: { room: numbered ?? kind, ...(which && { which: which.id }) },
    name: [name, numbered ? number : which?.name[draft.language]].filter(Boolean).join(' '),
  }
}

/** "The kids' room" is one of several; "the bedroom walls" may be those of all. */
function isOneBedroom({ noun, tokens, word }: Naming): boolean {
  const named = ROOM_WORDS.findAll(tokens).find(({ id }) => id === 'bedroom')
  const room = noun === 'bedroom' ? word : named ? tokens.slice(named.from, named.to) : []
  const [first, last] = [room[0], room.at(-1)]
  const isSeveral = isPlural(room.filter(({ text }) => /^(?:chambre|room|bedroom)s$/.test(text))) // "les chambres des enfants"
  if (!first || !last || isSeveral) return false
  const at = tokens.indexOf(first)
  const isSomeones =
    /^(?:sa|son|leur|his|her|their)$/.test(tokens[at - 1]?.text ?? '') || first.text !== 'bedroom'
  if (articleBefore(tokens, at) !== 'definite' && !isSomeones) return false
  return !WALL.test(tokens[tokens.indexOf(last) + 1]?.text ?? '')
}
