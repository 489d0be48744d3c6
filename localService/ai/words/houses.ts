/** Houses, and what only a house has. Each row's first phrase is the name that answers use. */
import type { WordTable } from '../language/lexicon'

/**
 * Phrases are parted by commas, so a comma cannot stand inside one, and a new synonym goes after
 * the first phrase or it changes the name in answers. Several words here stand in other tables
 * too, because one word can tell more than one thing: "mas", "bastide", "longère" and "chalet" are
 * also rows of LOOKS, "farmhouse" is also a country look there, and the English "bungalow" and
 * "ranch" also mean one level in LEVELS. Whoever moves or drops such a word has to look at those
 * rows as well. "satisfies" checks the shape of the table yet keeps its exact keys for the type
 * system.
 */
export const HOUSES = {
  house: {
    fr: 'maison, méson, maisonnette, pavillon, logement, habitation, résidence, baraque, bâtisse, fermette, un loft, corps de ferme, studio, dépendance, annexe, demeure, manoir, bicoque, chaumière, résidence secondaire, maison de vacances, gîte, une ferme, vieille ferme, ancienne ferme, petite ferme, case créole, mazet, bergerie, grange, échoppe, endroit où vivre, endroit pour vivre, toit sur la tête, hôtel particulier, maison de maître, T3, T4, T5, T6, F3, F4, F5, F6',
    en: 'house, home, cottage, hacienda, dwelling, ranch, farmhouse, barn conversion, studio, annexe, guest house, granny flat, mansion, tiny house, cabin, lodge, holiday home, manor, townhouse, terraced house, Victorian terrace, London terrace, detached house, family home, somewhere to live, place to live, roof over our heads, croft house, bothy, homestead, beach house, lake house, holiday let, new build, newbuild, new build house, new build home',
  },
  villa: { fr: 'villa', en: 'villa' },
  chalet: { fr: 'chalet', en: 'chalet, log cabin' },
  mas: { fr: 'mas', en: 'mas' },
  bastide: { fr: 'bastide', en: 'bastide' },
  longere: { fr: 'longère', en: 'longère' },
  bungalow: { fr: 'bungalow', en: 'bungalow' },
} satisfies WordTable<string>

/**
 * These rows tell which part is spoken of, while other tables tell which kind it is: "r+1" is in
 * storeys here and means two levels in LEVELS, and "L shaped" is in shape here and picks the row L
 * in SHAPES. Longer phrases part words that would otherwise fall together: "en suite" belongs to
 * suite, but "en suite bathroom" to bathroom. Beds are listed with their number, "1 bed" to "6
 * beds", and the bare word is left out, since a bed alone is furniture. In usualRoom, kitchen,
 * living room, toilet and stairs share one row; ROOMS keeps them apart.
 */
