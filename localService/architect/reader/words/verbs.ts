/** What is to be done. A French verb in -er needs only its infinitive. */
import { REMOVING } from '../../../../shared/removalWords'
import { erVerbs } from '../../../../shared/verbForms'
import type { Table } from '../language/tables'

/** What can be done to a thing, or told of it. */
export type Doing = 'make' | 'resize' | 'paint' | 'move' | 'remove' | 'replace' | 'count'

export const VERBS = {
  make: {
    fr: `${erVerbs('ajouter, rajouter, planter, installer, dessiner, créer, aménager, creuser')}, construis, construire, construisez`,
    en: 'add, build, plant, install, draw, create, lay, dig',
  },
  /** "Make the pool longer", "put a bench there": the rest tells which of them. */
  any: {
    fr: `${erVerbs('poser, placer')}, mets, mettre, mettez, fais, faire, faites, fais-moi, faites-nous, rends, rendre, rendez`,
    en: 'put, place, make, set, make me, build me, give me, give us',
  },
  resize: {
    fr: `${erVerbs('rehausser, baisser, élever, raccourcir, rallonger, allonger, surélever')}, agrandis, agrandir, agrandissez, élargis, élargir, réduis, réduire, réduisez, raccourcis`,
    en: 'raise, lower, enlarge, extend, widen, lengthen, shorten, heighten, shrink',
  },
  paint: {
    fr: `${erVerbs('colorer')}, peins, peindre, peignez, repeins, repeindre, repeignez`,
    en: 'paint, repaint, colour, color',
  },
  move: { fr: erVerbs('déplacer, bouger, décaler'), en: 'move, shift' },
  remove: REMOVING,
  replace: { fr: erVerbs('remplacer'), en: 'replace, swap' },
  count: { fr: 'combien de, combien d, combien', en: 'how many' },
} satisfies Table

export const ASKED_BY: Readonly<Record<keyof typeof VERBS, readonly Doing[]>> = {
  make: ['make'],
  any: ['make', 'resize', 'paint', 'move'],
  resize: ['resize'],
  paint: ['paint'],
  move: ['move'],
  remove: ['remove'],
  replace: ['replace'],
  count: ['count'],
}
