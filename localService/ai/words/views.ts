/** Words of those who want to look at the model, and change nothing. */
import type { WordTable } from '../language/lexicon'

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