export const HOUSE_PARTS = {
  storeys: {
    fr: 'étage, en haut, niveau, plain-pied, plein-pied, r+1, r + 2, r + 3, duplex',
    en: 'storey, story, stories, floor, level, single storey, single story, single level, single floor, double storey, upstairs, flat above, apartment above',
  },
  extension: { fr: 'extension, agrandissement, aile', en: 'extension, wing' },
  groundFloor: { fr: 'rez-de-chaussée, rdc, en bas', en: 'ground floor, downstairs' },
  attic: {
    fr: 'combles aménagés, combles, sous combles, combles aménageables, grenier aménagé, grenier aménageable, sous les toits, sous le toit, chambres sous les toits',
    en: 'attic, attic floor, converted attic, loft, loft conversion, rooms in the roof, room in the roof, bedrooms in the roof, rooms under the roof',
  },
  bedroom: {
    fr: 'chambre, chambre à coucher, chambre d’amis, chambre d’enfant, ch, chb, pièce pour dormir',
    en: 'bedroom, bed room, guest room, guest bedroom, spare bedroom, spare room, kids room, kid’s room, children’s room, son’s room, daughter’s room, boy’s room, girl’s room, nursery, 1 bed, 2 beds, 3 beds, 4 beds, 5 beds, 6 beds, br, bd, bdrm, sleeping room, room to sleep in, bedder',
  },
  bathroom: {
    fr: 'salle de bain, salle de bains, salle d’eau, sdb, salle de douche, douche',
    en: 'bathroom, bath room, shower room, bath, shower, en suite bathroom, ensuite bathroom, ba',
  },
  suite: {
    fr: 'suite parentale, suite, chambre parentale, suite des parents',
    en: 'master suite, master bedroom, the master bedroom, the master, main bedroom, en suite, ensuite, en suite bedroom',
  },
  office: { fr: 'bureau, coin bureau', en: 'office, home office, study, studies' },
  laundry: { fr: 'buanderie, lingerie', en: 'laundry, laundry room, utility room, utility' },
  pantry: { fr: 'cellier, arrière-cuisine, garde-manger', en: 'pantry, larder' },
  openKitchen: {
    fr: 'cuisine ouverte, tout ouvert, cuisine américaine, cuisine à l’américaine, cuisine ouverte sur salon',
    en: 'open kitchen, open plan kitchen, open plan living, open plan',
  },
  usualRoom: {
    fr: 'pièce à vivre, pièce de vie, living, cuisine, salon, séjour, salon séjour, salle à manger, entrée, wc, toilettes, escalier, couloir, pièce',
    en: 'living space, kitchen, living room, lounge, dining room, entrance hall, hallway, toilet, loo, stairs, staircase, room',
  },
  garage: {
    fr: 'garage, gge, garage double, garage 2 voitures, garage pour 2 voitures, double garage, garage 2 places',
    en: 'garage, double garage, 2 car garage, two-car garage, garage for 2 cars',
  },
  roof: {
    fr: 'toit, toiture, toit-terrasse, toiture-terrasse, couverture, tuile, faîtage, débord de toit',
    en: 'roof, roofing, roof tile, shed roof, lean-to roof, flat roofed, gable roofed, slate roofed, tiled roofed, ridge, roof ridge, eaves',
  },
  facade: {
    fr: 'façade, mur, mur extérieur, mur en pierre, cloison, pignon',
    en: 'facade, wall, outside wall, the outside wall, exterior wall',
  },
  covering: {
    fr: 'enduit, crépi, bardage, bardage cèdre, bardage en cèdre, bardage pin, bardage en pin',
    en: 'render, cladding, siding, cedar clad, cedar cladding, cedar siding, pine cladding, oak cladding',
  }, // of a wall: it is no wall
  ceiling: { fr: 'hauteur sous plafond, plafond, sous plafond, hsp', en: 'ceiling, ceiling height' },
  joinery: {
    fr: 'menuiserie, huisserie, châssis, encadrement, encadrement de fenêtre',
    en: 'joinery, window frame, black frame, white frame, grey frame, dark frame, white trim, black trim, grey trim, wooden trim',
  },
  shutters: { fr: 'volet, persienne', en: 'shutter' },
  glazing: {
    fr: 'grandes baies vitrées, grandes baies, grandes fenêtres, grandes ouvertures, fenêtres partout, plein de fenêtres, beaucoup de fenêtres, beaucoup de lumière, beaucoup de verre, plein de verre, du verre, larges baies, grands vitrages, grandes vitres, façade vitrée, murs de verre',
    en: 'large windows, big windows, loads of glass, tons of glass, loads of light, floor to ceiling windows, large bay windows, large glazing, floor to ceiling glass, floor to ceiling glazing, full height windows, full height glazing, wall of glass, lots of glass, glass walls, windows everywhere, lots of windows, lots of light, plenty of light',
  },
  patio: { fr: 'patio', en: 'patio, courtyard' }, // the shape of a house, or a terrace beside one
  shape: {
    fr: 'forme en L, forme L, forme d’un L, forme d’un U, forme de L, en forme de L, en L, en U, en T, en forme de U, en forme de T',
    en: 'L shape, L form, form of an L, form of a U, L formed, U form, in an L, in a U, L shaped, U shaped, T shaped, U shape, T shape, shape of an L, shape of a U, shape of a T',
  },
} satisfies WordTable<string>

