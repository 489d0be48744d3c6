/** What has a colour of its own in a house that stands, and the words that say how it is to look. */
import type { WordTable } from '../language/lexicon'
import { PAINTS } from './materials'

/**
 * Each key is a part and each value lists, per language, the comma-separated phrases that point to
 * it. Phrases nest across entries: "porte" is door, yet "porte de garage" is garage and "porte
 * intérieure" is doors; "floor" is floor, yet "floor tiles" is laid. The split holds as long as
 * the longer phrase wins over the shorter one inside it. "tuile" and "roof tile" stand here under
 * tiles and again in COVERINGS under covering, so one lookup merged from both would give them two
 * meanings. With satisfies the shape is checked while the exact keys stay in the type, which an
 * annotation like the one on COATS would widen to string.
 */
export const FINISHED_PARTS = {
  walls: {
    fr: 'mur, peinture des murs, mur d’accent',
    en: 'wall, accent wall, feature wall, statement wall',
  },
  inside: {
    fr: 'mur intérieur, cloison, intérieur, l’intérieur, dedans',
    en: 'inside wall, interior wall, internal wall, inside, interior, indoors',
  },
  facade: {
    fr: 'façade, mur extérieur, murs du dehors, extérieur, l’extérieur de la maison, dehors',
    en: 'facade, façade, outside wall, exterior wall, external wall, outside, exterior, outside of the house',
  },
  covering: { fr: 'enduit, crépi, bardage', en: 'render, cladding, siding' }, // of a façade, and its material
  ceiling: { fr: 'plafond', en: 'ceiling' },
  floor: { fr: 'sol, revêtement de sol, par terre', en: 'floor, flooring' },
  laid: {
    fr: 'parquet, plancher, carrelage, tomettes, béton ciré, stratifié, lino, vinyle',
    en: 'parquet, laminate, hardwood, floorboards, floor tiles, polished concrete, lino, vinyl floor, vinyl flooring, vinyl plank, laminate flooring',
  }, // a floor, and its material
  roof: { fr: 'toit, toiture, couverture', en: 'roof, roofing, roof covering' },
  tiles: { fr: 'tuile', en: 'roof tile' }, // the same
  shutters: { fr: 'volet, volet battant, persienne', en: 'shutter, hinged shutter' },
  joinery: {
    fr: 'menuiserie, menuiserie extérieure, huisserie, portes et fenêtres, fenêtres et portes',
    en: 'joinery, trim, woodwork, window and door frames, doors and windows, windows and doors',
  },
  windows: {
    fr: 'fenêtre, cadre de fenêtre, châssis de fenêtre, châssis, encadrement, encadrement de fenêtre',
    en: 'window, window frame, window trim, frame',
  },
  entrance: {
    fr: 'porte d’entrée, porte principale, porte de la maison',
    en: 'front door, entrance door, entry door, main door',
  },
  garage: {
    fr: 'porte de garage, porte sectionnelle, portail du garage',
    en: 'garage door, garage doors, door to the garage, door of the garage, roller door',
  },
  door: { fr: 'porte', en: 'door' }, // of a room, or else the front door
  doors: {
    fr: 'porte intérieure, portes de l’intérieur, portes à l’intérieur',
    en: 'inside door, doors inside, doors indoors, interior door, internal door, indoor door',
  },
} satisfies WordTable<string>

