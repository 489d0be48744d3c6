/** What stands round a house. Each row's first phrase is the name that answers use. */
import type { WordTable } from '../language/lexicon'

/**
 * Wording of twelve planting kinds, keyed by unaccented French ids. A row is a broad class, not a
 * botanical one: maple and willow both land on feuillu, cactus and ivy on arbuste. Phrases are
 * parted by commas, so none can contain one. Some words are left out bare because they mean other
 * things: "charme" is also charm, hence "charme commun". gardenPhrases.ts fills in such gaps
 * first: "plant a lemon by the gate" becomes "plant a lemon tree by the gate", and "two big pots"
 * becomes "two big flower planters", so "lemon tree" and "flower planter" have to stay listed
 * here.
 */
export const PLANTS = {
  feuillu: {
    fr: 'arbre, feuillu, érable, tilleul, platane, hêtre, peuplier, saule, marronnier, noyer, frêne, acacia, magnolia, mûrier, catalpa, arbre feuillu, châtaignier, orme, mimosa, eucalyptus, albizia, tamaris, ginkgo, saule pleureur, amélanchier, sorbier, aubépine, robinier, liquidambar, micocoulier, févier, aulne, arbre de Judée, gommier, gros arbre, arbre d’ombrage, érable du japon, érable japonais, tulipier, cornouiller, paulownia, lilas des indes, charme commun, sycomore, jacaranda, sureau, saule têtard, arbre à feuilles caduques, marronnier d’Inde, tilia, tilia cordata, fagus, fagus sylvatica, fraxinus, platanus, acer palmatum, carpinus',
    en: 'tree, shade tree, maple, lime tree, limes, lindens, plane tree, beech, poplar, willow, walnut tree, ash tree, magnolia, acacia, chestnut tree, elm, sycamore, linden, mimosa, eucalyptus, gum tree, ginkgo, amelanchier, hawthorn, rowan, hazel, acer, japanese maple, alder, aspen, jacaranda, weeping willow, cottonwood, locust tree, multi-stem tree, serviceberry, judas tree, tulip tree, dogwood, liquidambar, crepe myrtle, mountain ash, horse chestnut, sweet chestnut, hornbeam, elder tree, frangipani, wattle tree, deciduous tree, broadleaf tree, broad-leaved tree',
  },
  chene: {
    fr: 'chêne, quercus, quercus robur, quercus ilex, chêne vert, chêne-liège, chêne rouge',
    en: 'oak, oak tree, holm oak, cork oak, red oak',
  },
  olivier: { fr: 'olivier, olea europaea', en: 'olive tree, olive' },
  'pin-parasol': {
    fr: 'pin parasol, pin, pin maritime, sapin, épicéa, conifère, cèdre, mélèze, séquoia, genévrier, pin sylvestre, douglas, araucaria, if commun, pinus, pinus pinea, pinus sylvestris',
    en: 'stone pine, pine, pine tree, umbrella pine, fir, fir tree, spruce, conifer, cedar, christmas tree, redwood, juniper, scots pine, douglas fir, yew, yew tree, larch tree, monkey puzzle, monkey puzzle tree, larch, sequoia, pinetree',
  },
  cypres: {
    fr: 'cyprès, arbre persistant, persistant, arbre à feuillage persistant, thuya, cupressus, cupressus sempervirens',
    en: 'cypress, cypress tree, evergreen tree, evergreen, thuja, leylandii, arborvitae',
  },
  palmier: {
    fr: 'palmier, dattier, bananier, cordyline, fougère arborescente',
    en: 'palm tree, palm, date palm, fan palm, banana tree, banana plant, cordyline, tree fern, palmtree',
  },
  fruitier: {
    fr: 'arbre fruitier, fruitier, pommier, cerisier, poirier, prunier, pêcher, figuier, citronnier, oranger, abricotier, mandarinier, amandier, cognassier, mirabellier, verger, ceriser, noisetier, plaqueminier, grenadier, kaki, clémentinier, pommier à cidre, pommier à fleurs, pommier d’ornement, cerisier à fleurs, cerisier du japon, néflier, pamplemoussier, manguier, avocatier, papayer, goyavier, kumquat, agrume, griottier, pacanier, arbre à agrumes, malus, prunus, pyrus',
    en: 'fruit tree, apple tree, cherry tree, pear tree, pear, plum tree, peach tree, fig tree, lemon tree, orange tree, almond tree, apricot tree, apple, cherry, plum, peaches, orchard, crab apple, crab apple tree, cherry blossom, quince, mulberry tree, persimmon, pomegranate tree, nectarine tree, fig, crabapple, quince tree, medlar, flowering cherry, avocado tree, mango tree, grapefruit tree, clementine tree, mandarin tree, satsuma tree, tangerine tree, naartjie tree, pecan tree, hazelnut tree, papaya tree, guava tree, loquat tree, kumquat, kumquat tree, citrus tree, citrus, nut tree, greengage tree, damson tree',
  },
  bouleau: { fr: 'bouleau, betula, betula pendula', en: 'birch, birch tree, silver birch' },
  arbuste: {
    fr: 'arbuste, arbuste persistant, buisson, laurier en pot, buis en pot, plante en pot, topiaire, fougère, myrtillier, groseillier, cassissier, quelques plantes, jolies plantes, trucs jolis, jolis trucs, quelque chose de joli, laurier, buis, boule de buis, bambou, photinia, viorne, cornouiller, houx, fusain, troène, hosta, plante verte, romarin, petit arbuste, framboisier, groseillier, cassissier, myrtillier, agave, aloès, yucca, cactus, plante grasse, bruyère, laurier-tin, laurier-sauce, laurier-cerise, pittosporum, pyracantha, berbéris, cotonéaster, genêt, ajonc, lierre, vigne',
    en: 'shrub, evergreen shrub, evergreen bush, bush, bushes, potted plant, plant pot, fern, topiary, some plants, a few plants, laurel, box ball, boxwood ball, clipped box, box plant, bamboo, raspberries, blueberries, blackcurrants, gooseberries, photinia, viburnum, dogwood, holly, euonymus, privet, hosta, rosemary, rosemary bush, green plants, foliage plants, raspberry bush, blueberry bush, currant bush, berry bushes, heather, gorse, agave, aloe, yucca, cactus, cacti, succulent, pittosporum, griselinia, escallonia, pyracantha, berberis, cotoneaster, bay tree, bay laurel, gooseberry bush, blackcurrant bush, redcurrant bush, blackberry bush, ivy, vine, grapevine',
  },
  lavande: {
    fr: 'lavande, pied de lavande, lavandin, lavandula, lavandula angustifolia',
    en: 'lavender, lavender plant',
  },
  graminee: {
    fr: 'graminée, herbe de la pampa, graminées, stipa, miscanthus, hautes herbes, herbes hautes, herbe à éléphant',
    en: 'ornamental grass, grasses, pampas grass, ornamental grasses, tall grasses, long grasses, stipa, miscanthus, fountain grass, feather grass, tussock, tussock grass, sedge, elephant grass',
  },
  fleuri: {
    fr: 'arbuste fleuri, fleur, pot de fleurs, jardinière, rosier, hortensia, laurier-rose, buisson fleuri, camélia, rhododendron, azalée, lilas, bougainvillier, géranium, tulipe, pivoine, vivace, plante vivace, plante fleurie, iris, marguerite, coquelicot, tournesol, jasmin, agapanthe, forsythia, seringat, weigelia, spirée, buddleia, arbre aux papillons, céanothe, hibiscus, rose trémière, dahlia, fuchsia, pétunia, chrysanthème, anémone, delphinium, digitale, sauge, échinacée, magnolia étoilé, fleurs sauvages, rosier buisson, jonquille, narcisse, jacinthe, primevère, œillet, œillet d’Inde, capucine, zinnia, muguet, lupin, glaïeul, orchidée, bégonia, ciste, bac à fleurs, bac fleuri, balconnière, fleurs des champs, bouquet de fleurs, rosier grimpant, glycine, clématite, chèvrefeuille, plante grimpante, grimpante, quelque chose qui grimpe',
    en: 'flowering shrub, flower, wooden planter, stone planter, planter box, flower planter, rose bush, rose, hydrangea, oleander, camellia, rhododendron, azalea, lilac, tulip, geranium, peony, peonies, pansy, pansies, perennial, perennials, daffodil, iris, daisy, daisies, poppy, poppies, sunflower, jasmine, foxglove, lily, lilies, forsythia, buddleia, butterfly bush, hibiscus, dahlia, fuchsia, salvia, echinacea, coneflower, agapanthus, hollyhock, marigold, petunia, begonia, delphinium, snowdrop, bluebell, crocus, gardenia, protea, wildflower, wild flower, flowering plant, flowering bush, hyacinth, primrose, carnation, gladiolus, orchid, chrysanthemum, lupin, zinnia, nasturtium, sweet pea, pansies, bougainvillea, cistus, hebe, spiraea, ceanothus, bottlebrush, weigela, flowerpot, flower pot, plant trough, flower trough, hanging basket, window box, bedding plants, potted flowers, climbing rose, wisteria, clematis, honeysuckle, climbing plant, climber, something climbing, something to climb',
  },
} satisfies WordTable<string>

