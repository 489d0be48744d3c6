/** What people say of a house that is to be built. Ids are the words of a brief. */
import type { Table } from '../language/tables'

export const LEVELS = {
  1: {
    fr: 'de plain-pied, plain-pied, 1 niveau, 1 seul niveau, sur 1 niveau, sur 1 seul niveau, sans étage, rez-de-chaussée seulement',
    en: 'single-storey, single-story, one-storey, one-story, one floor, 1 level, bungalow, single-level',
  },
  2: {
    fr: 'à étage, avec étage, un étage, étage, 2 niveaux, sur 2 niveaux, R+1, combles aménagés',
    en: 'two-storey, two-story, 2 storeys, 2 stories, 2 floors, 2 levels, double-storey, ground plus one, with an upstairs',
  },
} satisfies Table<string>

export const ROOMS = {
  bedrooms: { fr: 'chambre, ch, chambre à coucher', en: 'bedroom, bed, br' },
  bathrooms: {
    fr: 'salle de bain, salle de bains, salle d’eau, sdb, salle de douche',
    en: 'bathroom, bath, shower room',
  },
  suite: { fr: 'suite parentale, suite', en: 'master suite, en-suite bedroom, en suite, ensuite' },
  office: { fr: 'bureau', en: 'office, home office, study' },
  laundry: { fr: 'buanderie, lingerie', en: 'laundry, laundry room, utility room, utility' },
  cellar: { fr: 'cellier, garde-manger', en: 'pantry, larder' },
  openKitchen: {
    fr: 'cuisine ouverte, cuisine ouverte sur le séjour, cuisine ouverte sur le salon, cuisine américaine',
    en: 'open kitchen, open-plan kitchen, open-plan living, kitchen open to the living room, open plan',
  },
} satisfies Table

export const CARS = {
  1: { fr: 'simple, 1 place', en: 'single, one-car, for one car' },
  2: { fr: 'double, 2 voitures, 2 places', en: 'double, two-car, for two cars, 2 cars' },
} satisfies Table<string>

export const POOL_KINDS = {
  infinity: { fr: 'à débordement, débordement', en: 'infinity' },
  lap: { fr: 'couloir de nage', en: 'lap' },
} satisfies Table

export const COVERS = {
  covered: { fr: 'couvert, couverte', en: 'covered' },
  pergola: { fr: 'pergola, sous pergola', en: 'pergola, under a pergola' },
} satisfies Table

export const SHAPES = {
  rectangle: { fr: 'rectangulaire', en: 'rectangular' },
  L: { fr: 'en L, en forme de L', en: 'L-shaped, L shape' },
  U: { fr: 'en U, en forme de U', en: 'U-shaped, U shape' },
  T: { fr: 'en T, en forme de T', en: 'T-shaped, T shape' },
  patio: { fr: 'à patio, autour d’un patio', en: 'courtyard, around a courtyard' },
} satisfies Table

export const ROOFS = {
  gable: {
    fr: 'à 2 pans, 2 pans, à 2 pentes, 2 pentes, deux versants, à double pente',
    en: 'gable, gabled, pitched, gable-ended',
  },
  hip: { fr: 'à 4 pans, 4 pans, à 4 pentes, 4 pentes, quatre versants', en: 'hip, hipped' },
  flat: { fr: 'plat, plate, toit-terrasse, terrasse', en: 'flat' },
  shed: {
    fr: 'monopente, mono-pente, à une pente, 1 pan, une seule pente',
    en: 'mono-pitch, mono-pitched, shed, single-pitch',
  },
} satisfies Table

export const ROOF_MATERIALS = {
  tuile: { fr: 'tuile, tuile rouge, rouge', en: 'tile, tiled, red tile, clay tile, red' },
  'tuile-canal': { fr: 'tuile canal, tuile romaine', en: 'barrel tile, roman tile, pantile' },
  'tuile-plate': { fr: 'tuile plate', en: 'plain tile' },
  'tuile-anthracite': {
    fr: 'tuile anthracite, tuile noire, tuile grise, anthracite, noir, noire, gris foncé',
    en: 'anthracite tile, black tile, grey tile, dark tile, anthracite, black, dark grey',
  },
  ardoise: { fr: 'ardoise', en: 'slate, slated' },
  zinc: { fr: 'zinc, zinc à joint debout, joint debout', en: 'zinc, standing seam, standing seam zinc' },
  'bac-acier': { fr: 'bac acier, tôle', en: 'metal, steel, corrugated' },
  vegetal: { fr: 'végétalisé, végétal', en: 'green, planted, sedum' },
} satisfies Table

export const FACADES = {
  enduit: { fr: 'enduit, crépi', en: 'render, rendered, stucco' },
  pierre: { fr: 'pierre, pierres', en: 'stone' },
  bois: {
    fr: 'bois, bardage bois, bardage, bardé de bois',
    en: 'wood, wooden, timber, timber cladding, weatherboard, timber-clad',
  },
  brique: { fr: 'brique', en: 'brick' },
  beton: { fr: 'béton, béton brut', en: 'concrete' },
} satisfies Table

