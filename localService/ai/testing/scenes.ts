/** Contexts as the application sends them. */
const EMPTY_SITE = { ground: 'flat', parcel: [], houses: [], garden: [] }

export const EMPTY = {
  units: 'm',
  objects: [],
  selection: [],
  stats: { faces: 0, edges: 0, groups: 0, components: 0 },
  features: ['object', 'garden'],
  site: EMPTY_SITE,
}

const box = (size: [number, number, number] = [1, 1, 1]) => ({ min: [0, 0, 0], max: size })
const thing = (ref: string, name: string, kind = 'group') => ({ ref, name, kind, bbox: box() })

const VILLA = {
  ...thing('h1', 'Maison', 'house'),
  bbox: box([12, 9, 6.5]),
  description:
    'Maison générée : 2 niveaux, 11 pièces dont 4 chambres, toit gable, piscine ; réseaux : électricité',
}
const HOUSE_ON_SITE = {
  ref: 'h1',
  name: 'Maison',
  rect: [0, 0, 12, 9],
  entrance: { point: [4, 0], outward: [0, -1] },
  terraces: [[0, 9, 6, 12]],
  pools: [],
  outlooks: [{ room: 'kitchen', point: [12, 4], outward: [1, 0], isWindow: true }],
}

export const HOUSE = {
  ...EMPTY,
  objects: [VILLA],
  site: { ...EMPTY_SITE, houses: [HOUSE_ON_SITE] },
}

/** The same with a garage, to which no drive leads. */
export const WITH_GARAGE = {
  ...HOUSE,
  site: {
    ...HOUSE.site,
    houses: [{ ...HOUSE_ON_SITE, garage: { point: [10, 0], outward: [0, -1] } }],
  },
}

/** The same house a sixth of a right angle from the model's axes, and a bench. */
export const TURNED = {
  ...HOUSE,
  objects: [VILLA, thing('i6', 'Banc', 'component')],
  alongHouse: { turn: 15, site: HOUSE.site, boxes: { h1: VILLA.bbox } },
}

/** On flat ground, with a hedge six metres around the house and its pool. */
export const HEDGED = {
  ...HOUSE,
  objects: [VILLA, { ...thing('i1', 'Haie'), bbox: { min: [-6, -6, 0], max: [18, 15, 1.5] } }],
  site: { ...EMPTY_SITE, houses: [{ ...HOUSE_ON_SITE, pools: [[0, 9, 8, 13]] }] },
}

const GARDEN_TYPES: Readonly<Record<string, string>> = {
  i1: 'hedge',
  i2: 'plant',
  i3: 'plant',
  i4: 'plant',
  i5: 'pool',
}

const IN_THE_GARDEN = [
  thing('i1', 'Haie'),
  thing('i2', 'Olivier', 'component'),
  thing('i3', 'Olivier 2', 'component'),
  thing('i4', 'Chêne', 'component'),
  thing('i5', 'Piscine'),
  thing('i6', 'Banc', 'component'),
  thing('i7', 'Cube rouge'),
]

/** A house, a hedge, two olive trees, an oak, a pool, a bench and a red cube. */
export const GARDEN = {
  ...HOUSE,
  objects: [VILLA, ...IN_THE_GARDEN],
  site: {
    ground: 'terrain',
    parcel: [
      [0, 0],
      [30, 0],
      [30, 20],
      [0, 20],
    ],
    slope: { percent: 3.3, towards: 'sud' },
    houses: [HOUSE_ON_SITE],
    garden: IN_THE_GARDEN.flatMap(({ ref, name }) =>
      GARDEN_TYPES[ref] ? [{ ref, type: GARDEN_TYPES[ref], name, rect: [0, 0, 1, 1] }] : [],
    ),
  },
}

export const PICKED_HOUSE = { ...HOUSE, target: { kind: 'house', label: 'Maison', name: 'Maison' } }

const WINDOW = { kind: 'window', label: 'Fenêtre', position: 2, width: 1.2, height: 1.25, sill: 0.9 }
const WALL = { length: 6, height: 2.5, thickness: 0.3, exterior: true, openings: [WINDOW] }

export const PICKED_WALL = { ...HOUSE, target: { kind: 'wall', label: 'Mur', house: 'Maison', wall: WALL } }

export const PICKED_WINDOW = {
  ...HOUSE,
  target: { kind: 'opening', label: 'Fenêtre', house: 'Maison', wall: WALL, opening: WINDOW },
}

/** The house with rooms for these uses. */
export const withRooms = (...usages: string[]) => ({
  ...HOUSE,
  objects: [
    { ...HOUSE.objects[0], rooms: usages.map((usage, i) => ({ usage, name: `Pièce ${i + 1}`, area: 50 })) },
  ],
})
