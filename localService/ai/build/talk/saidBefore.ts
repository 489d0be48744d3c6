/** "That red is too strong", "darker, like basalt", "alors à côté": read with the request before, they say all that is meant. */
import type { Language } from '../../../../shared/language'
import { Lexicon } from '../../language/lexicon'
import { findNouns } from '../../language/nouns'
import { readRequest } from '../../language/vocabulary'
import { nameOf } from '../../names'
import { SHADES, TOO_MUCH } from '../../words/finishes'
import { COLOURS as COLOUR_NAMES, PLAIN_COLOURS } from '../../words/materials'

const TOO = new Lexicon(TOO_MUCH)
const COLOURS = new Lexicon<string>(PLAIN_COLOURS, COLOUR_NAMES)

export const withSaidBefore = (said: string, before: string, language: Language) =>
  besideThat(ofThatColour(withoutExample(said, language), before, language), before, language)

const COLOUR_IS =
  /^(?:(?:but|mais|oh|hmm*),? )*(?:(?:the|that|this|les?|la|cet?) |l[’'])(\p{L}+)(?:[’']s| is| are| looks?| est| sont| f(?:ai|on)t) (?:(?:really|far|much|way|un peu|vraiment|bien|beaucoup|a bit) )*((?:too|trop) \p{L}+|much|fort|vif)\W*$/iu

/** "The stone is too light". */
const OF_STUFF =
  /^(?:stone|wood|tiles|slabs|gravel|paving|decking|concrete|pierres?|bois|carrelage|dalles?|gravier|béton)$/iu

/** Of the shutters and the walls, that which was to have the colour. */
function ofThatColour(said: string, before: string, language: Language): string {
  const [, colour, tooMuch = ''] = COLOUR_IS.exec(said) ?? []
  const id = colour && COLOURS.find(readRequest(colour, language))?.id
  const shade = TOO.find(readRequest(tooMuch, language))?.id ?? 'lighter'
  if (!id) return OF_STUFF.test(colour ?? '') ? nameOf(SHADES[shade], language) : said
  const clause = before
    .split(/[,;.!?]|(?<!\p{L})(?:et|and)(?!\p{L})/iu)
    .findLast((part) => COLOURS.findAll(readRequest(part, language)).some((one) => one.id === id))
  const tokens = readRequest(clause ?? '', language)
  const [thing] = findNouns(tokens)
  const [paint, the, it] = language === 'fr' ? ['peins', 'les', 'peins-le'] : ['paint', 'the', 'paint it']
  const name = thing && clause!.slice(tokens[thing.from]!.start, tokens[thing.to - 1]!.end)
  return `${name ? `${paint} ${the} ${name}` : it} ${nameOf(SHADES[shade], language)}`
}

/** "Darker, like the sea": but anthracite is a colour to paint it with. */
function withoutExample(said: string, language: Language): string {
  const [, step, example] = STEP_LIKE[language].exec(said) ?? []
  return step && !COLOURS.find(readRequest(example!, language)) ? step : said
}
const STEP_LIKE = {
  fr: /^((?:\p{L}+ ){0,4}(?:plus|moins) (?:clair|foncé|sombre|pâle|vif|vive|chaud)\p{L}*),? (?:un peu )?(?:comme|façon|genre|style) ([^.;!?]+)[ .!]*$/iu,
  en: /^((?:\w+ ){0,4}(?:lighter|darker|paler|warmer|softer|less \w+)),? (?:a bit |more |sort of |kind of )*like ([^.;!?]+)[ .!]*$/i,
}

/** "À côté alors", "behind it instead", after an apple tree in front of the shed: of the shed, and not of itself. */
function besideThat(said: string, before: string, language: Language): string {
  const relation = BARE_RELATION[language].exec(said)?.[1]
  const thing = relation && RELATION[language].exec(before)?.[1]
  if (!thing) return said
  return language === 'fr' ? `déplace-le ${relation} ${thing}` : `move it ${relation} ${thing}`
}
const BARE_RELATION = {
  fr: /^(?:(?:non|et|ou|mais|alors|donc|plutôt|finalement|mets-l[ea]s?|juste)[ ,]+)*(à côté|derrière|devant|autour)(?:,? (?:alors|plutôt|donc|finalement))*[ .!]*$/iu,
  en: /^(?:(?:no|so|or|but|then|rather|maybe|put (?:it|them)|just)[ ,]+)*(beside|next to|behind|in front of|under)(?: (?:it|that))?(?:,? (?:then|instead|rather))*[ .!]*$/i,
}
const RELATION = {
  fr: /(?<!\p{L})(?:à côté|près|derrière|devant|sous|contre|autour) ((?:de |du |d[’'])?(?:la |le |l[’']|ma |mon )?\p{L}+)/iu,
  en: /\b(?:beside|next to|behind|in front of|under|by|near) ((?:the |my |our )\w+)/i,
}
