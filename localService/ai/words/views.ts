/** Words of those who want to look at the model, and change nothing. */
import type { WordTable } from '../language/lexicon'

/**
 * Each entry is one string with commas between the words, so a phrase such as "closer look" can
 * hold spaces but no comma of its own. Inflected forms stand one by one ("montre, montrer,
 * montrez, montres") because the table has no notation for stems; a new verb needs its forms
 * written out in the same way. The satisfies clause checks the shape of the table and still leaves
 * the key look known to the type, which an ordinary type annotation might widen.
 */
export const LOOKING = {
  look: {
    fr: 'montre, montrer, montrez, montres, fais voir, faites voir, voir, revoir, vue, vu, regarder, regarde, regardons, zoome, zoomer, zoom, emmène-moi, amène-moi, approche-toi, rapproche-toi, dézoome, dézoomer, caméra',
    en: 'show, see, view, look, looking, zoom, camera, closer look, take me, bring me, fly me, walk me, zoom in, zoom out',
  },
} satisfies WordTable<string>

/** Where one stands to look. The earliest after "from" counts. */
export const VIEWPOINTS = {
  front: {
    fr: 'rue, route, trottoir, devant, avant, face, façade, garage, entrée, porte d’entrée, portail',
    en: 'street, road, pavement, front, front door, front garden, facade, garage, kerb, gate',
  },
  back: {
    fr: 'derrière, arrière, dos, jardin, fond du jardin, fond',
    en: 'back, rear, behind, back garden, garden, yard, backyard, bottom of the garden',
  },
  left: { fr: 'gauche, côté gauche', en: 'left, left hand side' },
  right: { fr: 'droite, droit, côté droit', en: 'right, right hand side' },
  top: {
    fr: 'dessus, au-dessus, haut, ciel, avion, drone, hélicoptère, plan, aérienne, oiseau',
    en: 'above, top, sky, plane, drone, helicopter, bird, overhead, aerial, plan',
  },
} satisfies WordTable<string>

/**
 * Being indoors is kept apart from VIEWPOINTS, because it says nothing about the side from which
 * one looks. Both floors share the one key inside: "upstairs" and "downstairs" land in the same
 * entry, so which storey was meant cannot be told from the key. The roof appears only within
 * phrases about its absence, such as "no roof" or "roof off"; the bare word would turn every
 * remark about the roof into a wish to look inside.
 */
export const INDOORS = {
  inside: {
    fr: 'intérieur, dedans, sans le toit, sans toit, étage, niveau, rez-de-chaussée, rdc, pièces',
    en: 'inside, interior, indoors, without the roof, no roof, roof off, upstairs, downstairs, floor, level, rooms',
  },
} satisfies WordTable<string>

/** The model stands in the same light all year. */
export const SEASONS = {
  season: {
    fr: 'hiver, été, automne, printemps, neige, pluie, nuit, soir, soirée, coucher de soleil, lever de soleil, crépuscule, fin de journée, fin d’après-midi, soleil bas, heure dorée, aube, petit matin',
    en: 'winter, summer, autumn, spring, snow, rain, night, dark, evening, sunset, sunrise, dusk, christmas, low sun, golden hour, dawn, late afternoon, early morning',
  },
} satisfies WordTable<string>

/** Who has lost sight of the model gets it back. */
export const LOST = {
  lost: {
    fr: 'suis perdu, suis perdue, perdu la maison, perdu de vue, vois plus la maison, vois plus ma maison, vois plus rien, trouve plus la maison, trouve plus ma maison, où est passée la maison, maison a disparu, au centre de l’écran, sur l’écran, à l’écran, recentre, recentrer, recentrez, recadre, recadrer, voir tout en entier',
    en: 'i’m lost, i am lost, lost the house, lost my house, lost sight of, can’t see the house, can’t see my house, can’t see anything, can’t see the whole, can’t find the house, can’t find my house, house has disappeared, house disappeared, house is gone, where did the house go, where has the house gone, on screen, on the screen, onto the screen, back into view, back in view, into view, fit everything in, centre the view, center the view, recentre, recenter',
  },
} satisfies WordTable<string>

/** "When I stand on the terrace and look at the house". */
export const STANDING = {
  stand: {
    fr: 'me placer, me mettre, me poster, on est, on était, je suis, j’étais, nous sommes, on se met, on se place, place-toi, placez-vous, mets-toi, mettez-vous, assis, assise, debout, installé, installée, on entre, on arrive',
    en: 'i am, i’m, i was, i were, we are, we’re, you are, you’re, one is, stand, standing, sit, sitting, sat, lying, go and stand',
  },
} satisfies WordTable<string>
