/**
 * A thing that is ugly, old or sad and is to look better, when nobody says how: "the shed is an eyesore, do something
 * about it", "un petit coup de jeune pour la terrasse". Each kind of thing has a look of its own for that.
 *
 * What tells it are words of two kinds, in any order: a thing with its article, and that it is ugly or to be nicer.
 * Whoever says what is to be done with it, or names a colour, has his own idea.
 */
import type { Language } from '../language'
import { redoesGarden } from './gardenAnew'
import { GOING, REMOVING } from './goingWords'

const whole = (words: string) => new RegExp(`(?<!\\p{L})(?:${words})(?!\\p{L})`, 'iu')

/** `$` stands for the thing, as it was called. */
const LOOKS: Record<Language, readonly (readonly [thing: string, look: string])[]> = {
  en: [
    ['(?:front|entrance|garage) door', 'paint $ dark blue'],
    ['terrace|patio|deck(?:ing)?', 'lay $ in light stone'],
    ['shed|cabin|hut|summer ?house|garden store', 'paint $ sage green'],
    ['fence|railings?', 'paint $ white'],
    ['(?:garden )?(?:bench|table|furniture)|pergola|carport|loungers', 'paint $ white'],
    ['pool(?: area)?', 'stone around the pool, and flowers around the pool'],
    ['vegetable (?:bed|patch|garden)|veg(?:gie)? (?:bed|patch|garden)', 'plant flowers around $'],
    ['(?:end|bottom|back) of the garden', 'plant flowers at $'],
    ['front garden|front(?= (?:is|looks))(?! of)', 'flower beds on both sides of the front door'],
    ['house|facade|entrance|front(?: of the house)?', 'make the front of the house more welcoming'],
  ],
  fr: [
    ["porte (?:d['’]entrée|de garage|du garage)", 'peins $ en bleu foncé'],
    ['terrasse', 'mets $ en pierre claire'],
    ['abri(?: de jardin)?|cabane|cabanon|remise', 'peins $ en vert sauge'],
    ['clôture|palissade|barrière', 'peins $ en blanc'],
    ['banc|table(?: de jardin)?|mobilier(?: de jardin)?|pergola|carport|transats', 'peins $ en blanc'],
    ['piscine', 'de la pierre autour de la piscine, et des fleurs autour de la piscine'],
    ['potager', 'plante des fleurs autour du potager'],
    ['fond du jardin', 'plante des fleurs au fond du jardin'],
    ['façade|maison|entrée(?: de la maison)?', 'une façade plus accueillante côté rue'],
  ],
}

/** "The corner by the bench is sad": what stands there is none of it. */
const NOT_BESIDE =
  '(?<!(?<!\\p{L})(?:to|by|near|a?round|behind|beside|next to|between|from|(?<!(?:sick|tired|bored|up|ashamed|embarrassed) )of|on|at|in|près|autour|derrière|depuis|entre|sur|côté|coin|devant|bord)(?: (?:de|du|à))? )'
const ARTICLE = {
  en: '(?:the|my|our|that|this|those|these)',
  fr: "(?:la |le |les |ma |mon |notre |nos |ce |cet |cette |ces |l['’])",
} as const
const THINGS = {
  en: LOOKS.en.map(
    ([thing, look]) =>
      [
        new RegExp(
          `(?<!\\p{L})${NOT_BESIDE}(${ARTICLE.en}) (?:(?!of\\b)[\\p{L}-]+ ){0,2}?(${thing})(?!\\p{L})`,
          'iu',
        ),
        look,
      ] as const,
  ),
  fr: LOOKS.fr.map(
    ([thing, look]) =>
      [
        new RegExp(
          `(?<!\\p{L})${NOT_BESIDE}(${ARTICLE.fr})(?:(?:vieille|vieux|petite?|grande?|vilaine?|affreuse|pauvre) )?(${thing})(?!\\p{L})`,
          'iu',
        ),
        look,
      ] as const,
  ),
} as const

