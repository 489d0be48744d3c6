/**
 * A garden that is to be laid out anew, and what stays of it. "Start again out there, the oak stays", "tout changer dehors
 * sauf la piscine": whatever people say, the page and the service both read "redo the garden. Keep …".
 *
 * What tells it are two kinds of words in one sentence, in any order: the garden, and that it begins anew.
 */
import { gardenStyleWords } from '../gardenStyles'
import type { Language } from '../language'

/**
 * JavaScript's \b takes é for a non-letter and would see a word end after "r" in "réaménager", so
 * two lookarounds test for a letter of any alphabet instead. The alternatives sit in one
 * non-capturing group, so a list can grow without shifting a capture. Without the g flag, test()
 * keeps no position from one call to the next.
 */
const whole = (words: string) => new RegExp(`(?<!\\p{L})(?:${words})(?!\\p{L})`, 'iu')

/**
 * A thing named after the garden is not the garden: "garden shed" fails on the lookahead and "abri
 * de jardin" on the lookbehind. "The front" counts only in company that makes it a place, so "the
 * front needs work" and "redo the front" match while "redo the front door" does not. "Rip it all
 * out" stands for the garden without naming it.
 */
const GARDEN: Record<Language, RegExp> = {
  en: /(?<!\p{L})(?:gardens?|yard|outside|outdoors|out there|grounds|landscaping|planting)(?!\p{L}| (?:path|shed|fence|wall|furniture|gate|table|chair|bench|bed|hedge|light|hose|door|wall|tap|of the house))|(?:rip|tear|dig|pull) (?:it all|everything|the lot) (?:out|up)|(?<=^|[.;!?,] ?)the (?:front|back)(?=['’]s| (?:is|looks|needs|feels))|(?<=(?:redo|redesign|rethink|landscape|restart|change) )the (?:front|back)(?= *(?:[.,;!?]|$)| (?:but|and|with|completely|entirely))|(?<!\p{L})the (?:whole|entire) (?:front|back)(?! (?:door|of|wall|fence|hedge))/iu,
  fr: /(?<!(?:abri|salon|table|mobilier|meubles?|cabane|outils|chaises?|allée|mur|clôture|portail|porte|chalet) d[eu] )(?<!\p{L})(?:jardin|dehors|(?<!en )extérieurs?|aménagement extérieur)(?!\p{L})|(?<=^|[.;!?,] ?)(?:le|notre) (?:devant|fond)(?= (?:est|ne|fait|n['’]))|tout \p{L}+ (?:devant|derrière) la maison|table rase (?:devant|derrière|au fond)/iu,
}

/**
 * These are tried on one part of a sentence at a time, which gives ^everything$ its sense: the
 * word must be the whole part, as in "everything except the oak", where the split leaves
 * "everything" by itself. A match here is not enough for a request; beginsAnew also wants the
 * garden named in some part.
 */
const ANEW: Record<Language, RegExp> = {
  en: whole(
    "re-?do|redone|^everything$|refresh|needs? re\\p{L}+ing|re-?design(?:ed)?|re-?plan(?:ned)?|rethink|rethought|reimagined?|re-?landscaped?|landscape|remodel(?:led)?|revamp(?:ed)?|overhaul|reinvent|rework|replant(?:ed)?|restart|(?:start|starting|begin)(?: it| all| everything)* (?:again|over|afresh|anew|from scratch)|(?:start|begin|do|lay|plant) .*(?:over|again|afresh|anew)|(?:scrap|rip out|tear out|rip up|bin) (?:all )?the (?:(?:whole |entire )?garden(?: design| layout)?|planting|plants|landscaping)|from (?:scratch|zero)|from the ground up|clean slate|slate clean|blank (?:canvas|slate|sheet)|fresh start|new beginning|(?:new|different) (?:look|start|layout|design|planting|one)|makeover|rethink|facelift|(?:do|doing|lay|redo) (?:it|this|that|the .*)(?: all)?(?: out)? (?:again|over|anew|afresh|completely)|all over again|(?:completely|totally|entirely|brand|all|whole) (?:new|different)|everything (?:must|has to|should|can|needs to|may) (?:change|be (?:new|different|changed))|change (?:everything|it all|it completely|(?:the|my|our) (?:whole|entire))|everything (?:new|different|changed)|replace everything|(?:completely|totally|entirely) change|something (?:completely |totally )?(?:new|different|else)|surprise me|(?:instead of|in place of|to replace|where) (?:all (?:this|that)|this mess|this one|this|what(?:['’]?s| is| we have)(?: there| now)?|(?:just )?(?:the |plain )?(?:(?:back|front) )?(?:lawn|grass))|transform",
  ),
  fr: whole(
    "refai(?:s|re|tes)|refait(?:e|es|s)?|repens\\p{L}+|redessin\\p{L}+|réaménag\\p{L}+|recommen\\p{L}+|remodel\\p{L}+|relook\\p{L}+|réinvent\\p{L}+|rénov\\p{L}+|replant\\p{L}+|repart\\p{L}+|repren\\p{L}+|(?:de|à) zéro|table rase|à plat|au goût du jour|de fond en comble|de a à z|(?:tout|à) (?:changer|refaire|revoir|repenser|reprendre)|chang\\p{L}+(?:-(?:moi|nous))? (?:tout|complètement|entièrement|totalement|ce jardin|de fond)|(?:tout|complètement|entièrement|totalement) (?:neuf|nouveau|différent)|(?:nouveau|autre) (?:visage|look|départ|plan|dessin)|nouvelle (?:vie|allure|tête)|coup de (?:jeune|neuf)|envie d(?:e |['’])(?:changement|nouveauté|renouveau|autre chose)|autre chose|un nouveau|quelque chose (?:de nouveau|d['’]autre|de (?:complètement |tout )?différent)|(?:à la place|au lieu) (?:d(?:e |['’])?(?:celui|ce qu|l['’](?:herbe|actuel|existant|ancien)|la pelouse|tout ça|ça)|du gazon)(?:[- ]ci| il y a| on a)*",
  ),
}

/** It only tells why something else is wished for, or what comes next. */
const TOLD =
  /(?<!\p{L})(?:(?:if i|si je (?:vous|te)) (?:send|give|show|envoi|donn|montr)\p{L}*|(?:we|i)['’]ll (?:start|begin|redo)|(?:we|i|they|he|she)(?:['’](?:re|m|ve)| are| am| have| had| were)? (?:just |already )?(?:redoing|relandscaping|landscaping|redesigning|redone|redid|starting)|on (?:refait|a refait|réaménage|reprend)|nous (?:refaisons|avons refait)|je refais|j['’]ai refait|(?:when|before|after|while|quand|avant (?:de|d['’]|que)|après|pendant)(?!\p{L}).*)(?!\p{L}| (?:everything|all|tout))/iu
/**
 * "Let's redo the garden" may just open the conversation, so withGardenAnew passes over such a
 * sentence, unless something in the text is said to stay.
 */
const ANNOUNCED = /(?<!\p{L})(?:let['’]?s|we['’]ll|going to|on va|allons)(?!\p{L})/iu

/** Who does that to one of these speaks of it, and not of the garden. */
const OTHERS = whole(
  'shed|bench|table|chairs?|pool|terrace|patio|deck|path|drive(?:way)?|gate|fence|pergola|barbecue|house|home|roof|walls?|windows?|doors?|kitchen|bathroom|room|garage|facade|abri|cabane|banc|table|chaises?|piscine|terrasse|allée|portail|clôture|maison|toit|toiture|façade|murs?|fenêtres?|portes?|cuisine|salon|chambre|garage',
)

/**
 * Both languages share this one list, so isStaying needs no language. A word added here has two
 * effects: the part is handed to whatStays to become "Keep …", and isOfIt no longer takes it for a
 * wish about the garden. That is why liking counts as well: "we love the garden" must not help to
 * start it over.
 */
const STAYING = whole(
  "keep(?:ing)?|kept|leav(?:e|ing)|stay(?:s|ing)?|remain(?:s|ing)?|surviv(?:e|es)|except(?: for)?|apart from|aside from|other than|bar|save|sacred|untouchable|excepted|excluded|existing|(?:hang|hold)(?:ing)? on to|minus|left (?:as|alone)|(?:is|are) (?:fine|ok|good)|(?:est|sont) (?:très )?bien|(?:doit|doivent|peut|peuvent|va|vont) pas (?:changer|bouger)|off[- ]limits|hands off|(?:not|don['’]?t|never|without|do not)(?: \\w+)* (?:touch(?:ed|ing)?|move|change|remove|lose|mess with)|(?:attached to|fond of|proud of)|(?:i|we) (?:really )?(?:love|like|adore)|sauf|excepté|hormis|à part|mis à part|en dehors de|à l['’]exception d[eu]s?|gard(?:e[rz]?|ons|ent|ant|é)|conserv\\p{L}+|préserv\\p{L}+|laiss\\p{L}+|rest(?:e|ent|er)|(?:y )?(?:tient|tiens|tenons)|sacrée?s?|intouchables?|touch\\p{L}+|boug\\p{L}+",
)
/** "But not the pool". */
const NOT_THAT =
  /^but (?:the|my|our) [\p{L} ]+? (?:can|could|may|should|has to) (?:all )?go|^(?:but |though |enfin,? |mais )*(?:not|pas) (?:(?:the|my|our|l[ae]s?|mon|ma|mes|nos|notre) |l['’])?(?!all|tout|trop|too)[\p{L}-]+(?: (?:though|please|svp))*[.! ]*$/iu

/** What it is called, up to what is said of it. */
const SAID =
  '(?:left(?= (?:as|alone|where))|except\\p{L}*|exclud\\p{L}*|can|could|has|have|had|is|are|must|should|will|needs?|gets?|stay\\p{L}*|remain\\p{L}*|surviv\\p{L}*|alone|be|as|where|out|in|though|please|not|intact|untouched|standing|kept|there|on|ne|n|est|sont|doi\\p{L}+|peu\\p{L}+|rest\\p{L}+|ni|à|en|tel\\p{L}*|comme|là|où|tranquilles?|svp|stp|with|and|et|y|boug\\p{L}+|sacr\\p{L}+|we|i|touched)(?!\\p{L})'
/**
 * A name is an article or possessive, one word, and then further words until one from SAID: "leave
 * the old oak where it is" gives "the old oak", because "where" ends it. "And" ends it too, so
 * "the oak and the pool" gives two names. "The rest" and "the others" are refused, as they name
 * nothing. The g flag is there for matchAll and replace; with test() it would carry a position
 * over.
 */
const NAMED = new RegExp(
  `(?:(?<!\\p{L})(?:the|my|our|these|those|both|les?|la|mon|ma|mes|notre|nos|ces?|cet|cette|aux?|du|des) |(?<!\\p{L})l['’])(?!(?:exception|rest|reste|others?|autres?|garde\\p{L}*|laisse\\p{L}*)(?!\\p{L}))[\\p{L}-]+(?: (?!${SAID})[\\p{L}'’-]+)*`,
  'giu',
)
/**
 * This is for names without an article and is anchored at the start, so the part has to be trimmed
 * first. The opening lookahead refuses "keep", "leave", "it" and the "don" of "don't", which would
 * otherwise pass for the thing itself.
 */
const BARE = new RegExp(
  `^(?!${SAID}|(?:it|keep|leave|don)(?!\\p{L}))\\p{L}+(?: (?!${SAID})\\p{L}+)?(?:(?:,| and| et) (?!${SAID})\\p{L}+)*(?= (?!and|et)${SAID})`,
  'iu',
) // "hedges and pool stay"

/**
 * The outer group captures, so split() returns the separators as well: parts stand at even
 * indices, separators at odd ones, and join('') restores the text. A second capturing group would
 * break that. Only the space before a joining word is cut away, so "but" or "sauf" opens the next
 * part. "And" separates just before a verb or pronoun from the list, which leaves "the oak and the
 * pool" in one piece.
 */
const JOINT =
  /([.!?;:,]+\s*|\s+(?=(?:but|(?:and|et)(?= (?:give|make|put|add|plant|paint|start|begin|redo|do|i|we|you|can|could|please|let|then|refai\p{L}+|recommen\p{L}+|repar\p{L}+|mets|mettez|ajout\p{L}+|plante[rz]?|je|on|nous|donne[rz]?|fais|faites|peins|peignez)(?!\p{L}))|except|apart|minus|a?round(?= (?:the|our|my) existing)|bar(?= (?:the|my|our))|with|while|without|leaving|keeping|(?:keep|leave|garde[rz]?|laisse[rz]?)(?= (?:just|only|juste|the|my|our|l))|though|mais|sauf|à part|avec|en (?:gard|laiss|conserv)\p{L}+|sans toucher|excepté|hormis|mis à part)(?!\p{L})))/iu

/**
 * The order matters: redone takes the first entry that matches, so a wish that speaks of front and
 * back is read as front. "De fond en comble" is kept out of the back, since there "fond" means
 * thoroughness and no place.
 */
const SIDES: readonly (readonly [words: RegExp, side: Record<Language, string>])[] = [
  [
    /\bfront\b(?! of (?:the )?(?:pool|terrace))|(?<!\p{L})(?:devant|avant|côté rue)(?!\p{L})/iu,
    { en: 'front', fr: 'devant' },
  ],
  [
    /\b(?:back|rear) (?:garden|yard)|\b(?:at|in) the back\b|\bthe back(?= *(?:[.,;!?]|$)| (?:but|and|with|completely|entirely))|\bbehind the house\b|\bback (?:lawn|grass)|(?<!\p{L})(?:derrière|arrière|fond)(?!\p{L}| en comble)/iu,
    { en: 'back', fr: 'derrière' },
  ],
]

/**
 * This knows the wording that redone writes, with single spaces. Raw output of redone can hold two
 * spaces where no side was named, so it has to go through tidy before it is tested here.
 */
const REDOING =
  /(?<!\p{L})(?:redo the (?:front |back )?garden|refais le jardin)(?!\p{L}| (?:path|shed|fence|wall))/iu
/** What grows there makes way. */
export const redoesGarden = (text: string) => REDOING.test(text)

/**
 * Built once on loading. A style word does two jobs: redone carries it over into the new request,
 * and together with the garden it lets withGardenAnew rewrite what stays even if no sentence was
 * redone.
 */
const styleIn = { en: gardenStyleWords('en'), fr: gardenStyleWords('fr') }

/** "A new garden" takes nothing away, unless something is said to stay. */
const NEW =
  /(?<!\p{L})(?:(?:new|fresh|different) (?:(?:front|back) )?(?:garden|yard)|(?:nouveau|autre) jardin|jardin neuf)(?!\p{L}| (?:shed|bench|path|table|furniture))/iu
/**
 * The rewritten request can say front or back but has no word for left or right, so beginsAnew
 * turns such a sentence down rather than widen it to the whole garden. "Left alone" and "left as
 * it is" tell of staying and are let through.
 */
const ONE_SIDE = /(?<!\p{L})(?:left(?! (?:as|alone|where))|right|gauche|droite)(?!\p{L})/iu
/**
 * "House" is among OTHERS, so "redo the garden behind the house" would count as being about the
 * house. isOfIt cuts this phrase out before it looks for other things, and "table rase" as well,
 * because of its "table".
 */
const BESIDE_HOUSE = /(?:behind|in front of|derrière|devant) (?:the|my|our|la|notre|ma) (?:house|maison)/giu

/** Of a sentence, what speaks of the garden itself. */
const isOfIt = (part: string, language: Language) =>
  (GARDEN[language].test(part) || ANEW[language].test(part)) &&
  !OTHERS.test(part.replace(BESIDE_HOUSE, '').replace(/table rase/iu, '')) &&
  !isStaying(part)

/**
 * NOT_THAT is anchored at the start, so this expects one part from a split by JOINT and not a
 * whole sentence. isOfIt stands above and calls it, which works because neither runs before the
 * module has loaded.
 */
const isStaying = (part: string) => STAYING.test(part) || NOT_THAT.test(part)

/**
 * The garden and the new beginning may stand in different parts: "the garden is dull, start again"
 * has the first in one and the second in the other. isKept must come from the whole text, since "a
 * new garden" asks for a redo only if something is to stay.
 */
function beginsAnew(sentence: string, language: Language, isKept: boolean): boolean {
  // Parts about a shed or about what stays drop out first, so that "redo the shed" cannot lend its
  // verb to a garden named elsewhere in the sentence. TOLD and ONE_SIDE below still look at the
  // full sentence, as their words may stand in a part that was dropped.
  const parts = sentence.split(JOINT).filter((part) => isOfIt(part, language))
  return (
    parts.some((part) => GARDEN[language].test(part)) &&
    parts.some((part) => ANEW[language].test(part) || (isKept && NEW.test(part))) &&
    !TOLD.test(sentence) &&
    !ONE_SIDE.test(sentence)
  )
}

/** "The oak stays" is "keep the oak"; "don’t you dare move it" says no more than what was said of it. */
function whatStays(part: string, language: Language): string {
  // French names can come with a preposition merged into the article, which would not read after
  // "Garde": "ne touche pas aux oliviers" has to give "les oliviers".
  const named = Array.from(part.matchAll(NAMED), ([name]) => name.replace(/^(?:aux?|du|des) /iu, 'les '))
  const [bare] = BARE.exec(part.trim()) ?? []
  // Names with an article win. The bare form helps out if there are none, and gets an article of
  // its own: "hedges and pool stay" becomes "the hedges and pool".
  const names = named.length > 0 || !bare ? named : [language === 'fr' ? `les ${bare}` : `the ${bare}`]
  // The full stop in front closes the request before it, so that what stays is a sentence by
  // itself. The comma or space this leaves behind is cleared by tidy.
  const [keep, and] = language === 'fr' ? ['. Garde ', ' et '] : ['. Keep ', ' and ']
  return names.length > 0 ? keep + names.join(and) : ''
}

/**
 * The first part about the garden gives way to the plain request and the others are emptied, while
 * the separators stay. "The garden is dull, start again." becomes "redo the  garden, .", which
 * tidy turns into "redo the garden.".
 */
function redone(sentence: string, language: Language): string {
  const parts = sentence.split(JOINT)
  const about = parts.filter((part) => isOfIt(part, language))
  // Only parts about the garden are asked for a side, so "the oak at the back stays" does not
  // narrow the request to the back garden.
  const side = SIDES.find(([words]) => about.some((part) => words.test(part)))?.[1][language] ?? ''
  const style = about.map((part) => styleIn[language].exec(part)?.[0]).find(Boolean)
  // The side stands after the noun in French and before it in English. With no side an extra space
  // remains, which is left to tidy.
  const garden =
    language === 'fr'
      ? `refais le jardin ${side}${style ? ` en style ${style}` : ''}`
      : `redo the ${side} garden${style ? ` in a ${style} style` : ''}`
  return parts.map((part) => (part === about[0] ? garden : about.includes(part) ? '' : part)).join('')
}

/** "Clear everything out, I want to start again" leaves open what comes then. */
const CLEARED =
  /(?<!\p{L})(?:enl[eè]ve[rz]?|supprime[rz]?|vire[rz]?|retire[rz]?|dégage[rz]?|remove|clear|take|get rid of) (?:\p{L}+ )?(?:tout|everything|it all|the lot)(?!\p{L})/iu
/**
 * The words are open at the end, so "refai" also covers "refaire" and "plant" covers "planting".
 * One of them means that the text says what comes next, and it then skips the short way out for
 * plain clearing.
 */
const LAID_OUT = /(?<!\p{L})(?:refai|redo|new garden|nouveau jardin|plant|style)/iu

/**
 * Plain clearing is dealt with first and returns early. Otherwise the sentences that ask for a new
 * garden are rewritten one by one, then the joined text is split again and the parts about staying
 * become "Keep …". That order counts: the second step runs only once the text is known to be about
 * redoing or restyling the garden, so "keep the oak" by itself is returned as it came.
 */
export function withGardenAnew(text: string, language: Language): string {
  if (CLEARED.test(text) && !LAID_OUT.test(text) && !styleIn[language].test(text)) {
    // "Outside is a mess, clear everything" does not say garden, so the phrase is completed to
    // "clear everything in the garden". A text that has the word already is returned unchanged.
    const isOutside = GARDEN[language].test(text) && !/jardin|garden|yard/i.test(text) // and never the house
    return isOutside
      ? text.replace(CLEARED, language === 'fr' ? '$& dans le jardin' : '$& in the garden')
      : text
  }
  // Both lookarounds consume nothing, so the space stays at the head of the next sentence and
  // join('') gives back the exact text.
  const sentences = text.split(/(?<=[.!?;])(?=\s)/u)
  // This is worked out before the loop and over the whole text, because what stays is often told
  // in a later sentence than the wish for a new garden.
  const isKept = sentences.some((sentence) => sentence.split(JOINT).some(isStaying))
  // The length is read afresh on each round, since splice may put one sentence in the place of
  // two.
  for (let i = 0; i < sentences.length; i++) {
    const [sentence = '', next = ''] = sentences.slice(i)
    const isAlone = beginsAnew(sentence, language, isKept)
    // If a sentence is not enough, it is tried together with the next one, but only if it speaks
    // of the garden itself. Otherwise an unrelated sentence would be swallowed by the request
    // after it.
    if (!isAlone && !(isOfIt(sentence, language) && beginsAnew(`${sentence}${next}`, language, isKept)))
      continue // "I’m bored with the garden. New one please"
    if (ANNOUNCED.test(sentence) && !isKept) continue
    sentences.splice(i, isAlone ? 1 : 2, redone(isAlone ? sentence : `${sentence}${next}`, language))
  }
  const plain = sentences.join('')
  // tidy is needed for the test because "redo the  garden" with two spaces would not be
  // recognised. The second condition lets in a garden with a style, where nothing was rewritten
  // but the parts that stay still have to be.
  const isOfGarden =
    redoesGarden(tidy(plain)) || (GARDEN[language].test(plain) && styleIn[language].test(plain))
  // The text itself goes back, not the joined copy, and without tidying, so words on other matters
  // keep their spacing and punctuation.
  if (!isOfGarden) return text
  // "The garden needs a refresh, the oak stays" arrives here as "redo the  garden, the oak stays".
  // The last part turns into ". Keep the oak", and tidy makes "redo the garden. Keep the oak" of
  // the whole. The final replace ends a request put as a question with a full stop.
  return tidy(
    plain
      .split(JOINT)
      .map((part, i, parts) => {
        // The thing can be named in one part and cherished in the next. This part must hold
        // nothing but names, and the next one is two places on, because the separator lies between
        // them. "On y tient" itself then yields no name and vanishes.
        const isSubject =
          part
            .replace(NAMED, '')
            .replace(/mais|but|et|and/iu, '')
            .trim() === '' && ON_IT.test(parts[i + 2] ?? '') // "les oliviers, on y tient"
        return isStaying(part) || (isSubject && part.trim() !== '') ? whatStays(part, language) : part
      })
      .join(''),
  ).replace(ASKED, '$1.')
}

/**
 * Anchored at both ends, so the whole part has to be the remark: "we love it" passes, "we love it
 * when it rains" does not.
 */
const ON_IT =
  /^(?:on|je|j['’]|nous|we|i) (?:[\p{L}'’]+ )*?(?:(?:n['’])?y (?:tient|tiens|tenons|touche)|l[ea]s? garde|keep|love|need|like)(?: (?:pas|it|them|those|that))*\s*$/iu
/** "What can you do without touching the oak?" */
const ASKED = /((?:keep|garde|redo the|refais le)(?!\p{L})[^.?!]*)\?/giu

/**
 * The order of the steps matters. From "garden, . Keep" the space before the full stop goes first,
 * giving "garden,. Keep", and only then can the last step see that the comma touches the stop and
 * drop it. Run the other way round, the comma would remain.
 */
const tidy = (text: string) =>
  text
    .replace(
      /,? *(?:qu['’]est-ce que (?:tu|vous) \p{L}+(?: (?:faire|proposer))?|what (?:can|could|would) you (?:do|suggest)(?: for (?:me|us))?)(?= *[.?,])/giu,
      '',
    )
    .replace(/ {2,}/g, ' ')
    .replace(/ (?=[.,;!?])|^[., ]+/g, '')
    .replace(/[,;.:]+(?=[.!?])/g, '')
