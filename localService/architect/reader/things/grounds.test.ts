import { testDone } from '../testing/cases'

testDone([
  { fr: 'Terrasse 20 m²', en: 'Terrace 20 m²', actions: [{ type: 'terrace', area: 20 }] },
  {
    fr: 'Terrasse en pierre', // no second one
    en: 'Make terrace stone',
    stands: ['house', 'terrace'],
    actions: [{ type: 'paint', target: 'terrace', material: 'dalles-pierre' }],
  },
  {
    fr: 'Agrandis la terrasse de 2 m vers la gauche',
    en: 'Extend the terrace by 2 m to the left',
    stands: ['house', 'terrace'],
    actions: [{ type: 'resize', target: 'terrace', towards: 'left', length: 2 }],
  },
  {
    fr: 'Refais la terrasse en bois',
    en: 'I’d prefer the terrace in wood',
    stands: ['house', 'terrace'],
    actions: [{ type: 'paint', target: 'terrace', material: 'lames-terrasse' }],
  },
  {
    fr: 'Une terrasse en pierre à la place de la terrasse',
    en: 'Stone patio instead of the terrace',
    stands: ['house', 'terrace'],
    actions: [{ type: 'paint', target: 'terrace', material: 'dalles-pierre' }],
  },
  {
    fr: 'Fais la terrasse en pierre',
    en: 'Make the terrace stone',
    stands: ['house', 'terrace'],
    actions: [{ type: 'paint', target: 'terrace', material: 'dalles-pierre' }],
  },
  {
    fr: 'De la pelouse devant la maison',
    en: 'Lawn in front of the house',
    actions: [{ type: 'lawn', yard: 'front' }],
  },
  {
    fr: 'Remplace la pelouse par du gravier',
    en: 'Replace the lawn with gravel',
    stands: ['house', 'lawn'],
    actions: [{ type: 'paint', target: 'lawn', material: 'gravier' }],
  },
  {
    fr: 'Du gazon à la place du gravier',
    en: 'Replace gravel with grass',
    stands: ['house', 'lawn', 'gravel'],
    actions: [{ type: 'paint', target: 'gravel', material: 'pelouse' }],
  },
  {
    fr: 'Enlève le gravier', // the grass comes again
    en: 'Remove the gravel',
    stands: ['house', 'lawn', 'gravel'],
    actions: [{ type: 'paint', target: 'gravel', material: 'pelouse' }],
  },
  {
    fr: 'Un massif de lavande de 4 x 1 m à droite',
    en: 'A 4 x 1 m lavender bed on the right',
    actions: [{ type: 'bed', kind: 'flowers', size: [4, 1], species: 'lavande', side: 'right' }],
  },
])
