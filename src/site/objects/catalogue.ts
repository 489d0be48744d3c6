/** Ready-made objects that are placed by themselves. */

export interface FreeObject {
  name: string // French, as stored in the model
  size: readonly [width: number, height: number, depth: number] // along x, z and y
  material: string
  opening?: FreeOpening
}

/** What a free door or window becomes in a wall. */
export type FreeOpening = 'garage' | 'entrance' | 'french-window' | 'bay' | 'velux' | 'window' | 'door'

/** In the order in which they are offered. Ids and names are stored in projects. */
export const FREE_OBJECT_CATALOGUE = {
  'garage-door': { name: 'Porte de garage', size: [2.4, 2, 0.08], opening: 'garage', material: 'ral-7016' },
  'entrance-door': {
    name: "Porte d'entrée",
    size: [1, 2.15, 0.08],
    opening: 'entrance',
    material: 'bois-noyer',
  },
  'french-window': {
    name: 'Porte-fenêtre',
    size: [1.2, 2.15, 0.08],
    opening: 'french-window',
    material: 'ral-7016',
  },
  bay: { name: 'Baie vitrée', size: [2.4, 2.15, 0.08], opening: 'bay', material: 'ral-7016' },
  velux: { name: 'Fenêtre de toit', size: [0.78, 0.98, 0.1], opening: 'velux', material: 'ral-7016' },
  window: { name: 'Fenêtre', size: [1.2, 1.25, 0.08], opening: 'window', material: 'ral-7016' },
  door: { name: 'Porte', size: [0.9, 2.15, 0.06], opening: 'door', material: 'bois-chene' },
  pergola: { name: 'Pergola', size: [4, 2.5, 3], material: 'ral-7016' },
  carport: { name: 'Carport', size: [3.2, 2.4, 5.2], material: 'ral-7016' },
  shed: { name: 'Abri de jardin', size: [3, 2.3, 2.5], material: 'bardage-clin' },
  lounger: { name: 'Bain de soleil', size: [0.7, 0.35, 1.95], material: 'lames-terrasse' },
  bench: { name: 'Banc', size: [1.6, 0.85, 0.55], material: 'chene-grise' },
  table: { name: 'Table de jardin', size: [1.8, 0.75, 0.9], material: 'chene-grise' },
  chair: { name: 'Chaise', size: [0.46, 0.88, 0.52], material: 'chene-grise' },
  parasol: { name: 'Parasol', size: [3, 2.5, 3], material: 'tissu' },
  car: { name: 'Voiture', size: [1.85, 1.5, 4.5], material: 'ral-7016' },
  tree: { name: 'Arbre', size: [4, 6, 4], material: 'vert' },
  bbq: { name: 'Barbecue', size: [1.8, 2.2, 0.75], material: 'pierre-plate' },
} satisfies Record<string, FreeObject>

export type FreeObjectKind = keyof typeof FREE_OBJECT_CATALOGUE

export const FREE_OBJECT_KINDS = Object.keys(FREE_OBJECT_CATALOGUE) as FreeObjectKind[]
