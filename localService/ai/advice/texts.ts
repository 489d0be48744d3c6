/** What is answered in advice mode. */
import type { Sentence } from '../../failures'
import { TEXTS } from '../texts'

/**
 * Sentences by key, each in both languages. fillIn puts values in place of the names in braces, so
 * a renamed placeholder has to change in French, in English and at each caller: `height` with a
 * name "Oak" and a side "8 m" reads "Oak: 8 m high." Some keys are chosen at run time: `height`,
 * `width`, `length` and `depth` by the measure asked for, `size` or `flatSize` by height,
 * `standsAt` or `atHouse` by distance. `satisfies` checks the shape but keeps the exact keys, so
 * that a mistyped one fails to compile.
 */
export const ADVICE = {
  unsafe: {
    fr: 'Je n’ai pas de quoi répondre à cela de façon sûre : voyez la mairie (PLU) ou un professionnel.',
    en: 'I can’t answer that reliably: ask the town planning office or a professional.',
  },
  screen: {
    fr: 'Une haie plus haute, une clôture ou des arbres de ce côté cachent la vue. Dites par exemple « la haie à 2 m » ou « plante 3 cyprès derrière la piscine ».',
    en: 'A taller hedge, a fence or trees on that side block the view. Say for example “the hedge 2 m high” or “plant 3 cypresses behind the pool”.',
  },
  example: {
    fr: 'Pour un conseil, demandez par exemple « combien de chambres a ma maison ? ».',
    en: 'For advice, ask for example “how many bedrooms does my house have?”.',
  },
  pool: {
    fr: '{name} : {water} d’eau, {deck} plage comprise.',
    en: '{name}: {water} of water, {deck} with its deck.',
  },
  height: { fr: '{name} : {side} de haut.', en: '{name}: {side} high.' },
  width: { fr: '{name} : {side} de large.', en: '{name}: {side} wide.' },
  length: { fr: '{name} : {side} de long.', en: '{name}: {side} long.' },
  distance: { fr: '{one} – {other} : {length}.', en: '{one} – {other}: {length}.' },
  abilities: {
    fr: 'Je dessine une maison d’après votre description (surface, étages, chambres, garage, style, toit, couleurs), l’agrandis ou la change tant qu’elle vient d’être faite, et aménage le jardin : terrasse, piscine, arbres, haies, clôtures, allées, potager, abri, mobilier. Je déplace, peins ou enlève ce qui est là, et je donne surfaces, distances et nombres. Dites par exemple « une maison de 120 m² avec 4 chambres ».',
    en: 'I draw a house from your description (area, storeys, bedrooms, garage, style, roof, colours), change it while it is fresh, and lay out the garden: terrace, pool, trees, hedges, fences, paths, vegetable patch, shed, furniture. I move, paint or remove what is there, and I tell you areas, distances and numbers. Say for example “a 120 m² house with 4 bedrooms”.',
  },
  standsAt: {
    fr: '{name} : {side}, à {gap} de la maison.',
    en: '{name}: {side}, {gap} from the house.',
  },
  atHouse: { fr: '{name} : {side}, contre la maison.', en: '{name}: {side}, against the house.' },
  houseFaces: {
    fr: 'L’entrée de la maison regarde vers : {front} ; le côté jardin vers : {back}.',
    en: 'The front of the house faces {front}, the garden side {back}.',
  },
  inBuildMode: {
    fr: 'Cela change la vue ou la maquette : passez en mode « Construire » et redemandez-le.',
    en: 'That changes the view or the model: switch to “Build” mode and ask again.',
  },
  lost: {
    fr: 'En mode « Construire », dites « montre la maison » : je la remets au centre de la vue.',
    en: 'In “Build” mode, say “show me the house”: I bring it back into the middle of the view.',
  },
  freeGround: {
    fr: 'Il reste environ {area} m² de terrain autour de la maison.',
    en: 'About {area} m² of the plot are left around the house.',
  },
  buildingRules: {
    fr: 'La part que vous pouvez bâtir dépend du PLU : la mairie la connaît.',
    en: 'How much of it may be built on is a local rule: the town planning office knows it.',
  },
  besideHouse: {
    fr: '{side} : {depth} de la maison à la limite du terrain, environ {area} m² libres.',
    en: '{side}: {depth} from the house to the boundary, about {area} m² free.',
  },
  buildable: {
    fr: 'À {kept} des limites, il reste environ {area} m² libres pour construire. Le recul exigé se demande à la mairie (PLU).',
    en: 'Keeping {kept} from the boundaries leaves about {area} m² free to build on. The town planning office knows which distance is required.',
  },
  largestHouse: {
    fr: 'Une maison d’environ {usual} m² au sol laisse {left} m² pour le jardin, une terrasse et une piscine. À {kept} des limites, elle pourrait couvrir jusqu’à {built} m² au sol ({size} au plus). Le recul exigé se demande à la mairie (PLU).',
    en: 'A house of about {usual} m² on the ground leaves {left} m² for the garden, a terrace and a pool. Keeping {kept} from the boundaries, it could cover up to {built} m² of ground ({size} at most). The town planning office knows which distance is required.',
  },
  houseLeaves: {
    fr: '{built} m² de plain-pied laissent environ {left} m² du terrain ({whole} m²) ; sur deux niveaux, {more} m².',
    en: '{built} m² on one floor leave about {left} m² of the plot ({whole} m²); on two floors, {more} m².',
  },
  sun: {
    fr: 'Soleil du soir : {evening} ; du matin : {morning} ; à midi : {noon}.',
    en: 'Evening sun: {evening}; morning sun: {morning}; at noon: {noon}.',
  },
  enough: { fr: 'C’est assez : je ne change rien.', en: 'That is enough, so I change nothing.' },
  depth: { fr: '{name} : {side} de profondeur.', en: '{name}: {side} deep.' },
  built: {
    fr: 'La maison couvre {area} m² au sol, soit {percent} % du terrain.',
    en: 'The house covers {area} m² of ground, {percent}% of the plot.',
  },
  lineLength: {
    fr: '{name} : {length} de long, {height} de haut.',
    en: '{name}: {length} long, {height} high.',
  },
  outside: { fr: 'Dehors : {counted}.', en: 'Outside: {counted}.' },
  noPrices: {
    fr: 'Je ne connais pas les prix : un devis les donne.',
    en: 'I don’t know any prices: a builder’s quote tells them.',
  },
  litres: {
    fr: 'Cela fait environ {litres} litres, à {depth} de profondeur.',
    en: 'That is about {litres} litres, {depth} deep.',
  },
  hidden: {
    fr: 'Non : la maison est entre la rue et ce qui est côté jardin ({name}).',
    en: 'No: the house stands between the street and what lies on the garden side ({name}).',
  },
  byTerrace: {
    fr: 'Le mieux : juste à côté de la terrasse. Sinon : {where}.',
    en: 'Best right beside the terrace. Otherwise: {where}.',
  },
  roomFor: { fr: 'Oui, il y a la place : {what}.', en: 'Yes, there is room: {what}.' },
  noRoomFor: {
    fr: 'Non, je n’y trouve pas de place libre : {what}.',
    en: 'No, I find no free space there: {what}.',
  },
  ideas: {
    fr: 'Par exemple un massif, un banc ou une pergola : dites « un banc {there} », et annulez si cela ne vous plaît pas.',
    en: 'For example a flower bed, a bench or a pergola: say “a bench {there}”, and undo it if you don’t like it.',
  },
  terraceFor: {
    fr: 'La terrasse suffit pour environ {people} personnes à table.',
    en: 'The terrace is enough for about {people} people at table.',
  },
  difference: { fr: 'Écart : {gap}.', en: 'Difference: {gap}.' },
  green: {
    fr: 'Pelouse : environ {area} m², sans la maison ni ce qui la recouvre.',
    en: 'Lawn: about {area} m², without the house and what covers it.',
  },
  enclosed: {
    fr: 'Le terrain est fermé de tous les côtés. Portails, à garder fermés : {gates}.',
    en: 'The plot is closed on all sides. Gates to keep shut: {gates}.',
  },
  open: {
    fr: 'Le terrain est ouvert ici : {sides}. Pour le fermer, dites par exemple « une clôture à gauche ».',
    en: 'The plot is open here: {sides}. To close it, say for example “a fence on the left”.',
  },
  yes: { fr: 'Oui.', en: 'Yes.' },
  no: { fr: 'Non.', en: 'No.' },
  untold: {
    fr: 'Cela, je ne peux pas le lire dans la maquette. J’y lis les pièces, leurs surfaces, la taille et le nombre des objets.',
    en: 'That I can’t read from the model. I can read the rooms, their areas, and the size and number of things.',
  },
  choices: {
    fr: 'Au choix : {list}. Dites par exemple « façade beige » ou « toit en ardoise ».',
    en: 'You can choose from: {list}. Say for example “beige facade” or “slate roof”.',
  },
  opinion: {
    fr: 'Le choix vous revient : demandez-moi d’essayer, par exemple « fais-moi un beau jardin avec piscine », et d’annuler si cela ne vous plaît pas.',
    en: 'That is for you to choose: ask me to try it, for example “build me a beautiful garden with a pool”, and to undo it if you don’t like it.',
  },
  undo: {
    fr: 'Ctrl+Z (⌘Z sur Mac) annule la dernière étape, Ctrl+Maj+Z la rétablit ; ou dites-moi d’annuler.',
    en: 'Ctrl+Z (⌘Z on a Mac) undoes the last step, Ctrl+Shift+Z brings it back; or tell me to undo.',
  },
  save: {
    fr: 'Le bouton « Enregistrer » de la barre du haut, ou Ctrl+S (⌘S sur Mac), enregistre le projet.',
    en: 'The “Save” button in the top bar, or Ctrl+S (⌘S on a Mac), saves the project.',
  },
  camera: TEXTS.viewByHand,
  remove: {
    fr: 'Cliquez l’objet, puis appuyez sur Suppr ; ou dites-moi ce qu’il faut enlever.',
    en: 'Click the thing, then press Delete; or tell me what to remove.',
  },
  measure: {
    fr: 'L’outil Mètre (touche T) mesure entre deux points ; je donne aussi la taille des objets.',
    en: 'The tape measure (key T) measures between two points; I can also tell you how big things are.',
  },
  empty: {
    fr: 'La maquette ne contient pas encore de maison.',
    en: 'There is no house in the model yet.',
  },
  house: {
    fr: '{name} : {levels}, {rooms}, dont {bedrooms}.',
    en: '{name}: {levels}, {rooms}, including {bedrooms}.',
  },
  count: { fr: 'Dans la maquette : {counted}.', en: 'In the model: {counted}.' },
  size: {
    fr: '{name} : {length} × {width} au sol, {height} de haut.',
    en: '{name}: {length} × {width} in plan, {height} high.',
  },
  flatSize: { fr: '{name} : {length} × {width}.', en: '{name}: {length} × {width}.' },
  plot: {
    fr: 'Le terrain mesure {area} m² : {width} le long de la rue, {depth} de profondeur, {around} m de tour.',
    en: 'The plot measures {area} m²: {width} along the street, {depth} deep, {around} m all round.',
  },
  noTerrain: {
    fr: 'Le sol de la maquette est plat et sans vraies limites : créez le vôtre avec « Terrain réel ».',
    en: 'The ground of the model is flat and has no real boundaries: create yours with “Real terrain”.',
  },
  slope: {
    fr: 'Le terrain a une pente de {percent} %, orientée {towards}.',
    en: 'The plot slopes down {percent}%, facing {towards}.',
  },
  flat: { fr: 'Le terrain est à peu près plat.', en: 'The plot is more or less flat.' },
  services: { fr: '{name}, réseaux : {services}.', en: '{name}, services: {services}.' },
  withGarage: {
    fr: 'Surface : {area} sans le garage, {whole} avec.',
    en: 'Floor area: {area} without the garage, {whole} with it.',
  },
  floorArea: { fr: 'Surface : {area}.', en: 'Floor area: {area}.' },
  above: { fr: 'Au-dessus : {rooms}.', en: 'Above: {rooms}.' },
  below: { fr: 'En dessous : {rooms}.', en: 'Below: {rooms}.' },
  beside: { fr: 'À côté : {rooms}.', en: 'Next to it: {rooms}.' },
  nextTo: { fr: 'à côté de : {rooms}', en: 'next to: {rooms}' },
  noRoom: { fr: 'aucune pièce', en: 'no room' },
  windowless: { fr: 'Sans fenêtre : {rooms}.', en: 'Without a window: {rooms}.' },
  bed: {
    fr: 'Un tel lit fait {size}, plus 0,6 m de passage autour.',
    en: 'Such a bed is {size}, plus 0.6 m to walk around it.',
  },
  ceilings: { fr: 'Hauteur sous plafond : {height}.', en: 'Ceiling height: {height}.' },
  wall: {
    fr: 'Le mur choisi : {length} de long, {height} de haut, {thickness} d’épaisseur ; ouvertures : {openings}.',
    en: 'The selected wall: {length} long, {height} high, {thickness} thick; openings: {openings}.',
  },
  none: { fr: 'aucun', en: 'none' },
  quantities: {
    fr: 'L’onglet « Métré » du panneau donne les surfaces et les quantités, pièce par pièce et par corps de métier.',
    en: 'The “Take-off” tab of the panel gives areas and quantities, room by room and trade by trade.',
  },
  presentation: {
    fr: 'Le mode Présentation, dans la barre du haut, montre la maquette en rendu réaliste et en fait des images.',
    en: 'Presentation mode, in the top bar, shows the model in a realistic rendering and takes pictures of it.',
  },
  export: {
    fr: 'Le bouton « Exporter » de la barre du haut écrit les plans en PDF et la maquette pour d’autres logiciels.',
    en: 'The “Export” button in the top bar saves the plans as a PDF, and the model for other programs.',
  },
  terrain: {
    fr: 'Le bouton « Terrain réel » reprend votre parcelle d’après son adresse, avec ses limites et son relief.',
    en: 'The “Real terrain” button brings in your plot from its address, with its boundaries and relief.',
  },
  sketch: {
    fr: 'L’Esquisse sert à dessiner les pièces sur papier quadrillé : déplacez-les, puis construisez la maison.',
    en: 'Sketch lets you draw the rooms on squared paper: move them about, then build the house.',
  },
  wizard: {
    fr: 'Le bouton « Nouvelle maison » crée une maison complète en quelques questions ; ou décrivez-la ici en une phrase, en mode Construire.',
    en: 'The “New house” button creates a complete house from a few questions; or describe it here in one sentence, in Build mode.',
  },
  wand: {
    fr: 'Cliquez le mur, le toit ou l’ouverture avec la baguette IA (touche I), puis dites ce que vous voulez, par exemple « ajoute une fenêtre » ou « toiture en ardoise ».',
    en: 'Click the wall, the roof or the opening with the AI wand (key I), then say what you want, for example “add a window” or “slate roof”.',
  },
} satisfies Record<string, Sentence>

/** How much of it somebody needs. */
export const NEEDED = {
  plant: { fr: 'Pour une rangée : {plants} plants.', en: 'For one row: {plants} plants.' },
  fence: { fr: 'Il en faut environ {length}.', en: 'About {length} are needed.' },
  hedge: {
    fr: 'Cela fait environ {length}, soit {plants} plants, un tous les 80 cm.',
    en: 'That is about {length}, which takes {plants} plants, one every 80 cm.',
  },
  path: {
    fr: 'En ligne droite, cela fait {length}, soit {volume} m³ de gravier sur 5 cm.',
    en: 'In a straight line that is {length}, which takes {volume} m³ of gravel, 5 cm deep.',
  },
} satisfies Record<string, Sentence>
