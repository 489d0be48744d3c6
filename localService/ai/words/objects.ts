/** Ready-made objects, doors and windows, and services. Each row's first phrase is the name that answers use. */
import type { WordTable } from '../language/lexicon'

/** "Une petite maison pour les poules", "a house for the hedgehogs": none of them is for people. */
const each = (homes: string, inhabitants: string) =>
  homes
    .split(', ')
    .flatMap((home) => inhabitants.split(', ').map((one) => `${home} ${one}`))
    .join(', ')

/**
 * Short words here are also parts of longer phrases that name something else, so check the other
 * tables before adding or removing one. "Table" is this row's, but "table basse" and "coffee
 * table" belong to furniture in MISSING; "parasol" is here, but "parasol chauffant" is equipment;
 * "abri" alone is a shed, "abri voiture" a carport and "abri de terrasse" a pergola. Idioms are
 * kept apart in NO_THINGS, which lists "on the table" and "wheelchair". Needs count as names too:
 * "de quoi bronzer" gives a lounger. mayStandFor has no rule for these rows, so a bench stands for
 * a bench and not for a chair.
 */
export const OBJECTS = {
  pergola: {
    fr: 'pergola, tonnelle, kiosque de jardin, gloriette, kiosque, coin couvert, espace couvert, abri de terrasse, endroit couvert, arche de jardin, auvent, porche, préau, varangue',
    en: 'pergola, arbour, gazebo, arbor, pavilion, ramada, covered area, covered space, covered spot, covered seating area, shelter to sit under, roof to sit under, garden arch, porch, portico',
  },
  carport: {
    fr: 'carport, abri voiture, abri pour voiture, abri de voiture, abri à voiture, carport 2 voitures, place de parking couverte, place couverte, parking couvert, stationnement couvert, place de stationnement couverte',
    en: 'carport, car port, car shelter, shelter for the car, shelter for car, covered parking, covered parking spot, covered parking space, covered parking place, covered car space, roof for the car, cover for the car',
  },
  shed: {
    fr: 'abri de jardin, hangar, cabane, cabanon, cabane de jardin, cabanon de jardin, maison de jardin, chalet de jardin, remise, abri, abri à vélos, abri vélo, garage à vélos, garage à vélo, garage pour vélos, local à vélos, local vélo, abri à bois, abri bois, abri à outils, cabane à outils, cabane d’enfants, cabane pour enfants, maisonnette, bureau de jardin, studio de jardin, abri de stockage, atelier de jardin, abri à bûches, bûcher, cabane à bois, appentis, rangement à vélos, abri pour les vélos, abri pour vélos, abri pour le bois, abri pour les bûches, abri pour la tondeuse, local à outils, local à poubelles en bois, chalet en bois, de quoi ranger, quelque chose pour ranger, un endroit pour ranger, quelque part où ranger, rangement extérieur, petite maison pour enfants, petite maison pour petits, maison de poupée, maison de jeu, cahute, local de jardin, cabane de rangement',
    en: 'garden shed, shed, hangar, outbuilding, tool shed, bike shed, bike store, bike garage, bike shelter, bicycle shed, bicycle store, bicycle shelter, cycle store, log store, wood store, woodstore, logstore, garden house, hut, garden hut, summerhouse, summer house, garden office, garden room, garden studio, playhouse, wendy house, potting shed, storage shed, woodshed, wood shed, log shelter, log shed, log cabin shed, shelter for the logs, shelter for logs, shelter for bikes, shelter for the bikes, tool store, garden store, garden workshop, storage hut, little house for bikes, little house for bicycles, she shed, man cave, bicycle hut, somewhere to store, somewhere to keep, place to store, place to keep, outdoor storage, something to store, something to keep, little house for kids, little house for children, small house for kids, small house for children, play house, doll house, dolls house, bicycle house, bike house, cycle house, tool house, bothy, potting hut, lean-to shed, outhouse',
  },
  lounger: {
    fr: 'bain de soleil, de quoi bronzer, endroit pour bronzer, coin pour bronzer, transat, chaise longue, chilienne, chaise de plage, méridienne, chaise de piscine, lit de jardin, lit de piscine, chaise relax, lit de soleil, lit pour le soleil',
    en: 'lounger, somewhere to lie in the sun, somewhere to lie, somewhere to sunbathe, place to lie in the sun, place to sunbathe, sun lounger, sunlounger, sunbed, deckchair, deck chair, sun bed, sun chair, deck lounger, day bed, daybed, sun lounge, pool chair, pool lounger, lounge chair, outdoor bed',
  },
  bench: {
    fr: 'banc, banc de jardin, coin lecture, endroit pour s’asseoir, coin pour s’asseoir, de quoi s’asseoir, banquette',
    en: 'bench, garden bench, reading nook, reading corner, reading spot, somewhere to sit, place to sit, spot to sit, love seat, park bench',
  },
  table: {
    fr: 'table, table de jardin, table de pique-nique, table pique-nique, table extérieure, salon de jardin, mobilier de jardin, meubles de jardin, endroit pour manger dehors, coin pour manger dehors, coin repas dehors, coin repas extérieur, coin repas en extérieur, de quoi manger dehors, table bistrot, table de bistrot, guéridon, mange-debout',
    en: 'table, garden table, outdoor table, patio table, patio set, garden furniture, outdoor furniture, patio furniture, terrace furniture, deck furniture, picnic table, place to eat outside, somewhere to eat outside, place to eat outdoors, somewhere to eat outdoors, spot to eat outside, outdoor dining area, outdoor dining set, outside dining area, outdoor eating area, bistro set, bistro table, outside table, table outside, picnic set, side table',
  },
  chair: {
    fr: 'chaise, fauteuil de jardin, chaise de jardin, rocking-chair, chaise à bascule, chaise suspendue, fauteuil suspendu, fauteuil à bascule',
    en: 'chair, garden chair, rocking chair, adirondack chair, hanging chair, egg chair',
  },
  parasol: {
    fr: 'parasol, ombrelle',
    en: 'parasol, sunshade, umbrella, sun umbrella, brolly, sun shade, patio umbrella, garden umbrella',
  },
  car: {
    fr: 'voiture, auto, berline, citadine, pick-up, bagnole, véhicule, cabriolet, monospace, décapotable',
    en: 'car, pickup, pickup truck, ute, suv, automobile, motor car, vehicle, hatchback, convertible, bakkie, estate car, sports car, auto',
  },
  bbq: {
    fr: 'barbecue, bbq, plancha, barbeuk, barbec',
    en: 'barbecue, bbq, barbeque, grill, braai, barbie, meat smoker, charcoal grill, gas grill',
  },
} satisfies WordTable<string>

