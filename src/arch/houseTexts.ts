/**
 * The texts of the house generator, for every module that needs one: build-ups, notes, errors.
 * A leaf, so that the building services can share it. Layout warnings and stored names are no
 * texts of the interface: they are French literals beside the code that writes them.
 */
import { registerMessages } from '../i18n/messages'

export const tArchHouse = registerMessages(
  'arch.house',
  {
    // wall and floor build-ups
    brick: 'Brique',
    block: 'Parpaing',
    stoneFacing: 'Parement pierre',
    facadeRender: 'Enduit de façade',
    insulationLining: 'Isolant {cm} cm (doublage)',
    plasterboard: 'Plaque de plâtre BA13',
    plasterboardWet: 'Plaque hydrofuge BA13 H1',
    exteriorLabel: '{masonry} {core} + doublage {insulation}+1',
    garageRender: 'Enduit ciment côté garage',
    separatingWall: 'Refend {label}',
    partition: 'Cloison {ref}',
    wetSuffix: ' (H1)',
    studs: 'Ossature {rail} mm + laine minérale',
    floorTiles: 'Carrelage',
    floorParquet: 'Parquet',
    floorConcrete: 'Béton surfacé',
    screed: 'Chape ciment',
    groundSlab: 'Dallage béton armé',
    floorSlab: 'Plancher béton armé',

    // style presets
    styleVilla: 'Villa',
    styleVillaText: 'Contemporaine, toit plat, grandes baies',
    styleModern: 'Moderne',
    styleModernText: 'Volumes nets, enduit blanc et bois',
    styleHouse: 'Maison',
    styleHouseText: 'Classique, toit à deux pans',
    styleTraditional: 'Traditionnelle',
    styleTraditionalText: 'Enduit ton pierre, tuiles, volets',
    styleMas: 'Mas provençal',
    styleMasText: 'Pierre sèche, tuile canal',
    styleBreton: 'Bretonne',
    styleBretonText: 'Ardoise, pignons en pierre',
    styleWood: 'Bois',
    styleWoodText: 'Bois clair, toit monopente',
    styleChalet: 'Chalet',
    styleChaletText: 'Bois, soubassement en pierre',

    // planner notes
    noteAreaClamped:
      'Surface ramenée à {area} m² : le générateur construit des maisons de {min} à {max} m² ({asked} m² demandés).',
    noteNoOffice: 'Bureau supprimé : surface insuffisante.',
    noteNoDressing: 'Suite parentale sans dressing (placard dans la chambre).',
    noteNoPantry: 'Cellier supprimé.',
    noteOpenKitchen: 'Cuisine ouverte sur un séjour plus compact (gain de place).',
    noteShowerRoom: "Salle d'eau avec douche au lieu d'une salle de bain.",
    noteNoLaundry: "Buanderie supprimée : lave-linge prévu dans la salle d'eau ou le garage.",
    noteFewerBathrooms: {
      one: "{count} salle d'eau au lieu de {asked}.",
      other: "{count} salles d'eau au lieu de {asked}.",
    },
    noteNoSuite: 'Suite parentale remplacée par une chambre simple.',
    noteSingleStorey:
      "Plain-pied au lieu d'une maison à étage : l'escalier et le palier ne tiennent pas dans {area} m².",
    noteFewerBedrooms: {
      one: '{asked} chambres impossibles en {area} m² : {count} chambre prévue.',
      other: '{asked} chambres impossibles en {area} m² : {count} chambres prévues.',
    },
    noteExtraRooms:
      'Pièces de complément ajoutées (bureau, salle de jeux…) pour occuper la surface demandée.',
    noteSmallOpenKitchen: 'Cuisine ouverte sur le séjour (petite surface).',

    // shed roofs over L and U footprints
    sideN: 'nord',
    sideS: 'sud',
    sideE: 'est',
    sideW: 'ouest',
    shedMainAu: 'monopente sur le volume principal (côté haut au {side})',
    shedMainA: 'monopente sur le volume principal (côté haut à l’{side})',
    shedLeanTos: {
      one: '{count} appentis adossé à son mur haut',
      other: '{count} appentis adossés à son mur haut',
    },
    shedTerraces: {
      one: 'toiture-terrasse sur {count} aile',
      other: 'toiture-terrasse sur {count} ailes',
    },
    shedNote: 'Toit monopente sur une emprise en L ou en U : {parts} (pas de pignon démesuré).',

    // programme errors
    errInvalidProgram: 'Programme de maison invalide : niveaux manquants',
    errEmptyProgram: 'Programme de maison vide : aucune pièce valide',

    // build
    undoHouse: 'Maison {name}',

    // building services of a house edited by hand
    editWallDeleted: '{level} : « {wall} » supprimé à la main, aucun réseau n’y est fixé',
    editWallMoved: '{level} : « {wall} » déplacé à la main, aucun réseau n’y est fixé',
    editOpeningAdded: '{level} : ouverture ajoutée à la main dans « {wall} », réseaux tenus à l’écart',
    editOpeningRemoved: '{level} : ouverture rebouchée à la main dans « {wall} », emplacement laissé libre',
    errNotAHouse: 'L’objet n’est pas une maison Tavelin (créée par l’assistant ou l’IA)',
  },
  {
    brick: 'Brick',
    block: 'Concrete block',
    stoneFacing: 'Stone facing',
    facadeRender: 'Façade render',
    insulationLining: 'Insulation {cm} cm (lining)',
    plasterboard: 'Plasterboard (12.5 mm)',
    plasterboardWet: 'Moisture-resistant plasterboard (12.5 mm)',
    exteriorLabel: '{masonry} {core} + lining {insulation}+1',
    garageRender: 'Cement render (garage side)',
    separatingWall: 'Separating wall {label}',
    partition: 'Partition {ref}',
    wetSuffix: ' (MR)',
    studs: 'Studs {rail} mm + mineral wool',
    floorTiles: 'Tiles',
    floorParquet: 'Parquet',
    floorConcrete: 'Power-floated concrete',
    screed: 'Cement screed',
    groundSlab: 'Reinforced concrete ground slab',
    floorSlab: 'Reinforced concrete floor slab',

    styleVilla: 'Villa',
    styleVillaText: 'Contemporary, flat roof, large glazing',
    styleModern: 'Modern',
    styleModernText: 'Clean volumes, white render and timber',
    styleHouse: 'House',
    styleHouseText: 'Classic, gable roof',
    styleTraditional: 'Traditional',
    styleTraditionalText: 'Stone-coloured render, tiles, shutters',
    styleMas: 'Provençal farmhouse',
    styleMasText: 'Dry stone, barrel tiles',
    styleBreton: 'Breton',
    styleBretonText: 'Slate, stone gables',
    styleWood: 'Timber',
    styleWoodText: 'Light timber, mono-pitch roof',
    styleChalet: 'Chalet',
    styleChaletText: 'Timber, stone plinth',

    noteAreaClamped:
      'Area reduced to {area} m²: the generator builds houses from {min} to {max} m² ({asked} m² requested).',
    noteNoOffice: 'Office removed: not enough floor area.',
    noteNoDressing: 'Master suite without a walk-in wardrobe (cupboard in the bedroom).',
    noteNoPantry: 'Pantry removed.',
    noteOpenKitchen: 'Kitchen opened onto a more compact living room (to save space).',
    noteShowerRoom: 'Shower room instead of a bathroom.',
    noteNoLaundry: 'Laundry room removed: washing machine planned in the shower room or the garage.',
    noteFewerBathrooms: {
      one: '{count} shower room instead of {asked}.',
      other: '{count} shower rooms instead of {asked}.',
    },
    noteNoSuite: 'Master suite replaced by a standard bedroom.',
    noteSingleStorey:
      'Single storey instead of two storeys: the staircase and landing do not fit in {area} m².',
    noteFewerBedrooms: {
      one: '{asked} bedrooms are not possible in {area} m²: {count} bedroom planned.',
      other: '{asked} bedrooms are not possible in {area} m²: {count} bedrooms planned.',
    },
    noteExtraRooms: 'Extra rooms added (office, playroom…) to use the requested floor area.',
    noteSmallOpenKitchen: 'Kitchen open onto the living room (small floor area).',

    sideN: 'north',
    sideS: 'south',
    sideE: 'east',
    sideW: 'west',
    shedMainAu: 'mono-pitch over the main volume (high side to the {side})',
    shedMainA: 'mono-pitch over the main volume (high side to the {side})',
    shedLeanTos: {
      one: '{count} lean-to against its high wall',
      other: '{count} lean-tos against its high wall',
    },
    shedTerraces: {
      one: 'flat roof over {count} wing',
      other: 'flat roof over {count} wings',
    },
    shedNote: 'Mono-pitch roof on an L- or U-shaped footprint: {parts} (no oversized gable).',

    errInvalidProgram: 'Invalid house programme: levels missing',
    errEmptyProgram: 'Empty house programme: no valid room',

    undoHouse: 'House {name}',

    editWallDeleted: '{level}: “{wall}” deleted by hand, no services are fixed to it',
    editWallMoved: '{level}: “{wall}” moved by hand, no services are fixed to it',
    editOpeningAdded: '{level}: opening added by hand in “{wall}”, services kept clear',
    editOpeningRemoved: '{level}: opening filled in by hand in “{wall}”, space left free',
    errNotAHouse: 'This object is not a Tavelin house (created by the assistant or the AI)',
  },
)