const UGLY: Record<Language, RegExp> = {
  en: whole(
    "ugly|hideous|horrible|awful|horrid|eyesore|horror|soulless|dreadful|grubby|filthy|mouldy|meh|sorry state|uninviting|clash\\p{L}*|mess|let['’]?s .* down|ashamed|embarrass\\p{L}*|peeling|rusty|chipped|flaking|unsightly|drab|dull|gloomy|dreary|dismal|grim|bleak|boring|bland|plain|sad|depressing|tired|dated|old-fashioned|shabby|tatty|scruffy|worn|faded|weathered|grotty|naff|cheap|miserable|past (?:its|their) best|(?:seen|had) better days|bare|lifeless|dead|unattractive|sore thumb|not (?:very |so )?(?:nice|pretty|attractive)|lacks (?:charm|character|colour|color)|(?:looks|is) like a (?:car park|prison|barracks|bunker|motorway|building site)|hate|can['’]?t stand|from a (?:skip|tip|scrapyard|junkyard|charity shop)|falling (?:apart|to bits)|(?:sick|fed up|tired|bored) (?:of|with)(?! (?!looking|seeing)\\p{L}+ing)|old",
  ),
  fr: whole(
    'moches?|pourri(?:e?s?|t|ssent|ssant)|horreur|fai(?:t|sait) (?:une )?t[aâ]che|pitié|honte|laid\\p{L}*|affreu\\p{L}+|hideu\\p{L}+|horribles?|vilain\\p{L}*|tristes?|tristoun\\p{L}+|déprim\\p{L}+|lugubres?|sinistres?|ternes?|fades?|glauques?|mornes?|vieillots?|vieillottes?|vétustes?|démodée?s?|délavée?s?|décolorée?s?|écaillée?s?|ringarde?s?|défraîchi\\p{L}*|fatiguée?s?|usée?s?|abîmée?s?|fait son temps|verrue|tristesse|ressemble (?:plus )?à rien|jure(?:nt)?|détonne\\p{L}*|coup de vieux|vieux jeu|d.un autre âge|dépassée?s?|années \\d+|manque de (?:charme|caractère|couleur|vie|gaieté|cachet|style|allure)|mauvais état|pas (?:très |bien |vraiment )?(?:engageant\\p{L}*|accueillant\\p{L}*|attrayant\\p{L}*|joli|beau|belle|jolie|terrible|gai|gaie)s?|marre(?! de \\p{L}+er(?!\\p{L}))|ras[- ]le[- ]bol(?! de \\p{L}+er(?!\\p{L}))|déteste|aime (?:pas|plus)|supporte plus|vieux|vieille',
  ),
}

const BETTER: Record<Language, RegExp> = {
  en: whole(
    'make (?:it|them|that)(?: look| a (?:bit|little))* (?:blend in|fit in(?: better)?|nicer|prettier|fresher|smarter|cheerier|brighter|better|pretty|nice|more \\w+|less \\w+)|(?:freshen|spruce|smarten|brighten|jazz|cheer|liven|tart|pretty|perk|do)(?: (?:it|them|that|things|(?:the|my|our) \\p{L}+))? up|do (?:something|anything)(?: (?:about|with|to) (?:it|them|that))?|(?:look|be|it|them|that|\\p{L}+) (?:a (?:bit|little|touch) )?(?:nicer|prettier|fresher|smarter|cheerier)|look (?:much |a (?:bit|little) )?(?:better|new|nice|good|fresh|pretty|smart)(?: again)?|more (?:modern|cheerful|attractive|inviting|welcoming|stylish|colourful)|less (?:sad|ugly|dull|boring|gloomy|grim)|new lease of life|(?:nice|pretty|beautiful) again|facelift|makeover|(?:(?:want|like|need|have) )?(?:an? )?(?:new|fresh) look|refresh|(?:lick|coat) of paint|(?:some|a (?:bit|touch|splash) of) colou?r|improve|beautify|moderni[sz]e|(?:tidy|clean) (?:it|them|that) up|sort (?:it|them)(?: out)?|fix (?:it|them)|help|some (?:love|tlc)|renovate|blend in(?: better)?|what (?:can|could|would) (?:you|we|i) (?:do|suggest)(?: (?:with|about|for|to) (?:it|them|that))?|any ideas|repaint (?:it|them)',
  ),
  fr: whole(
    '(?:embelli|rafra[iî]chi|relook|rajeuni|égay|modernis|rénov|arrang|amélior)\\p{L}*(?:[- ](?:l[ea]s?|ça))?|coup de (?:jeune|neuf|frais|pinceau|peinture)|(?:nouveau|autre) (?:look|style|visage)|(?:(?:fais|faites|rends|rendez)-l[ea]s? )?(?:plus|moins) (?:joli|beau|belle|gai|sympa|moderne|frais|fraîche|accueillant|chic|chaleureu|triste|moche|terne)\\p{L}*|(?:fais|faites|faire|fasse|fassiez) quelque chose|(?:(?:mets|mettez|mettre|ajoute[rz]?|apporte[rz]?) de la|(?:re)?donne[rz]?-l(?:ui|eur) (?:des|de la|un peu de)|un peu de|une touche de) couleurs?|(?:la |le |les )?repein(?:dre|s|t|dez)(?:[- ]l[ea]s?)?|une idée|des idées|rend\\p{L}*[- ]l[ea]s? (?:plus )?(?:présentable|joli|beau|belle|agréable)\\p{L}*',
  ),
}

