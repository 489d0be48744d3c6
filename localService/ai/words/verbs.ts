/** What is to be done, and the small words that steer a sentence. */
import { INSTEAD_OF, REMOVING } from '../../../shared/phrases/goingWords'
import { withPoliteForms } from '../../../shared/verbForms'
import type { WordTable } from '../language/lexicon'

/**
 * Each list is grouped by what is to be done, and not by what the words say. A complaint therefore
 * stands under its remedy: "too small" and "pas assez haut" are in larger, "too big" and "trop
 * haut" in smaller, and "est vide" in make, since an empty place calls for something. Many phrases
 * hold a shorter one of another list: "2 fois plus grand" in double contains "plus grand" of
 * larger, and "trop grand" in smaller contains "trop" of change. Moving or shortening an entry can
 * thus change which wish a sentence is taken for. Two is written as the digit 2, and "t big
 * enough" is the tail of "isn’t big enough".
 */
const VERBS_AS_WRITTEN = {
  make: {
    fr: 'est vide, est trop vide, est bien vide, semble vide, paraît vide, réserve, réserver, fais, fait, essaie, essayons, essayez, essayer, souhaiterais, souhaiterait, souhaiterions, faire, faites, ajoute, ajouter, ajoutez, rajoute, rajouter, rajoutez, construis, construire, construisez, crée, créer, créez, dessine, dessiner, dessinez, mets, mettre, mettez, met, plante, planter, plantez, replante, replanter, replantez, installe, installer, installez, pose, poser, place, placer, veux, voudrais, veut, veulent, voudrait, voudraient, aimeraient, voulons, aimerais, aimerions, souhaite, souhaitons, imagine, conçois, génère, il faut, il me faut, besoin, aménage, aménager, rêve, ajoutes, fasses, mettes, mettrais, mettait, mettrait, creuse, creuser, bâtis, bâtir, prévois, prévoir, prévoyez, intègre, intégrer, réalise, réaliser, dispose, disposer, sème, semer, colle, il faudrait, il me faudrait, il nous faudrait, faudrait, voudrions, aimerait, aurions, aurais besoin, ai besoin, envie, rajoutes, fournis, propose, proposez, recommence avec, utilise, utilisez, refait, refais en, refaire en, refaites en, reconstruis en, reconstruire en',
    en: 'make, do me, do us, give the house, give my house, give our house, build, add, create, draw, design, put, plant, install, place, want, would like, like, need, give me, generate, lay, set up, dream, keep picturing, keep imagining, keep thinking of, picture, imagine, dig, stick, pop, erect, construct, fit, include, get, provide, grow, sow, lay out, throw in, throw up, squeeze in, fancy, love, would love, looking for, after, wants, needs, use, suggest, start again with a, start again with, start over with, start afresh with',
  },
  remove: REMOVING,
  cut: { fr: 'coupe, couper, coupez', en: 'cut, fell, chop down' }, // removes what grows, nothing else
  replace: { fr: 'remplace, remplacer, remplacez, remplacé, remplacée', en: 'replace, replaced, swap' },
  move: {
    fr: 'déplace, déplacer, déplacez, bouge, bouger, bougez, décale, décaler, décalez, pousse, pousser, avance, avancer, recule, reculer, éloigne, éloigner, rapproche, rapprocher, écarte, écarter, glisse, regroupe, regrouper, regroupez, rassemble, rassembler, aligne, aligner, alignez, éloignez, rapprochez, écartez, reculez, avancez, poussez, monte, monter, descends, descendre, tasse, tasser, tassez, cale, caler, calez, fourre, fourrer',
    en: 'move, shift, push, slide, bring, nudge, group, gather, line up, relocate, reposition, shove, drag, tuck, squeeze',
  },
  copy: { fr: 'copie, copier, duplique, dupliquer, dédouble, dédoubler', en: 'copy, duplicate, clone' },
  double: {
    fr: '2 fois plus haut, 2 fois plus long, double la, double sa, double le, doublez, doubler, doublons, doit faire le double, devrait faire le double, faire le double, fasse le double, le double de taille, faudrait le double, il faudrait le double, il faut le double, faut le double, voudrais le double, voudrait le double, 2 fois plus de place, 2 fois plus grande, 2 fois plus large, 2 fois sa taille, double les, doubler, 2 fois plus grand',
    en: 'double it, double the, double its, twice the size, twice its size, double the size, double in size, twice as big, twice as deep, twice as wide, twice as high, twice as tall, twice as long, twice as large, 2 times bigger, 2 times as big',
  },
  halve: {
    fr: '2 fois plus petit, 2 fois moins grand, 2 fois moins large, 2 fois moins haut, 2 fois moins long, réduis de moitié, réduire de moitié, divise par 2, moitié de la taille, moitié de sa taille, moitié moins grand, moitié moins haut, moitié moins large, moitié moins long, moitié plus petit',
    en: 'halve, half as big, half as wide, half as high, half as tall, half as long, half the size, 2 times smaller',
  },
  turn: {
    fr: 'retourne, retourner, retournez, tourne, tourner, tournez, pivote, pivoter, fais tourner, fais pivoter, oriente',
    en: 'rotate, turn, spin',
  },
  paint: {
    fr: 'peins, peindre, peignez, peint, repeins, repeindre, repeignez, repeignons, repeint, colore, colorer, colorie, habille, habiller, unifie, unifier, uniformise, harmonise, harmoniser',
    en: 'paint, repaint, colour, color, clad, reclad',
  },
  keep: {
    fr: 'ça jette, préserve, préserver, être gardé, être gardés, être gardée, être gardées, reste là, restent là, interdit de toucher, garde, garder, gardez, gardant, conserve, conserver, conservant, laisse, laisser, laissant, peut rester, peuvent rester, doit rester, doivent rester',
    en: 'bin day, bin men, preserve, worth saving, worth keeping, staying put, keep, keeping, leave, leaving, can stay, should stay, must stay, has to stay, have to stay, stay, stays',
  }, // asks for nothing
  larger: {
    fr: 'étire, étirer, élève, élever, agrandis, agrandir, agrandissez, élargis, élargir, allonge, allonger, rallonge, rallonger, prolonge, prolonger, rehausse, rehausser, surélève, surélever, étends, étendre, augmente, augmenter, augmentez, allongez, rallongez, étendez, plus grand, plus haut, plus large, plus long, plus longue, plus gros, plus grosse, plus profond, pas assez profond, pas assez longue, pas assez grand, pas assez haut, pas assez large, pas assez long, est un peu petit, paraît un peu petit, semble un peu petit, est un peu juste, est un peu bas, est un peu basse, trop petit, trop bas, trop basse, trop étroit, trop court, trop juste',
    en: 'enlarge, extend, expand, widen, lengthen, raise, bigger, larger, taller, wider, longer, higher, deeper, is a bit small, looks a bit small, seems a bit small, feels a bit small, is a bit low, too small, too short, too low, too narrow, too shallow, not deep enough, not big enough, not large enough, not high enough, not wide enough, t big enough, t large enough, t high enough, t wide enough',
  },
  smaller: {
    fr: 'réduis, réduire, réduisez, rétrécis, rétrécir, raccourcis, raccourcir, diminue, diminuer, baisse, baisser, baissez, rabats, rabattre, rabattez, taille la, taille le, taille les, taille ma, taille mes, taillez, tailler, plus petit, plus bas, plus basse, plus court, plus étroit, trop grand, trop gros, trop grosse, trop haut, trop large, trop long, trop longue, moins profond, moins haut, moins haute, moins grand, moins grande, moins gros, moins large, moins long, moins longue, trop profond, diminuez',
    en: 'a haircut, drop the, shrink, reduce, shorten, trim, prune, clip, lower, smaller, shorter, narrower, come down, comes down, too big, too large, too long, too high, too tall, too wide, too deep, shallower, less tall, less high, less wide, less long, less deep, less big',
  },
  change: {
    fr: 'passe la, passe le, passer la, passer le, la passer, le passer, devrait être, devraient être, doit être, doivent être, doit aller, doivent aller, devrait aller, serait mieux, serait bien mieux, irait mieux, doit faire, doivent faire, devrait faire, doit mesurer, change, changer, changez, portez, modifie, modifier, modifiez, transforme, transformer, transformez, convertis, convertir, convertissez, rends, rendre, trop, rénove, rénover, refais, refaire, ferme, fermer, reconstruis, reconstruire, ouvre, couvre',
    en: 'should be, belongs, belong, would be better, would look better, should measure, change, modify, resize, too many, transform, convert, renovate, rebuild, redo, close, shut, too close, too far, too dark, too bright, too light, too pale, too strong, too loud, too garish, too vivid, too flashy',
  },
} satisfies WordTable<string>

