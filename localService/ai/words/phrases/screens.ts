/** "The neighbours on the left see us in the pool, put something tall there": which screen that asks for, in plain words. */
import type { Language } from '../../../../shared/language'

interface Words {
  seen: RegExp // somebody looks in, or there is something that nobody wants to see
  open: RegExp // leaves open what is to help
  tall: RegExp // says enough by itself
  named: RegExp // what is to help
  /**
   * Searched from the top, and the first hit wins: a street or passers mean the front only if no
   * left, right or back was told. The row for both sides has to stay first, since withScreenMeant
   * knows it by its place, sides[0].
   */
  sides: readonly (readonly [said: RegExp, plain: string])[]
  beside: readonly (readonly [said: RegExp, plain: string])[]
  plain: Readonly<Record<'hedge' | 'measured' | 'privacy' | 'tall', string>>
}

/**
 * None of these patterns has the g flag, and none may get it: they live as long as the module, and
 * test() on a global pattern starts where its last match ended. French has (?!\p{L}) where English
 * has \b, which counts only ASCII letters as part of a word.
 */
const WORDS: Readonly<Record<Language, Words>> = {
  fr: {
    plain: {
      ...{ hedge: 'une haute haie', measured: 'une haie de {height} de haut' },
      ...{ privacy: 'de l’intimité', tall: 'une haute intimité' },
    },
    seen: /(?:voisin|vis[- ]à[- ]vis|passants|gens|on (?:nous|me)(?!\p{L})|regards|route|rue|voie ferrée|train).*(?:voi[ts](?!ur)|voient|vue?|regard|observ|cach|masqu|tranquil|vis[- ]à[- ]vis)|observés|(?:nous|me) cacher|cache[rz]?[- ](?:nous|moi)/iu,
    open: /quelque chose|de quoi|(?<!\p{L})un truc|une solution|une idée|pour être tranquil|en sorte|(?:nous|me) cacher|cache[rz]?[- ](?:nous|moi)/iu,
    tall: /(?:quelque chose|un truc)(?: \p{L}+){0,3} (?:haut|grand)(?!\p{L})/iu,
    named:
      /(?<!\p{L})(?:haies?|clôtures?|murs?|murets?|panneaux?|brise-vue|claustras?|bambous?|cyprès|lauriers?|rideaux?|stores?|volets?)(?!\p{L})/iu,
    sides: [
      [/(?:deux|chaque) côtés?(?!\p{L})/iu, 'des deux côtés'],
      [/(?<!\p{L})gauche(?!\p{L})/iu, 'à gauche'],
      [/(?<!\p{L})(?:à|de|la|côté) droite?(?!\p{L})/iu, 'à droite'],
      [/derrière|(?:du|au) fond|à l[’']arrière/iu, 'derrière'],
      [/(?<!\p{L})(?:rue|route|trottoir|passants|devant)(?!\p{L})/iu, 'devant'],
    ],
    beside: [
      [/piscine|nage|baign/iu, 'de la piscine'],
      [/terrasse/iu, 'de la terrasse'],
    ],
  },
  en: {
    plain: {
      ...{ hedge: 'a tall hedge', measured: 'a {height} high hedge' },
      ...{ privacy: 'some privacy', tall: 'some tall privacy' },
    },
    seen: /\b(?:neighbou?rs?|next door|passers|people|they|every(?:one|body)|footpath|railway|road|trains?)\b.*\b(?:look|see|stare|staring|watch|view|hid|block|screen|stop)|overlook|\bprivate\b|privacy|\b(?:hide|screen|shield) us\b/i,
    open: /\b(?:something|anything|somehow|a way)\b|\b(?:hide|screen|shield) us\b|\bmore private\b/i,
    tall: /\b(?:something|anything)(?: \w+){0,3} (?:tall|high)\b/i,
    named:
      /\b(?:hedges?|fences?|walls?|panels?|trellis|bamboos?|cypress\w*|laurels?|curtains?|blinds?|shutters?|frosted)\b/i,
    sides: [
      [/\b(?:both|either|each) sides?\b/i, 'on both sides'],
      [/\bleft\b/i, 'on the left'],
      [/\b(?:the|my|our) right\b/i, 'on the right'],
      [/\bbehind\b|\b(?:at|from) the (?:back|bottom|rear)\b/i, 'at the back'],
      [/\b(?:street|road|pavement|passers|front)\b/i, 'in front'],
    ],
    beside: [
      [/\b(?:pool|swim\w*)\b/i, 'of the pool'],
      [/\b(?:terrace|patio|deck)\b/i, 'of the terrace'],
    ],
  },
}

const HEIGHT = /\b\d[\d.,]* ?(?:m(?:[eè]tres?|eters?)?|ft|feet|foot)\b/iu
const ROUND = /(?:something|anything|quelque chose|un truc)(?: [\p{L}’']+){0,3} (?:a?round|autour)(?!\p{L})/iu // that is a fence
/**
 * The mark stays with its sentence, and a space must follow it, so "2.5 m" is not cut in two.
 */
const SENTENCE = /(?<=[.!?;])\s+/

/** Beside the pool or the terrace it grows there, and else along the plot. Other sentences are left as they are. */
export function withScreenMeant(text: string, language: Language): string {
  const { seen, open, tall, named, sides, beside, plain } = WORDS[language]
  const sentences = text.split(SENTENCE)
  // Only these sentences are read from here on, and they are replaced whole; a hedge named in
  // another sentence does not stop the rewrite.
  const told = sentences.filter((one) => seen.test(one) || open.test(one) || tall.test(one))
  const said = told.join(' ')
  const isTall = tall.test(said)
  // Being seen is not enough without an open wish such as "something", unless that wish says tall
  // by itself.
  if (!(isTall || (seen.test(said) && open.test(said))) || named.test(said) || ROUND.test(said)) return text
  const [side, thing] = [sides, beside].map((words) => words.find(([one]) => one.test(said))?.[1])
  const isOneSide = side !== undefined && side !== sides[0]![1]
  const height = HEIGHT.exec(said)?.[0]
  const hedge = height ? plain.measured.replace('{height}', height) : plain.hedge
  // A hedge needs a place: one side of the pool or terrace, or simply both sides. "The neighbours
  // on the left see us in the pool, put something tall there" gives "a tall hedge on the left of
  // the pool"; without "in the pool" it gives "some tall privacy on the left".
  const screen =
    side && (thing ?? !isOneSide)
      ? `${hedge} ${side}${isOneSide ? ` ${thing}` : ''}`
      : `${isTall ? plain.tall : plain.privacy} ${side ?? ''}`
  const others = sentences.filter((one) => !told.includes(one))
  // Joining side and place gives "at the back of the pool", which becomes "behind the pool";
  // trim() takes off the space left when no side was told.
  return [
    ...others,
    screen.replace('at the back of', 'behind').replace('derrière de', 'derrière').trim(),
  ].join(' ')
}
