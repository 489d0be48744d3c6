/** The sentences of the answers. Names and lists are filled in where {braces} stand. */
import type { Language } from '../../shared/language'
import type { Sentence } from '../failures'

/**
 * Both languages of an entry must use the same placeholder names, since fillIn gets one set of
 * values for either and leaves an unknown {name} standing in the answer. The satisfies clause
 * checks that each entry is a Sentence yet keeps the literal keys, from which TextKey is made.
 * Some entries are fragments without a full stop, such as singleGarage, included or atMost, and
 * read well only inside another sentence: atMost with said "6 bedrooms" and limit 5 gives "6
 * bedrooms (5 at most)". Many sentences quote a request for the user to type, so its wording has
 * to remain one that gets understood.
 */
export const TEXTS = {
  house: { fr: 'Je dessine {wishes}.', en: 'I am drawing {wishes}.' },
  items: { fr: 'C’est noté : {list}.', en: 'Got it: {list}.' },
  limits: { fr: 'Non prévu ici : {list}.', en: 'Not available here: {list}.' },
  viewIndoors: {
    fr: 'L’intérieur se voit en mode Présentation (barre du haut), ou étage par étage sur les plans du bouton « Exporter ».',
    en: 'The inside can be seen in Presentation mode (top bar), or floor by floor on the plans of the “Export” button.',
  },
  viewByHand: {
    fr: 'Glissez avec la molette maintenue pour tourner autour, tournez-la pour zoomer. Ou demandez-moi une vue : « vue de dessus ».',
    en: 'Drag with the mouse wheel held down to turn around, roll it to zoom. Or ask me for a view: “top view”.',
  },
  viewSeason: {
    fr: 'La maquette ne connaît ni saison ni neige ; le mode Présentation (barre du haut) la montre à l’heure et à la date de votre choix.',
    en: 'The model has no seasons and no snow; Presentation mode (top bar) shows it in the light of any hour and date.',
  },
  facing: {
    fr: 'La porte d’entrée regarde la rue (côté {front}), le séjour et la terrasse regardent le jardin (côté {back}).',
    en: 'The front door faces the street ({front}), the living room and the terrace face the garden ({back}).',
  },
  singleGarage: { fr: 'garage à côté de la maison', en: 'garage beside the house' },
  doubleGarage: { fr: 'garage double à côté de la maison', en: 'double garage beside the house' },
  alreadyThere: {
    fr: '{what} : il y en a déjà, je n’en pose pas une autre par-dessus.',
    en: '{what}: there is one already, I don’t lay another on top of it.',
  },
  oneIsEnough: {
    fr: 'J’ai laissé « {what} » : l’un des deux suffit.',
    en: 'I left out “{what}”: one of the two is enough.',
  },
  unchecked: {
    fr: 'Je ne peux pas vérifier « {what} » : regardez, et annulez au besoin.',
    en: 'I can’t check “{what}”: have a look, and undo it if need be.',
  },
  aside: { fr: 'Laissé de côté : {list}.', en: 'Left aside: {list}.' },
  atMost: { fr: '{said} (au plus {limit})', en: '{said} ({limit} at most)' },
  atLeast: { fr: '{said} (au moins {limit})', en: '{said} ({limit} at least)' },
  paintHouse: {
    fr: 'Pour changer un matériau d’une maison, cliquez la maison, le toit ou le mur avec la baguette IA (touche I), puis demandez une chose à la fois, par exemple « toiture en ardoise ».',
    en: 'To change a material of a house, click the house, the roof or the wall with the AI wand (key I), then ask for one thing at a time, for example “slate roof”.',
  },
  paintOneWall: {
    fr: 'Un seul mur d’une pièce se choisit d’un clic : cliquez-le depuis l’intérieur avec la baguette IA (touche I), puis dites par exemple « en bleu ».',
    en: 'To paint only one wall of a room, click it from inside with the AI wand (key I), then say for example “in blue”.',
  },
  useWand: {
    fr: 'Cliquez d’abord le mur avec la baguette IA (touche I), puis redemandez.',
    en: 'First click the wall with the AI wand (key I), then ask again.',
  },
  whichWall: {
    fr: 'Dans quelle pièce, ou de quel côté de la maison ? Par exemple « une fenêtre dans la cuisine ».',
    en: 'In which room, or on which side of the house? For example “a window in the kitchen”.',
  },
  whatPainted: {
    fr: 'Qu’est-ce qui doit être {colour} ? La porte d’entrée, le toit, les volets… ?',
    en: 'What should be {colour}? The front door, the roof, the shutters…?',
  },
  whatMayGo: {
    fr: 'Que faut-il enlever ? Il y a là : {names}. Dites par exemple « supprime le banc ».',
    en: 'What may go? There are: {names}. Say for example “remove the bench”.',
  },
  unclear: {
    fr: 'Je n’ai pas compris {what}. Dites ce qu’il faut construire ou changer, par exemple « un banc près de la terrasse ».',
    en: 'I didn’t understand {what}. Say what to build or change, for example “a bench by the terrace”.',
  },
  pickRoof: {
    fr: 'Une fenêtre de toit éclaire les combles ; sous un plafond plat, mieux vaut agrandir la fenêtre du mur (« agrandis la fenêtre de la chambre 2 »). Pour en poser une, cliquez le toit avec la baguette IA (touche I), puis dites « ajoute un velux ».',
    en: 'A roof window lights the attic; below a flat ceiling, a larger window in the wall does more (“enlarge the window of bedroom 2”). To put one in, click the roof with the AI wand (key I), then say “add a roof window”.',
  },
  pickOpening: {
    fr: 'Cliquez la porte ou la fenêtre elle-même avec la baguette IA (touche I), puis redemandez.',
    en: 'Click the door or window itself with the AI wand (key I), then ask again.',
  },
  noRoomInWall: {
    fr: 'Le mur choisi n’a plus la place pour une {what}.',
    en: 'The wall you picked has no room left for a {what}.',
  },
  thickness: {
    fr: 'Pour l’épaisseur d’un mur, dites celle que vous voulez, par exemple « épaisseur {value} cm ».',
    en: 'For the thickness of a wall, say the one you want, for example “thickness {value} cm”.',
  },
  replaceOpening: {
    fr: 'Pour en faire autre chose, dites « remplace-la par une {what} ».',
    en: 'To make it something else, say “replace it with a {what}”.',
  },
  placeLeft: {
    fr: 'Je ne peux pas choisir l’endroit pour : {what}. Vous pourrez déplacer l’objet ensuite, par exemple « déplace le banc de 2 m vers le nord ».',
    en: 'I can’t choose the place for: {what}. You can move things afterwards, for example “move the bench 2 m north”.',
  },
  land: {
    fr: 'Pour travailler sur votre parcelle, créez-la d’abord avec « Terrain réel ».',
    en: 'To work on your own plot, create it first with “Real terrain”.',
  },
  gate: {
    fr: 'Un portail se pose avec sa clôture, là où une allée la traverse, et prend la largeur de l’allée. Dites par exemple « remplace la clôture par une clôture avec portail ».',
    en: 'A gate comes with its fence, where a path crosses it, and is as wide as the path. Say for example “replace the fence with a fence with a gate”.',
  },
  gateThere: {
    fr: 'Cette clôture a déjà un portillon, du côté de la maison.',
    en: 'That fence has a small gate already, on the side of the house.',
  },
  ownGates: {
    fr: 'La clôture a un portail devant le garage et un portillon devant la porte d’entrée.',
    en: 'The fence has a wide gate in front of the garage and a small one in front of the front door.',
  },
  whetherInstead: {
    fr: '{what} : faut-il l’enlever ? Dites par exemple « remplace la clôture par un mur blanc ».',
    en: '{what}: is it to go? Say for example “replace the fence with a white wall”.',
  },
  replaceWithWhat: {
    fr: 'Par quoi ? Par exemple « remplace la haie par une clôture en bois ».',
    en: 'With what? For example “replace the hedge with a wooden fence”.',
  },
  rebuild: {
    fr: '{what} : dans une maison déjà construite, cela se change à la main. Sélectionnez-la, ouvrez « Esquisse », puis « Reprendre la maison ». Pour la refaire, dites « remplace ma maison par une maison de 150 m² ».',
    en: '{what}: in a house already built, this is changed by hand. Select it, open “Sketch”, then “Load the house”. To rebuild it, say “replace my house with a 150 m² house”.',
  },
  rebuildThat: {
    fr: 'Dans une maison déjà construite, cela se change à la main : sélectionnez-la, ouvrez « Esquisse », puis « Reprendre la maison ». Pour la refaire, dites « remplace ma maison par une maison de 150 m² ».',
    en: 'In a house already built, that is changed by hand: select it, open “Sketch”, then “Load the house”. To rebuild it, say “replace my house with a 150 m² house”.',
  },
  partOfHouse: {
    fr: '{what} : cela fait partie de la maison et ne peut être ni déplacé ni retiré à part. Pour refaire la maison sans cela, dites « remplace ma maison par … ».',
    en: '{what}: this is part of the house and can’t be moved or removed by itself. To rebuild the house without it, say “replace my house with …”.',
  },
  ownOutdoors: {
    fr: '{what} : construite avec la maison, elle ne se déplace pas. Je peux la supprimer, puis en faire une autre ailleurs.',
    en: '{what}: this was built with the house and can’t be moved. I can remove it, then build another elsewhere.',
  },
  sketchPart: {
    fr: '{what} : cela fait partie de la maison. Pour en changer la taille, sélectionnez la maison, ouvrez « Esquisse », puis « Reprendre la maison ».',
    en: '{what}: this is part of the house. To change its size, select the house, open “Sketch”, then “Load the house”.',
  },
  needHouse: {
    fr: 'Il faut d’abord une maison : demandez par exemple « une maison de 120 m² ».',
    en: 'A house is needed first: ask for example for “a 120 m² house”.',
  },
  nothingNamed: {
    fr: 'De quel objet s’agit-il ? Nommez-le, ou cliquez d’abord dessus avec la baguette IA (touche I).',
    en: 'Which object do you mean? Name it, or click it first with the AI wand (key I).',
  },
  which: { fr: 'De quel objet s’agit-il ? {names}', en: 'Which one? {names}' },
  whichRoom: {
    fr: 'Quelle chambre ? {names}. Dites par exemple « la chambre 2 en bleu ».',
    en: 'Which bedroom? {names}. Say for example “bedroom 2 in blue”.',
  },
  whichToKeep: {
    fr: 'Que faut-il garder ? Nommez-le, par exemple « supprime les arbres sauf le chêne ».',
    en: 'What should stay? Name it, for example “remove the trees except the oak”.',
  },
  whichAlike: {
    fr: 'De quel objet s’agit-il ? {names} : sélectionnez-le, puis dites « supprime la sélection » ou « déplace la sélection de 2 m vers le nord ».',
    en: 'Which one? {names}: select it, then say “remove the selection” or “move the selection 2 m north”.',
  },
  wholeRequest: {
    fr: 'Redites toute la demande avec ce nom, par exemple « supprime {name} ».',
    en: 'Say the whole request again with this name, for example “remove {name}”.',
  },
  houseStays: {
    fr: '{what} : je n’ai pas touché à la maison. Pour l’enlever tout entière, dites « supprime la maison ».',
    en: '{what}: I left the house alone. To take it away altogether, say “remove the house”.',
  },
  notFound: { fr: 'Je ne trouve pas {what} dans la maquette.', en: 'I can’t find {what} in the model.' },
  there: {
    fr: '{what} : cela, je ne sais pas le changer. Je peux déplacer, agrandir, remplacer ou supprimer ce qui est là.',
    en: '{what}: that I can’t change about it. I can move, resize, replace or remove what is there.',
  },
  onlyHeight: {
    fr: '{what} : je n’en change que la hauteur ; le tracé suit le terrain.',
    en: '{what}: I can only change its height; its line follows the plot.',
  },
  onlyAlong: {
    fr: '{what} : sa hauteur est la même sur tous les côtés.',
    en: '{what}: its height is the same on all sides.',
  },
  landStays: {
    fr: '{what} : sa taille est celle de la parcelle, je ne la change pas.',
    en: '{what}: it is as large as the real plot, which I leave as it is.',
  },
  onlyWidth: {
    fr: '{what} : je n’en change que la largeur.',
    en: '{what}: I can only change its width.',
  },
  onlySides: {
    fr: '{what} : je n’en change que la longueur et la largeur.',
    en: '{what}: I can only change its length and width.',
  },
  wallMeasure: {
    fr: '{what} : dites la mesure, par exemple « rallonge de 50 cm », « 2,60 m de haut » ou « épaisseur 20 cm ».',
    en: '{what}: say the measure, for example “50 cm longer”, “2.6 m high” or “thickness 20 cm”.',
  },
  howMuch: {
    fr: 'De combien, et vers où ? Par exemple « déplace le banc de 2 m vers le nord ».',
    en: 'How far, and which way? For example “move the bench 2 m north”.',
  },
  noRoomThere: {
    fr: '{what} : je ne trouve pas de place libre à cet endroit. Faites-en, ou dites par exemple « déplace le banc de 2 m vers le nord ».',
    en: '{what}: I can’t find free space there. Make some, or say for example “move the bench 2 m north”.',
  },
  isSoAlready: {
    fr: '{what} : c’est déjà ainsi.',
    en: '{what}: that is so already.',
  },
  howManyDegrees: {
    fr: 'De combien de degrés ? Par exemple « tourne le banc de 90° ».',
    en: 'By how many degrees? For example “rotate the bench 90°”.',
  },
  whichColour: {
    fr: 'De quelle couleur ? Par exemple « peins le banc en bleu ».',
    en: 'Which colour? For example “paint the bench blue”.',
  },
  stillThere: {
    fr: '{what} : rien n’a été retiré. Pour cela, dites « supprime … ».',
    en: '{what}: nothing was taken away. For that, say “remove …”.',
  },
  whichLook: {
    fr: 'Qu’aimeriez-vous changer ? Par exemple « un bardage bois à l’étage », « un toit à 4 pans », « des fenêtres plus larges devant » ou « une pergola devant la maison ».',
    en: 'What would you like to change? For example “timber cladding upstairs”, “a hipped roof”, “wider windows at the front” or “a pergola in front of the house”.',
  },
  whichGarden: {
    fr: 'Qu’aimeriez-vous au jardin ? Par exemple « une pergola devant la maison », « plante 3 oliviers » ou « un jardin avec potager ».',
    en: 'What would you like in the garden? For example “a pergola in front of the house”, “plant 3 olive trees” or “a garden with a vegetable patch”.',
  },
  whichPaint: {
    fr: 'De quelle couleur, ou en quel matériau ? Par exemple « peins la façade en beige » ou « le toit en ardoise ».',
    en: 'Which colour or material? For example “paint the facade beige” or “make the roof slate”.',
  },
  onlyRefused: {
    fr: 'Je n’ai rien modifié : votre demande dit seulement ce qu’il ne faut pas faire.',
    en: 'I didn’t change anything: your request only says what not to do.',
  },
  poolDepth: {
    fr: 'La profondeur d’une piscine ne se règle pas : 1,50 m, ou 1,30 m si elle est ronde ou petite.',
    en: 'The depth of a pool can’t be set: it is 1.5 m, or 1.3 m if the pool is round or small.',
  },
  bedHeight: { fr: '{what} : la hauteur ne se choisit pas.', en: '{what}: that height can’t be chosen.' },
  usualSize: { fr: '{what} : taille habituelle.', en: '{what}: usual size.' },
  included: { fr: '{parts} compris', en: '{parts} included' },
  attic: {
    fr: 'Un étage complet remplace les combles aménagés.',
    en: 'A full upper storey takes the place of the attic.',
  },
  asOffice: {
    fr: '{room} : c’est le bureau du plan.',
    en: '{room}: that is the office in the plan.',
  },
  roomSizes: {
    fr: 'La taille des pièces suit le plan ({rooms}). Pour la changer, sélectionnez la maison, ouvrez « Esquisse », puis « Reprendre la maison ».',
    en: 'The plan decides the size of rooms ({rooms}). To change it, select the house, open “Sketch”, then “Load the house”.',
  },
  ceilings: {
    fr: 'La hauteur sous plafond de cette maison est de {height}.',
    en: 'The ceilings of this house are {height} high.',
  },
  again: {
    fr: 'Pour refaire la maison ainsi, dites « {sentence} ».',
    en: 'To rebuild the house that way, say “{sentence}”.',
  },
  alreadySo: {
    fr: 'La maison est déjà ainsi : je la laisse comme elle est.',
    en: 'The house is like that already: I leave it as it is.',
  },
  whatElse: {
    fr: 'Qu’est-ce qui ne va pas ? Dites-le, par exemple « peins les murs en blanc », ou demandez-moi d’annuler.',
    en: 'What should be different? Say it, for example “paint the walls white”, or ask me to undo.',
  },
  hello: {
    fr: 'Que construit-on ? Par exemple « une maison de 120 m² avec 3 chambres » ou « ajoute une piscine ».',
    en: 'What shall we build? For example “a 120 m² house with 3 bedrooms” or “add a pool”.',
  },
  thanks: {
    fr: 'Avec plaisir ! Que construit-on ensuite ?',
    en: 'You’re welcome! What shall we build next?',
  },
  unknown: {
    fr: 'Je n’ai pas compris cette demande : cet architecte local suit des règles simples, sans modèle de langage. Essayez « une maison de 120 m² à étage avec 4 chambres, un garage et une piscine », « un jardin avec potager » ou « plante 3 oliviers ».',
    en: 'I didn’t understand this request: this local architect follows simple rules, without a language model. Try “a 120 m² two-storey house with 4 bedrooms, a garage and a pool”, “a garden with a vegetable patch” or “plant 3 olive trees”.',
  },
} satisfies Record<string, Sentence>