/**
 * The names come from the table as written, because satisfies checks its shape and still keeps
 * each key as a literal. VERBS could not give them: Object.fromEntries forgets which keys it was
 * handed. A new list added above becomes a Verb by itself, while a renamed one makes comparisons
 * with the old name, as in isResizing, fail to compile.
 */
export type Verb = keyof typeof VERBS_AS_WRITTEN

/**
 * Built once, when the module is loaded, with the ids in the order in which they are written. The
 * withPoliteForms called here takes a single French list, and not a whole table like the function
 * of the same name in localService/ai/words/verbForms.ts, so one cannot simply be put in place of
 * the other. The English list is passed on as it is, which means that an English form has to be
 * written out above to be in the table. The cast gives back the ids that Object.fromEntries loses,
 * and it holds because map keeps each id and neither adds nor drops an entry.
 */
export const VERBS = Object.fromEntries(
  Object.entries(VERBS_AS_WRITTEN).map(([id, { fr, en }]) => [id, { fr: withPoliteForms(fr), en }]),
) as WordTable<Verb> // the same ids

/** They ask for another size of what is there, also after its name: "a bigger pool". */
/** They tell how something is. */
export const STATING = new Set(['est', 'sont', 'is', 'are'])

/**
 * Only these two verbs count. Double and halve also alter a size, but they bring their own factor,
 * and "resize" belongs to change, which names no direction; all three give false here. So does
 * null, which lets a caller ask before it has found a verb.
 */
