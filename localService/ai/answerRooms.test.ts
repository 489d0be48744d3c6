/** What the service does to the rooms and the roof of a house that stands. */
import { testBuilt } from './testing/ask'
import { withRooms } from './testing/scenes'

const context = withRooms('living', 'kitchen', 'bedroom', 'bedroom')
const walls = (material: string, room?: string, more = {}) => ({
  type: 'paint',
  target: 'h1',
  part: 'walls',
  material,
  ...(room && { room }),
  ...more,
})
const opening = (room: string, more: object) => ({ type: 'opening', target: 'h1', room, ...more })
const roof = (more: object) => ({ type: 'houseRoof', target: 'h1', ...more })

testBuilt([
  {
    fr: 'Suite parentale : murs bleu foncé, sol en marbre',
    en: 'Master bedroom: dark blue walls, marble floor',
    context,
    actions: [
      walls('#1f2c45', 'bedroom', { which: 'largest' }),
      { type: 'paint', target: 'h1', part: 'floor', room: 'bedroom', material: 'marbre' },
    ],
  },
  {
    fr: 'Dans la cuisine, du carrelage au sol et du bleu aux murs',
    en: 'In the kitchen, a tiled floor and blue walls',
    context,
    actions: [
      { type: 'paint', target: 'h1', part: 'floor', room: 'kitchen', material: 'carrelage' },
      walls('bleu', 'kitchen'),
    ],
  },
  {
    fr: 'Les murs intérieurs en blanc sauf la cuisine',
    en: 'I hate these walls inside, make them white except the kitchen',
    context,
    actions: [walls('blanc', 'living'), walls('blanc', 'bedroom')],
  },
  {
    fr: 'Change la couleur des murs du salon, je voudrais un bleu clair',
    en: 'The living room walls in light blue',
    context,
    actions: [walls('#a9c6dc', 'living')],
  },
  {
    fr: 'Agrandis les fenêtres du salon',
    en: 'Bigger windows in the lounge',
    context,
    actions: [opening('living', { style: 'window', change: 'wider', all: true })],
  },
  {
    fr: 'Une baie vitrée de 3m20 au salon et supprime la fenêtre de la cuisine',
    en: 'A 3.20 m sliding door in the living room, and remove the kitchen window',
    context,
    actions: [
      opening('living', { style: 'bay', width: 3.2 }),
      opening('kitchen', { style: 'window', change: 'remove' }),
    ],
  },
  {
    fr: 'Remplace le toit par un toit 4 pans avec une pente de 40 degrés en ardoise',
    en: 'Change the roof to a hipped slate roof with a 40° slope',
    context,
    actions: [
      roof({ style: 'hip', pitch: 40 }),
      { type: 'paint', target: 'h1', part: 'roof', material: 'ardoise' },
    ],
  },
  {
    fr: 'Le toit est trop pentu et la chambre des enfants en jaune',
    en: 'The roof is too steep, and the kids’ room in yellow',
    context,
    actions: [roof({ steeper: -10 }), walls('jaune', 'bedroom')],
  },
])