/** One façade of several. */
export const FACADE_SIDES = {
  front: { fr: 'avant, principale, sur rue, côté rue, rue', en: 'front, main, street' },
  back: { fr: 'arrière, du fond', en: 'rear, back' },
  left: { fr: 'gauche', en: 'left' },
  right: { fr: 'droite, droit', en: 'right' },
} satisfies WordTable<string>

/** Rooms by the use that the application stores with each. */
export const ROOMS = {
  bedroom: { fr: 'chambre, suite parentale', en: 'bedroom, master bedroom, guest room' },
  bathroom: { fr: 'salle de bain, salle de bains, sdb', en: 'bathroom, bath' },
  shower: { fr: 'salle d’eau, douche', en: 'shower room, shower' },
  kitchen: { fr: 'cuisine', en: 'kitchen' },
  living: {
    fr: 'séjour, salon, pièce à vivre, pièce de vie, pièce principale, living',
    en: 'living room, lounge, sitting room, living space, family room',
  },
  dining: { fr: 'salle à manger', en: 'dining room' },
  entry: { fr: 'entrée, hall', en: 'entrance, hall, hallway' },
  wc: { fr: 'WC, toilettes', en: 'toilet, loo' },
  office: { fr: 'bureau', en: 'office, study' },
  laundry: { fr: 'buanderie, lingerie', en: 'laundry, utility room' },
  storage: { fr: 'cellier, placard, rangement', en: 'pantry, storage' },
  garage: { fr: 'garage', en: 'garage' },
  corridor: { fr: 'couloir, dégagement', en: 'corridor, landing' },
  stairs: { fr: 'escalier', en: 'stairs, staircase' },
} satisfies WordTable<string>

/**
 * The union comes from the keys of ROOMS, so a new row widens it and a renamed key changes it; as
 * the keys are the uses stored with rooms, a renamed one would no longer fit rooms stored before.
 * It relies on "satisfies": a plain annotation would put the wider table type in place of the
 * exact keys. The rows are cut otherwise than in HOUSE_PARTS: "salle d’eau" and "shower room" are
 * a shower here but a bathroom there, and "suite parentale" is a bedroom here but has a row of its
 * own there.
 */
export type RoomKind = keyof typeof ROOMS

/** What a house is like. */
export const LOOKS = {
  contemporaine: { fr: 'contemporain, architecte, d’architecte', en: 'contemporary' },
  moderne: { fr: 'moderne, design', en: 'modern' },
  cubique: { fr: 'cubique, cube', en: 'cubic, cube, boxy' },
  californienne: { fr: 'californien, californienne', en: 'Californian, california' },
  industrielle: { fr: 'industriel, industrielle, loft industriel', en: 'industrial' },
  scandinave: { fr: 'scandinave, nordique, suédois, suédoise', en: 'Scandinavian, nordic, scandi' },
  bois: { fr: 'bois, en bois, ossature bois', en: 'timber, wooden, wood, timber frame' },
  chalet: { fr: 'chalet, en rondins, en rondin', en: 'chalet, log cabin' },
  traditionnelle: {
    fr: 'traditionnel, traditionnelle, classique, bourgeois, bourgeoise, de maître',
    en: 'traditional, classic, Georgian, Victorian, Edwardian, colonial',
  },
  provencale: { fr: 'provençal, de Provence, en Provence', en: 'Provençal, provencal' },
  mas: { fr: 'mas', en: 'mas' },
  bastide: { fr: 'bastide', en: 'bastide' },
  mediterraneenne: {
    fr: 'méditerranéen, méditerranéenne, toscan, toscane, andalou, andalouse',
    en: 'Mediterranean, Tuscan, Andalusian, Spanish style',
  },
  bretonne: { fr: 'breton, bretonne, de Bretagne, en Bretagne', en: 'Breton' },
  longere: { fr: 'longère', en: 'longère' },
  normande: {
    fr: 'normand, à colombages, en pans de bois, en Normandie, de Normandie, en Alsace, d’Alsace, alsacien, alsacienne',
    en: 'Norman, half-timbered, in Normandy, Tudor, mock Tudor',
  },
  basque: { fr: 'basque, du Pays basque, au Pays basque', en: 'Basque' },
  campagne: {
    fr: 'campagne, campagnard, champêtre, grange, corps de ferme, fermette, cottage',
    en: 'country, rustic, farmhouse, cottage, barn conversion',
  },
} satisfies WordTable<string>

