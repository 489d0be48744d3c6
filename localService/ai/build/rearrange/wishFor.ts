import type { Wish } from '../../language/wishes'
import type { SceneObject } from '../../scene/scene'

/** What is asked of a thing that stands there, in the form in which single changes are carried out. */
export const wishFor = (
  { noun }: SceneObject,
  said: Pick<Wish, 'verb' | 'tokens' | 'place' | 'where'> & Partial<Wish>,
): Wish => ({
  ...{ noun, word: [], mentions: [], article: 'definite', count: null, counted: null },
  ...{ doing: [], refused: false, joint: 'start', parts: [] },
  ...said,
})