/**
 * Union of the row keys above, such as 'chene' or 'pin-parasol', so a new row widens it without
 * further work. It depends on the table being closed with satisfies: that checks the rows yet
 * keeps their literal keys, whereas a type annotation would put the table's general type in their
 * place. Hedge kinds are separate: 'charmille' and 'buis' are keys of HEDGE_SPECIES and no
 * Species. The species in NATURES (fruitier, cypres, bouleau) are plain literals that their
 * declaration does not check against this type, so when a key is renamed they must follow by hand.
 */
export type Species = keyof typeof PLANTS

/**
 * What can be laid out or built on the plot, as against single plants. Many phrases contain the
 * first row's own word, so "garden gate", "rose garden" and "jardin clos" are spelt out under
 * gate, flowers and fence, the things they really ask for. Misspellings such as "alée", "potagé"
 * and "swiming pool" are entries in their own right, since people type them; correcting them would
 * lose those wishes. Several phrases are what gardenPhrases.ts writes: a boules pitch becomes
 * "gravel area of 12 x 3 m", which lands on terrace, and "brise-vue" becomes "claustra", which
 * lands on fence.
 */
export const GARDEN = {
  garden: {
    fr: 'jardin, aménagement paysager, espace vert, aménagement extérieur, l’extérieur, les extérieurs, mes extérieurs, le dehors, jardin de curé, jardin à l’anglaise',
    en: 'garden, landscaping, yard, the outside, the exterior, exterior, cottage garden, country garden',
  },
  hedge: {
    fr: 'haie, haie végétale, haie vive, haie persistante, haie à feuillage persistant',
    en: 'hedge, evergreen hedge, hedging, hedgerow, garden hedge, edging',
  },
  fence: {
    fr: 'clôture, palissade, grillage, barrière, panneau en bois, panneau de bois, panneau de clôture, muret, jardin clôturé, jardin clos, terrain clôturé, ganivelle, mur de clôture, clôturer, clôturez, brise-vue, murette, mur d’enceinte, claustra, canisse, panneau occultant, panneaux occultants, treillis, garde-corps, rambarde, balustrade, treillage, pare-vue, mur de soutènement, gabion',
    en: 'fence, fencing, barrier, chicken wire, safety barrier, safety fence, fence panel, wooden panel, fenced yard, fenced garden, fenced in yard, fenced in garden, garden fence, picket fence, low wall, garden wall, wire mesh, chain link, wire mesh fence, chain link fence, mesh fence, wire fence, trellis, fence panel, privacy screen, garden screen, bamboo screen, willow screen, railings, dyke, stone dyke, drystone dyke, drystane dyke, dry stone wall, drystone wall, balustrade, retaining wall, boundary wall, dwarf wall, gabion, stock fence, panel fencing',
  },
  gate: {
    fr: 'portail, portillon, portail coulissant, portail battant',
    en: 'gate, garden gate, sliding gate, driveway gate',
  },
  path: {
    fr: 'allée, alée, chemin, sentier, allée de jardin, pas japonais, accès, allée carrossable, chemin carrossable, voie carrossable, allée de garage, accès voiture, accès garage, entrée carrossable, pierres plates, grandes pierres plates, dalles dans l’herbe, cheminement, trottoir, accès piéton, passage pour la voiture, passage pour les voitures, passage pour voitures, passage pour une voiture, entrée pour la voiture, entrée pour les voitures, passage carrossable, chemin pour la voiture, chemin pour les voitures, sentier de jardin',
    en: 'path, pathway, footpath, drive, driveway, car access, garden path, stepping stones, paving stones, flat stones, big flat stones, large flat stones, walkway, front walk, sidewalk, walk way, garden walk, access road, tarmac road, track, farm track, gravel track, lane, way in for the car, laneway, trail, garden trail, drive way',
  },
  lawn: {
    fr: 'pelouse, gazon, herbe, engazonnement, gazon synthétique, fausse pelouse, gazon artificiel, pelouse synthétique, pelouse artificielle',
    en: 'lawn, grass, turf, astroturf, artificial grass, fake grass, artificial turf, sod, artificial lawn, fake lawn, meadow',
  },
  flowers: {
    fr: 'massif, parterre, massif de fleurs, parterre de fleurs, plate-bande, massif fleuri, massif de rosiers, prairie fleurie, bordure fleurie, bordure de fleurs, rocaille, roseraie, carré de fleurs, massif de vivaces',
    en: 'flower bed, flowerbed, flower border, planting border, planted border, herbaceous border, wildflower meadow, flower meadow, bed of flowers, bed of roses, rose bed, bed of lavender, lavender bed, rockery, rock garden, alpine garden, rain garden, rose garden, cutting garden, flower patch, bed of tulips, bed of perennials, wildflower bed, wild flower bed, wildflower patch, butterfly garden, bee garden',
  },
  shrubs: { fr: 'massif d’arbustes', en: 'shrub bed, shrub border, bed of shrubs' },
  vegetables: {
    fr: 'potager, potagé, jardin potager, carré potager, bac potager, bac potager surélevé, carré surélevé, bac surélevé, légumes, coin potager, planche de culture, planche de légumes, planche potagère, tomates, courgettes, herbes aromatiques, plantes aromatiques, jardin d’herbes, carré d’aromatiques, coin aromatique, rang de légumes, fines herbes, herbes de Provence, basilic, persil, ciboulette, coin à légumes, carré de légumes, jardin de légumes, carré de terre, bout de terre, lopin de terre',
    en: 'vegetable patch, vegetable garden, veg patch, veggie patch, veggie garden, veg garden, vegetable plot, veggie plot, veg plot, kitchen garden, vegetable bed, veg bed, veggie bed, raised bed, raised garden bed, raised vegetable bed, planter box, vegetables, allotment, herb garden, herb bed, herb patch, growing bed, tomatoes, courgettes, veggies, potager, veg box, bed for veg, bed for vegetables, veg, vegetable, strawberry patch, strawberry bed, rhubarb, basil, parsley, chives, vegetable box',
  },
  pool: {
    fr: 'piscine, couloir de nage, bassin de nage, piscine creusée, piscine enterrée, piscine naturelle, bassin de baignade',
    en: 'pool, swimming pool, lap pool, plunge pool, swiming pool, dip pool, natural pool, swimming pond, natural swimming pond',
  },
  spa: {
    fr: 'spa, jacuzzi, bain à remous, spa de nage, bain nordique, bain bouillonnant, bain norvégien',
    en: 'hot tub, spa, jacuzzi, whirlpool, hottub, swim spa, jacuzzi tub, spa pool',
  },
  poolDeck: {
    fr: 'plage, margelle, plage de piscine, tour de piscine',
    en: 'pool deck, surround, pool surround, coping',
  },
  terrace: {
    fr: 'terrasse, terrasse extérieure, dalle béton, dalle de béton, dalle en béton, coin repas, coin détente, espace détente, coin salon, surface pavée, zone pavée, espace pavé, coin pavé, coin gravier, zone gravillonnée, espace gravillonné, terrasse de jardin',
    en: 'terrace, deck, decking, alfresco, alfresco area, sitting area, seating area, sitting out area, dining area, paved area, paved space, paved spot, hardstanding, concrete pad, concrete slab, concrete base, concrete area, gravel area, gravel patch, gravelled area, gravel pad, stoep, lanai, sun deck, sundeck',
  },
} satisfies WordTable<string>