/**
 * The union of the keys of LOOKS, which STYLE_OF_LOOK takes as its own keys: a look added above
 * does not compile until it is given a style below, and a look that is removed has to go from
 * both. So "boxy" leads to cubique and on to the style moderne, "half-timbered" to normande and
 * traditionnelle, and "nordic" to scandinave and maison. The keys are French without accents, as
 * in provencale or mediterraneenne, whatever the language of the phrase; they are identifiers, and
 * the accented spellings belong in the phrases.
 */
export type Look = keyof typeof LOOKS

/** The style that goes with each look; a villa stays a villa. */
export const STYLE_OF_LOOK: Readonly<Record<Look, 'maison' | 'moderne' | 'traditionnelle'>> = {
  contemporaine: 'moderne',
  moderne: 'moderne',
  cubique: 'moderne',
  californienne: 'moderne',
  industrielle: 'moderne',
  scandinave: 'maison',
  bois: 'maison',
  chalet: 'maison',
  traditionnelle: 'traditionnelle',
  provencale: 'traditionnelle',
  mas: 'traditionnelle',
  bastide: 'traditionnelle',
  mediterraneenne: 'traditionnelle',
  bretonne: 'traditionnelle',
  longere: 'traditionnelle',
  normande: 'traditionnelle',
  basque: 'traditionnelle',
  campagne: 'traditionnelle',
}

/** How many levels the words for storeys mean; in French "un étage" stands above the ground floor. */
export const LEVELS = {
  one: {
    fr: 'plain-pied, plein-pied, 1 niveau, 1 seul niveau, sans étage',
    en: 'single storey, single story, single level, single floor, 1 storey, 1 story, 1 floor, 1 level, bungalow, ranch',
  },
  two: {
    fr: 'étage, en haut, 1 étage, 2 niveaux, 2 étages, r+1, duplex',
    en: 'first floor, upper floor, upper storey, flat above, apartment above, 2 storey, 2 story, 2 stories, 2 floors, 2 levels, double storey, upstairs, storey, story',
  },
  more: {
    fr: '2 étages au-dessus, 3 étages, 3 niveaux, 4 étages, 4 niveaux, 5 étages, 5 niveaux, 6 étages, 10 étages, r+2, r+3, r+4',
    en: '3 storey, 3 story, 3 stories, 3 floors, 3 levels, 4 storey, 4 story, 4 stories, 4 floors, 4 levels, 5 storey, 5 floors, 10 floors',
  },
} satisfies WordTable<string>

