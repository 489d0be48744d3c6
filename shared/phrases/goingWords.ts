/**
 * How people say that something is to go. The service reads requests by these words, and the application deletes
 * nothing without one of them. French and English, parted by commas, as people write them.
 */
import { withPoliteForms } from '../verbForms'

/** "Take out the bench", "the bench can go". */
export const REMOVING = {
  fr: withPoliteForms(
    'oublions, on oublie, annule, annuler, annulez, supprime, supprimer, supprimez, supprimons, enlève, enlever, enlevez, retire, retirer, retirez, vire, vires, virer, virez, efface, effacer, effacez, démolis, démolir, détruis, détruire, rase, raser, débarrasse, débarrasser, arrache, arracher, abats, abattre, vide, vider, bouche, boucher, rebouche, reboucher, condamne, condamner, dégage, dégager, ôte, ôter, jette, jeter, retires, enlèves, supprimes, comble, combler, partent, dégagent, peut partir, doit partir, peuvent partir, doivent partir, peut disparaître, doit disparaître, rebouchez, comblez, bouchez, débarrassez, arrachez, jetez, rasez, abattez, démolissez, détruisez, ôtez, dégagez, videz, démonte, démonter, élimine, éliminer, liquide, liquider, bazarde, bazarder, scrappe, scrapper, dégomme, dégommer, déracine, déraciner, tronçonne, tronçonner, dessouche, dessoucher, évacue, évacuer, fais disparaître, faire disparaître, faites disparaître, fais sauter, faire sauter, faites sauter, fais-la sauter, fais-le sauter, disparaisse, disparaissent, s’en aille, s’en aillent, pourrait sauter, peut sauter, pourrait disparaître, pourraient disparaître, devrait partir, devraient partir, oublie la, oublie le, oublie les, oubliez la, oubliez le, oubliez les, laisse tomber la, laisse tomber le, laisse tomber les, laissons tomber, on laisse tomber, se passer de, nous passer de, passerais de, renonçons à, renonce à, suppression de, à supprimer, à enlever, à retirer, à dégager, à virer',
  ),
  en: 'gone, let’s forget, forget about, undo, cancel, delete, remove, take out, take off, take away, get rid, erase, demolish, destroy, tear down, cut down, knock down, clear away, clear, fill in, fill it in, fill them in, fill that in, block up, brick up, wall up, scrap, ditch, bin, lose, rip out, pull out, pull up, pull down, take down, dig up, dig out, can go, has to go, have to go, must go, should go, needs to go, has to come out, have to come out, needs to come out, must come out, should come out, can come out, removing, taking out, taking away, taking down, cutting down, chopping down, pulling out, ripping out, digging up, getting rid, dispose of, disposing of, getting shot of, get shot of, do away with, dispense with, grub, grub out, grub up, uproot, bulldoze, axe, nuke, zap, yeet, yank, eliminate, throw out, throw away, chuck out, chuck away, chuck the, chuck that, chuck those, tear out, rip up, rip down, strip out, clear out, sack off, take up, rid of, forget the, forget that, can disappear, could disappear, should disappear, disappear, vanish, could go, could come out, might go, has had its day, have had their day, let go of, say goodbye to',
}

/** "A hedge in place of the fence". */
export const INSTEAD_OF = {
  fr: 'à la place d, au lieu d, à la place de, à la place du, à la place des, au lieu de, au lieu du, au lieu des, plutôt que, plutôt qu, c’est mieux que, c’est mieux qu, c’est plus joli que, c’est plus joli qu, serait mieux que, serait mieux qu, serait plus joli que, serait plus joli qu, serait plus jolie que, serait plus jolie qu, mieux que, mieux qu, en lieu et place de, en lieu et place du, en lieu et place des, en lieu de, en lieu du, en échange de, en échange du, en échange des',
  en: 'instead of, in place of, rather than, is better than, would be better than, is nicer than, would be nicer than, better than, nicer than, in lieu of, in stead of, insted of',
}

/** Before it, with nothing after: "we’ve decided against the pool", "on abandonne la piscine". */
export const GIVEN_UP = {
  fr: 'on abandonne, nous abandonnons, j’abandonne, on se passera, on se passe, nous nous passerons, je me passerai, peut se passer, pouvons nous passer, plus besoin, tant pis pour, on a dit adieu à, on tire un trait sur, on fait une croix sur',
  en: 'decided against, changed our minds about, changed my mind about, are dropping, re dropping, m dropping, do without, live without, manage without, given up on, giving up on, give up on, let’s not have, rather not have, no longer need, no longer want, don’t need, won’t need, won’t be needing, not be needing, have no use for, no more use for',
}

/** After it, as the last that is said of it: "le cabanon, ouste", "the shed can go". */
export const GOING = {
  fr: 'partent, dégagent, disparaissent, s’en vont, peut partir, peuvent partir, doit partir, doivent partir, peut disparaître, peuvent disparaître, poubelle, à la poubelle, à la benne, à la casse, à la déchetterie, à la décharge, aux encombrants, peut aller à la déchetterie, peuvent aller à la déchetterie, direction la benne, ouste, du balai, c’est fini, c’est terminé, on s’en passe, on s’en passera, on peut s’en passer, on pourrait s’en passer, s’en passe, j’en veux pas, j’en veux plus, je n’en veux pas, je n’en veux plus, on n’en veux pas, on n’en veut pas, on n’en veut plus, saute, à supprimer, à enlever, à dégager',
  en: 'might as well go, may as well go, off they go, off it goes, out they go, out it goes, away they go, removed, taken out, taken away, taken up, taken down, cut down, felled, ripped out, dug up, filled in, can go, could go, can all go, could all go, should all go, must all go, all have to go, can both go, both have to go, has to go, have to go, has got to go, have got to go, has gotta go, have gotta go, must go, should go, can come out, has to come out, have to come out, gone, is history, for the skip, is for the skip, in the skip, in the bin, to the dump, we don’t want it, we don’t need it, don’t want it, don’t need it, don’t want them, don’t need them, needs removing, need removing',
}