/** Colours that people name after things. The id is the colour itself. */
export const FINE_COLOURS = {
  '#f3e3b3': {
    fr: 'crème épaisse, beurre, beurre frais',
    en: 'clotted cream, butter, buttermilk, custard, buttery yellow, butter yellow',
  },
  '#f0e1b9': { fr: 'vanille', en: 'vanilla, magnolia, champagne' },
  '#efdf6a': { fr: 'jaune citron, citron', en: 'lemon, lemon yellow' },
  '#e8b93f': { fr: 'jaune soleil, jaune d’or, doré', en: 'sunny yellow, golden yellow, gold, golden' },
  '#e9a98a': { fr: 'pêche', en: 'peach, peachy' },
  '#e58a74': { fr: 'corail', en: 'coral' },
  '#b86a4b': { fr: 'terracotta, terre cuite', en: 'terracotta, terra cotta, brick red' },
  '#a9532f': { fr: 'rouille', en: 'rust, rusty red' },
  '#8f4a2b': { fr: 'cuivre', en: 'copper' },
  '#8c2a25': { fr: 'rouge basque, rouge sang de bœuf, rouge brique', en: 'Basque red, oxblood, barn red' },
  '#5b2333': {
    fr: 'aubergine, prune, lie de vin',
    en: 'aubergine, plum, wine red, maroon',
  },
  '#c99a98': {
    fr: 'vieux rose, rose ancien, rose poussiéreux',
    en: 'dusty pink, old pink, dusky pink, rose',
  },
  '#eeaebd': { fr: 'rose bonbon, rose layette, rose bébé', en: 'candy pink, baby pink, bubblegum pink' },
  '#c3b1d9': { fr: 'lilas, parme', en: 'lilac, pale purple, light purple' },
  '#acaed8': { fr: 'lavande, bleu lavande', en: 'lavender, lavender blue' },
  '#bcd7ca': {
    fr: 'vert d’eau, menthe, vert menthe, céladon',
    en: 'mint, mint green, seafoam, sea green, celadon',
  },
  '#c8cfa9': { fr: 'vert amande', en: 'almond green' },
  '#9caf88': { fr: 'vert sauge, sauge', en: 'sage green, sage' },
  '#6b7245': { fr: 'olive, vert olive, kaki, vert kaki', en: 'olive, olive green, khaki, moss green' },
  '#1d4d36': {
    fr: 'vert anglais, vert bouteille, émeraude',
    en: 'racing green, emerald, emerald green, hunter green',
  },
  '#a8c3c2': { fr: 'bleu vert pâle', en: 'duck egg, duck egg blue' },
  '#005f6b': { fr: 'bleu canard, bleu pétrole, pétrole, bleu paon', en: 'petrol, petrol blue, peacock blue' },
  '#24457f': { fr: 'bleu roi, bleu cobalt, bleu majorelle', en: 'royal blue, cobalt, cobalt blue' },
  '#5a7894': { fr: 'bleu jean, bleu acier, bleu breton', en: 'denim, denim blue, steel blue' },
  '#17233a': { fr: 'bleu nuit', en: 'midnight blue' },
  '#4a2f20': { fr: 'chocolat, brun chocolat', en: 'chocolate, chocolate brown, coffee' },
  '#b98f63': { fr: 'caramel, camel, miel', en: 'caramel, camel, honey, tan' },
  '#cbbfae': { fr: 'sable clair, avoine, champignon', en: 'oatmeal, biscuit, mushroom, stone grey' },
  '#8a8f94': {
    fr: 'gris souris, gris béton, gris moyen',
    en: 'mid grey, medium grey, concrete grey, mouse grey',
  },
  '#ddd3c0': {
    fr: 'beige doux, couleur douce, couleurs douces, couleur calme, couleurs calmes, couleur apaisante, couleurs apaisantes, couleur neutre, couleurs neutres',
    en: 'soft beige, calm colour, calm colours, calm colors, soft colour, soft colours, soft colors, neutral colour, neutral colours, neutral colors, soothing colours, muted colours, restful colours',
  }, // the choice is ours, and the answer names it
  '#86a09a': {
    fr: 'vert-de-gris doux, jolie couleur, plus jolie couleur, belle couleur, plus belle couleur, couleur plus gaie, couleur plus sympa',
    en: 'soft grey-green, nicer colour, nicer color, nice colour, nice color, prettier colour, pretty colour, better colour, lovely colour, more cheerful colour',
  }, // the same
  '#ece2c8': { fr: 'ivoire', en: 'ivory' },
  '#d9c29a': { fr: 'sable', en: 'sand, sandy' },
  '#d9a95b': { fr: 'ocre', en: 'ochre' },
  '#dda08a': { fr: 'saumon, rose saumon', en: 'salmon, salmon pink' },
  '#f0e3a0': { fr: 'jaune pâle, jaune clair', en: 'pale yellow, light yellow' },
  '#f0c6cd': { fr: 'rose pâle, rose clair', en: 'pale pink, light pink' },
  '#dcdad4': { fr: 'gris perle', en: 'pearl grey, pearl gray' },
  '#a39a8e': { fr: 'taupe, gris taupe, gris chaud', en: 'taupe, warm grey, warm gray' },
  '#7d7f80': { fr: 'gris ardoise', en: 'slate grey, slate gray' },
  '#e8823a': { fr: 'mandarine, citrouille, abricot mûr', en: 'tangerine, pumpkin, mandarin' },
  '#e6b3ae': { fr: 'rose blush', en: 'blush, blush pink' },
  '#f7f7f3': { fr: 'blanc pur, blanc neige', en: 'pure white, brilliant white, bright white, snow white' },
} satisfies WordTable<string>