/** With no word against the thing, these ask about something else: "the neighbours see us in the pool, what can I do?" */
const HELPLESS =
  /(?<!\p{L})(?:what (?:can|could|would)|any ideas|help|do (?:something|anything)|une idée|des idées|quelque chose(?! de))(?!\p{L})/iu

/** Who says so has his own idea. */
const WISH: Record<Language, RegExp> = {
  en: whole(
    'shift|turn|rotate|spin|nudge|slide|hide|screen|also|as well|more \\p{L}+ for|should be|roof|keep|leave|stays?|up to|as far as|all the way|try|colou?rs? of|(?:in front of|around|round|next to|beside|behind|by|near) (?:it|them|that)|make (?:it|them|that)|(?:want|(?<!(?:looks?|out|is) )like|prefer|need|rather|have) (?:an?|some|one|two)|put|add|plants?|build|install|move|moved|remove|replace|replaced|take|get rid|swap|(?:bigg|small|larg|high|low|tall|short|wid|clos|near)er|further|instead|new one|rather|(?:in|be|paint(?:ed)?(?: (?:it|them))?|make (?:it|them)) (?:\\p{L}+ )?(?:white|gr[ea]y|black|blue|green|red|yellow|beige|brown|cream|stone|wood|brick|slate|tiles?)|tiled|paved|do (?:it|them)(?! up)|(?:white|gr[ea]y|black|blue|green|sage|red|yellow|cream|wooden) (?:shutters|doors?|windows?|walls|render|trim|roof)|with (?:an?|some|more|two|three)|there|too (?:small|big|large|high|low|tall|short|narrow|wide|far|close|near|dark|hot|sunny|exposed)|because',
  ),
  fr: whole(
    'éloign\\p{L}+|rapproch\\p{L}+|recul\\p{L}+|boug\\p{L}+|décal\\p{L}+|tourn\\p{L}+|pivot\\p{L}+|dissimul\\p{L}+|camoufl\\p{L}+|cach\\p{L}+|masqu\\p{L}+|aussi|également|toit|gard(?:e[rz]?|ons)|laisse[rz]?|restent?|jusqu\\p{L}*|essa(?:ie|yez|yons|yer)|couleurs? d[eu]|(?:devant|autour|à côté|derrière)(?= *(?:[.,;!?]|$)| (?:svp|stp))|(?:fais|faites|rends|rendez)-l[ea]s?|(?:voudr|aimer|préf[éè]r|veu[tx]|voul|faud)\\p{L}* (?:avoir |plutôt |bien )?(?:une?|des|du)|mets|mett\\p{L}+|ajout\\p{L}+|plant\\p{L}+|constru\\p{L}+|install\\p{L}+|déplac\\p{L}+|enl[èe]v\\p{L}+|supprim\\p{L}+|rempla\\p{L}+|retir\\p{L}+|vir(?:e|ez|er)|plus (?:grand|petit|haut|bas|large|loin|près)\\p{L}*|trop (?:grand|petit|haut|bas|large|loin|près|étroit|court|long|exposé|chaud)\\p{L}*|(?:volets|porte|fenêtres|toit|un|du) (?:blanc|gris|noir|bleu|vert|rouge|jaune|beige|crème|ocre)\\p{L}*|(?:du|de la) (?:bois|pierre|carrelage|gravier|ardoise|brique|béton)|pei\\p{L}+(?:-l[ea]s?)? en|à la place|plutôt|dégag\\p{L}+|abat\\p{L}*|rapproch\\p{L}+|en (?:blanc|gris|noir|bleu|vert|rouge|jaune|beige|marron|anthracite)\\p{L}*|en (?:bois|pierre|brique|ardoise|tuile)\\p{L}*(?= *(?:[.,;!?]|$)| (?:clair|foncé|svp|stp|et|puis|serait|ferait|irait))|avec (?:une?|des|plus|deux|trois)|parce que|car',
  ),
}

