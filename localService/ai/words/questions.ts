/** What people ask in advice mode. */
import type { Words, WordTable } from '../language/lexicon'

/** A request that begins so asks, and changes nothing. */
export const QUESTION_WORDS = {
  question: {
    fr: 'rappelle-moi, c’est quoi, c quoi, il y a quoi, y a quoi, qu’y a-t-il, j’ai quoi, on a quoi, liste, liste-moi, fais-moi la liste, fais la liste, donne-moi la liste, donne-moi la surface, donne-moi la taille, donne-moi les dimensions, c’est grand comment, c’est long comment, c’est loin comment, c’est haut comment, ça fait combien, tu peux faire quoi, dis-moi combien, dis-moi quel, sais-tu, tu sais, combien, quel, quelle, quels, quelles, pourquoi, comment, quand, où, est-ce que, est-ce qu’il, est-ce qu’elle, est-ce qu’ils, est-ce qu’on a, qu’est-ce, faut-il, dois-je, est-il, est-elle, y a-t-il',
    en: 'remind me, list, whats, hows, wheres, what’s, how’s, where’s, give me a list, give me the list, give me the size, give me the area, give me the dimensions, tell me the size, tell me the area, any idea, tell me how, tell me what, tell me which, do you know, have i, have we, do we, how, what, which, why, when, where, who, should i, is there, are there, is it, is my, is the, are my, are the, does, do i, will the, will my, will our, will it',
  },
  suggestion: { fr: 'pourquoi pas, et si', en: 'why not, what about, how about' }, // asks for something after all
} satisfies WordTable<string>

/** Openings that ask politely for something to be done. */
export const POLITE_OPENINGS = {
  polite: {
    fr: 'à mon tour, à notre tour, c’est mon tour, est-ce que je peux, est-ce que je pourrais, est-ce qu’on a le droit de, je peux, je pourrais, puis-je, pourrais-je, est-ce que nous pouvons, pouvons-nous, pourrions-nous, est-ce que tu peux, est-ce que tu pourrais, est-ce que vous pouvez, est-ce que vous pourriez, est-ce qu’on peut, est-ce qu’on pourrait, est-ce que je peux avoir, est-ce que je pourrais avoir, est-ce possible de, est-ce qu’il est possible de, est-il possible de, est-ce qu’il serait possible de, serait-il possible de, serait-ce possible de, c’est possible de, peux-tu, pourrais-tu, pouvez-vous, pourriez-vous, tu peux, tu pourrais, vous pouvez, vous pourriez, on peut, on pourrait, peut-on, pourrait-on, puis-je avoir, pourrais-je avoir, y a moyen de, y a-t-il moyen de, il y a moyen de, y aurait-il moyen de, y a moyen d, y a-t-il moyen d, il y a moyen d, y aurait-il moyen d, auriez-vous l’amabilité de, auriez-vous la gentillesse de, auriez-vous l’obligeance de, auriez-vous la bonté de, aurais-tu la gentillesse de, seriez-vous assez aimable pour, seriez-vous assez gentil pour, seriez-vous en mesure de, vous savez, tu sais, vous sauriez, saurais-tu, sauriez-vous, ce serait possible de, ça serait possible de, il serait possible de, est-ce envisageable de, vous serait-il possible de, te serait-il possible de, est-il possible, serait-il possible, est-ce possible, serait-ce possible, est-il envisageable, serait-il envisageable, est-il faisable',
    en: 'my turn, our turn, my go, can i, could i, may i, might i, am i able to, are we able to, it would be possible to, wondering if you could, wondering whether you could, can you, could you, would you, will you, can we, could we, can i have, could i have, may i have, can i get, could i get, would it be possible to, is it possible to, would it be possible for you to, is there any chance you could, any chance of, do you think you could, would you mind, would you be so kind as to, would you be kind enough to, could you be so kind as to, would you kindly, could you possibly, could you please, is there any chance you’d, is there any chance of, any chance you could, any chance you can, any chance we could, any chance i could, would it be ok to, would it be okay to, would it be alright to, do you think we could, do you think you can, do you think we can, would you ever, are you able to, might you, might we, would you be able to, i was wondering if you could, i wonder if you could, i wonder if, i wonder whether, i was wondering if',
  },
  telling: {
    fr: 'savoir, connaître, dire, expliquer, montrer comment, conseiller, décrire, vérifier',
    en: 'know, find out, tell, explain, advise, describe, check, show me how',
  },
} satisfies WordTable<string>

