/**
 * A thing that is ugly, old or sad and is to look better, when nobody says how: "the shed is an eyesore, do something
 * about it", "un petit coup de jeune pour la terrasse". Each kind of thing has a look of its own for that.
 */
import type { Language } from '../language'
import { anywhere } from './rows'

/** The first whose words name the thing. `$` stands for it, as it was called. */
const LOOKS: Record<Language, readonly (readonly [thing: string, look: string])[]> = {
  en: [
    ['(?:in|at the) front|front garden', 'flower beds on both sides of the front door'],
    ['house|facade', 'make the front of the house more welcoming'],
    ['(?:front|entrance|garage) door', 'paint $ dark blue'],
    ['terrace|patio|deck(?:ing)?', 'lay $ in light stone'],
    ['shed|cabin|hut|summer ?house|garden store', 'paint $ sage green'],
    ['fence|railings?|panels?', 'paint $ white'],
    ['bench|table|chairs?|furniture|loungers?|pergola|carport|arbou?r|gate', 'paint $ white'],
    ['pool', 'stone around $, and flowers around $'],
    ['(?:end|bottom|back) of the garden', 'plant flowers at $'],
    ['vegetable (?:bed|patch|garden)|veg(?:gie)? (?:bed|patch|garden)', 'plant flowers around $'],
  ],
  fr: [
    ['façade|maison', 'une façade plus accueillante côté rue'],
    ["porte (?:d['’]entrée|de garage|du garage)", 'peins $ en bleu foncé'],
    ['terrasse', 'mets $ en pierre claire'],
    ['abri|cabane|cabanon|remise|chalet de jardin', 'peins $ en vert sauge'],
    ['clôture|palissade|barrière', 'peins $ en blanc'],
    ['banc|table|chaises?|mobilier|meubles|transats?|pergola|carport|portail|portillon', 'peins $ en blanc'],
    ['piscine', 'de la pierre autour de $, et des fleurs autour de $'],
    ['fond du jardin', 'plante des fleurs au fond du jardin'],
    ['potager', 'plante des fleurs autour du potager'],
  ],
}

const UGLY = {
  en: '(?:ugly|dead|lifeless|hideous|horrible|awful|horrid|an eyesore|unsightly|drab|dull|gloomy|dreary|dismal|grim|bleak|boring|bland|plain|sad|depressing|tired(?:[- ]looking)?|dated|old-fashioned|shabby|tatty|scruffy|worn(?: out)?|faded|weathered|grotty|naff|miserable|past (?:its|their) best|(?:seen|had) better days|bare|unattractive|not (?:very |so )?(?:nice|pretty|attractive))',
  fr: '(?:moches?|pitié|honte|peine à voir|laid\\p{L}*|affreu\\p{L}+|hideu\\p{L}+|horribles?|vilain\\p{L}*|tristes?|tristoun\\p{L}+|déprimant\\p{L}*|lugubres?|sinistres?|ternes?|fades?|glauques?|mornes?|vieillots?|vieillottes?|vétustes?|démodée?s?|ringarde?s?|défraîchi\\p{L}*|fatiguée?s?|usée?s?|abîmée?s?|fait son temps|pas (?:très |bien )?(?:joli|beau|belle|jolie|terrible|gai|gaie)s?|vu de meilleurs jours)',
} as const

/** That alone is no complaint. */
const OLD = {
  en: '(?:old|gr[ea]y|brown)',
  fr: '(?:vieux|vieille|grise?|brune?|marron)s?',
} as const