/**
 * The general words "porte" and "fenêtre" have rows of their own, and the kinds that contain them
 * are split off: "porte de garage" is garageDoor, "porte-fenêtre" is frenchWindow, "fenêtre de
 * toit" is velux, and "fenêtre ronde" sits in MISSING. Glass doors are divided by wording, since
 * "patio door" is a frenchWindow while "sliding door" and "bay window" are both bay. A way through
 * counts as a door, so "access to the garden" names one without the word. No kind stands for the
 * general word in mayStandFor: with own "velux" and noun "window" it returns false. Moving a
 * phrase between rows therefore changes which openings match.
 */
export const OPENINGS = {
  garageDoor: { fr: 'porte de garage, porte sectionnelle', en: 'garage door' },
  entranceDoor: {
    fr: 'porte d’entrée, porte principale',
    en: 'front door, entrance door, entry door, main door, main entrance',
  },
  frenchWindow: { fr: 'porte-fenêtre', en: 'French window, french door, patio door' },
  bay: {
    fr: 'baie vitrée, baie',
    en: 'sliding door, sliding glass door, glass door, glazed door, bifold door, bifold, bay window, picture window',
  },
  velux: {
    fr: 'fenêtre de toit, velux, fenêtre de toiture, châssis de toit, puits de lumière',
    en: 'roof window, skylight, velux',
  },
  window: { fr: 'fenêtre, hublot, vitre, vitrage', en: 'window, window pane, pane, porthole' },
  door: {
    fr: 'porte, porte de service, accès direct, accès au jardin, accès à la terrasse',
    en: 'door, back door, side door, doorway, direct access, access to the garden, access to the terrace, access to the yard',
  },
  hole: { fr: 'ouverture, trou, passage', en: 'opening, hole' },
} satisfies WordTable<string>