export const isResizing = (verb: Verb | null) => verb === 'larger' || verb === 'smaller'

/** Words that begin a new part of a sentence. */
export const JOINTS = {
  with: {
    fr: 'avec, avc, comprenant, incluant, y compris, équipée de, doté de, dotée de',
    en: 'with, including, featuring',
  },
  and: {
    fr: 'et, puis, ainsi que, ensuite, aussi, mais, également, pourquoi pas, et si, n’oublie pas, n’oubliez pas, ne pas oublier',
    en: 'and, then, also, but, as well as, why not, what about, how about, don’t forget, do not forget',
  },
  plus: { fr: 'plus', en: 'plus' }, // not in "plus grande"
  partOf: { fr: 'dont', en: 'one of which, of which, one of them' },
  insteadOf: INSTEAD_OF,
  noMore: {
    fr: 'ne veut plus de, ne veut plus, ne veulent plus de, ne veulent plus, veut plus de, veux plus de, je ne veux plus de, je ne veux plus, on ne veut plus de, on ne veut plus, nous ne voulons plus de, nous ne voulons plus, ne voulons plus, ne veux plus, plus besoin de, marre de, j’en ai assez de, plus envie de, plus envie d',
    en: 'no longer want, no longer need, sick of, tired of, fed up with',
  },
  /** What follows says why, and asks for nothing. */
  reason: {
    fr: 'ça fera, à cause de, à cause du, à cause des, à cause d, allergique à, allergique au, allergique aux, allergie à, allergie au, allergie aux, allergies à, allergies au, allergies aux, parce que, parce qu, puisque, puisqu, car on, car je, car j, car nous, car il, car elle, car c, car les, car ma, car mon, tout le monde a, afin de, afin que, afin qu, pour que, pour qu, histoire de, où je pourrai, où je pourrais, où je peux, où on peut, où on pourra, où nous pourrons, comme ça, quand il, quand on, quand je, quand nous, lorsqu, si c’est moche, si ça ne nous plaît pas, si ça ne plaît pas, si ça ne me plaît pas, il fait de l’ombre, elle fait de l’ombre, ils font de l’ombre, elles font de l’ombre, il fait trop d’ombre, elle fait trop d’ombre, ils font trop d’ombre, elles font trop d’ombre',
    en: 'allergic to, allergy to, allergies to, because, everyone has, everybody has, since we, since i, so that, so we, so i, so you, so they, so it, so kids, so children, so dog, so cat, so nobody, so people, so no 1, as we, as i, where i can, where we can, where i could, when it rains, when it’s, when we, when i, if it’s ugly, if it looks, if we don’t like, if i don’t like',
  },
  /** What follows is only for the case that the first wish can't be had. */
  otherwise: {
    fr: 'sinon, ou sinon, ou alors, autrement, à défaut, à moins que, à moins qu',
    en: 'otherwise, or else, if not, failing that, unless',
  },
  by: { fr: 'par', en: 'by, for' }, // only between what is replaced and what comes instead
} satisfies WordTable<string>

