/** Verbs of who only tells what happened, or what he does all day. */
import type { WordTable } from '../language/lexicon'

export const TELLING = {
  event: {
    fr: 'vient de, viens de, venons de, viennent de, vient d, viens d, venons d, voulait, disait',
    en: 'ate, blew, bought, broke, brought, built, burned, burnt, came, caught, collapsed, delivered, died, did, drove, dug, fell, flooded, gave, got burgled, got eaten, grew up, had, have just had, inherited, killed, lived, lost, we met, i met, moved, planted, ran, ripped, rotted, sold, spent, stole, stopped, swapped, threw, took, tore, was, were, won, wrote, passed away, sleeping, buying',
  },
  habit: {
    fr: 'vends, vend, vendons, collectionne, collectionnons, bosse, élevons, conduis, conduit, répare, fait des, font des, jouons, enseigne, enseignons, lave sa, viennent manger, habite, habitons, vivons, en location, loue, louons, locataires',
    en: 'sell, sells, collect, collects, i drive, we drive, drives a, fix, fixes, breed, teach, teaches, translate, feed, feeds, foster, washes, eat, eats, call me, live, lives, live in, rent, renting, own, play, plays, run a, runs a, fight, sleeps, does cartwheels, keep bees, keep hens, lied',
  },
  name: { fr: 'm’appelle, s’appelle, mon nom, mon prénom', en: 'my name, is called' },
} satisfies WordTable<string>

/** Who was thinking of something, chose it or forgot it still wants it. */
export const WISHED = {
  wished: {
    fr: 'voulu, souhaité, rêvé, pensé, décidé, choisi, opté, oublié, demandé, dit, prévu, imaginé, envisagé, aimé, préféré, noté, parlé, changé, manqué, promis, besoin, envie, faut, faudrait, aimerais, aimerait, aimerions, voudrais, voudrait, voudrions, veux, veut, voulons',
    en: 'i d, we d, he d, she d, they d, if, where, thinking, wondering, wonder, meant, after, in mind, too, want, wants, wanted, need, needs, needed, like, would, d like, d love, must, should, hoped, wished, chose, picked, settled, opted, forgot, decided, planned, imagined, dreamt, dreamed, fancy, please, can, could, has to, have to, let’s',
  },
} satisfies WordTable<string>

/** Said in the middle of a sentence, before what comes instead of the last number or colour. */
export const CORRECTING = {
  no: { fr: 'non, nan', en: 'no, nope' }, // before a number alone: "en bois non peint"
  rather: {
    fr: 'pardon, oups, en fait, finalement, plutôt, ou plutôt, enfin plutôt, attends, attendez, non attends, non attendez, non pardon, non plutôt, non finalement, non en fait',
    en: 'sorry, oops, wait, no wait, no sorry, actually, make it, make that, actually make it, actually make that, no make it, no make that, wait make it, sorry make it, scratch that, on second thought',
  },
  meant: { fr: 'je voulais dire, je veux dire', en: 'i mean, i meant, no i mean' }, // before another thing too
} satisfies WordTable<string>
