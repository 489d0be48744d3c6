/** Fences, low walls and the gates in them. */
import { long, oneOf, orNone, place, within } from '../grammar/details'
import { making, type Thing } from '../grammar/things'
import { FENCE_STYLES, GATE } from '../words/lines'
import { PAINTS } from '../words/materials'
import { PAINTED } from './changes'
import { LINE_CHANGES } from './lineChanges'
import { lineAt } from './placing'

type Style = keyof typeof FENCE_STYLES

const LINE = {
  height: long('height', { isUsual: true }),
  colour: oneOf(PAINTS),
  gate: orNone(within(GATE, { width: long('width', { isUsual: true }), colour: oneOf(PAINTS) })),
  place: place('front', 'back', 'left', 'right', 'along', 'around'),
}

const fenced = (usual?: Style) =>
  making({ style: oneOf(FENCE_STYLES), ...LINE }, ({ style, height, colour, gate, place }) => [
    {
      type: 'fence',
      style: style ?? usual,
      height,
      colour,
      ...(gate !== undefined && { gate: gate !== false }),
      ...(gate && { gateWidth: gate.width, gateColour: gate.colour }),
      ...lineAt(place),
    },
  ])

const CHANGES = { ...LINE_CHANGES, paint: PAINTED }

export const FENCES = {
  fence: {
    words: { fr: 'une clôture, palissade, barrière', en: 'a fence, fencing, picket fence, railings' },
    example: { fr: 'une clôture en bois de 1,5 m devant', en: 'a wooden fence 1.5 m high in front' },
    can: { make: fenced(), ...CHANGES },
  },
  mesh: {
    words: { fr: 'un grillage', en: 'a wire fence, wire mesh fence, chain link fence, mesh fence' },
    isA: 'fence',
    example: { fr: 'un grillage de 1,5 m à gauche', en: 'a wire fence 1.5 m high on the left' },
    can: { make: fenced('grillage'), ...CHANGES },
  },
  lowWall: {
    words: {
      fr: 'un muret, mur de clôture, murette, mur en pierre, mur de pierre',
      en: 'a low wall, garden wall, boundary wall, stone wall, drystone wall, dwarf wall',
    },
    isA: 'fence',
    example: { fr: 'un muret de 80 cm devant', en: 'a low wall 80 cm high in front' },
    can: { make: fenced('muret'), ...CHANGES },
  },
} satisfies Record<string, Thing>