/**
 * The union of the keys written in TEXTS, so a misspelt or removed key fails at compile time
 * wherever it is used. This depends on TEXTS being checked with satisfies: were it annotated as
 * Record<string, Sentence> instead, keyof would widen to string and any key would pass. A new
 * entry joins the union by itself.
 */
export type TextKey = keyof typeof TEXTS

/**
 * Values for the placeholders, by the name between the braces. The type does not tie these names
 * to a given sentence, so the compiler notices neither a missing one nor a superfluous one; a
 * missing one shows up as its braces in the text, a superfluous one is ignored. Numbers are turned
 * into text with String, which writes a decimal point in both languages: 1.5 appears as "1.5" even
 * in a French sentence. Where a comma, a unit or rounding is wanted, the caller has to pass a
 * finished string.
 */
export type Names = Readonly<Record<string, string | number>>

/**
 * Looks a sentence up by key and leaves the filling to fillIn, which can also be called directly
 * with a Sentence that is not in TEXTS. Leaving out names passes undefined on, for which fillIn
 * takes its empty default, so texts without placeholders need no third argument. fillIn is a const
 * declared further down; that works because it is read only when say runs, but calling say while
 * this module is still being evaluated, before that line, would throw.
 */
export const say = (key: TextKey, language: Language, names?: Names) => fillIn(TEXTS[key], language, names)

/**
 * Fills all placeholders in a single pass. The replacement is a function, so a value containing
 * "$1" or "$&" is inserted as it stands, and braces inside an inserted value are not filled in
 * turn. The ?? falls back to the matched text only for null or undefined: 0 and an empty string
 * count as values. With { said: '6 bedrooms', limit: 5 }, the English atMost becomes "6 bedrooms
 * (5 at most)"; without limit it would read "6 bedrooms ({limit} at most)". Placeholder names must
 * consist of ASCII letters, digits or underscores, because \w matches no accented letter or
 * hyphen.
 */
export const fillIn = (sentence: Sentence, language: Language, names: Names = {}) =>
  sentence[language].replace(/\{(\w+)\}/g, (gap, name: string) => String(names[name] ?? gap))