/**
 * Verbs are listed beside nouns, so "raccorder" or "wire up" names a service even when no noun is
 * said; "wire house up" is a separate phrase because the object splits the verb. The bare "eau"
 * and "water" also occur inside phrases of MISSING, such as "jet d’eau" for a pond, "water butt"
 * for rainwater and "eau de la piscine" for poolWater, which must stay listed there to keep their
 * own meaning. The services row covers connections in general but does not include the other two:
 * mayStandFor("water", "services") is false. Keys must differ from those of MISSING, which NOUNS
 * spreads later and which would replace a row of the same name.
 */
export const SERVICES = {
  electricity: {
    fr: 'électricité, raccords électriques, raccordement électrique, réseau électrique, élec, prises électriques, prises, courant, gaine électrique, ligne électrique, alimentation électrique, arrivée électrique',
    en: 'electrics, electricity, wiring, wire up, wire house up, electrical wiring, power',
  },
  water: {
    fr: 'plomberie, eau, raccords d’eau, eau chaude, eau froide, réseau d’eau, sanitaires, arrivée d’eau, alimentation en eau, conduite d’eau',
    en: 'plumbing, water, water supply, pipes, drainage',
  },
  services: {
    fr: 'réseaux, raccords, raccordement, viabilisation, raccorde, raccorder, raccordez, raccordez-la, viabiliser',
    en: 'services, hook up, utilities, mains, hookup',
  },
} satisfies WordTable<string>