/** For whom a house is: "3 kids" have two parents. */
export const PEOPLE = {
  people: {
    fr: 'personne, gens, adulte, habitant, retraité, senior',
    en: 'person, people, adult, of us, retiree, pensioner, senior',
  },
  couple: { fr: 'couple, jeunes mariés', en: 'couple, newlyweds' },
  children: {
    fr: 'enfant, gosse, ado, gamin, bébé, garçon, fille, fils',
    en: 'kid, child, children, teenager, teen, baby, babies, toddler, boy, girl, son, daughter',
  },
  twins: { fr: 'jumeaux, jumelles', en: 'twins, twin boys, twin girls, twin babies' },
  aged: { fr: 'ans', en: 'year old, year-old, years old' },
  alone: {
    fr: 'tout seul, toute seule, vis seul, vis seule, vivre seul, vivre seule, célibataire, mère célibataire, père célibataire, maman solo, papa solo, veuf, veuve',
    en: 'on my own, by myself, live alone, living alone, single mum, single mom, single mother, single dad, single father, single parent, widow, widower, just me',
  },
  flatmates: {
    fr: 'colocataire, coloc, étudiant',
    en: 'flatmate, housemate, roommate, student',
  },
  elder: {
    fr: 'mes parents, nos parents, beaux-parents, mère, père, maman, papa, belle-mère, beau-père, grand-mère, grand-père, mamie, mamy, papi, papy',
    en: 'my parents, our parents, his parents, her parents, in-laws, mother, father, mum, mom, dad, mother-in-law, father-in-law, grandma, granny, nan, grandpa, grandmother, grandfather',
  },
} satisfies WordTable<string>

/**
 * Kept apart from PEOPLE, so code that reads that table alone does not meet "wife" or "mari". The
 * two say different things about a number: "couple" names two people in one word, while "my wife"
 * names one person beside the one who speaks. Some French words here have a wider sense, as
 * "femme" is also any woman and "copain" also a friend, so the word by itself does not prove that
 * two people will live together. PEOPLE has the like with "fille", a daughter or a girl, which
 * stands there in the row for children.
 */
export const PARTNERS = {
  partner: {
    fr: 'femme, mari, épouse, époux, conjoint, conjointe, compagnon, compagne, copain, copine',
    en: 'wife, husband, partner, spouse, boyfriend, girlfriend, fiancé',
  },
} satisfies WordTable<string>

/** For whom all has to be on the ground floor. */
export const NO_STAIRS = {
  level: {
    fr: 'au même niveau, rien à monter, marche mal, marchent mal, monter des escaliers, monter les escaliers, monter les marches, peur des escaliers, mal aux genoux',
    en: 'on the same level, can’t do stairs, can’t manage stairs, can’t climb, can’t cope with stairs, can’t walk, can’t do steps, struggles with stairs, bad knees, bad knee, bad hip, everything on one level, all on one level',
  },
  stepFree: {
    fr: 'sans marche, aucune marche, pas de marche, en fauteuil, fauteuil roulant, accessible en fauteuil, accessible fauteuil roulant, accessible aux handicapés, accessible pmr, handicapé, handicapée, mobilité réduite, pmr',
    en: 'no steps, without steps, step-free, wheelchair, wheelchair friendly, wheelchair accessible, wheelchair access, disabled, disabled access, limited mobility',
  },
} satisfies WordTable<string>

/** Who works at home needs an office. */
export const AT_HOME = {
  office: {
    fr: 'travaille à la maison, travaillons à la maison, à mon compte, à son compte, en freelance, travaille de chez moi, travaille chez moi, bosse à la maison, bosse de chez moi, bosse chez moi, télétravail, télétravaille, coin pour travailler, coin pour bosser, coin au calme pour travailler, coin au calme pour bosser, coin calme pour travailler, coin calme pour bosser, endroit pour travailler, endroit calme pour travailler',
    en: 'work from home, works from home, working from home, business from home, company from home, self-employed, freelance, work at home, remote work, work remotely, works remotely, somewhere to work, somewhere quiet to work, place to work, quiet place to work, home working',
  },
} satisfies WordTable<string>

/** Who asks so leaves the choice to us. */
export const SURPRISE = {
  surprise: {
    fr: 'surprends-moi, surprenez-moi, surprends-nous, surprenez-nous, étonne-moi, étonnez-moi, épate-moi, moi rêver, nous rêver, carte blanche, à toi de choisir, à vous de choisir, choisis pour moi',
    en: 'surprise me, surprise us, impress me, wow me, up to you, your choice, you choose, you decide, dealer’s choice',
  },
} satisfies WordTable<string>