/** Answers that could cost money or break the law when they are wrong. The first that is found answers. */
export const UNSAFE = {
  unsafe: {
    fr: 'prix, chercher dans les combien, coût, coûte, coûter, coûterait, coûtera, cher, chère, budget, devis, tarif, euros, €, permis, permis de construire, déclaration de travaux, PLU, mairie, urbanisme, loi, légal, légale, droit, norme, réglementation, RE2020, recul, taxe, impôt, voisin, mitoyen, mitoyenneté, mur porteur, porteur, fondation, poutre, charge, solide, solidité, structure, ferraillage, étude de sol, assurance, distance légale, à quelle distance, hauteur maximale, hauteur maximum, hauteur maxi, autorisé, autorisée, combien de temps, délai, durée des travaux',
    en: 'price, cost, expensive, budget, quote, euros, dollars, €, £, $, permit, planning permission, planning, permission, law, legal, legally, regulation, building code, setback, tax, neighbour, neighbor, load bearing, load-bearing wall, foundation, beam, load, structure, structural, soil survey, insurance, how much is, how much are, how much for, how much would, maximum height, allowed, how close, how long will it take, how long does it take, rules',
  },
} satisfies WordTable<string>

/** What only the town hall knows. */
export const LEGAL =
  /\b(?:permi\w+|planning|mairie|plu|tax\w*|impots?|allowed|droit|legal\w*|council|oblig\w+|compulsory|mandatory|autoris\w+)\b/

/** Whoever asks so wants a choice to be made. */
export const OPINIONS = {
  opinion: {
    fr: 'peut-être, conseille, conseilles, conseillez, conseiller, recommande, recommandes, recommandez, penses, pensez, suggères, suggérez, ferais, feriez, devrais, dois, devrait, vaut mieux, vaut-il mieux, mieux, préfères, avis, idées',
    en: 'maybe, perhaps, recommend, suggest, advise, would you do, would you put, would you choose, should, do you think, better, opinion, ideas, prefer',
  },
} satisfies WordTable<string>

/** "Would a double bed fit in bedroom 2?" */
export const BEDS = {
  king: {
    fr: 'lit 180, lit de 180, lit king size, lit king',
    en: 'king size bed, king sized bed, king bed, super king',
  },
  double: {
    fr: 'lit, lit double, lit 160, lit de 160, lit 2 places, grand lit',
    en: 'bed, double bed, queen bed, queen size bed',
  },
  single: { fr: 'lit simple, lit 1 place, lit 90, lit de 90, lit d’enfant', en: 'single bed, twin bed' },
} satisfies WordTable<string>

/** What is to go into a shed or a garage, or through a gate: its length and width in metres. */
export const BROUGHT = {
  rideOn: { fr: 'tondeuse autoportée, tracteur', en: 'ride-on mower, ride-on, tractor', size: [1.9, 1.2] },
  bike: { fr: 'vélo, moto, scooter', en: 'bike, bicycle, motorbike, scooter', size: [1.8, 0.6] },
  mower: { fr: 'tondeuse, brouette', en: 'lawnmower, mower, wheelbarrow', size: [1.6, 0.6] },
  car: { fr: 'voiture, auto, bagnole', en: 'car, motor', size: [4.5, 1.9] },
  van: { fr: 'camionnette, fourgon, remorque, camion', en: 'van, transit, truck, trailer', size: [5.5, 2.1] },
} satisfies Record<string, Words & { size: [number, number] }>

