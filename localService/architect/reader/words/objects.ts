/** Ready-made things that stand in a garden. */
import { single, type Table } from '../language/tables'

export const OBJECT_WORDS = {
  bench: {
    fr: 'un banc, banc de jardin, banquette, banc public',
    en: 'a bench, garden bench, love seat, park bench, garden seat',
  },
  table: {
    fr: 'une table, table de jardin, table de pique-nique, salon de jardin, table extérieure, mobilier de jardin, meubles de jardin, table bistrot, guéridon, mange-debout',
    en: 'a table, garden table, picnic table, patio table, outdoor table, dining table, outside table, picnic bench, garden furniture, outdoor furniture, patio furniture, terrace furniture, patio set, picnic set, bistro set, bistro table, outdoor dining set, side table',
  },
  chair: {
    fr: 'une chaise, chaise de jardin, fauteuil de jardin, fauteuil, rocking-chair, chaise à bascule, fauteuil à bascule',
    en: 'a chair, garden chair, patio chair, armchair, rocking chair, adirondack chair, outdoor chair',
  },
  lounger: {
    fr: 'un bain de soleil, transat, chaise longue, chilienne, chaise de plage, chaise de piscine, chaise relax, méridienne, lit de jardin, lit de piscine',
    en: 'a lounger, sun lounger, sunlounger, sunbed, deckchair, deck chair, sun bed, sun chair, deck lounger, day bed, daybed, pool chair, pool lounger, lounge chair, sun lounge',
  },
  parasol: {
    fr: 'un parasol, ombrelle',
    en: 'a parasol, sunshade, umbrella, sun umbrella, sun shade, patio umbrella, garden umbrella, brolly',
  },
  pergola: {
    fr: 'une pergola, tonnelle, gloriette, kiosque, kiosque de jardin, pergola bioclimatique, arche de jardin, treille',
    en: 'a pergola, arbour, gazebo, arbor, garden pavilion, ramada, garden arch',
  },
  shed: {
    fr: 'un abri de jardin, cabane, cabanon, abri, remise, chalet de jardin, cabane de jardin, hangar, cabanon de jardin, maison de jardin, maisonnette de jardin, abri à vélos, abri vélo, abri pour vélos, garage à vélos, local à vélos, local vélo, abri à bois, abri pour le bois, abri à bûches, bûcher, abri à outils, cabane à outils, local à outils, cabane d’enfants, cabane pour enfants, bureau de jardin, studio de jardin, atelier de jardin, abri de stockage, appentis, rangement à vélos, chalet en bois, cabane de rangement, local de jardin, abri pour la tondeuse, cahute',
    en: 'a garden shed, shed, hut, log cabin, summer house, summerhouse, tool shed, bike shed, outbuilding, bike store, bike shelter, bicycle shed, bicycle shelter, cycle store, log store, wood store, woodshed, wood shed, log shed, garden house, garden hut, garden office, garden room, garden studio, playhouse, wendy house, potting shed, storage shed, tool store, garden store, garden workshop, storage hut, writing hut, bothy, outhouse, cabin, garden cabin',
  },
  carport: {
    fr: 'un carport, abri voiture, abri pour voiture, abri à voiture, place couverte, parking couvert, stationnement couvert',
    en: 'a carport, car port, car shelter, covered parking, covered parking space, shelter for the car',
  },
  bbq: {
    fr: 'un barbecue, bbq, coin barbecue, coin grillades, plancha, gril, grill, barbeuk',
    en: 'a barbecue, bbq, barbecue area, bbq area, grill, barbeque, braai, barbie, charcoal grill, gas grill',
  },
  car: {
    fr: 'une voiture, auto, véhicule, berline, citadine, bagnole, voiture de sport, cabriolet, monospace',
    en: 'a car, vehicle, automobile, motor car, suv, sports car, pickup, pickup truck, hatchback, convertible, estate car',
  },
} satisfies Table

export type ObjectKind = keyof typeof OBJECT_WORDS

/** Metres: width and depth of those that come small or large. */
export const OBJECT_SIZES: Partial<Record<ObjectKind, Record<'small' | 'large', readonly [number, number]>>> =
  {
    table: { small: [1.2, 0.8], large: [2.6, 1.1] },
    shed: { small: [2, 1.5], large: [4.5, 3.5] },
    pergola: { small: [3, 2.5], large: [6, 4] },
    parasol: { small: [2.2, 2.2], large: [4, 4] },
    bbq: { small: [1.2, 0.6], large: [2.6, 0.9] },
  }

/** What sheds are for. */
export const SHED_USES = single({
  fr: 'vélo, outil, outils de jardin, tondeuse, bûches, enfants, jouets',
  en: 'bike, bicycle, tool, garden tool, mower, lawnmower, logs, kids, children, toys',
})
