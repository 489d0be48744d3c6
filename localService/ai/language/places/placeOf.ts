/** What a relation and the place it relates to mean together: "behind" and "the pool". */
import { isIn } from '../../words/nouns'
import type { Relation } from '../../words/places'
import type { Anchor, Place, Side } from './place'

/** The same whatever they relate to. */
const FIXED: { readonly [R in Relation]?: Place } = {
  farthest: { side: 'back', corner: 'left', isFar: true, isFarthest: true },
  otherCorner: { isOpposite: true, isFar: true },
  otherSides: { along: 'boundary', isRest: true },
  atSides: { along: 'boundary', except: ['front', 'back'] },
  threeSides: { along: 'boundary', except: ['front'] },
  there: { isIt: true },
}

/** What has two sides in the garden. */
const CROSSED = { pool: 1, terrace: 1, path: 1, entrance: 1 } as const

/** On one side of them something else stands than on another. */
const SIDED = { pool: 1, terrace: 1, garage: 1, entrance: 1 } as const

export function placeOf(relation: Relation, anchor: Anchor | null): Place {
  if (relation === 'atSides' && isIn(CROSSED, anchor)) return { near: anchor, inLine: true, flanking: 'both' }
  if (relation === 'halfway')
    return anchor === 'path' ? { near: 'path', isHalfway: true } : { isMiddle: true }
  const fixed = FIXED[relation]
  if (fixed) return { ...fixed }
  if (relation === 'otherSide') return { isOpposite: true, ...(isIn(CROSSED, anchor) && { near: anchor }) }
  if (relation === 'to') return anchor && anchor !== 'room' ? { to: anchor } : {}
  if (relation === 'end' && (anchor === 'terrace' || anchor === 'pool')) return { near: anchor, atEnds: true }
  if (relation === 'end')
    return { ...placeOf('back', anchor), ...((anchor === null || anchor === 'garden') && { isFar: true }) }
  if (anchor === 'street') return { side: 'front', ...(relation === 'along' && { along: 'boundary' }) }
  const side = isSide(relation) && relation !== 'around' ? relation : null
  const isAcross = side === 'left' || side === 'right' // "behind the fence" is along it, wherever that runs
  if (anchor === 'boundary') return { along: 'boundary', ...(isAcross && { side }) }
  if (anchor === null || anchor === 'house' || anchor === 'garden') return atHouse(relation, anchor)
  if (anchor === 'room') return {}
  const isAside = side === 'left' || side === 'right' // "to the front door" is no side of it
  if (side && isIn(SIDED, anchor) && (isAside || anchor !== 'entrance')) return { near: anchor, side } // "a hedge behind the pool"
  return {
    near: anchor,
    ...(relation === 'inside' && { on: true }),
    ...(relation === 'around' && { isRound: true }),
  }
}

/** Of the house or its garden, be they named or not. */
function atHouse(relation: Relation, anchor: 'house' | 'garden' | null): Place {
  if (anchor && (relation === 'eachSide' || relation === 'bothSides')) return { ...FIXED.atSides }
  if (relation === 'inside') return anchor === 'garden' ? { inGarden: true } : {}
  if (anchor === 'garden' && (relation === 'around' || relation === 'along'))
    return { along: 'boundary', side: 'around' }
  if (isSide(relation))
    return {
      side: relation,
      ...(anchor && { ofHouse: true }),
      ...(relation === 'back' && anchor === 'garden' && { isFar: true }),
    }
  return anchor === 'house' ? { near: 'house' } : {}
}

const SIDES: readonly Relation[] = ['front', 'back', 'left', 'right', 'around']
export const isSide = (relation: Relation): relation is Side => SIDES.includes(relation)
