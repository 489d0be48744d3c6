/** What is wired or plumbed. Ids are those of its action. */
import type { Table } from '../language/tables'

export const LAMP_WORDS = {
  lamp: {
    fr: 'une lampe, lampadaire, réverbère, borne, borne lumineuse, spot, spot solaire, lampe solaire, projecteur, lanterne, éclairage, éclairage extérieur, lumière, applique, applique extérieure, lampe de jardin, des lumières, lumières dans le jardin',
    en: 'a lamp, light, some lights, outdoor light, garden light, wall light, lamp post, lantern, lighting, outdoor lighting, garden lighting, spotlight, solar light, bollard light, bollard, floodlight, path light',
  },
} satisfies Table

export const FIXTURE_WORDS = {
  outlet: {
    fr: 'une prise, prise électrique, prise de courant',
    en: 'a socket, power socket, outlet, power outlet, plug socket, electric socket',
  },
  switch: { fr: 'un interrupteur', en: 'a light switch' },
  'outdoor-tap': {
    fr: 'un robinet, robinet extérieur, robinet de jardin, point d’eau',
    en: 'a tap, outdoor tap, outside tap, garden tap, faucet, water tap',
  },
  washbasin: { fr: 'un lavabo, vasque', en: 'a washbasin, basin, hand basin, bathroom sink' },
  'kitchen-sink': { fr: 'un évier', en: 'a kitchen sink, sink' },
  bathtub: { fr: 'une baignoire', en: 'a bathtub, bath tub, bath, tub' },
  shower: { fr: 'une douche, cabine de douche, douche à l’italienne', en: 'a shower, walk-in shower' },
  'washing-machine': { fr: 'un lave-linge, machine à laver', en: 'a washing machine' },
  dishwasher: { fr: 'un lave-vaisselle', en: 'a dishwasher' },
  'water-heater': { fr: 'un chauffe-eau, ballon d’eau chaude', en: 'a water heater, boiler, hot water tank' },
} satisfies Table

export type Fixture = keyof typeof FIXTURE_WORDS
