import { testDone, testLeft } from '../testing/cases'

testDone([
  {
    fr: 'Entoure la piscine d’une clôture de 1,20 m',
    en: 'Surround the pool with a fence 1.20 m high',
    stands: ['house', 'pool'],
    actions: [{ type: 'fence', height: 1.2, around: 'pool' }],
  },
  {
    fr: 'Une clôture en bois de 1,80 m à gauche et à droite',
    en: 'A wooden fence 1.8 m high on the left and on the right',
    actions: [{ type: 'fence', style: 'bois', height: 1.8, along: 'boundary', except: ['front', 'back'] }],
  },
  {
    fr: 'Un grillage tout autour du terrain sauf côté rue',
    en: 'A wire fence all around the plot except at the front',
    actions: [{ type: 'fence', style: 'grillage', along: 'boundary', except: ['front'] }],
  },
  {
    fr: 'Une clôture blanche devant avec un portail noir de 4 m',
    en: 'A white fence at the front with a 4 m black gate',
    actions: [
      { type: 'fence', colour: 'blanc', along: 'front', gate: true, gateWidth: 4, gateColour: 'noir' },
    ],
  },
  {
    fr: 'Change la clôture en métal', // its gates stay
    en: 'Change the fence to metal',
    stands: ['house', 'fence'],
    actions: [
      { type: 'delete', target: 'fence' },
      { type: 'fence', style: 'metal', instead: ['fence'] },
    ],
  },
  {
    fr: 'Un portail de 3,5 m devant le garage',
    en: 'A gate 3.5 m wide in front of the garage',
    actions: [{ type: 'fence', gate: 'alone', to: 'garage', width: 3.5 }],
  },
  {
    fr: 'Mets un portillon dans la haie de gauche',
    en: 'Put a garden gate in the left hedge',
    stands: ['house', 'hedge'],
    actions: [{ type: 'fence', gate: 'alone', to: 'left', width: 1 }],
  },
  {
    fr: 'Peins le portail en noir',
    en: 'Paint the gate black',
    stands: ['house', 'fence'],
    actions: [{ type: 'paint', target: 'fence', part: 'gate', material: 'noir' }],
  },
])

testDone([
  {
    fr: 'Une haie tout autour', // of the plot, and not of the fence that was made last
    en: 'A hedge all around',
    stands: ['house', 'fence'],
    selected: ['fence'],
    actions: [{ type: 'hedge', along: 'boundary' }],
  },
  {
    fr: 'Une clôture de 10 m au fond', // so long, and not so high
    en: 'A 10 m fence at the back',
    actions: [{ type: 'fence', along: 'back', length: 10 }],
  },
])

testLeft([
  {
    fr: 'Une clôture derrière la piscine', // it isn’t the back of the plot
    en: 'A fence behind the pool',
    stands: ['house', 'pool'],
    said: { fr: 'derrière la', en: 'behind the' },
  },
])
