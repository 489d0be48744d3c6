/** What the floors of a house that stands are laid with. */
import { testBuilt } from './testing/ask'
import { withRooms } from './testing/scenes'

// A room is addressed by its kind, or by its name when a number is spoken: "bedroom 2" is `Pièce
// 2`. One `bedroom` action stands for all the bedrooms, and "throughout" leaves `room` out.
// "Everywhere except" is expected as the rooms that remain: with the shower and bedroom excluded,
// only the kitchen gets parquet, and the garage is left out although nobody mentions it.
// "Elsewhere" likewise becomes the living room. In a replacement only the new material counts, so
// the tiles taken out give no action. The zinc gutters give none either.
testBuilt([
  {
    fr: 'Du carrelage dans la cuisine et le bureau, du parquet dans le salon',
    en: 'Tiles in the kitchen and the study, oak floor in the lounge',
    context: withRooms('living', 'kitchen', 'office'),
    actions: [
      { type: 'paint', target: 'h1', part: 'floor', room: 'kitchen', material: 'carrelage' },
      { type: 'paint', target: 'h1', part: 'floor', room: 'office', material: 'carrelage' },
      { type: 'paint', target: 'h1', part: 'floor', room: 'living', material: 'parquet' },
    ],
  },
  {
    fr: 'Du parquet partout sauf dans la salle de bain et les chambres',
    en: 'Wooden floors everywhere except the bathroom and the bedrooms',
    context: withRooms('kitchen', 'shower', 'bedroom', 'garage'),
    actions: [{ type: 'paint', target: 'h1', part: 'floor', room: 'kitchen', material: 'parquet' }],
  },
  {
    fr: 'Sol de la cuisine en carrelage, bureau pareil, salon en chêne',
    en: 'Kitchen floor tiled, study the same, living room light oak',
    context: withRooms('living', 'kitchen', 'office'),
    actions: [
      { type: 'paint', target: 'h1', part: 'floor', room: 'kitchen', material: 'carrelage' },
      { type: 'paint', target: 'h1', part: 'floor', room: 'office', material: 'carrelage' },
      { type: 'paint', target: 'h1', part: 'floor', room: 'living', material: 'parquet' },
    ],
  },
  {
    fr: 'Du parquet au salon et du carrelage dans la cuisine, la salle de bain et le bureau',
    en: 'Oak floor in the living room, tiles in the kitchen, the bathroom and the office',
    context: withRooms('living', 'kitchen', 'bathroom', 'office'),
    actions: [
      { type: 'paint', target: 'h1', part: 'floor', room: 'living', material: 'parquet' },
      ...['kitchen', 'bathroom', 'office'].map((room) => ({
        type: 'paint',
        target: 'h1',
        part: 'floor',
        room,
        material: 'carrelage',
      })),
    ],
  },
  {
    fr: 'Du carrelage dans toutes les chambres et du parquet dans la cuisine',
    en: 'Tiles in all the bedrooms and parquet in the kitchen',
    context: withRooms('bedroom', 'kitchen'),
    actions: [
      { type: 'paint', target: 'h1', part: 'floor', room: 'bedroom', material: 'carrelage' },
      { type: 'paint', target: 'h1', part: 'floor', room: 'kitchen', material: 'parquet' },
    ],
  },
  {
    fr: 'Toutes les chambres en parquet et la cuisine carrelée',
    en: 'Wooden floors in every bedroom, and the kitchen tiled',
    context: withRooms('bedroom', 'bedroom', 'kitchen'),
    actions: [
      { type: 'paint', target: 'h1', part: 'floor', room: 'bedroom', material: 'parquet' },
      { type: 'paint', target: 'h1', part: 'floor', room: 'kitchen', material: 'carrelage' },
    ],
  },
  {
    fr: 'Remplace le carrelage de la chambre 2 par du parquet',
    en: 'Replace the tiles in bedroom 2 with wood',
    context: withRooms('bedroom', 'bedroom', 'kitchen'),
    actions: [{ type: 'paint', target: 'h1', part: 'floor', room: 'Pièce 2', material: 'parquet' }],
  },
  {
    fr: 'Enlève le carrelage de la cuisine et mets du parquet',
    en: 'Take out the kitchen tiles and put oak flooring',
    context: withRooms('kitchen', 'living'),
    actions: [{ type: 'paint', target: 'h1', part: 'floor', room: 'kitchen', material: 'parquet' }],
  },
  {
    fr: 'Du parquet dans les chambres 1 et 3, les gouttières en zinc', // which are no roof
    en: 'Parquet in bedrooms 1 and 3, the gutters in zinc',
    context: withRooms('bedroom', 'bedroom', 'bedroom'),
    actions: ['Pièce 1', 'Pièce 3'].map((room) => ({
      ...{ type: 'paint', target: 'h1', part: 'floor', room, material: 'parquet' },
    })),
  },
  {
    fr: 'Parquet dans la cuisine, carrelage ailleurs',
    en: 'Parquet in the kitchen, tiles elsewhere',
    context: withRooms('kitchen', 'living'),
    actions: [
      { type: 'paint', target: 'h1', part: 'floor', room: 'kitchen', material: 'parquet' },
      { type: 'paint', target: 'h1', part: 'floor', room: 'living', material: 'carrelage' },
    ],
  },
  {
    fr: 'Du parquet dans toutes les pièces',
    en: 'Hardwood floors throughout',
    context: withRooms('kitchen'),
    actions: [{ type: 'paint', target: 'h1', part: 'floor', material: 'parquet' }],
  },
])