/** "Do something about it", and no word of what. */
const BETTER = {
  en: "(?:(?:please|can|could|would|will|you|we|i|maybe|just|let['’]?s|it|and|so) )*(?:do (?:something|anything)(?: (?:about|with|to) (?:it|them|that))?|(?:freshen|spruce|smarten|brighten|jazz|cheer|liven|tart|pretty|tidy|do|touch|perk)(?: (?:it|them|that|things))? up(?: a (?:bit|little))?|make (?:it|them|that)(?: look)? (?:a (?:bit|little) )?(?:nicer|prettier|better|fresher|smarter|cheerier|brighter|more (?:modern|cheerful|attractive|inviting)|less \\w+|pretty|nice)|give (?:it|them) an? (?:\\w+ )?(?:facelift|makeover|new look|fresh look|refresh|lick of paint|coat of paint|new lease of life)|(?:improve|fix|help|refresh|update|modernise|renovate|beautify) (?:it|them|that)|sort (?:it|that|them) out|(?:needs?|deserves?|could do with|could use) (?:an? )?(?:\\w+ )?(?:facelift|makeover|new look|fresh look|refresh|lick of paint|coat of paint|sprucing up|updating)|something (?:a (?:bit|little) )?(?:nicer|prettier|better|fresher|smarter|more modern|more cheerful)|any ideas|what (?:can|could|would) (?:you|we|i) (?:do|suggest)(?: (?:with|about|for|to) (?:it|them|that))?|(?:can|could) (?:it|they) look (?:new|nicer|better|fresh|good)(?: again)?|(?:give (?:it|them) )?(?:an? (?:bit|little|splash|touch) of |some )colou?r|(?:repaint|repair) (?:it|them)|(?:an? (?:\\w+ )?(?:bit|splash|touch|lick) of|some|more) (?:colou?r|paint))(?: please| for me| somehow)?",
  fr: "(?:(?:tu|vous|on|il|je|peux|pouvez|peut|pourrais|pourriez|pourrait|faut|faudrait|voudrais|veux|aimerais|peux-tu|pouvez-vous|pourriez-vous|et|alors|donc) )*(?:(?:l['’]|la |le |les )?(?:repein(?=dre|s|t|gn)|arrang|embelli|rafra[iî]chi|relook|rajeuni|égay|amélior|rénov|modernis)\\p{L}*(?:[- ](?:l[ea]s?|ça|moi ça))?|(?:y )?(?:fais|faites|faire) quelque chose|(?:un )?(?:petit )?coup de (?:jeune|neuf|frais|pinceau|peinture)|(?:donn|offr)\\p{L}+[- ](?:lui|leur) (?:un )?(?:petit )?(?:nouveau|autre|coup de) (?:look|style|visage|air|jeune|neuf|frais)|(?:quelque chose|un truc) de (?:un peu )?(?:plus|moins) (?!grand|petit|haut|bas)\\p{L}+|rend\\p{L}*[- ]l[ea]s? (?:un peu )?plus (?!grand|petit|haut|bas)\\p{L}+|une idée|des idées|(?:mett\\p{L}+ |mets )?(?:de la|un peu|une touche) de couleurs?)(?: un peu| svp| stp)*",
} as const

const COLOUR = {
  en: '(?:in )?((?:(?:light|dark|pale|bright|sage|navy|sky) )?(?:white|gr[ea]y|black|blue|green|red|yellow|beige|brown|cream|anthracite)|(?:a (?:bit|little) )?(?:lighter|darker|brighter))',
  fr: '((?:en )?(?:blanc|gris|noir|bleu|vert|rouge|jaune|beige|marron|crème|anthracite)(?:he|e|ne)?s?(?: (?:clair|foncé|sauge|pâle)e?s?)?|(?:en )?plus (?:clair|foncé|vif|sombre)e?s?)',
} as const

const THING = {
  en: "((?:the|my|our|that|this|those|these|everything (?:at|in)) (?:[\\p{L}'’-]+ ){0,5}?[\\p{L}'’-]+)",
  fr: "((?:(?:les?|la|mon|ma|mes|notre|nos|ce|cet|cette|ces) |l['’])(?:[\\p{L}'’-]+ ){0,5}?[\\p{L}'’-]+)",
} as const

const START = '(?<=^|[.;!?] ?)(?:(?:and|but|also|oh|et|mais|aussi) )?'
const STOP = '[.,;:!? ]*'

/** What is complained of, and the rest of what is said about that. */
const foundIn = (found: string) =>
  ({
    en: `(?:${THING.en} (?:is|are|was|looks?|looking|seems?|feels?|has|have|['’]s)|(?:i|we) (?:really )?find ${THING.en})(?: (?!no\\b|not\\b)[\\p{L}'’]+){0,3}? ${found}(?: [^.,;!?]*)?`,
    fr: `(?:${THING.fr},? (?:(?:elle|il|ils|elles) |c['’])?(?:est|sont|fait|font|a|ont|semble\\p{L}*|paraît|devient)|(?:je|on|nous) trouv\\p{L}+ ${THING.fr})(?: (?!pas(?!\\p{L}))[\\p{L}'’]+){0,3}? ${found}(?: [^.,;!?]*)?`,
  }) as const
