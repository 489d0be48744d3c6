/** What stands there, by the names that people give it. */
import { farthestTo, type Scene, type SceneObject, type Side } from '../../scene/readScene'

export interface Standing extends SceneObject {
  thing: string | null // its row in the table of things
}

/** "All the benches", "the left one". */
export interface Chosen {
  all: boolean
  side?: Side | undefined
}

/** Null where several are as good. The one that was just spoken of comes before the others. */
export function choose(
  candidates: readonly Standing[],
  { all, side }: Chosen,
  scene: Scene,
): readonly Standing[] | null {
  if (all || candidates.length < 2) return candidates
  if (side) return candidates.filter((one) => one === farthestTo(side, candidates, scene))
  const spokenOf = candidates.filter(({ ref }) => scene.selection.some((one) => one.ref === ref))
  return spokenOf.length === 1 ? spokenOf : null
}
