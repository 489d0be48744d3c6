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
    driveSteep:
      'Allée du garage : le terrain monte ou descend plus vite qu’une rampe à 15 %, l’allée suit le terrain',
    poolOffTerrace: 'Bassin hors des paliers : le sol n’est pas percé dessous',
    noStairsRoom: 'Pas de place pour l’escalier entre les deux paliers',
    talusToWall:
      'Talus remplacé par un mur de soutènement là où la place manque (limite de parcelle, bâti voisin)',
    retainedPlatform: 'Plateforme tenue par des murs de soutènement : pas de place pour des talus',
  },
  {
    ringTooSmall: 'Outline too small: 0.5 m² minimum',
    ringCrosses: 'The outline crosses itself: draw a simple polygon',
    outsideGrid: 'The excavation goes beyond the loaded terrain: move it closer to the centre',
    ringOutside: 'Outline outside the terrain',
    bottomRaised: 'Bottom raised to just below the lowest natural ground level of the outline',
    noTalus:
      'Embankments not possible on this outline (ground too steep, edge of the terrain or outline too irregular): vertical sides',
    driveSteep:
      'Driveway: the ground rises or falls faster than a 15 % ramp, the driveway follows the ground',
    poolOffTerrace: 'Pool outside the levels: the ground is not cut out beneath it',
    noStairsRoom: 'No room for the steps between the two levels',
    talusToWall:
      'Embankment replaced by a retaining wall where space is short (plot boundary, neighbouring building)',
    retainedPlatform: 'Platform held by retaining walls: no room for embankments',
  },
)