const HATED = {
  en: `(?:i|we)(?:['’]m|['’]re| am| are)? (?:really |so )?(?:hate|dislike|can['’]?t stand|don['’]?t like|(?:sick|tired|fed up|bored) (?:of|with)|embarrassed by)(?: (?:looking at|seeing))? ${THING.en}(?: any ?more| any longer)?(?:, (?:it['’]?s |so |it looks )[^.,;!?]*)?`,
  fr: `(?:(?:j['’]en ai |on en a )?(?:marre|assez|ras[- ]le[- ]bol) de |(?:je|on|nous) (?:n['’]|ne )?(?:déteste\\p{L}*|aim\\p{L}+ (?:pas|plus)|supporte\\p{L}* plus) )${THING.fr}`,
} as const

const LOOK = {
  en: '(?:facelift|makeover|new look|fresh look|refresh|lick of paint|coat of paint)',
  fr: '(?:coup de (?:jeune|neuf|frais|pinceau|peinture)|nouveau (?:look|visage))',
} as const
const ASKED = {
  en: `(?:(?:can|could|would|you|we|please) )*(?:(?:freshen|spruce|smarten|brighten|jazz|liven|do) up ${THING.en}|give ${THING.en} an? (?:\\w+ )?${LOOK.en}|make ${THING.en}(?: look)? (?:a (?:bit|little) )?(?:nicer|prettier|fresher|smarter|less ugly)|${THING.en} (?:needs|deserves|could do with|could use) an? (?:\\w+ )?${LOOK.en})`,
  fr: `(?:(?:tu|vous|on|il|peux|pouvez|peut|faudrait|faut) )*(?:(?:embelli|rafra[iî]chi|relook|rajeuni|égay)\\p{L}* ${THING.fr}|(?:donn|offr)\\p{L}+ (?:un )?(?:petit )?${LOOK.fr} à ${THING.fr}|(?:un )?(?:petit )?${LOOK.fr} (?:à|pour|sur) ${THING.fr}|${THING.fr} (?:mérite|aurait besoin|a besoin) ?(?:d['’])? ?(?:un )?(?:petit )?${LOOK.fr})`,
} as const

const POLITELY = '(?: (?:please|pls|would be (?:nicer|better)|instead|svp|stp|ce serait mieux))*'
const PAINT = { en: 'paint', fr: 'peins' } as const

/** Behind a thing that is painted it would tell where that is to go. */
const WHERE =
  / (?:(?:tout )?au fond|là[- ]bas|dans le coin|(?:at|in) the (?:back|front|corner)|(?:out|over) there)$/iu
const OLD_COLOUR =
  /(?<= )(?:white|gr[ea]y|black|blue|green|red|yellow|beige|brown) | (?:blanc|gris|noir|bleu|vert|rouge|jaune|beige|marron)(?:he|e)?s?$/iu

const readersIn = (language: Language) => {
  const ugly = foundIn(UGLY[language])[language]
  const complaint = `(?:${foundIn(`(?:${UGLY[language]}|${OLD[language]})`)[language]}|${HATED[language]})`
  return {
    coloured: anywhere(
      `${START}${complaint}${STOP}(?:something |plutôt )?${COLOUR[language]}${POLITELY}(?= *[.!?]*(?:$| ))`,
    ),
    left: [
      anywhere(`${START}${complaint}${STOP}${BETTER[language]}(?: *[.!?]+)?(?=$| )`),
      anywhere(`^${ugly}[.! ]*$`),
      anywhere(`${START}${ASKED[language]}(?: *[.!?]+)?(?=$| )`),
    ],
  }
}
const READERS = { en: readersIn('en'), fr: readersIn('fr') }

export function withFreshLook(text: string, language: Language): string {
  const { coloured, left } = READERS[language]
  const withLook = (said: string, ...groups: unknown[]) => {
    const thing = (groups.find((one) => typeof one === 'string') as string).replace(WHERE, '') // one of them names it
    const look = LOOKS[language].find(([words]) =>
      anywhere(`(?<!\\p{L})(?:${words})(?!\\p{L})`).test(thing),
    )?.[1]
    return look ? `${look.replaceAll('$', thing)}.` : said
  }
  return left.reduce(
    (plain, asked) => plain.replace(asked, withLook),
    text.replace(coloured, (_, ...groups) => {
      const [thing = '', colour = ''] = groups.filter((one): one is string => typeof one === 'string')
      return `${PAINT[language]} ${thing.replace(WHERE, '').replace(OLD_COLOUR, '')} ${colour}`
    }),
  )
}
