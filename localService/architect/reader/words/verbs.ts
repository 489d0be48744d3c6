/** What is to be done. A French verb in -er needs only its infinitive. */
import { REMOVING } from '../../../../shared/removalWords'
import type { Table } from '../language/tables'

/** What can be done to a thing. */
export type Doing = 'make' | 'resize' | 'paint' | 'move' | 'remove' | 'replace'

const infinitives = (verbs: string) =>
  verbs
    .split(', ')
    .flatMap((verb) => ['er', 'e', 'es', 'ez', 'ons'].map((ending) => verb.replace(/er(?= |$)/, ending)))
    .join(', ')

export const VERBS = {
  make: {
    fr: `${infinitives('ajouter, rajouter, planter, installer, dessiner, créer, aménager, creuser')}, construis, construire, construisez`,
    en: 'add, build, plant, install, draw, create, lay, dig',
  },
  /** "Make the pool longer", "put a bench there": the rest tells which of them. */
  any: {
    fr: `${infinitives('poser, placer')}, mets, mettre, mettez, fais, faire, faites, fais-moi, faites-nous, rends, rendre, rendez`,
    en: 'put, place, make, set, make me, build me, give me, give us',
  },
  resize: {
    fr: `${infinitives('rehausser, baisser, élever, raccourcir, rallonger, allonger, surélever')}, agrandis, agrandir, agrandissez, élargis, élargir, réduis, réduire, réduisez, raccourcis`,
    en: 'raise, lower, enlarge, extend, widen, lengthen, shorten, heighten, shrink',
  },
  paint: {
    fr: `${infinitives('colorer')}, peins, peindre, peignez, repeins, repeindre, repeignez`,
    en: 'paint, repaint, colour, color',
  },
  move: { fr: infinitives('déplacer, bouger, décaler'), en: 'move, shift' },
  remove: REMOVING,
  replace: { fr: infinitives('remplacer'), en: 'replace, swap' },
} satisfies Table

export const ASKED_BY: Readonly<Record<keyof typeof VERBS, readonly Doing[]>> = {
  make: ['make'],
  any: ['make', 'resize', 'paint', 'move'],
  resize: ['resize'],
  paint: ['paint'],
  move: ['move'],
  remove: ['remove'],
  replace: ['replace'],
}
