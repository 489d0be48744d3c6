/** Texts of the real terrain: its parts and undo labels, excavations, platforms and seated houses. */
import { registerMessages } from '../i18n/messages'

export const tAiSite = registerMessages(
  'ai.site',
  {
    ringTooSmall: 'Contour trop petit : 0,5 m² au moins',
    ringCrosses: 'Le contour se recoupe : tracez un polygone simple',
    outsideGrid: 'L’excavation sort du terrain chargé : rapprochez-la du centre',
    ringOutside: 'Contour hors du terrain',
    bottomRaised: 'Fond remonté juste sous le terrain naturel le plus bas du contour',
    noTalus:
      'Talus impossible sur ce contour (terrain trop raide, bord du terrain ou contour trop découpé) : parois verticales',
  },
  {
    ringTooSmall: 'Outline too small: 0.5 m² minimum',
    ringCrosses: 'The outline crosses itself: draw a simple polygon',
    outsideGrid: 'The excavation goes beyond the loaded terrain: move it closer to the centre',
    ringOutside: 'Outline outside the terrain',
    bottomRaised: 'Bottom raised to just below the lowest natural ground level of the outline',
    noTalus:
      'Embankments not possible on this outline (ground too steep, edge of the terrain or outline too irregular): vertical sides',
  },
)