/**
 * What a hedge is made of, to be read once a hedge is known to be meant, because the same words
 * mean something else in PLANTS: "beech" is charmille here and feuillu there, "cedar" is thuya
 * here and pin-parasol there, and bare "box" or "flower" would be far too loose elsewhere. The
 * hedge values of NATURES are English phrases from this table and must stay in it: "hardy" gives
 * "hornbeam" and so charmille, "evergreen" gives "laurel" and so laurier, "flowering" gives
 * fleurie. Wishes for a mixed, native or country hedge also fall under charmille.
 */
export const HEDGE_SPECIES = {
  laurier: { fr: 'laurier, laurier-cerise', en: 'laurel' },
  charmille: {
    fr: 'charmille, charme, hêtre, champêtre, mixte, mélangée, mélangé, variée',
    en: 'hornbeam, beech, mixed, native, country',
  },
  thuya: {
    fr: 'thuya, tuya, cyprès, conifère, cèdre',
    en: 'thuja, arborvitae, cypress, conifer, leylandii, cedar, yew',
  },
  buis: { fr: 'buis', en: 'box, boxwood' },
  fleurie: { fr: 'fleurie, fleuri, en fleurs, fleurs', en: 'flowering, flower' },
} satisfies WordTable<string>

/** What a plant that is not named is to be like, and what is planted then; the first also where nothing is said. */
export const NATURES = [
  { words: /fl(?:eur|ower)|bloom|colou?r/, species: 'fruitier', tree: 'fruit tree', hedge: 'flowering' },
  {
    words:
      /evergreen|persistant|(?:stay|rest|toujours|always)\w* (?:\w+ )?(?:green|vert)|feuilles|lea(?:f|ves)/,
    ...{ species: 'cypres', tree: 'evergreen tree', hedge: 'laurel' },
  },
  {
    words: /frost|freez|cold|winter|hard(?:y|ier)|minus|gel|froid|hiver|rustique|resist/,
    ...{ species: 'bouleau', tree: 'birch tree', hedge: 'hornbeam' },
  },
] as const

