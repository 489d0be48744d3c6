/** What the virtual architect and those who place things for it tell of their work. */
import { registerMessages } from '../messages'

export const tAiExec = registerMessages(
  'ai.exec',
  {
    // actions that failed
    errSize: 'dimensions invalides',
    errOutline: 'contour ou hauteur invalide',
    errWall: 'mur invalide',
    errOpening: 'ouverture invalide',
    errOpeningFit: 'l’ouverture ne tient pas dans le mur',
    errRoof: 'toit invalide',
    errStairs: 'escalier invalide',
    errGround: 'terrain invalide',
    errNotFound: 'objet introuvable : {ref}',
    errMove: 'déplacement invalide',
    errRotate: 'rotation invalide',
    errScale: 'échelle invalide',
    errCopy: 'copie invalide',
    errPaint: 'peinture invalide',
    errNoRoom: 'La maison n’a pas de pièce de ce genre : son sol reste comme il est.',
    errNoShutters: 'La maison n’a pas de volets.',
    errGarageSide: 'Il n’y a pas la place pour un garage de ce côté de la maison.',
    errNoGarageDoor: 'La maison n’a pas de porte de garage.',
    errGroup: 'rien à grouper',
    errRename: 'renommage invalide',
    errHouse: 'maison introuvable (créez-la avec l’action house)',
    errFixture: 'équipement invalide',
    errRun: 'tronçon invalide',
    errObject: 'objet inconnu',
    placedElsewhere: 'Pas de place libre à l’endroit demandé : posé ailleurs.',
    errAction: 'action inconnue « {type} »',
    error: 'erreur',

    // what came of the others
    nothingReplaced: 'Ce qui devait laisser la place est resté.',
    blocked: {
      one: 'Rien n’a été supprimé ({count} objet conservé) : je ne supprime ni ne remplace jamais ce qui existe sans demande explicite (« supprime… », « remplace… »).',
      other:
        'Rien n’a été supprimé ({count} objets conservés) : je ne supprime ni ne remplace jamais ce qui existe sans demande explicite (« supprime… », « remplace… »).',
    },
    parcelOverflow:
      'Attention : la maison dépasse de la parcelle (emprise plus grande que le terrain) ; réduisez-la ou déplacez-la, et vérifiez les reculs imposés par le PLU.',
    parcelMisplaced:
      'Attention : la maison dépasse de la parcelle ; déplacez-la ou réduisez-la, et vérifiez les reculs imposés par le PLU.',

    groundSides: 'Au sol, la maison mesure {sides}.',
    groundShape: 'Au sol, la maison est {shape}.',
    groundOtherShape: 'Au sol, la maison est {shape}, et non {wanted}.',
    'shape.rectangle': 'rectangulaire',
    'shape.L': 'en L',
    'shape.T': 'en T',
    'shape.U': 'en U',
    'shape.other': 'de forme irrégulière',

    // a new house beside what exists
    keptOutside: ' (la parcelle n’a plus de place libre : elle est hors de la parcelle, à vérifier)',
    keptHouse: 'Votre maison {name} est conservée ; la nouvelle maison est placée à côté{outside}.',
    keptHouses: 'Vos maisons {names} sont conservées ; la nouvelle maison est placée à côté{outside}.',
    keptOther:
      'Ce qui existe déjà dans la maquette est conservé ; la nouvelle maison est placée à côté{outside}.',

    // requests that change nothing
    noChangeQuestion:
      'Je n’ai rien modifié : c’est une question. Pour une réponse, passez en mode « Conseil ».',
    noChangeNegation: 'Je n’ai rien modifié : votre demande dit seulement ce qu’il ne faut pas faire.',
    noChangeEllipsis:
      'Je n’ai rien modifié : dites simplement ce que vous voulez, par exemple « supprime la fenêtre » ou « ajoute une fenêtre ».',
    yourHouse: 'votre maison',
    houseCan:
      'Je peux, sans rien démolir : ajouter une terrasse, l’électricité et la plomberie, percer une porte, une porte de garage, une fenêtre ou une baie (cliquez le mur avec la baguette IA ✨, touche I), poser un velux sur un pan du toit, changer les matériaux, ou construire une nouvelle maison à côté.',
    houseGrow:
      'Je ne sais pas encore agrandir {house} sans la reconstruire, et je ne la remplace jamais sans votre accord. {can} Pour l’agrandir à la main, sélectionnez-la, ouvrez « Esquisse », puis « Reprendre la maison ». Pour la refaire plus grande au même endroit, dites par exemple « remplace ma maison par une maison de 150 m² à étage ».',
    houseVague: 'Que voulez-vous changer sur {house} ? {can}',

    // the copy of a building that stands on the plot
    replicaOccupied:
      'L’emplacement du bâtiment existant est déjà occupé par {names} : je le conserve, rien n’est construit par-dessus. Pour le refaire à l’identique de l’existant au même endroit, dites « remplace ma maison par celle qui existe » (annulable en une étape).',

    // elements picked with the wand
    facade: 'façade {o}',
    facadePlain: 'façade',
    insideFace: ' (côté intérieur)',
    wallWord: 'mur',
    wallSide: '{base}, côté {o}',
    openingLabel: 'Ouverture sélectionnée : {kind} {w} × {h} m ({where})',
    openingShort: '{kind} · {w} m',
    wallLabel: 'Mur sélectionné : {where}, {l} m × {h} m',
    wallShort: 'Mur · {where} · {l} m',
    roofSlopeLabel: 'Toiture sélectionnée : pan {o}, pente {slope}°',
    roofSlopeShort: 'Toiture · pan {o}',
    roofLabel: 'Toiture sélectionnée : {name}',
    roofLabelPitch: 'Toiture sélectionnée : {name}, pente {pitch}°',
    roofShort: 'Toiture',
    roomLabel: 'Pièce sélectionnée : {name}',
    roomLabelArea: 'Pièce sélectionnée : {name}, {area} m²',
    roomShort: 'Pièce · {name}',
    faceLabelPlain: 'Face sélectionnée',
    faceShortPlain: 'Face',
    faceTop: 'horizontale (dessus)',
    faceBottom: 'horizontale (dessous)',
    faceFacing: 'orientée {o}',
    faceSloped: 'inclinée',
    faceLabel: 'Face sélectionnée : {area} m², {what}',
    faceShort: 'Face · {area} m²',
    houseLabel: 'Maison sélectionnée : {name}',
    houseLabelDetails: 'Maison sélectionnée : {name}, {levels}, {bedrooms}',
    levels: { one: '{count} niveau', other: '{count} niveaux' },
    bedrooms: { one: '{count} chambre', other: '{count} chambres' },
    houseShort: 'Maison · {name}',
    objectLabel: 'Objet sélectionné : {name}{size}',

    // compass directions
    'o.est': 'est',
    'o.nord-est': 'nord-est',
    'o.nord': 'nord',
    'o.nord-ouest': 'nord-ouest',
    'o.ouest': 'ouest',
    'o.sud-ouest': 'sud-ouest',
    'o.sud': 'sud',
    'o.sud-est': 'sud-est',
  },
  {
    errSize: 'invalid dimensions',
    errOutline: 'invalid outline or height',
    errWall: 'invalid wall',
    errOpening: 'invalid opening',
    errOpeningFit: 'the opening does not fit in the wall',
    errRoof: 'invalid roof',
    errStairs: 'invalid staircase',
    errGround: 'invalid ground',
    errNotFound: 'object not found: {ref}',
    errMove: 'invalid move',
    errRotate: 'invalid rotation',
    errScale: 'invalid scale',
    errCopy: 'invalid copy',
    errPaint: 'invalid paint',
    errNoRoom: 'The house has no room of that kind: no floor was changed.',
    errNoShutters: 'The house has no shutters.',
    errGarageSide: 'There is no room for a garage on that side of the house.',
    errNoGarageDoor: 'The house has no garage door.',
    errGroup: 'nothing to group',
    errRename: 'invalid rename',
    errHouse: 'house not found (create it with the house action)',
    errFixture: 'invalid fixture',
    errRun: 'invalid network run',
    errObject: 'unknown object',
    placedElsewhere: 'No free space where you asked: it was put elsewhere.',
    errAction: 'unknown action “{type}”',
    error: 'error',

    nothingReplaced: 'What was to make way has stayed.',
    blocked: {
      one: 'Nothing was deleted ({count} object kept): I never delete or replace what already exists without an explicit request (“delete…”, “replace…”).',
      other:
        'Nothing was deleted ({count} objects kept): I never delete or replace what already exists without an explicit request (“delete…”, “replace…”).',
    },
    parcelOverflow:
      'Warning: the house extends beyond the plot (its footprint is larger than the land); make it smaller or move it, and check the setbacks required by the local zoning plan.',
    parcelMisplaced:
      'Warning: the house extends beyond the plot; move it or make it smaller, and check the setbacks required by the local zoning plan.',

    groundSides: 'On the ground, the house measures {sides}.',
    groundShape: 'On the ground, the house is {shape}.',
    groundOtherShape: 'On the ground, the house is {shape}, not {wanted}.',
    'shape.rectangle': 'rectangular',
    'shape.L': 'L-shaped',
    'shape.T': 'T-shaped',
    'shape.U': 'U-shaped',
    'shape.other': 'irregular',

    keptOutside: ' (the plot has no free space left: it is outside the plot, please check)',
    keptHouse: 'Your house {name} is kept; the new house is placed next to it{outside}.',
    keptHouses: 'Your houses {names} are kept; the new house is placed next to them{outside}.',
    keptOther: 'What is already in the model is kept; the new house is placed next to it{outside}.',

    noChangeQuestion: 'I didn’t change anything: this is a question. For an answer, switch to “Advice” mode.',
    noChangeNegation: 'I didn’t change anything: your request only says what not to do.',
    noChangeEllipsis:
      'I didn’t change anything: just say what you want, for example “remove the window” or “add a window”.',
    yourHouse: 'your house',
    houseCan:
      'Without demolishing anything, I can: add a terrace, the electrics and plumbing, make a door, a garage door, a window or a sliding glass door (click the wall with the AI wand ✨, key I), put a skylight on a roof slope, change the materials, or build a new house next to it.',
    houseGrow:
      'I can’t extend {house} yet without rebuilding it, and I never replace it without your agreement. {can} To extend it by hand, select it, open “Sketch”, then “Load the house”. To rebuild it bigger in the same place, say for example “replace my house with a 150 m² two-storey house”.',
    houseVague: 'What would you like to change on {house}? {can}',

    replicaOccupied:
      'The site of the existing building is already taken by {names}: I am keeping it, nothing is built on top. To rebuild it exactly like the existing one in the same place, say “replace my house with the existing one” (can be undone in one step).',

    facade: '{o} façade',
    facadePlain: 'façade',
    insideFace: ' (inside face)',
    wallWord: 'wall',
    wallSide: '{base}, {o} side',
    openingLabel: 'Selected opening: {kind} {w} × {h} m ({where})',
    openingShort: '{kind} · {w} m',
    wallLabel: 'Selected wall: {where}, {l} m × {h} m',
    wallShort: 'Wall · {where} · {l} m',
    roofSlopeLabel: 'Selected roof: {o} slope, pitch {slope}°',
    roofSlopeShort: 'Roof · {o} slope',
    roofLabel: 'Selected roof: {name}',
    roofLabelPitch: 'Selected roof: {name}, pitch {pitch}°',
    roofShort: 'Roof',
    roomLabel: 'Selected room: {name}',
    roomLabelArea: 'Selected room: {name}, {area} m²',
    roomShort: 'Room · {name}',
    faceLabelPlain: 'Selected face',
    faceShortPlain: 'Face',
    faceTop: 'horizontal (top)',
    faceBottom: 'horizontal (underside)',
    faceFacing: 'facing {o}',
    faceSloped: 'sloping',
    faceLabel: 'Selected face: {area} m², {what}',
    faceShort: 'Face · {area} m²',
    houseLabel: 'Selected house: {name}',
    houseLabelDetails: 'Selected house: {name}, {levels}, {bedrooms}',
    levels: { one: '{count} level', other: '{count} levels' },
    bedrooms: { one: '{count} bedroom', other: '{count} bedrooms' },
    houseShort: 'House · {name}',
    objectLabel: 'Selected object: {name}{size}',

    'o.est': 'east',
    'o.nord-est': 'north-east',
    'o.nord': 'north',
    'o.nord-ouest': 'north-west',
    'o.ouest': 'west',
    'o.sud-ouest': 'south-west',
    'o.sud': 'south',
    'o.sud-est': 'south-east',
  },
)