/** What is said of a wish that is not for today. */
export const POSTPONED = {
  later: {
    fr: 'y avons renoncé, y a renoncé, avons changé d’avis, a changé d’avis, plus tard, on verra, préférons attendre, préfère attendre, préférerais attendre, peut attendre, attendra, pas encore décidé, pas encore sûr, pas encore sûrs, un autre jour, l’an prochain, l’année prochaine',
    en: 'decided against it, decided against, decided not to, changed our minds, later, can wait, rather wait, prefer to wait, not decided yet, not sure yet, see about, talk about that, some day, someday, one day, next year, for another day, leave that for now, leave it for now',
  },
} satisfies WordTable<string>

/** They end a letter: what follows is a name. */
export const CLOSINGS = {
  closing: {
    fr: 'avec mes remerciements, avec tous mes remerciements, remerciements, meilleures salutations, avec mes salutations, faites le nécessaire, fais le nécessaire, merci de faire le nécessaire, cordialement, bien cordialement, merci d’avance, merci, bien à vous, bises, bisous, à plus, à bientôt, salutations, sincèrement, dans l’attente, veuillez agréer, je vous prie d’agréer, bonne journée, bonne soirée, voilà',
    en: 'please see to it, see to it, please see to that, please make it so, many thanks, thanks, thank you, regards, kind regards, best, yours, cheers, love, ta, sincerely, let me know, looking forward, have a nice day',
  },
} satisfies WordTable<string>

/** A wish with such a condition is tried: the application tells when there is no room. */
export const CONDITIONS = {
  ifItFits: {
    fr: 's’il y a la place, si il y a la place, s’il y a de la place, si il y a de la place, si tu as la place, si ça passe, si ça rentre, si ça tient, si c’est possible, si possible',
    en: 'if there’s room, if there is room, if there’s space, if there is space, if there’s enough room, if there is enough room, if it fits, if it will fit, if possible, if it’s possible, if you can',
  },
} satisfies WordTable<string>

/** Words that begin a part saying what is not wanted. */
export const REFUSALS = {
  refused: {
    fr: 'sans, rien de trop, déteste, horreur de, pas, pas de, pas d, pas besoin, aucun, aucune, je ne veux pas, surtout pas, et non en, et non pas, ne, n, jamais, ni, évite, éviter, sauf, excepté, hormis, à part',
    en: 'without, leave out, skip, skip the, nothing too, not too, anything but, hate, dislike, no, not, i don’t want, don’t, do not, never, nor, neither, avoid, except, except for, apart from, but the, but my, but not',
  },
} satisfies WordTable<string>

/** Sends the reader back to what was said before. */
export const SECOND_THOUGHTS = {
  rather: {
    fr: 'plutôt, par exemple, reviens au, reviens en, à la place, je voulais dire, je parlais de',
    en: 'for example, for instance, instead, go for, go with, go back to, make that, make it, rather, i meant, i mean',
  },
  no: { fr: 'non, nan, oups, pardon, erreur', en: 'no, nope, oops, sorry, wait' }, // where a request begins
  after: { fr: 'finalement, en fait, au final', en: 'actually, on second thought, after all' },
} satisfies WordTable<string>

