/**
 * How people plainly say that something is to go, as they write it. The service reads requests by these words, and the
 * application deletes nothing that the user didn't ask for in plain words, whatever an answer holds.
 */
import { erVerbs } from './verbForms'

export const REMOVING = {
  fr: `${erVerbs('supprimer, enlever, retirer, effacer, raser, virer, arracher, dégager, ôter, démonter, reboucher, combler, bazarder, zapper, déraciner')}, débarrasser de, se débarrasser de, débarrasse-moi de, débarrasse-nous de, débarrassez-moi de, débarrasse-toi de, débarrassez-vous de, débarrassons-nous de, débarrassez-nous de, ${erVerbs('oublier le, oublier la, oublier les, oublier l, laisser tomber le, laisser tomber la, laisser tomber les, laisser tomber l')}, jette, jeter, jetez, abats, abattre, abattez, démolis, démolir, démolissez, détruis, détruire, détruisez, fais disparaître, faites disparaître, faire disparaître`,
  en: 'remove, delete, erase, demolish, destroy, scrap, get rid of, take out, take away, take off, take down, tear down, tear out, pull down, pull out, pull up, rip out, dig out, dig up, cut down, chop down, knock down, throw out, throw away, fill in, block up, brick up, ditch, toss, toss out, bin, axe, fell, chuck, chuck out, lose, clear away, do away with, forget the, forget about the, forget my, forget about my',
}