/** Whatever a thing outside can be painted with. */
export const COATS: WordTable<string> = { ...PAINTS, ...FINE_COLOURS }

/** Put in place of "the same colour as the fence": its token knows the fence. */
export const LIKENED = { like: { fr: 'selfsame', en: 'selfsame' } } satisfies WordTable<string>

/** A colour between two names: "a paler terracotta". */
export const SHADES = {
  lighter: {
    fr: 'plus clair, plus claire, plus pâle, plus lumineux, plus doux, plus douce, moins foncé, moins foncée, moins sombre, éclaircis, éclaircir, éclaircissez',
    en: 'lighter, paler, softer, brighter, less dark, lighten',
  },
  darker: {
    fr: 'plus foncé, plus foncée, plus sombre, plus soutenu, moins clair, moins claire, moins blanc, moins blanche, assombris, assombrir, foncer, foncez',
    en: 'darker, less bright, less light, less white, darken',
  },
  warmer: {
    fr: 'plus chaud, plus chaude, plus chaleureux, plus chaleureuse, moins froid, moins froide',
    en: 'warmer, less cold, cosier',
  },
  muted: {
    fr: 'moins vif, moins vive, moins jaune, moins rouge, moins rose, moins orange, moins marron, moins beige, moins vert, moins verte, moins bleu, moins bleue',
    en: 'more muted, less yellow, less red, less pink, less orange, less brown, less beige, less green, less blue, less vivid',
  },
} satisfies WordTable<string>

/** Of a colour; of a terrace or a pool they are its size. */
export const DEEPER = { darker: { fr: 'plus profond', en: 'deeper' } } satisfies WordTable<string>

/** Said of a colour that is there, and asks for the other way. */
export const TOO_MUCH = {
  lighter: {
    fr: 'trop foncé, trop foncée, trop sombre, trop noir, trop noire, trop vif, trop vive, trop flashy, trop fort, trop forte, trop criard, trop criarde, trop intense, trop soutenu, trop soutenue',
    en: 'too dark, too black, too gloomy, too bright, too strong, too loud, too garish, too vivid, too flashy, too intense',
  },
  darker: {
    fr: 'trop clair, trop claire, trop pâle, trop blanc, trop blanche',
    en: 'too light, too pale, too white',
  },
  warmer: {
    fr: 'trop froid, trop froide, trop gris, trop grise',
    en: 'too cold, too cool, too grey, too gray',
  },
  muted: {
    fr: 'trop jaune, trop rouge, trop rose, trop orange, trop marron, trop brun, trop beige, trop violet, trop vert, trop verte, trop bleu, trop bleue',
    en: 'too yellow, too red, too pink, too orange, too brown, too beige, too purple, too green, too blue',
  },
} satisfies WordTable<string>

/** Beside a colour that has no name of its own for it. */
export const TONES = {
  lighter: { fr: 'clair, claire, pâle, pastel', en: 'light, pale, pastel' },
  darker: { fr: 'foncé, foncée, sombre, profond', en: 'dark, deep' },
} satisfies WordTable<string>

/** They say how a colour differs from another. */
export const STEPS: readonly WordTable<string>[] = [SHADES, TONES]

/**
 * Words that take a colour from something else instead of naming one, gathered under the single id
 * same. They run from full phrases such as "in the same colour" to bare adverbs such as "aussi" or
 * "too", which say that a thing follows what was said before. Inflected forms are written out one
 * by one. The SAME pattern below is narrower: "matching", "pareils" and "assortie" pass both,
 * while "idem", "ditto", "also" and "itou" are found here and fail there. A word added to this
 * table therefore doesn't become a word for SAME, which has to be widened separately.
 */
export const ALIKE = {
  same: {
    fr: 'même couleur, de la même couleur, dans la même couleur, même teinte, pareil, pareille, pareils, idem, assorti, assortie, assortis, assorti à, assortie à, assortis aux, aussi, également, itou',
    en: 'same colour, the same colour, same color, in the same colour, the same, same, matching, to match, match, matches, matched, too, also, likewise, ditto, as well',
  },
} satisfies WordTable<string>