/**
 * Material or make of a fence. Words like "stone", "wood" or "wall" say nothing of a fence by
 * themselves, so the table makes sense for a wish already known to be about one. Some words do
 * both jobs: "ganivelle", "palissade" and "chicken wire" are also in GARDEN.fence, so one word
 * gives the thing and its style. Low walls count as a fence style: "drystone dyke" is a fence
 * there and muret here. gardenPhrases.ts turns "post-and-rail fence" into "wooden fence", which is
 * how it comes to bois; chestnut paling has its own row, apart from other wood.
 */
export const FENCE_STYLES = {
  bois: { fr: 'bois, palissade', en: 'wooden, timber, wood, picket' },
  grillage: {
    fr: 'grillage, mailles, grillagé, grillagée',
    en: 'wire mesh, chicken wire, wire, chain link, mesh',
  },
  metal: {
    fr: 'métal, métallique, fer forgé, aluminium, alu',
    en: 'metal, iron, wrought iron, steel, aluminium, aluminum',
  },
  muret: {
    fr: 'muret, murette, mur, pierre, pierre sèche, parpaing',
    en: 'low wall, wall, stone, dyke, drystone',
  },
  ganivelle: { fr: 'ganivelle, châtaignier', en: 'chestnut paling, chestnut' },
  composite: { fr: 'composite', en: 'composite' },
} satisfies WordTable<string>

