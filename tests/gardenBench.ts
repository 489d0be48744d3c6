/** A model for the gallery, as small as one can be. */
export const GARDEN_BENCH = {
  title: 'Banc de jardin',
  description: 'En chêne.',
  category: 'mobilier',
  tags: ['bois', 'jardin'],
  license: 'CC-BY' as const,
  model: {
    format: 'tavelin-component',
    version: 2,
    name: 'Banc',
    units: 'm',
    materials: [{ id: 'bois', color: '#aa7744' }],
    vertices: [
      [0, 0, 0],
      [1, 0, 0],
      [1, 0.4, 0],
    ],
    edges: [[0, 1]],
    faces: [{ loops: [[0, 1, 2]], material: 'bois' }],
    bbox: { min: [0, 0, 0], max: [1, 0.4, 0] },
  },
}
