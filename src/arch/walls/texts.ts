/** Names of what can be put into a wall. */
import { registerMessages } from '../../i18n/messages'

export const tArchOpenings = registerMessages(
  'arch.openings',
  { door: 'Porte', frenchWindow: 'Porte-fenêtre', window: 'Fenêtre', bay: 'Baie vitrée', hole: 'Trou' },
  {
    door: 'Door',
    frenchWindow: 'French window',
    window: 'Window',
    bay: 'Sliding glass door',
    hole: 'Opening',
  },
)
