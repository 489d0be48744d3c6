/**
 * Names of colours as people write them, in French and English.
 */

interface ColorWord {
  pattern: RegExp // for folded text
  name: string // French, as labels and dictionaries know it
  hex: string
}

/** `forms` are parts of a regular expression, in which a space matches any white space. */
function colorWord(name: string, hex: string, ...forms: string[]): ColorWord {
  const words = forms.join('|').replaceAll('grey', 'gr[ea]y').replaceAll('colour', 'colou?r')
  return { pattern: new RegExp(`\\b(?:${words.replaceAll(' ', '\\s+')})\\b`), name, hex }
}

/** The first match wins, so colours of several words stand before their single words. */
export const COLOR_WORDS: readonly ColorWord[] = [
  colorWord('gris anthracite', '#4a4d4f', 'gris anthracite', 'anthracite', 'charcoal', 'charcoal grey'),
  colorWord('gris clair', '#cfcfca', 'gris clair', 'light grey'),
  colorWord('gris perle', '#dcdad4', 'gris perle', 'pearl grey'),
  colorWord('gris foncé', '#6b6d6e', 'gris fonce', 'dark grey'),
  colorWord('blanc cassé', '#ede6d6', 'blanc casse', 'off[-\\x20]?white'),
  colorWord('ton pierre', '#d8c9ab', 'ton pierre', 'couleur pierre', 'stone colour', 'stone coloured'),
  colorWord('rose provençal', '#e3b5a0', 'rose provencal', 'provencal pink'),
  colorWord('rose poudré', '#e5c4b6', 'rose poudre', 'powder pink'),
  colorWord('ocre rouge', '#b8673f', 'ocre rouge', 'red ochre'),
  colorWord('ocre', '#d9a95b', 'ocres?', 'ochre'),
  colorWord('terre de Sienne', '#b5764a', 'terre de sienne', 'sienna'),
  colorWord('jaune paille', '#e5cf8f', 'jaune paille', 'straw'),
  colorWord('vert olive', '#a4a27a', 'vert olive', 'olive'),
  colorWord('vert sapin', '#33473a', 'vert sapin', 'vert fonce', '(?:fir|forest|dark|bottle) green'),
  colorWord(
    'bleu clair',
    '#cfdde6',
    'bleue?s?,?(?: mais)?(?: tres)? (?:claire?s?|pales?|ciel)',
    '(?:light|pale|sky|baby) blue',
  ),
  colorWord('bleu lavande', '#acaed8', 'bleu lavande', 'lavande', 'lavender'),
  colorWord('bleu marine', '#1f2c45', 'bleu marine', 'navy'),
  colorWord('bordeaux', '#6b2a2e', 'bordeaux', 'burgundy'),
  colorWord('beige', '#d4bf9b', 'beiges?'),
  colorWord('ivoire', '#ece2c8', 'ivoire', 'ivory', 'cream'),
  colorWord('brun', '#6e5240', 'marron', 'brun', 'brune', 'brunes', 'bruns', 'brown'),
  colorWord('rose', '#e3b5a0', 'roses?', 'pink'),
  colorWord('blanc', '#f3f1ea', 'blancs?', 'blanches?', 'white'),
  colorWord('gris', '#b9b8b2', 'gris', 'grises?', 'grey'),
  colorWord('noir', '#2b2b2c', 'noire?s?', 'black'),
  colorWord('rouge', '#b04a35', 'rouges?', 'red'),
  colorWord('orange', '#d98a4e', 'oranges?'),
  colorWord('jaune', '#e6c766', 'jaunes?', 'yellow'),
  colorWord('vert', '#8fa47e', 'verte?s?', 'green'),
  colorWord('bleu', '#83a6c8', 'bleue?s?', 'blue'),
]