/** What is said of an answer that does not please. */
export const COMPLAINTS = {
  again: {
    fr: 'recommence, recommencer, recommencez, refais, refaire, autre chose, autre version, autre proposition',
    en: 'start again, start over, try again, do it again, something else, something different, another version, redo',
  },
  disliked: {
    fr: 'n’importe quoi, quelle horreur, rien compris, ne va pas, va pas du tout, n’aime pas, n’aimons pas, nul, nulle, moche, laid, laide, horrible, affreux, affreuse, bof, déçu, déçue, pas terrible, l’inverse, le contraire, plus clair, plus foncé, plus sombre',
    en: 'meh, got it wrong, is wrong, all wrong, not right, no good, don’t like, do not like, rubbish, ugly, hate, awful, horrible, terrible, useless, crap, hideous, disappointing, other way round, other way around, vice versa, lighter, darker, brighter',
  },
} satisfies WordTable<string>

/** Which one is meant. */
export const ARTICLES = {
  definite: {
    fr: 'la, le, les, l, ma, mon, mes, notre, nos, votre, vos, ta, ton, tes, cette, ce, cet, ces',
    en: 'the, my, our, your, this, that, these, those, it, its',
  },
  indefinite: { fr: 'des, du, 1', en: 'a, an, some, another, any' },
} satisfies WordTable<string>

/** Words that join a noun to the one before it: "an area for the barbecue" asks for no barbecue. */
export const LINKS = {
  link: {
    fr: 'de, du, des, d, en, et, sur, pour, vers, jusque, jusqu, à, au, aux, chez, entre, comme, genre, que, qui',
    en: 'of, and, for, to, into, from, toward, towards, at, between, like, under, on, near, by, behind, in',
  },
} satisfies WordTable<string>

/** Quantities without a number. */
export const AMOUNTS = {
  few: { fr: 'quelques, plusieurs, des', en: 'some, a few, several, few' },
  many: {
    fr: 'beaucoup, ligne de, plein, de nombreux, nombreux, rangée, rang, pleins',
    en: 'many, lots, loads, masses, heaps, tons, line of, plenty, a lot, row',
  },
  all: { fr: 'tous, toutes, tout, toute', en: 'all, every, everything, any' },
} satisfies WordTable<string>

/** What makes a number the most or the least: before it, and after it. */
export const BOUNDS = {
  before: {
    fr: 'pas plus de, pas plus haut que, pas plus haut de, pas plus large que, pas plus grand que, au plus, au moins, pas moins de, moins de, au minimum, au maximum, minimum, maximum, min, max, maxi, dans les, n’ai que, n’a que, n’avons que, n’ont que',
    en: 'only have, only got, no bigger than, no larger than, no taller than, no higher than, no wider than, no longer than, no more than, not taller than, not higher than, not more than, not bigger than, not over, no less than, less than, at most, at least, a minimum of, a maximum of, minimum, maximum, min, max',
  },
  after: {
    fr: 'au grand minimum, au strict minimum, au bas mot, minimum, maximum, min, max, maxi, au minimum, au maximum, au plus, au moins, grand max',
    en: 'at the very least, at the very most, minimum, maximum, min, max, at most, at least, or less, or more, tops',
  },
} satisfies WordTable<string>

/**
 * These phrases look like refusals and are wishes. "Pas trop grand" begins with "pas", "nothing
 * too big" with "nothing too" and "sans chichi" with "sans", all of which stand in REFUSALS; read
 * word by word they would turn down the very thing that is asked for. They have to be known as
 * whole phrases for their sense to hold. What is said of money counts as small too: "tight budget"
 * asks for the same as "not too big". Plain is kept apart because "nothing fancy" speaks of how
 * simple a thing is and says nothing of its size.
 */
export const MODEST = {
  small: {
    fr: 'pas trop grand, pas très grand, pas trop haut, pas trop large, rien de trop grand, pas trop gros, pas immense, modeste, budget serré, budget est serré, budget est limité, petit budget, budget limité',
    en: 'not too big, not too large, not too tall, not too high, not too wide, not very big, nothing too big, nothing big, nothing huge, modest, tight budget, budget is tight, budget’s tight, money is tight, keep it small, keep it compact, small budget, on a budget',
  },
  plain: {
    fr: 'rien d’extravagant, rien de spécial, sans chichi, sans chichis',
    en: 'nothing fancy, nothing extravagant, nothing special, no frills, keep it simple',
  },
} satisfies WordTable<string>