const COLOUR = {
  en: /^\s*(?:(?:please|something|maybe|just|in|make it|(?:could|can|would) you|(?:re)?paint it|give it|an?|(?:fresh |new )?(?:coat|lick) of(?: paint in)?|a (?:bit|little)) )*((?:(?:light|dark|pale|bright|sage|navy|sky) )?(?:white|gr[ea]y|black|blue|green|red|yellow|beige|brown|cream|pink|ochre|orange|purple|anthracite)|lighter|darker|brighter)(?: (?:colou?r|shade|please|pls|would be (?:nicer|better)|instead|i think))*[.!? ]*$/iu,
  fr: /^\s*(?:(?:plutôt|peut-être|juste|en|quelque chose de|un peu|un|petit|joli|beau) )*((?:blanc|gris|noir|bleu|vert|rouge|jaune|beige|marron|crème|anthracite|rose|ocre|sable)(?:he|e)?(?: (?:clair|foncé|sauge|pâle|poudré)e?)?|plus (?:clair|foncé|vif|sombre)e?)(?: (?:svp|stp|ce serait mieux|plutôt))*[.!? ]*$/iu,
} as const
const ELSEWHERE =
  /(?:nicer|better|prettier|mieux|plus joli\p{L}*) (?:under|by|near|next|in|as|round|oval|square|on the|behind|if|with|sous|près|à côté|au bord|dans|derrière|avec|si)(?!\p{L})/iu
/** That alone is no complaint. */
const OLD = /(?<!\p{L})(?:old|(?<!coup de )vieux(?! jeu)|vieille)s?(?!\p{L})/giu
const REMOVED = { en: removedIn('en'), fr: removedIn('fr') } as const
function removedIn(language: Language) {
  return whole(`${REMOVING[language]}, ${GOING[language]}`.replaceAll(', ', '|').replaceAll('’', "['’]"))
}
/** Those that a house asks for have a question of their own. */
const STYLED = /modern|contempor|rustic|farmhouse|cottage|classi[cq]/iu

interface Thing {
  name: string
  look: string
}

/** The first that a text names, and what is named with it: "the terrace and the bench". */
function thingIn(text: string, language: Language): Thing | null {
  const found = THINGS[language]
    .flatMap(([words, look]) => {
      const match = words.exec(text)
      const name = match ? `${match[1]}${language === 'en' ? ' ' : ''}${match[2]}` : ''
      return match ? [{ at: match.index, end: match.index + match[0].length, name, look }] : []
    })
    .toSorted((a, b) => a.at - b.at)
  const [first, second] = found
  if (!first) return null
  const isWithIt = second && /^(?: and| et|,) $/u.test(text.slice(first.end, second.at))
  const look = (isWithIt ? [first, second] : [first]).map((one) => one.look.replaceAll('$', one.name))
  return { name: first.name, look: look.join(', ') }
}

/** "The bit between the pool and the hedge", "à gauche de la maison": no thing. */
const AREA =
  /(?<!\p{L})(?<!(?:on|along|at|sur|de) )(?:(?:the|this|that|our) (?:(?!pool)\p{L}+ )?(?:bit|part|corner|strip|space|spot|area|side)|(?:le|ce|notre) (?:petit )?(?:coin|côté|bout|espace)|à (?:gauche|droite) de (?:la|notre) maison)(?!\p{L})/iu
/** Where it is bare or sad, something is planted. */
const GROUNDS = /terrace|patio|deck|pool|garden|bed|terrasse|piscine|jardin|potager/iu
const BARE =
  /(?<!\p{L})(?:bare|lifeless|dead|empty|sad|dull|drab|gloomy|bleak|boring|plain|dreary|lacks|lacking|missing|pretty|jazz|cheer|liven|vides?|nue?s?|tristes?|tristoun\p{L}+|mornes?|mort\p{L}*|manque|sans vie|déprim\p{L}*|égay\p{L}*|embelli\p{L}*)(?!\p{L})/iu