/** Of render. */
export const FACADE_COLOURS = {
  blanc: { fr: 'blanc, blanche', en: 'white' },
  'blanc-casse': { fr: 'blanc cassé', en: 'off-white' },
  ivoire: { fr: 'ivoire, crème', en: 'ivory, cream' },
  'ton-pierre': { fr: 'ton pierre', en: 'stone-coloured' },
  sable: { fr: 'sable, couleur sable', en: 'sand, sand-coloured' },
  beige: { fr: 'beige', en: 'beige' },
  'ocre-jaune': { fr: 'ocre, jaune, jaune clair', en: 'ochre, yellow, pale yellow' },
  'terre-de-sienne': { fr: 'terre de sienne, terracotta', en: 'terracotta' },
  'rose-provencal': { fr: 'rose', en: 'pink' },
  'gris-clair': { fr: 'gris clair, gris, grise', en: 'light grey, light gray, grey, gray' },
  'gris-anthracite': { fr: 'gris anthracite, anthracite, gris foncé', en: 'anthracite, dark grey, charcoal' },
  'vert-olive': { fr: 'vert olive', en: 'olive green' },
  'bleu-gris': { fr: 'bleu gris', en: 'blue-grey' },
} satisfies Table

export const JOINERY = {
  anthracite: {
    fr: 'anthracite, gris anthracite, gris, gris foncé',
    en: 'anthracite, grey, gray, dark grey',
  },
  bois: { fr: 'bois', en: 'wood, wooden, timber' },
  blanc: { fr: 'blanc, blanche, PVC', en: 'white' },
  noir: { fr: 'noir, noire', en: 'black' },
} satisfies Table

export const SHUTTERS = {
  bleu: { fr: 'bleu, bleue', en: 'blue' },
  lavande: { fr: 'lavande, mauve', en: 'lavender' },
  vert: { fr: 'vert, verte, vert amande', en: 'green, light green' },
  olive: { fr: 'olive, vert olive', en: 'olive, olive green' },
  gris: { fr: 'gris, grise', en: 'grey, gray' },
  blanc: { fr: 'blanc, blanche', en: 'white' },
  bois: { fr: 'bois', en: 'wood, wooden, timber' },
  rouge: { fr: 'rouge', en: 'red' },
} satisfies Table

export const LOOKS = {
  contemporaine: { fr: 'contemporain, contemporaine, d’architecte', en: 'contemporary' },
  moderne: { fr: 'moderne', en: 'modern' },
  cubique: { fr: 'cubique, cube', en: 'cubic, cube-shaped' },
  californienne: { fr: 'californien, californienne', en: 'californian' },
  industrielle: { fr: 'industriel, industrielle', en: 'industrial' },
  scandinave: { fr: 'scandinave, nordique', en: 'scandinavian, nordic' },
  bois: { fr: 'ossature bois, maison en bois, maison bois', en: 'wooden house, timber house' },
  chalet: { fr: 'chalet, style chalet', en: 'chalet, chalet-style' },
  traditionnelle: { fr: 'traditionnel, traditionnelle', en: 'traditional' },
  provencale: { fr: 'provençal, provençale', en: 'provencal' },
  mas: { fr: 'mas provençal', en: 'provencal farmhouse' },
  bastide: { fr: 'bastide', en: 'bastide' },
  mediterraneenne: { fr: 'méditerranéen, méditerranéenne', en: 'mediterranean' },
  bretonne: { fr: 'breton, bretonne', en: 'breton' },
  longere: { fr: 'longère', en: 'longhouse' },
  normande: { fr: 'normand, normande', en: 'norman' },
  basque: { fr: 'basque', en: 'basque' },
  campagne: { fr: 'de campagne, campagnard, campagnarde', en: 'country, farmhouse-style' },
  pavillon: { fr: 'pavillonnaire', en: 'suburban' },
} satisfies Table

/** Said without a number. */
export const LARGENESS = {
  small: { fr: 'petit, petite', en: 'small, little, tiny, compact' },
  large: { fr: 'grand, grande', en: 'large, big, spacious' },
} satisfies Table

export const PARTS = {
  garage: { fr: 'garage, garage accolé, garage attenant', en: 'garage, attached garage, integral garage' },
  carport: { fr: 'carport, abri voiture', en: 'carport' },
  pool: { fr: 'piscine', en: 'pool, swimming pool' },
  terrace: { fr: 'terrasse', en: 'terrace, patio, deck' },
  roof: { fr: 'toit, toiture, couverture', en: 'roof' },
  facade: { fr: 'façade, murs, murs extérieurs', en: 'façade, facade, outside walls, walls' },
  joinery: { fr: 'menuiserie, fenêtres', en: 'joinery, windows, window frames' },
  shutters: { fr: 'volets', en: 'shutters' },
  glazing: {
    fr: 'baies vitrées, baies',
    en: 'lots of glass, sliding doors, sliding glass doors',
  },
  services: { fr: 'électricité et plomberie, réseaux', en: 'wiring and plumbing, electrics and plumbing' },
} satisfies Table