/** What nobody here can draw yet. It is read so that the answer can name it. */
export const MISSING = {
  hungTiles: { fr: 'tuiles en façade, bardage en tuiles', en: 'hung tiles, tile hanging, tile hung' },
  rollerShutters: { fr: 'volet roulant', en: 'roller shutter' },
  basement: { fr: 'sous-sol, cave, vide sanitaire', en: 'basement, cellar' },
  homes: {
    fr: 'deux logements, deux familles, deux foyers, deux appartements',
    en: 'two homes in one house, two families, two households, two units, two flats, two dwellings, self-contained units, independent units, semi-independent units',
  },
  roofTerrace: {
    fr: 'terrasse sur le toit, terrasse en toiture, toit-terrasse accessible, rooftop',
    en: 'roof terrace, rooftop terrace, roof deck, roof garden, rooftop',
  },
  barn: {
    fr: 'écurie, étable, sellerie, box à chevaux, silo',
    en: 'barn, stable, stables, byre, hayloft, silo, tack room, boathouse, bunkhouse',
  },
  beams: {
    fr: 'poutres, poutres apparentes, poutres en chêne, poutres en bois',
    en: 'beams, exposed beams, oak beams, wooden beams, timber beams',
  },
  arches: { fr: 'arche, arcade, voûte', en: 'arch, arches, archway' },
  halfTimber: { fr: 'colombages, pans de bois', en: 'half-timbering, half-timbered, timber framing' },
  balcony: { fr: 'balcon, loggia', en: 'balcony' },
  veranda: {
    fr: 'véranda, jardin d’hiver',
    en: 'conservatory, veranda, sunroom, winter garden',
  },
  awning: {
    fr: 'store banne, marquise, voile d’ombrage, toile d’ombrage, toile tendue',
    en: 'awning, canopy, shade sail, sun sail, sail shade',
  },
  stilts: { fr: 'pilotis', en: 'stilts, stilt house, pilotis' },
  workshop: {
    fr: 'atelier, atelier de couture, salle de musique, pièce pour la musique, salle de couture, atelier de peinture, atelier d’artiste, atelier de poterie, atelier de bricolage, studio d’enregistrement',
    en: 'workshop, music room, sewing room, hobby room, craft room, craft studio, artist’s studio, art studio, pottery studio, music studio, recording studio',
  },
  library: { fr: 'bibliothèque', en: 'library' },
  partialStorey: { fr: 'étage partiel', en: 'partial storey' },
  practice: {
    fr: 'cabinet, cabinet médical, salle d’attente, boutique, commerce, magasin',
    en: 'surgery, consulting room, treatment room, waiting room, shop, salon',
  },
  lift: { fr: 'ascenseur, monte-escalier', en: 'lift, elevator, stairlift' },
  solar: {
    fr: 'panneaux solaires, panneau photovoltaïque, photovoltaïque, solaire',
    en: 'solar panels, solar, photovoltaic panels, photovoltaic, pv panels',
  },
  price: {
    fr: 'prix, budget, devis, coût, euros, tarif, €, pas cher, pas chère, pas trop cher, pas trop chère, bon marché',
    en: 'price, budget, quote, cost, euros, dollars, £, $',
  },
  chimney: { fr: 'cheminée, poêle, poêle à bois, insert', en: 'fireplace, chimney, wood stove, wood burner' },
  ceiling: { fr: 'hauteur sous plafond, hauteur de plafond, plafond', en: 'ceiling height, ceiling' },
  gutters: { fr: 'gouttière, descente d’eau', en: 'gutter, guttering, downpipe' },
  dormer: { fr: 'lucarne, chien-assis, chien assis', en: 'dormer, dormer window' },
  roundWindow: { fr: 'fenêtre ronde, œil-de-bœuf, oeil de boeuf', en: 'round window, porthole' },
  thatch: { fr: 'chaume, toit de chaume', en: 'thatch, thatched roof' },
  carpet: { fr: 'moquette', en: 'carpet, carpeted' },
  wallpaper: { fr: 'papier peint, tapisserie', en: 'wallpaper' },
  closedKitchen: { fr: 'cuisine fermée, cuisine séparée', en: 'closed kitchen, separate kitchen' },
  mezzanine: { fr: 'mezzanine', en: 'mezzanine' },
  sauna: { fr: 'sauna, hammam', en: 'sauna, steam room' },
  gym: { fr: 'salle de sport', en: 'gym, home gym' },
  cinema: { fr: 'salle de cinéma, home cinéma', en: 'home cinema, cinema room, home theatre' },
  poolHouse: {
    fr: 'pool house, abri de piscine, local technique',
    en: 'pool house, pool cover',
  },
  greenhouse: {
    fr: 'serre, serre tunnel, serre de jardin, orangerie',
    en: 'greenhouse, glasshouse, polytunnel, poly tunnel, orangery, hothouse, cold frame',
  },
  poolWater: {
    fr: 'eau de la piscine, eau de piscine, couleur de l’eau',
    en: 'pool water, water in the pool, water of the pool, colour of the water, color of the water, water colour',
  },
  pond: {
    fr: 'bassin, étang, mare, fontaine, cascade, ruisseau, rivière, jet d’eau, fontaine à eau, bassin à poissons, chute d’eau',
    en: 'pond, fountain, water feature, waterfall, stream, brook, creek, rill, koi pond, fish pond, duck pond, lily pond',
  },
  play: {
    fr: 'balançoire, portique, château gonflable, trampoline, toboggan, terrain de pétanque, boulodrome, terrain de tennis, bac à sable, cabane dans les arbres, cabane perchée, jeux pour enfants, aire de jeux, table de ping-pong, ping-pong, tennis de table, baby-foot, billard, château gonflable, mur d’escalade,  panier de basket, terrain de foot, cage de foot, terrain de basket, tyrolienne, panier de basquet, panier basket, terrain de jeux, cage de but, pataugeoire, terrain de boules, jeu de boules, but de foot, court de tennis, terrain de badminton, terrain de volley, mini-golf',
    en: 'swing, swing set, bouncy castle, sandcastle, trampoline, slide, tennis court, sandpit, sandbox, treehouse, tree house, playground, ping pong table, ping pong, table tennis table, table tennis, pool table, bouncy castle, climbing wall, monkey bars, paddling pool, boules court, petanque court, petanque pitch, boules pitch, basketball hoop, football goal, goal posts, football pitch, seesaw, zip line, climbing frame, basket hoop, soccer goal, bocce court, zip wire, goalposts, cricket pitch, bowling green, putting green, kiddie pool, wading pool, splash pool, skate ramp, mini golf',
  },
  equipment: {
    fr: 'composteur, bac à compost, compost, douche extérieure, douche dehors, douche dans le jardin, douche au jardin, douche solaire, douche de jardin, chauffage de terrasse, parasol chauffant,  nénuphar, roseau, jonc, brasero, foyer extérieur, hamac, boîte aux lettres, pancarte, enseigne, écriteau, borne de recharge, borne de recharge pour voiture électrique, prise pour voiture électrique, prise pour la voiture électrique, étendoir, fil à linge, de quoi étendre le linge, endroit pour étendre le linge, local poubelles, abri poubelles, poubelle, statue, four à pizza, balancelle, corde à linge, sèche-linge, sculpture, drapeau, antenne, parabole, interphone, tas de bois, corde de bois, rond de feu, feu de camp, épouvantail, nain de jardin, cadran solaire, éolienne, pont, petit pont, passerelle, ponton, chapiteau, barnum, tipi, séchoir à linge, rocher, four à pain, abreuvoir',
    en: 'sign, nameplate, patio heater, outdoor heater, bike rack, post box, postbox, bins store, reeds, rushes, water lilies, compost bin, compost heap, composter, compost, outdoor shower, shower outside, shower outdoors, shower in the garden, garden shower, outside shower, fire pit, firepit, fire bowl, hammock, letterbox, letter box, mailbox, charging point, charging point for electric car, charging point for an electric car, charger for electric car, charger for the electric car, electric car charger, car charging point, car charger, ev charger, washing line, clothes line, somewhere to hang the washing, place to hang the washing, place to dry clothes, bin store, wheelie bin, place for wheelie bins, somewhere for wheelie bins, spot for wheelie bins, space for wheelie bins, waste bin, rubbish bin, recycling bin, refuse bin, trash bin, garbage bin, dustbin, garbage can, trash can, statue, pizza oven, swing seat, clothesline, sculpture, flagpole, flag, satellite dish, intercom, log pile, wood pile, campfire, somewhere to hang, place to hang, gnome, garden gnome, sundial, scarecrow, wind turbine, bridge, footbridge, jetty, marquee, party tent, tipi, teepee, boulder, chiminea, brazier, rotary dryer, rotary airer, tree stump, cattle grid',
  },
  vehicle: {
    fr: 'camping-car, caravane, camionnette, fourgon, moto, vélo, bateau, remorque, tracteur, camion, utilitaire, scooter, trottinette, mobylette',
    en: 'motorhome, camper van, campervan, camper, caravan, van, motorbike, motorcycle, bike, bicycle, boat, trailer, tractor, truck, lorry, scooter, horsebox, moped, kayak',
  },
  animals: {
    fr:
      'niche, poulailler, bain d’oiseaux, bain pour oiseaux, mangeoire, mangeoire à oiseaux, nichoir, clapier, ruche, chien, chat, enclos, parc à chien, abri pour chevaux, poules, volière, pigeonnier, hôtel à insectes, chatière, abreuvoir à oiseaux, ' +
      each(
        'maison pour, maison à, maison de, maison des',
        'poules, poulets, canards, oies, lapins, chien, chat, oiseaux, hérissons, tortues, chèvres, moutons, cochons, abeilles, insectes, animaux',
      ),
    en:
      'dog house, kennel, chicken coop, hen coop, hen run, coop, chicken run, nesting box, hen house, bird house, bird bath, birdbath, bird feeder, bird table, rabbit hutch, beehive, hive, dog, cat, dog run, chook pen, chicken pen, hives, pen for the dog, paddock, aviary, dovecote, nest box, bat box, bug hotel, insect hotel, hutch, cat flap, dog flap, henhouse, ' +
      each(
        'house for, home for',
        'chickens, hens, chooks, ducks, geese, rabbits, dog, cat, birds, hedgehogs, tortoises, goats, sheep, pigs, bees, insects, animals, guinea pigs',
      ) +
      ', chicken house, duck house, goat house, rabbit house, hedgehog house, cat house',
  },
  furniture: {
    fr: 'meubles, canapé, fauteuil, lit, armoire, mobilier, table basse, table à manger, table de cuisine, table de salle à manger, table de chevet, télé, télévision, bibliothèque, étagère, commode, îlot, îlot central, frigo, baignoire, lavabo, évier, tapis, rideau, tabouret, tabouret de bar, plan de travail',
    en: 'furniture, sofa, armchair, couch, settee, bed, wardrobe, coffee table, dining table, dining room table, kitchen table, bedside table, tv, television, bookcase, bookshelf, desk, chest of drawers, kitchen island, stool, bar stool, fridge, bathtub, sink, rug, curtain, worktop, work surface, countertop, cushions',
  },
  heating: {
    fr: 'chauffage, climatisation, clim, pompe à chaleur, plancher chauffant, radiateur, isolation',
    en: 'heating, air conditioning, heat pump, underfloor heating, radiator, insulation',
  },
  lighting: {
    fr: 'éclairage, lumière, lampe, lampadaire, réverbère, borne lumineuse, guirlande lumineuse, spots, spots solaires, lampe solaire, guirlande, guirlande guinguette, lampion, lanterne',
    en: 'lighting, lamp, lamp post, lights, garden lights, spotlights, solar lights, fairy lights, lanterns, string lights, bollard light, bollard, lantern, floodlight',
  },
  rainwater: {
    fr: 'récupérateur d’eau, récupérateur d’eau de pluie, tonneau d’eau, tonneau d’eau de pluie, baril d’eau, baril de pluie, cuve, citerne, arrosage, arrosage automatique, puits, drain, point d’eau, robinet, robinet extérieur, tuyau d’arrosage, cuve à fioul, fosse septique, cuve à eau, réservoir d’eau',
    en: 'water butt, rain barrel, rainwater tank, rainwater cistern, cistern, irrigation, sprinkler, well, drain, outdoor tap, outside tap, garden tap, hosepipe, hose, water tank, oil tank, gas tank, septic tank, rain tank, water barrel, rainwater butt, standpipe, hose reel',
  },
  dressing: { fr: 'dressing, placard', en: 'dressing room, walk-in closet, walk-in wardrobe, closet' },
  castle: { fr: 'château, château fort, palais', en: 'castle, palace, château' },
  building: {
    fr: 'immeuble, appartement, hôtel, école, gratte-ciel, piscine municipale',
    en: 'apartment building, apartment, flat block, hotel, school, skyscraper, block of flats',
  },
  parking: {
    fr: 'place de parking, place pour le camion, emplacement pour le camion, emplacement pour le camping-car, emplacement pour la caravane, parking, stationnement, place de parc, place de stationnement, aire de retournement, aire de manœuvre, endroit pour garer, place pour garer, coin pour garer, emplacement de parking, endroit pour poser ma caravane, endroit pour mettre ma caravane, endroit pour la caravane, place pour la caravane, endroit pour stationner',
    en: 'parking space, spot for the van, space for the van, place for the van, spot for the truck, space for the truck, parking, turning area, turning space, turning circle, somewhere to park, place to park, space to park, spot to park, parking spot, parking bay, parking place, car space, place for a caravan, spot for a caravan, place for the caravan, somewhere for the caravan',
  },
  privacy: {
    fr: 'intimité, vis-à-vis, quelque chose pour cacher, quelque chose pour se cacher, de quoi cacher, de quoi se cacher, à l’abri des regards, cacher des voisins, cacher les voisins, cacher la vue, cacher la route, cacher la rue, être tranquille, voit tout chez nous, voit tout chez moi, voir chez nous, voir chez moi, nous voir, ne plus voir les voisins, ne plus être vus, coupe-vue',
    en: 'privacy, hide the neighbours, hide from the neighbours, hide us from the neighbours, screen off the neighbours, something to hide us, something to block, something to stop neighbours seeing, overlooked, hide the road, hide the street, block the view, see straight in, see right in, see into our garden, see into my garden, see us, stop people looking in, looking in',
  },
  outdoorKitchen: { fr: 'cuisine d’été, cuisine extérieure', en: 'summer kitchen, outdoor kitchen' },
  section: { fr: 'vue en coupe, en coupe, plan de coupe', en: 'section view, cross section' },
  land: {
    fr: 'terrain, parcelle, celle qui existe, celui qui existe, maison existante, bâtiment existant',
    en: 'plot, land, plot of land, existing one, existing house, existing building',
  },
} satisfies WordTable<string>

/** From where the model is looked at. */
export const VIEWS = {
  top: {
    fr: 'vue de dessus, vue du dessus, vue du ciel, vu de dessus, de dessus, d’en haut, vue aérienne, vue en plan, vue de haut',
    en: 'top view, bird’s eye view, view from above, from above, plan view',
  },
  front: {
    fr: 'vue de face, de face, montre l’avant, montre moi l’avant, vue avant, montre façade, montre moi façade',
    en: 'front view, front elevation, view from the front, show me the front, see the front',
  },
  back: {
    fr: 'vue de derrière, vue arrière, vue de dos, voir la maison de derrière, montre l’arrière, montre moi l’arrière',
    en: 'back view, rear view, rear elevation, back elevation, view from behind, show me the back, see the back, see it from behind',
  },
  left: { fr: 'vue de gauche, vue de la gauche', en: 'left view, view from the left' },
  right: { fr: 'vue de droite, vue de la droite', en: 'right view, view from the right' },
  iso: {
    fr: 'vue en perspective, vue isométrique, vue 3d, vue d’ensemble',
    en: 'perspective view, isometric view, 3d view, overview',
  },
} satisfies WordTable<string>
