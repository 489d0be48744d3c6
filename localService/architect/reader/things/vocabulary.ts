/** All words that the reader knows, each language by itself: "on" and "or" are words of both. */
import { indexOf } from '../language/phraseIndex'
import { MISSING } from '../words/missing'
import { RELATIONS, SPOTS } from '../words/places'
import * as SENTENCE from '../words/sentence'
import { LOOKS, MEASURES, STEPS, TOO } from '../words/sizes'
import { PASSIVES, VERBS } from '../words/verbs'
import { detailTables, THING_WORDS } from '.'

export const vocabularyIn = indexOf(() => [
  ...Object.values(SENTENCE),
  ...[MISSING, LOOKS, MEASURES, STEPS, TOO, RELATIONS, SPOTS, VERBS, PASSIVES],
  ...[THING_WORDS, ...detailTables()],
])