/** Sizes without a number. */
export const SIZES = {
  large: {
    fr: 'grand, grande, immense, énorme, vaste, gros, grosse, géant, géante, spacieux, spacieuse',
    en: 'large, big, huge, giant, generous, spacious, roomy, biggest, largest, bigger, larger',
  },
  small: {
    fr: 'petit, petite, minuscule, mini, compact, compacte',
    en: 'small, little, wee, tiny, mini, compact, smallest, smaller, tiniest',
  },
} satisfies WordTable<string>

/**
 * Height without a number, under the same two keys as SIZES and BREADTHS, so that large and small
 * mean the direction and the table tells what is measured: "a high hedge" is large here, "a low
 * wall" is small. The words "haut" and "high" are also in MEASURES, where they name what a length
 * measures, as in "2 m high". English "short" is in this table and in BREADTHS as well, since a
 * short fence may be low or may not run far; French keeps the two apart with "bas" and "court".
 */
export const TALLNESSES = {
  large: { fr: 'haut, haute', en: 'tall, high' },
  small: { fr: 'bas, basse', en: 'low, short' },
} satisfies WordTable<string>

/**
 * Width and length share one table here, while MEASURES tells them apart: "wide" and "long" are
 * both large, "narrow" and "short" both small. Whoever needs to know which side is meant cannot
 * learn it from the key. The French word "large" means wide, so it belongs in this list and is
 * absent from the French one in SIZES, although it is spelled like the key; the English "large" is
 * in SIZES and not here. Adding either to the other table would mix up a wide thing with a big
 * one.
 */
export const BREADTHS = {
  large: { fr: 'large, long, longue', en: 'wide, broad, long' },
  small: { fr: 'étroit, étroite, court, courte', en: 'narrow, short' },
} satisfies WordTable<string>

/** What a length measures. */
export const MEASURES = {
  height: { fr: 'haut, haute, hauteur', en: 'high, tall, height, taller, higher' },
  width: { fr: 'large, largeur', en: 'wide, width, wider, narrower' },
  length: { fr: 'long, longue, longueur, profondeur', en: 'long, length, deep, depth' },
  spacing: {
    fr: 'écart, intervalle, espacé, espacée, espacement, distance, les uns des autres, l’un de l’autre, entre chaque',
    en: 'apart, from each other, between each, spacing, spaced, every, between, distance',
  },
} satisfies WordTable<string>

/** They describe like the words below, but ask for something: an answer names those that nobody used. */
export const QUALIFIERS = {
  qualifier: {
    fr: 'accolé, attenant, même, identique, pareil, coin, près, bosquet, rang, rangée, ligne, maximum, minimum, moitié',
    en: 'half, attached, adjoining, same, identical, corner, off, row, line, maximum, minimum',
  },
} satisfies WordTable<string>