/**
 * Words that restrict a request to what is named with them, as in "only the shutters" or
 * "seulement les volets". French "que" is the delicate entry: here it is the second half of "ne …
 * que", but the AS pattern below accepts the same word as the link of a comparison, as in "la même
 * couleur que la clôture". The word alone can't tell the two apart, so what stands around it has
 * to decide. "rien que" is listed as a phrase of its own and contains "que" too, so it should be
 * taken whole before the shorter word is tried.
 */
export const ONLY_THERE = {
  only: { fr: 'seulement, uniquement, que, juste, rien que', en: 'only, just' },
} satisfies WordTable<string>

/** "Each bedroom another colour": which ones is left to us. */
export const VARIED = {
  varied: {
    fr: 'couleur différente, couleurs différentes, autre couleur, différentes couleurs',
    en: 'different colour, different color, another colour, another color, own colour, own color',
  },
} satisfies WordTable<string>

/** Said of a house, they are for its roof. */
export const COVERINGS = {
  covering: {
    fr: 'tuile, ardoise, zinc, bac acier, tôle',
    en: 'roof tile, slate, zinc, tin, corrugated steel',
  },
} satisfies WordTable<string>

/** They only soften what is said of a colour. */
export const SOFTENERS = {
  step: {
    fr: 'tout compte fait, réflexion faite, je vous prie, je vous en prie, serait, seraient, était, étaient, pourrait, pourraient, devrait, devraient, prenait, prenaient, prends, prenez, prendre, verrais, verrait, vois, voit, verrions, avais pensé, avait pensé, avons pensé, pensé, pense à, vouloir, recouvrir, recouvre, recouvrez, couvrir, couvre, couvrez, habillez, tapisse, tapisser, un coup de, un petit coup de, un coup de peinture, un coup de pinceau, une couche de, une couche de peinture, peinture, peinturé, peinturée, à refaire, à repeindre, ferait pas de mal, ferait du bien, ferait joli, changerait tout, serait parfait, serait top, rêve de, finis, finir, imite, façon, disons, va pour, allons pour, essaie, essayez, essayons, choisis, choisissez, je vous laisse choisir, je te laisse choisir, à vous de voir, à toi de voir, partout, peint, peinte, un ton, un cran, une nuance, un poil, un chouïa, une touche, légèrement, dans les tons de, tirant sur, genre, plutôt',
    en: 'ought, ought to be, wants to be, want to be, thinking, fancy, fancies, insists, insists on, always wanted, cover, covered, finish, finished, lick of, lick of paint, coat of, coat of paint, splash of, splash of colour, would do wonders, wouldn’t hurt, wouldn’t go amiss, would sit beautifully, would suit, would look great, how about, what about, say, i think, do, done, redone, redo, done up, whatever shade of, proper, it is, painted, try, choose, pick, pick out, I leave it to you, leave it to you, up to you, you decide, your choice, coloured, colored, ones, give, gives, could do with, throughout, everywhere, couple shades, couple of shades, few shades, a shade, shades, a tad, a touch, a notch, a hint, slightly, near enough, something like, more like, more of a, kind of, go for, go with, go',
  },
} satisfies WordTable<string>

/** What follows was weighed, and not chosen. */
export const UNDECIDED = {
  weighed: {
    fr: 'hésite, hésitons, allais dire, j’allais dire, pensais à, pensait à, ne va plus, ne vont plus, ne convient plus',
    en: 'torn, torn between, hesitating, going to say, gonna say, was thinking, can’t decide, won’t do, no longer do',
  },
} satisfies WordTable<string>

