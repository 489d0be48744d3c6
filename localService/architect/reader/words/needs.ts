/** What people lack or mind, where they don't say what to build, and what would help: the first that can be done here. */
import type { Table } from '../language/tables'

export const NEEDS = {
  shade: {
    fr: 'ombre, soleil, cagnard, canicule, chaleur, trop chaud, cuit, cuire, à l’abri',
    en: 'shade, shady, sun, sunny, too hot, heat, baking, sunburn',
  },
  dark: {
    fr: 'noir, sombre, on ne voit rien, obscurité, le soir, la nuit, éclairer',
    en: 'dark, gloomy, can’t see, couldn’t see, silhouettes, in the evening, at night, after dark',
  },
  swimmers: {
    fr: 'bébé, se noyer, noyade, tomber dans l’eau, se baigner, nager',
    en: 'drown, cant swim, can’t swim, fall in, toddler, baby',
  },
  runaways: {
    fr: 'chien, chat, s’échappe, se sauve, filé, traversent, cambrioleurs',
    en: 'dog, cat, escape, escapes, runs off, running out, burglars, strangers',
  },
  neighbours: {
    fr: 'voisin, voisins, voisine, vis-à-vis, regards, cacher, caché, intimité, bruit, vent, nous voit, voient tout',
    en: 'neighbour, neighbor, neighbours, next door, privacy, hide, hidden, overlooked, look straight, noise, wind, stare',
  },
  storage: {
    fr: 'ranger, rangement, vélo, vélos, outils, tondeuse, bazar',
    en: 'storage, store, bikes, bicycle, tools, mower, pram, clutter',
  },
  meals: {
    fr: 'manger, déjeuner, dîner, repas, café, apéro, invités, on est huit',
    en: 'eat, lunch, dinner, breakfast, coffee, guests, party, people coming',
  },
  rest: {
    fr: 's’asseoir, s’allonger, se reposer, bronzer, lire, sieste, transats',
    en: 'sit, sit down, lie down, relax, sunbathe, read, nap',
  },
  harvest: {
    fr: 'tomate, tomates, légumes, salade, herbes, cultiver',
    en: 'tomatoes, vegetables, lettuce, herbs, grow my own',
  },
  play: {
    fr: 's’ennuie, s’ennuient, jouer, jeux',
    en: 'bored, play, nothing to do, keep them busy',
  },
  laundry: { fr: 'le linge, lessive, étendre', en: 'washing, laundry, hang out, clothes' },
  post: { fr: 'courrier, facteur, lettres, colis', en: 'postman, mail, letters, parcels' },
  wheels: {
    fr: 'fauteuil roulant, poussette, déambulateur, béquilles, talons, boue',
    en: 'wheelchair, pushchair, stroller, walker, crutches, heels, mud',
  },
  cheer: {
    fr: 'triste, moche, vide, vie, gai, couleur, couleurs, banal, clinique, prison, parking, vert',
    en: 'dull, ugly, bare, boring, bland, prison, clinic, cheerful, colour, life, green, empty',
  },
} satisfies Table

/** Whole requests. */
export const HELP: Readonly<
  Record<keyof typeof NEEDS | 'house' | 'any', { fr: readonly string[]; en: readonly string[] }>
> = {
  shade: {
    fr: [
      'un parasol au-dessus de la table',
      'une pergola derrière la maison',
      'trois arbres derrière la maison',
    ],
    en: ['a parasol over the table', 'a pergola behind the house', 'three trees behind the house'],
  },
  dark: {
    fr: ['des lampes autour de la terrasse', 'une lampe devant la maison'],
    en: ['lights around the terrace', 'a lamp in front of the house'],
  },
  swimmers: {
    fr: ['une clôture de 1,20 m autour de la piscine'],
    en: ['a fence 1.2 m high around the pool'],
  },
  runaways: {
    fr: ['une clôture tout autour du terrain avec un portail'],
    en: ['a fence all around the plot with a gate'],
  },
  neighbours: {
    fr: ['haie plus haute, 2,20 m', 'une haie de 2 m à gauche'],
    en: ['hedge higher, 2.2 m', 'a hedge 2 m high on the left'],
  },
  storage: { fr: ['un abri de jardin derrière la maison'], en: ['a garden shed behind the house'] },
  meals: { fr: ['une table avec 8 chaises'], en: ['a table with 8 chairs'] },
  rest: {
    fr: ['deux transats près de la piscine', 'un banc derrière la maison'],
    en: ['two loungers near the pool', 'a bench behind the house'],
  },
  harvest: { fr: ['un potager derrière la maison'], en: ['a vegetable patch behind the house'] },
  play: { fr: ['une balançoire derrière la maison'], en: ['a swing behind the house'] },
  laundry: { fr: ['un étendoir derrière la maison'], en: ['a washing line behind the house'] },
  post: { fr: ['une boîte aux lettres'], en: ['a letter box'] },
  wheels: {
    fr: ['une allée en pavés de la rue à la porte d’entrée'],
    en: ['a paved path from the street to the front door'],
  },
  cheer: {
    fr: ['un massif de fleurs devant la maison', 'façade en bois', 'volets bleus'],
    en: ['a flower bed in front of the house', 'timber façade', 'blue shutters'],
  },
  any: {
    fr: ['un banc derrière la maison', 'volets bleus'],
    en: ['a bench behind the house', 'blue shutters'],
  },
  house: {
    fr: ['une maison de plain-pied de 110 m² avec 3 chambres'],
    en: ['a single-storey house of 110 m² with 3 bedrooms'],
  },
}