/**
 * Outline of a pool. A square one has no key of its own: "carrée" and "square" give rectangle, so
 * whether the sides are equal cannot be told from the key. The French rows lead with forms that
 * agree with « piscine », as in « ronde » or « rectangulaire », which matters because the leading
 * phrase is the one shown to people; « rond » comes after it for matching. The kidney row takes
 * the French bean, « haricot », and the L key is a capital letter, to be written that way wherever
 * it is compared. There is no row for a pool whose shape is not mentioned.
 */
export const POOL_SHAPES = {
  rectangle: { fr: 'rectangulaire, rectangle, carrée', en: 'rectangular, rectangle, square' },
  round: { fr: 'ronde, rond, circulaire', en: 'round, circular, circle' },
  oval: { fr: 'ovale', en: 'oval' },
  kidney: { fr: 'haricot, en haricot, rognon', en: 'kidney, kidney shaped, bean shaped' },
  L: { fr: 'en L, forme de L', en: 'L shape, L shaped' },
} satisfies WordTable<string>

/**
 * What sets a pool apart besides its outline, so it is independent of POOL_SHAPES: "a rectangular
 * infinity pool" has the shape rectangle and the kind infinity. A plain "swimming pool" or "plunge
 * pool" contains none of these phrases and has no kind here. "lap pool", « couloir de nage » and «
 * bassin de nage » are also in GARDEN.pool, so one phrase names both the pool and its kind.
 * gardenPhrases.ts rewrites a lone « bassin » as « piscine » but spares « bassin de nage »;
 * without that exception the lap kind would be lost before this table is read.
 */
export const POOL_KINDS = {
  infinity: { fr: 'débordement, à débordement', en: 'infinity' },
  lap: { fr: 'couloir de nage, bassin de nage', en: 'lap, lap pool' },
} satisfies WordTable<string>

/**
 * What is over a terrace. "alfresco" is also a phrase of GARDEN.terrace, so that single word asks
 * for a terrace and for its cover. The two rows part by wording: "a covered terrace" keeps its
 * adjective and gives covered, while "cover the terrace" is first rewritten by gardenPhrases.ts as
 * "add a pergola over the terrace" and gives pergola; « couvrir la terrasse » goes the same way.
 * Changing the word "pergola" here or in those rules means changing both. An open terrace matches
 * neither row, so the absence of a match is an ordinary case and has no key.
 */
export const TERRACE_COVERS = {
  covered: { fr: 'couverte, couvert, abritée', en: 'covered, alfresco' },
  pergola: { fr: 'pergola', en: 'pergola' },
} satisfies WordTable<string>