const ASKING = /^(?:how|when|which|who|where|what is|comment|quand|quel(?:le)?s?|où|combien|qui)(?!\p{L})/iu

/** "I want a prettier bench": the one that stands there. */
const PRETTIER =
  /\b(?:an? )(?:prettier|nicer|smarter|better[- ]looking|fresher) (?=(?:bench|shed|fence|table|terrace|patio|pergola)\b)|(?<!\p{L})une? (?=(?:banc|abri|cabane|clôture|table|terrasse|pergola) plus (?:joli|beau|belle))/giu

/** "Would the pool look nicer as a circle? Try it". */
const TRIED = {
  en: /\b(?:would|might|could) ((?:the|my|our) \w+(?: \w+)?) (?:look|be) (?:\w+ )?(?:nicer|better|prettier|good|nice|cool)(?: if it (?:was|were))? (?:as (?:an? )?)?([^?.;,!]+)\? *(?:(?:ok|yes|just|please|let[’']s),? )*(?:try|do|go for) (?:it|that)\b/i,
  fr: /(?<!\p{L})((?:la|le|ma|mon|notre) \p{L}+) (?:serait|rendrait)(?:[- ]\p{L}+)?? (?:mieux|plus jolie?|pas mal) ([^?.;,!]+?) *\? *(?:(?:ok|oui|allez),? )*(?:essa(?:ie|yez)|fais-le|faites-le)(?!\p{L})/iu,
} as const

const COAT = /((?:coat|lick|splash) of paint|coup de (?:peinture|pinceau|jeune|neuf|frais)) (?:on|sur) /giu
/** A wish of its own, after which the first needs no other words. */
const NEXT_WISH =
  /^\s*(?:and |et )?(?:also|then|aussi|puis|ensuite|add|put|plant|build|ajoute|mets|plante|construi)/iu

/** Of another wish: "the hedge 2 m high. And the entrance is ugly". */
const MEASURE = /\d ?(?:c?m|met(?:re|er)s?|mètres?|ft|feet)(?!\p{L})/iu

export function withFreshLook(typed: string, language: Language): string {
  const text = typed
    .replace(TRIED[language], language === 'fr' ? 'rends $1 $2' : 'make $1 $2')
    .replace(PRETTIER, language === 'fr' ? 'un nouveau look pour la ' : 'a new look for the ')
    .replace(COAT, language === 'fr' ? '$1 pour ' : '$1 for ')
  if (redoesGarden(text) || ASKING.test(text) || AREA.test(text)) return text
  const [ugly, better] = [UGLY[language], BETTER[language]]
  const saysWhat = (said: string) =>
    ELSEWHERE.test(said) || REMOVED[language].test(said) || WISH[language].test(said.replace(better, ''))
  const isWhole = thingIn(text, language) !== null && !saysWhat(text) && !MEASURE.test(text)
  const sentences = isWhole ? [text] : text.split(/(?<=[.!?;])(?=\s)/u) // "La cabane ? Une horreur. Vous avez une idée ?"
  for (let i = 0; i < sentences.length; i++) {
    const [sentence = '', next = ''] = sentences.slice(i)
    const thing = thingIn(sentence, language)
    const isBareGround = thing && GROUNDS.test(thing.name) && BARE.test(sentence)
    if (isBareGround && better.test(sentence) && !HELPLESS.test(sentence))
      sentences[i] = sentence.replace(/ ?\?\s*$/u, '.') // "un peu de couleur ?" is a wish
    if (!thing || isBareGround || (/façade|front of/u.test(thing.look) && STYLED.test(text))) continue
    const isUgly = ugly.test(sentence)
    const last = sentence.split(/[.,;:!?]+\s+|\s+[-–]\s+/u).at(-1)!
    const isColoured = isUgly && [last, next].some((said) => COLOUR[language].test(said)) // its own idea
    const isAlone = sentences.length === 1 || NEXT_WISH.test(next)
    const isComplaint = isAlone && ugly.test(sentence.replace(OLD, ''))
    const isOpen = isComplaint || (better.test(sentence) && (isUgly || !HELPLESS.test(sentence)))
    const isNext = isUgly && better.test(next) && !saysWhat(next) && !thingIn(next, language)
    if (!isColoured && !saysWhat(sentence) && (isOpen || isNext))
      sentences.splice(i, isOpen ? 1 : 2, ` ${thing.look}.`)
  }
  return sentences.join('').trim()
}