/** Politeness and praise: nothing follows from them, and nothing is missed when they stand alone. */
export const PLEASANTRIES = {
  nothing: {
    fr: 'on va mettre, on va, bonjour, ou un truc comme ça, ou quelque chose comme ça, coucou, il faut, faut, partent, dégagent, bof, beurk, loger, dormir, suffit, suffira, suffiront, suffisent, suffirait, préfère, préférons, préférerais, quand même, sous, cherche, cherchons, habitude, rien d’autre, c’est tout, deuxième, premier, première, assez, plutôt bien, sommes, êtes, sera, seront, avais, avions, déjà, truc, chose, celui, celle, ceux, celles, re, hyper, carrément, franchement, absolument, simplement, histoire, genre de, bonne, bon, mieux, prochain, prochaine, bientôt, même si, moi-même, nous-mêmes, côte à côte, moche, laid, laide, horrible, affreux, affreuse, déteste, plan, gosses, aide, aider, sais, bonsoir, salut, beaucoup, parfait, génial, bravo, nickel, excellent, impeccable, merci, stp, svp, s’il te plaît, s’il vous plaît, s, plaît, plait, te, vous, toi, moi, me, nous, je, j, on, tu, il, elle, ça, c, est, sont, peux, pourrais, pouvez, pourriez, peut, ok, oui, non, bien, très, tout, toute, tous, beau, belle, bel, beaux, joli, grand, grande, petit, petite, gros, simple, lumineux, lumineuse, spacieux, spacieuse, confortable, agréable, sympa, chaleureux, accueillant, familial, cosy, super, magnifique, idéal, neuf, neuve, nouveau, nouvelle, autre, ma, mon, mes, notre, nos, la, le, les, l, de, du, des, d, au, aux, à, a, en, dans, sur, pour, y, que, qui, qu, environ, alors, donc, famille, vacances, enfants, parents, amis, invités, vie, être, avoir, ait, soit, ce, cette, là, ici, seul, un peu, au moins, au plus, voilà, hey, coucou, svelte, total, surface, superficie, habitable, taille, projet, rêve, vue, rêves, peu, seulement, juste, encore, plus, personne, fois, couleur, teinte, matière, matériau, sa, son, ses, style, type, genre, esprit, couple, retraite, retraité, mamie, mamy, papi, papy, grand-mère, grand-père, grands-parents, mère, père, fils, fille, frère, sœur, femme, mari, bébé, ados, ado, voisins, curieux, caché, cachée, copains, gens, nous deux, peu près, plus ou moins, approximativement, disons, presque, quasi, chacun, chacune, chaque, diamètre, côté, bref, si, possible, serait, ferait, plairait, voulais, ai, as, avons, avez, aurais, aurait, était, faire, se, lui, leur, leurs, eux, qu’, tiens, hein, quoi, enfin, voyons, vraiment, surtout, vite, maintenant, tout de suite, ensuite, après, avant, aujourd’hui, cordialement, monsieur, madame, allez, vas-y, ben, euh, moyen, moyenne, sois, veuillez, auriez-vous la gentillesse, auriez-vous l’amabilité, auriez-vous la bonté, auriez-vous l’obligeance, ayez la gentillesse, ayez la bonté, ayez l’amabilité, aurais-tu la gentillesse, gentillesse, amabilité, obligeance, aimable, gentil, auriez, seriez, serais, idée, ambiance, forme, classique, normal, normale, standard, ordinaire, dire, toujours, emprise, situé, située, placé, placée, installé, installée, posé, posée, planqué, planquée',
    en: 'i was thinking of, thinking of, hello, or something like that, or something similar, or something, g’day, excuse me, excuse, sort of place, will do, nah, meh, ugh, yuck, prefer, at least, at most, slightly, single, second, first, detached, nothing else, that’s all, that’s it, looking, anything, already, out, up, was, were, been, being, do, does, did, doing, then, than, absolutely, simply, basically, literally, super, totally, soon, better, best, those, these, am, re, ve, gonna, wanna, bro, honestly, u, ur, side by side, ugly, hideous, awful, w, help, hate, dislike, other, more, anymore, any more, hi, brilliant, awesome, amazing, excellent, fantastic, wonderful, work, job, much, done, love, hey, please, thanks, thank you, thank, you, i, i’d, we, us, me, it, its, it’s, is, are, be, can, could, would, will, d, ll, m, s, t, ok, okay, yes, very, really, nice, beautiful, lovely, big, large, small, little, simple, another, bright, spacious, comfortable, cosy, cozy, pleasant, great, new, old, good, pretty, my, our, the, a, an, of, for, to, in, on, at, that, this, there, about, around, approximately, family, holiday, kids, children, friends, guests, just, only, so, total, area, size, dream, project, view, perfect, ideal, fine, nosy, evenly, hidden, own, sized, some, one, style, type, kind, feel, people, everything, have, has, having, times, colour, color, material, which, couple, retired, mum, mom, dad, grandma, granny, grandpa, grandparents, parents, mother, father, wife, husband, brother, sister, uncle, aunt, cousin, son, daughter, baby, teenagers, neighbours, neighbors, person, persons, folks, roughly, approx, nearly, almost, or so, ish, somewhat, coloured, colored, more or less, each, both, diameter, across, maybe, perhaps, possibly, possible, if, too, well, who, them, they, he, she, his, her, their, him, your, looks, look, bit, a bit, enough, quite, got, had, should, must, may, might, let, lets, let’s, also, somewhere, anywhere, here, now, today, right now, quickly, thx, cheers, pls, plz, mate, dear, sir, madam, with, from, into, onto, medium, average, standard, normal, regular, ordinary, usual, typical, decent, proper, fancy, existing, current, idea, still, again, what, way, thing, things, stuff, sort, kinda, lol, haha, um, er, oh, ah, no problem, shape, shaped, whole, entire, kindly, oops, sorry, wait, hmm, footprint, over, tucked, nestled, located, positioned, situated, placed',
  },
  /** Calls, curses, whom one lives with, and what is left of "isn’t". */
  aside: {
    fr: 'débrouille, débrouillez, débrouille-toi, hop, zou, oula, houla, ouh, ah, oh, eh, hé, bah, beh, wow, zut, punaise, purée, putain, merde, tabarnak, tabarnouche, peuchère, sérieusement, évidemment, volontiers, chéri, chérie, mec, gars, papa, maman, pépé, tata, tonton, gamins, mioches, marmaille, belle-mère, beau-père, chum, blonde, pitié, rebonjour, remercie, prie, dis, dites, écoute, attends, attendez, mouais, ouais, yes',
    en: 'though, isn, wouldn, shouldn, couldn, doesn, didn, aren, wasn, weren, hasn, haven, hadn, needn, ain, jaysus, jeez, crikey, blimey, strewth, bloody, damn, damned, bugger, feck, feckin, heck, gosh, wow, whoa, ooh, och, ach, aye, yeah, yep, yup, yo, ye, hiya, howdy, hun, hon, luv, pal, buddy, dude, guys, lad, lads, lass, fella, missus, hubby, grandkids, grandchildren, grandbabies, flatmates, auntie, granddad, grandad, gran, nan, nana, mam, obviously, seriously, anyway, whatever, grateful, ta, lekker, asap',
  },
  /** When, who and how it came: the rest of what people tell. */
  told: {
    fr: 'soir, soirée, soirées, matin, midi, journée, journées, jours, heure, heures, minute, minutes, semaine, week-end, mois, année, années, dimanche, dimanches, samedi, samedis, lundi, mardi, mercredi, jeudi, vendredi, hier, demain, tantôt, tard, tôt, souvent, parfois, longtemps, ils, elles, ont, suis, es, étais, étaient, seraient, soient, aient, auront, ayons, pouvait, voulait, voulu, vouloir, pouvoir, savez, savoir, arrive, vient, viennent, venir, manger, mange, mangera, lire, dort, dorment, jouer, jouent, joue, vivre, vit, habite, profiter, recevoir, plaisir, heureuse, heureux, contents, content, impossible, époux, épouse, copain, copine, conjoint, neveu, nièce, cousin, cousine, jumeaux, jumelles, clients, visiteurs, passants, voyez, imaginez, finalement, largement, complètement, exactement, directement, énormément, tellement, malheureusement, apéro, vraie, vrai, mignon, chic, urgent, monde, dos, genoux, nez, tête, bras, jambes, pluie, pleut, chaleur, moustiques, guêpes, allergies, bruit, boue, demander, prendrais, prendrait, mérite, mériterait, dieu, accord, regardent, avait, avaient, fallait, verrais, verrait, vois, puisse, puissent',
    en: 'morning, mornings, evening, evenings, afternoon, night, day, days, week, weeks, weekend, weekends, month, months, year, years, monday, tuesday, wednesday, thursday, friday, saturday, sunday, sundays, yesterday, tomorrow, always, ever, often, sometimes, finally, mine, ours, himself, herself, myself, themselves, yourself, whose, going, come, comes, coming, came, goes, went, says, saying, wanted, wanting, trying, hoping, wondering, thought, sure, afraid, keen, welcome, worries, bother, trouble, birthday, christmas, breakfast, lunch, dinner, supper, suppers, cuppa, twins, nephew, niece, cousins, visitors, buyers, clients, colleagues, youngest, eldest, exactly, completely, definitely, ideally, properly, gorgeous, stunning, pretty much, class, braw, brill, ace, smashing, cracking, urgent, kindly, knees, eyes, weather, mud, noise, heart, god, sake, nobody, everyone, everybody, someone, anyone, ought, getting, become, able, won, honest, lonely, amiss, hurt, deserves, gotta, mind, even',
  },
  /** "Je trouve que la haie est trop haute", "I said on the left". */
  said: {
    fr: 'trouve, trouvons, pense, crois, dit, demandé',
    en: 'think, reckon, guess, said, told, asked',
  },
} satisfies WordTable<string>
