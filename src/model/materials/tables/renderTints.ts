/**
 * Tints of façade render, offered for every texture that takes a colour.
 */
import { chartOf } from './colorChart'

export const RENDER_TINTS = chartOf('enduit', {
  'Blancs et cassés': [
    ['blanc', '#f3f1ea', 'Blanc', 'White'],
    ['blanc-casse', '#ede6d6', 'Blanc cassé', 'Off-white'],
    ['coquille', '#efe6d2', 'Coquille d’œuf', 'Eggshell'],
    ['ivoire', '#ece2c8', 'Ivoire', 'Ivory'],
    ['blanc-grise', '#e4e2dc', 'Blanc grisé', 'Greyish white'],
  ],
  'Tons pierre et sable': [
    ['ton-pierre', '#d8c9ab', 'Ton pierre', 'Stone'],
    ['pierre-claire', '#e2d6bd', 'Pierre claire', 'Light stone'],
    ['lin', '#ddd0b6', 'Lin', 'Linen'],
    ['sable', '#d9c29a', 'Sable', 'Sand'],
    ['beige', '#d4bf9b', 'Beige', 'Beige'],
    ['grege', '#c9bba5', 'Grège', 'Greige'],
  ],
  'Ocres et terres': [
    ['jaune-paille', '#e5cf8f', 'Jaune paille', 'Straw yellow'],
    ['ocre-jaune', '#d9a95b', 'Ocre jaune', 'Yellow ochre'],
    ['ocre-dore', '#cf9d55', 'Ocre doré', 'Golden ochre'],
    ['terre-de-sienne', '#b5764a', 'Terre de Sienne', 'Sienna'],
    ['ocre-rouge', '#b8673f', 'Ocre rouge', 'Red ochre'],
    ['terre-cuite', '#b86a4b', 'Terre cuite', 'Terracotta'],
  ],
  'Roses et tons du Sud': [
    ['rose-provencal', '#e3b5a0', 'Rose provençal', 'Provençal pink'],
    ['rose-poudre', '#e5c4b6', 'Rose poudré', 'Powder pink'],
    ['rose-saumon', '#dda08a', 'Rose saumon', 'Salmon pink'],
    ['abricot', '#e8b98c', 'Abricot', 'Apricot'],
  ],
  Gris: [
    ['gris-perle', '#dcdad4', 'Gris perle', 'Pearl grey'],
    ['gris-clair', '#cfcfca', 'Gris clair', 'Light grey'],
    ['gris-taupe', '#a39a8e', 'Gris taupe', 'Taupe grey'],
    ['gris-ardoise', '#7d7f80', 'Gris ardoise', 'Slate grey'],
    ['gris-anthracite', '#4a4d4f', 'Gris anthracite', 'Anthracite grey'],
  ],
  'Couleurs douces': [
    ['vert-amande', '#c8cfa9', 'Vert amande', 'Almond green'],
    ['vert-olive', '#a4a27a', 'Vert olive', 'Olive green'],
    ['bleu-lavande', '#b9bfd1', 'Bleu lavande', 'Lavender blue'],
    ['bleu-gris', '#9fb0bb', 'Bleu-gris', 'Blue-grey'],
  ],
})
