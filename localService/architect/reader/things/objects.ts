/** Ready-made things that stand in a garden. */
import { count, long, oneOf, size, spot, within } from '../grammar/details'
import { changing, making, type Thing } from '../grammar/things'
import type { Table } from '../language/tables'
import { PAINTS } from '../words/materials'
import { OBJECT_WORDS } from '../words/objects'
import { STEPS } from '../words/sizes'
import { MOVED, PAINTED, REMOVED, TURNED } from './changes'
import { standsAt } from './placing'

type Kind = keyof typeof OBJECT_WORDS

const CHAIRS = {
  chairs: { fr: 'chaise, place, personne', en: 'chair, seat, person, people' },
} satisfies Table
const LARGER = { larger: STEPS.larger, smaller: STEPS.smaller } satisfies Table
const FACTORS = { larger: 1.3, smaller: 0.75 }

const SIZED = {
  size,
  width: long('width', { isUsual: true }),
  length: long('length'),
  height: long('height'),
}

const set = (kind: Kind) =>
  making(
    {
      ...{ count, material: oneOf(PAINTS), ...SIZED, place: spot },
      ...(kind === 'table' && { chairs: within(CHAIRS, { count }) }),
    },
    (said) => {
      const { count, material, size, place } = said
      const chairs = 'chairs' in said ? (said.chairs as { count?: number }).count : undefined
      return [
        {
          type: 'object',
          kind,
          material,
          width: size?.[0] ?? said.width ?? said.length,
          depth: size?.[1],
          height: said.height,
          chairs,
          ...standsAt(place, count),
        },
      ]
    },
  )

/** To its new measures, as it stands: along x and y of the plot. */
const RESIZED = changing({ ...SIZED, step: oneOf(LARGER) }, (said, { ref, rect, height }) => {
  const sides = [rect[2] - rect[0], rect[3] - rect[1]] as const
  const scale = (factor: number | [number, number, number]) => [
    { type: 'scale' as const, target: ref, factor },
  ]
  if (said.size) {
    const [long, short] = [Math.max(...said.size), Math.min(...said.size)]
    const isAlongX = sides[0] >= sides[1]
    return scale([(isAlongX ? long : short) / sides[0], (isAlongX ? short : long) / sides[1], 1])
  }
  if (said.height) return scale([1, 1, said.height / height])
  return said.step ? scale(FACTORS[said.step]) : { ask: 'howMuch' }
})

const object = (kind: Kind): Thing => ({
  words: OBJECT_WORDS[kind],
  example: {
    fr: `${OBJECT_WORDS[kind].fr.split(', ')[0]} près de la piscine`,
    en: `${OBJECT_WORDS[kind].en.split(', ')[0]} near the pool`,
  },
  can: {
    make: set(kind),
    resize: RESIZED,
    move: MOVED,
    turn: TURNED,
    paint: PAINTED,
    remove: REMOVED,
  },
})

export const OBJECTS: Readonly<Record<string, Thing>> = Object.fromEntries(
  (Object.keys(OBJECT_WORDS) as Kind[]).map((kind) => [kind, object(kind)]),
)