/** A house with much glass. */
export const BRIGHT = {
  bright: {
    fr: 'lumineux, lumineuse, très vitrée, pleine de lumière',
    en: 'bright, light-filled, full of light, sunny',
  },
} satisfies WordTable<string>

/**
 * The number of slopes picks the row: 1 is shed, 2 is gable, 4 is hip, and phrases write it as a
 * digit. HOUSE_PHRASES leans on these words: "toiture classique" is rewritten there to "toit à 2
 * pans", which holds "2 pans" and so means gable, and "normal roof" becomes "pitched roof", gable
 * again. If "2 pans" or "pitched" leaves this row, those rewrites lose their meaning. The rows
 * suit words already known to be about a roof, since "terrasse" is also a terrace, "shed" a hut
 * and "flat" a home. "A-frame" stands here for the form and in PITCHES for the steepness.
 */
export const ROOF_STYLES = {
  gable: {
    fr: '2 pans, 2 pentes, à 2 versants, en bâtière, double pente, vrai toit, toit en pente, 2 côtés, en triangle, triangulaire, pointu, pointue, en pointe, à pignon, V inversé',
    en: 'gable, gabled, saddle, saddleback, pitched, dual pitch, 2 slopes, proper roof, real roof, sloping, sloped, 2 sides, 2 sided, 2 pitches, pointy, triangle, triangular, A-frame',
  },
  hip: {
    fr: '4 pans, 4 pentes, 4 versants, 4 côtés, à croupes, croupes, pyramidal, pyramide, des 4 côtés',
    en: 'hip, hipped, 4 slopes, pyramid, pyramidal, on all 4 sides, 4 sides, 4 sided, 4 ways, 4 inclined sides, on every side',
  },
  flat: {
    fr: 'plat, terrasse, toit-terrasse, aplatir, aplatis, sans pente',
    en: 'flat, flat roofed, flatten',
  },
  shed: {
    fr: 'monopente, mono pente, 1 pan, 1 pente, 1 seule pente',
    en: 'mono pitch, monopitch, shed, single slope, lean-to, skillion',
  },
} satisfies WordTable<string>

/** The same plan with its left on the right. */
export const MIRRORED = {
  mirrored: {
    fr: 'plan en miroir, dans l’autre sens, en miroir, plan inversé, inverse le L, inverser le L, inverse la maison, inverser la maison, inverse le plan, inverser le plan',
    en: 'mirrored plan, mirror it, flip it, other way round, other way around, mirrored, mirror the house, mirror the plan, mirror the L, flip the house, flip the plan, flip the L',
  },
} satisfies WordTable<string>

/** How steep a roof is, said without a number. */
export const PITCHES = {
  steepest: { fr: 'maison en A, chalet en A, forme de A', en: 'A-frame, A frame' },
  steep: {
    fr: 'très pentu, pentu, forte pente, bien pentu, très en pente',
    en: 'steep, steeply pitched, very steep',
  },
  gentle: { fr: 'peu pentu, faible pente, légère pente', en: 'low pitch, low pitched, gently sloping' },
} satisfies WordTable<string>

/**
 * Tells which outline is meant, where the row shape of HOUSE_PARTS merely tells that an outline is
 * spoken of. The French phrases are short endings that fit several wordings: "de L" is found in
 * "forme de L" and in "en forme de L", and "d’un L" in "forme d’un L". No row lists a bare letter;
 * in French a lone "l" is also what is left of an article, as in "l’étage". The word "patio" is in
 * HOUSE_PARTS too, where it can mean a terrace beside the house, so by itself it does not settle
 * the outline.
 */
