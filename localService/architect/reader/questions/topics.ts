/** What isn't read from the model: how something is done names its tool, and some things only others know. */
import type { Table, Words } from '../language/tables'

/** Wrong answers to them cost money, or break the law. */
export const UNSAFE = {
  unsafe: {
    fr:
      'prix, coût, coûte, coûtent, coûter, coûterait, coûtera, cher, chère, budget, devis, tarif, euros, hauteur maximale, permis, permis de construire, ' +
      'déclaration de travaux, déclaration préalable, mairie, urbanisme, loi, légal, légale, réglementation, règlement, norme, ' +
      'RE2020, taxe, impôt, mitoyen, mitoyenneté, autorisé, autorisée, autorisation, ai-je le droit, on a le droit, le droit de, mur porteur, porteur, porteuse, ' +
      'fondations, poutre, charge, solide, solidité, structure, ferraillage, étude de sol, assurance',
    en:
      'price, prices, maximum height, cost, costs, expensive, budget, quote, euros, pounds, dollars, permit, planning permission, planning, permission, ' +
      'law, legal, legally, regulations, building code, building regulations, setback, tax, taxes, allowed, load-bearing, ' +
      'load-bearing wall, foundations, beam, structural, structurally, structure, soil survey, insurance',
  },
} satisfies Table

/** It asks how something is done. */
export const HOW = {
  how: {
    fr:
      'comment, comment on, comment je, comment puis-je, comment peut-on, comment faire pour, comment fait-on pour, où est le bouton, ' +
      'avec quel outil, quel outil, où peut-on, où puis-je, est-ce qu’on peut, peut-on, puis-je, est-il possible',
    en: 'how, how do I, how can I, how do you, how do we, how to, where can I, where do I, which tool, what tool, can I, is it possible to',
  },
} satisfies Table

/** Each with words of what it does. The answer names it as the application does. */
export const TOOLS = {
  wand: {
    words: {
      fr:
        'couleur, changer la couleur, peindre, repeindre, matériau, changer le matériau, ajouter une fenêtre, percer, ouverture, ' +
        'baguette, baguette IA, revêtement',
      en:
        'change the colour, change the color, colour, color, paint, repaint, material, change the material, add a window, ' +
        'add a door, opening, wand, AI wand',
    },
    says: {
      fr: 'Cliquez le mur, le toit ou l’ouverture avec la baguette IA (touche I), puis dites ce que vous voulez.',
      en: 'Click the wall, the roof or the opening with the AI wand (key I), then say what you want.',
    },
  },
  sketch: {
    words: {
      fr:
        'esquisse, cloison, déplacer une cloison, déplacer une pièce, dessiner les pièces, dessiner un plan, dessiner, plan des pièces, ' +
        'agrandir une pièce, disposition, disposition des pièces',
      en:
        'sketch, partition, move a partition, move a room, draw the rooms, draw a plan, draw, floor plan, room layout, layout, ' +
        'enlarge a room',
    },
    says: {
      fr: 'L’Esquisse sert à dessiner les pièces sur papier quadrillé : déplacez-les, puis construisez la maison.',
      en: 'Sketch lets you draw the rooms on squared paper: move them about, then build the house.',
    },
  },
  wizard: {
    words: {
      fr: 'nouvelle maison, créer une nouvelle maison, créer une maison, faire une maison, construire une maison, commencer, démarrer',
      en: 'new house, create a new house, create a house, build a new house, make a house, make a new house, build a house, start, begin, get started',
    },
    says: {
      fr: 'Le bouton « Nouvelle maison » crée une maison complète en quelques questions.',
      en: 'The “New house” button creates a complete house from a few questions.',
    },
  },
  terrain: {
    words: {
      fr: 'terrain réel, mon vrai terrain, vrai terrain, adresse, cadastre, relief, importer mon terrain, importer le terrain',
      en: 'real terrain, real plot, address, cadastre, relief, import my plot, import my real plot, import my land, import the plot',
    },
    says: {
      fr: 'Le bouton « Terrain réel » reprend votre parcelle d’après son adresse, avec ses limites et son relief.',
      en: 'The “Real terrain” button brings in your plot from its address, with its boundaries and relief.',
    },
  },
  presentation: {
    words: {
      fr: 'photo, image, rendu, rendu réaliste, image réaliste, une photo réaliste, photoréaliste, vue réaliste, vue photo, vue photographique, présentation, visiter, voir l’intérieur',
      en: 'photo, photographic view, photo view, picture, render, rendering, realistic, realistic view, realistic picture, photorealistic, presentation, look inside, see inside, walk through',
    },
    says: {
      fr: 'Le mode Présentation, dans la barre du haut, montre la maquette en rendu réaliste et en fait des images.',
      en: 'Presentation mode, in the top bar, shows the model in a realistic rendering and takes pictures of it.',
    },
  },
  export: {
    words: {
      fr: 'exporter, export, imprimer, plans, plan, pdf, dxf, dwg, ifc, obj, stl, gltf',
      en: 'export, print, plans, pdf, dxf, dwg, ifc, obj, stl, gltf',
    },
    says: {
      fr: 'Le bouton « Exporter » de la barre du haut écrit les plans en PDF et la maquette pour d’autres logiciels.',
      en: 'The “Export” button in the top bar saves the plans as a PDF, and the model for other programs.',
    },
  },
  quantities: {
    words: {
      fr: 'quantités, quantitatif, combien de tuiles, combien de carrelage, combien de peinture, combien de béton, combien de briques',
      en: 'take-off, takeoff, quantities, bill of materials, how many tiles, how much paint, how much concrete, how many bricks',
    },
    says: {
      fr: 'L’onglet « Métré » du panneau donne les surfaces et les quantités, pièce par pièce et par corps de métier.',
      en: 'The “Take-off” tab of the panel gives areas and quantities, room by room and trade by trade.',
    },
  },
} satisfies Record<string, { words: Words; says: Words }>

type Tool = keyof typeof TOOLS

export const TOOL_WORDS = Object.fromEntries(
  Object.entries(TOOLS).map(([id, { words }]) => [id, words]),
) as Table<Tool> // the same ids
