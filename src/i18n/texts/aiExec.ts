/** What the virtual architect and those who place things for it tell of their work. */
import { registerMessages } from '../messages'

export const tAiExec = registerMessages(
  'ai.exec',
  {
    // a new house beside what exists
    keptOutside: ' (la parcelle n’a plus de place libre : elle est hors de la parcelle, à vérifier)',
    keptHouse: 'Votre maison {name} est conservée ; la nouvelle maison est placée à côté{outside}.',
    keptHouses: 'Vos maisons {names} sont conservées ; la nouvelle maison est placée à côté{outside}.',
    keptOther:
      'Ce qui existe déjà dans la maquette est conservé ; la nouvelle maison est placée à côté{outside}.',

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
    keptOutside: ' (the plot has no free space left: it is outside the plot, please check)',
    keptHouse: 'Your house {name} is kept; the new house is placed next to it{outside}.',
    keptHouses: 'Your houses {names} are kept; the new house is placed next to them{outside}.',
    keptOther: 'What is already in the model is kept; the new house is placed next to it{outside}.',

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