export const SHAPES = {
  rectangle: { fr: 'rectangulaire, rectangle', en: 'rectangular, plain rectangle, rectangle' },
  L: {
    fr: 'en L, de L, forme L, d’un L',
    en: 'L shape, L form, L formed, form of an L, in an L, L shaped, shape of an L, like an L',
  },
  U: {
    fr: 'en U, de U, forme U, d’un U',
    en: 'U shape, U form, form of a U, in a U, U shaped, shape of a U, like a U, horseshoe',
  },
  T: { fr: 'en T, de T', en: 'T shape, T shaped, shape of a T, like a T' },
  patio: { fr: 'patio, cour', en: 'courtyard, patio' },
} satisfies WordTable<string>

/** Where in a house that stands; the first phrase is how answers say it. */
export const STOREY_PLACES = {
  ground: {
    fr: 'au rez-de-chaussée, rez-de-chaussée, rez-de-chaussé, au rez-de-chaussé, rdc, au rdc, du rdc, du rez-de-chaussée, en bas, du bas, d’en bas, moitié basse, partie basse',
    en: 'downstairs, on the ground floor, ground floor, on the lower floor, bottom half, lower half',
  },
  upper: {
    fr: 'à l’étage, l’étage, de l’étage, sur l’étage, en haut, du haut, d’en haut, au premier, au premier étage, du premier étage, au 1er étage, du 1er étage, moitié haute, partie haute',
    en: 'upstairs, on the first floor, first floor, on the upper floor, upper floor, upper storey, on the top floor, top floor, upper level, top half, upper half',
  },
} satisfies WordTable<string>

/** The same, where walls are told for both: "stone below, timber above". */
export const STOREYS_OF_WALLS = {
  ground: {
    fr: 'bas, au-dessous, dessous, rez, base, socle, partie du bas',
    en: 'below, bottom, at the bottom, underneath, base, lower level, lower storey, lower part',
  },
  upper: {
    fr: 'haut, au-dessus, dessus, étage, 1er, partie du haut',
    en: 'above, top, on top, over it, upper level, upper part',
  },
} satisfies WordTable<string>

/** The same, where rooms are told for both: "one bathroom down, one up". */
export const STOREYS_OF_ROOMS = {
  ground: { fr: 'bas, en dessous, dessous', en: 'down, below, at the bottom' },
  upper: { fr: 'haut, au-dessus, dessus, à l’étage', en: 'up, above, at the top' },
} satisfies WordTable<string>

/**
 * These words spread a thing over the levels, unlike STOREY_PLACES, which names one level, and
 * LEVELS, which counts them. "2 bathrooms per floor" means 4 in a house of two levels, whereas "2
 * floors" tells how high the house is. The phrases hold words that HOUSE_PARTS lists under
 * storeys, such as "floor", "level" and "étage", so the same piece of text can match there as
 * well, and the longer phrase here carries the fuller meaning. "On both floors" and "aux deux
 * étages" also imply that there are two levels, while "each floor" leaves the number open.
 */
export const EACH_STOREY = {
  each: {
    fr: 'par étage, par niveau, à chaque étage, à chaque niveau, chaque étage, chaque niveau, aux deux étages, aux deux niveaux',
    en: 'per floor, per storey, on each floor, on every floor, on both floors, each floor, every floor, each level, every level, each storey, both storeys',
  },
} satisfies WordTable<string>

/** The house that stands is to give way to the one that is described. */
export const STARTING_AGAIN = {
  again: {
    fr: 'autre chose, oublie la maison, oublie cette maison, oubliez la maison, laisse tomber la maison, laisse tomber cette maison, laissez tomber la maison, recommence, recommençons, recommencez, recommencer, reprenons, reprends tout, reprenez tout, à zéro, de zéro, repartir de zéro, repartons de zéro, repart de zéro, repars de zéro, tout refaire, refais tout, refaites tout, refais ça, refaites ça, refais moi ça, refaites moi ça, refaites nous ça',
    en: 'something else, something different, something completely different, forget the house, forget this house, forget that house, start from scratch, starting from scratch, start again, starting again, start over, starting over, start afresh, begin again, from scratch, redo it, redo this, redo it all, do it again, do it over, do over, fresh start, clean slate',
  },
} satisfies WordTable<string>