/** What the application has a tool for. */
export const HOW_TO = {
  undo: {
    fr: 'annuler, annule, revenir en arrière, reviens en arrière, revient en arrière, retour en arrière, défaire, erreur, récupérer, récupère, sans faire exprès',
    en: 'undo, go back, revert, mistake, get it back, get that back, get them back, recover, restore, by accident',
  },
  save: {
    fr: 'enregistrer, enregistre, sauvegarder, sauvegarde, sauver, bouton enregistrer',
    en: 'save, saved, save button, saving',
  },
  camera: {
    fr: 'caméra, tourner la vue, tourne la vue, tourner autour, zoomer, zoom, changer la vue, changer de vue, vue 2d, en 2d, vue de dessus, me déplacer, bouger la vue',
    en: 'camera, turn the view, rotate the view, look around, zoom, change the view, 2d, top view, move around, move the view',
  },
  remove: {
    fr: 'supprimer, supprime, effacer, efface, enlever, enlève',
    en: 'delete, remove, erase',
  },
  measure: {
    fr: 'mesurer, prendre une mesure, mesurer une distance',
    en: 'measure, measure a distance, tape measure',
  },
  quantities: {
    fr: 'métré, combien de m2, combien de mètres carrés, quantité, quantitatif, surface habitable, combien de tuiles, combien de carrelage, combien de peinture, m2 de mur, matériaux nécessaires, surface des murs',
    en: 'take-off, takeoff, how many square metres, quantity, quantities, living area, floor area, how many tiles, how much paint, wall area, bill of materials',
  },
  presentation: {
    fr: 'voir l’intérieur, voir dedans, regarder dedans, regarder à l’intérieur, entrer dans la maison, rendu, rendu réaliste, image réaliste, photo réaliste, présentation, visite, visiter, photoréaliste, belle image, coucher de soleil, photo, photos, image, images, capture d’écran',
    en: 'see the inside, look inside, see inside, go inside, walk inside, get inside, render, rendering, realistic image, realistic, presentation, walk through, photorealistic, nice picture, picture, pictures, photo, photos, screenshot, image',
  },
  export: {
    fr: 'exporter, export, imprimer, impression, pdf, plans pdf, partager, envoyer, dxf, dwg, ifc, obj, stl, gltf',
    en: 'export, print, printing, pdf, share, send, dxf, dwg, ifc, obj, stl, gltf',
  },
  terrain: {
    fr: 'mon terrain, ma parcelle, vrai terrain, terrain réel, adresse, cadastre, relief, importer terrain, importer mon terrain',
    en: 'my plot, my land, real plot, real terrain, address, cadastre, real ground, import land, import my plot',
  },
  sketch: {
    fr: 'faire un étage, ajouter un étage, rajouter un étage, esquisse, cloison, pièces, dessiner pièces, dessiner plan, déplacer une pièce, déplacer cloison, agrandir une pièce, agrandir chambre, agrandir salon, agrandir cuisine, plan pièces, changer plan, disposition des pièces, modifier plan, dessiner',
    en: 'add a second floor, add a floor, add a storey, add an upstairs, sketch, partition, rooms, draw rooms, draw a plan, draw plan, move a room, move a partition, enlarge a room, make bedroom bigger, room layout, layout, floor plan, change plan, draw',
  },
  wizard: {
    fr: 'nouvelle maison, créer une maison, commencer, faire une maison, construire une maison, démarrer, débuter, refaire maison',
    en: 'new house, create a house, start, begin, make a house, build a house, get started, rebuild house',
  },
  wand: {
    fr: 'couleur, peindre, matériau, matériaux, fenêtre, porte, baie, velux, toiture, tuile, façade, mur, changer toit, ardoise, volet, épaisseur, baguette, percer, ouverture',
    en: 'colour, color, paint, material, window, door, skylight, roofing, tile, facade, wall, change roof, slate, shutter, thickness, wand, opening, roof',
  },
} satisfies WordTable<string>

/** What can be read from the model itself. */
export const MEASURES = {
  slope: {
    fr: 'pente, pentu, dénivelé, incliné, terrain plat, terrain est plat, terrain est-il plat',
    en: 'slope, steep, sloping, gradient, ground flat, plot flat, land flat, ground level, plot level',
  },
  plot: {
    fr: 'terrain, parcelle',
    en: 'plot, land, parcel, this lot, my lot, our lot, the lot, lot size, size of the lot',
  },
  services: {
    fr: 'réseaux, électricité, plomberie, raccordé, raccordements',
    en: 'services, electrics, electricity, plumbing, wiring, connected',
  },
  plants: { fr: 'plantes, arbres, végétaux, plantations, jardin', en: 'plants, trees, planting, garden' },
  storeys: { fr: 'niveaux, étages', en: 'storeys, stories, floors, levels' },
  bedrooms: { fr: 'chambres', en: 'bedrooms' },
  rooms: { fr: 'pièces', en: 'rooms' },
  houses: { fr: 'maisons, bâtiments, décris, décrire', en: 'houses, buildings, describe' },
} satisfies WordTable<string>