/** Finishes that a colour can't show: they are told as left aside. */
export const TEXTURES = {
  texture: {
    fr: 'vertical, verticale, verticaux, horizontal, horizontale, non peint, chaud, chaude, froid, froide, plus chaud, plus chaude, plus doux, plus gai, plus gaie, doux, douce, vif, vive, gai, gaie, sobre, chaleureux, mat, mate, satiné, satinée, brillant, brillante, chaux, à la chaux, laqué, laquée, vieilli, vieillie, patiné, patinée, naturel, naturelle, verni, vernis, ciré, brossé, massif, massive, brut, brute, apparent, apparente, franc, flottant, flottante, chauffant, antidérapant, métro, à chevrons, chevrons, en point de Hongrie, de ciment, effet, imitation, brûlé, taloché, gratté, projeté, joint debout, de caractère, ancien, ancienne, vieux, vieille, tendre, bien mûre',
    en: 'vertical, horizontal, unpainted, warm, cool, soft, softer, warmer, cosier, cooler, fresher, fresh, cheerful, subtle, bold, matt, matte, satin, gloss, glossy, limewash, limewashed, lacquered, weathered, aged, natural, varnished, waxed, brushed, distressed, solid, bare, real, plain, stained, reclaimed, rustic, exposed, patterned, encaustic, herringbone, floating, heated, wide plank, standing seam, standing-seam, corrugated, chunky, moody, old, roller',
  },
} satisfies WordTable<string>

/** Woods that are trees elsewhere: only where a façade is spoken of. */
export const CLADDING_WOODS = {
  bois: {
    fr: 'cèdre, pin, douglas, châtaignier, épicéa, red cedar',
    en: 'cedar, pine, douglas fir, chestnut, spruce, red cedar',
  },
} satisfies WordTable<string>

/** Where a façade looks. */
export const FACING = {
  front: { fr: 'devant, de devant, côté rue', en: 'at the front, in front, street side, facing the street' },
  back: {
    fr: 'derrière, de derrière, côté jardin, sur jardin',
    en: 'at the back, behind, garden side, facing the garden',
  },
} satisfies WordTable<string>

/** Another slope for a roof, without its degrees. */
export const SLOPES = {
  steeper: {
    fr: 'plus pentu, plus pentue, pentu, pentue, assez pentu, forte pente, plus raide, plus incliné, plus inclinée, pente plus forte, plus forte, trop plat, trop plate, trop faible, pas assez pentu, pas assez de pente, redresse, redresser, incliner, incline, accentue, accentuer, augmente la pente, augmenter la pente, plus de pente, plus d’inclinaison, davantage',
    en: 'steeper, steep, steep enough, more steep, more pitch, more slope, more pitched, too flat, too shallow, too gentle, sharper, pointier, tilt, not steep enough, increase, raise the pitch, less flat',
  },
  gentler: {
    fr: 'moins pentu, moins pentue, moins raide, plus doux, plus douce, plus faible, trop pentu, trop pentue, trop raide, trop pointu, moins de pente, moins incliné, baisse, baisser, diminue, diminuer, réduis la pente, réduire la pente, faible pente',
    en: 'less steep, shallower, gentler, flatter, too steep, too pointy, less pitch, less slope, lower, reduce the pitch, low slope',
  },
} satisfies WordTable<string>

/** "The same colour as the fence", and no size. */
export const SAME = /^(?:same|match\w*|meme|pareil\w*|assorti\w*|comme)$/
/**
 * Tells a likeness of size from a likeness of colour: "the same height as the fence" has the same
 * frame as "the same colour as the fence", and "height" is what gives it away. It fits one whole
 * word. The group makes ^ and $ hold for each alternative; without it ^ would bind to "size" alone
 * and $ to "big" alone, and "bigger" would still fail but "sizeable" would pass. "haute?s?" covers
 * haut, haute, hauts and hautes; comparatives such as "wider" or "taller" don't match. There is no
 * i flag, so "Height" fails and words must come in lower case. Without a g flag, no position is
 * kept between calls.
 */
export const MEASURE =
  /^(?:size|taille|dimensions?|height|hauteur|width|largeur|high|tall|wide|long|haute?s?|larges?|grande?s?|big)$/
/**
 * The link between a likeness and the thing it is compared to: "same colour as the fence", "même
 * couleur que la clôture". It takes the whole word, so "has" or "quelque" doesn't count as a link.
 * "comme" is in SAME instead, because in "comme la clôture" that one word carries the likeness and
 * leads straight to the thing. SAME also spells "meme" without its accent, whereas ALIKE has
 * "même": a word must have lost its accents and capitals before SAME can recognise it, and the
 * same lower case is needed here. As "que" also stands in ONLY_THERE, a match here isn't proof of
 * a comparison without a likeness before it.
 */
export const AS = /^(?:as|que)$/
