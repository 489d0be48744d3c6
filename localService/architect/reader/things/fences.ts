/** Fences and low walls. */
import { long, oneOf, orNone, ownSide, within } from '../grammar/details'
import { making, type Thing } from '../grammar/things'
import { FENCE_STYLES, GATE, WALL_COVERS } from '../words/lines'
import { PAINTS } from '../words/materials'
import { PAINTED } from './changes'
import { COURSE, courseOf, heightOf, lineHeight } from './courses'
import { FENCE_CHANGES } from './lineChanges'

const FENCE = {
  ...{ style: oneOf(FENCE_STYLES), cover: oneOf(WALL_COVERS), colour: oneOf(PAINTS) },
  height: lineHeight,
  usual: heightOf({ low: 0.8, high: 1.8 }),
  gate: orNone(
    within(GATE, { width: long('width', { isUsual: true }), colour: oneOf(PAINTS), side: ownSide }),
  ),
  ...COURSE,
}

const fenced = (own?: keyof typeof FENCE_STYLES) =>
  making(FENCE, ({ style, cover, height, usual, colour, gate, ...where }) => {
    if (cover && style && style !== 'muret') return null
    const gateSide = gate ? gate.side : undefined
    const isPlaced = Object.keys(where).length > 0 // else "with a gate on the left" tells where the fence is
    const course = courseOf(isPlaced || !gateSide ? where : { side: gateSide })
    return (
      course && [
        {
          ...{ type: 'fence', style: cover ? 'muret' : (style ?? own), height: height ?? usual },
          colour: colour ?? cover,
          ...(gate !== undefined && { gate: gate !== false }),
          ...(gate && { gateWidth: gate.width, gateColour: gate.colour }),
          ...(isPlaced && gateSide && { gateSide }),
          ...course,
        },
      ]
    )
  })

const CHANGES = { ...FENCE_CHANGES, paint: PAINTED }

export const FENCES = {
  fence: {
    words: {
      fr: 'une clôture, palissade, barrière, barrière de sécurité',
      en: 'a fence, fencing, picket fence, railings, safety fence',
    },
    example: { fr: 'une clôture en bois de 1,5 m devant', en: 'a wooden fence 1.5 m high in front' },
    can: { make: fenced(), ...CHANGES },
  },
  mesh: {
    words: { fr: 'un grillage', en: 'a wire fence, wire mesh fence, chain link fence, mesh fence' },
    isA: 'fence',
    example: { fr: 'un grillage de 1,5 m à gauche', en: 'a wire fence 1.5 m high on the left' },
    can: { make: fenced('grillage'), ...CHANGES },
  },
  paling: {
    words: { fr: 'une ganivelle', en: 'a chestnut paling, chestnut fence, paling fence' },
    isA: 'fence',
    example: { fr: 'une ganivelle à gauche', en: 'chestnut paling on the left' },
    can: { make: fenced('ganivelle'), ...CHANGES },
  },
  lowWall: {
    words: {
      fr: 'un muret, mur de clôture, murette, mur',
      en: 'a low wall, garden wall, boundary wall, drystone wall, wall, dwarf wall',
    },
    isA: 'fence',
    example: { fr: 'un muret de 80 cm devant', en: 'a low wall 80 cm high in front' },
    can: { make: fenced('muret'), ...CHANGES },
  },
} satisfies Record<string, Thing>
