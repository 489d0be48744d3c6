/** Puts plain words for what people say in a roundabout way, before anything else is read. */
import type { Language } from '../../../shared/language'
import { wordsFirst } from '../../../shared/phrases/wordsFirst'
import { AFTERTHOUGHTS } from './phrases/afterThoughts'
import { AMOUNT_PHRASES } from './phrases/amounts'
import { BARE_PLACE_PHRASES } from './phrases/barePlaces'
import { BOUNDARY_PHRASES } from './phrases/boundary'
import { HOUSE_PHRASES } from './phrases/houses'
import { OUTDOOR_PHRASES } from './phrases/outdoorThings'
import { SIZE_PHRASES } from './phrases/sizes'
import { TALK_PHRASES } from './phrases/talk'
import { WAY_PHRASES } from './phrases/ways'
import { WHEREABOUTS_PHRASES } from './phrases/whereabouts'
import { WHOLE_GARDEN_PHRASES } from './phrases/wholeGarden'

/** In the order in which they are applied: what one of them writes, the next ones read. */
const TABLES = [
  HOUSE_PHRASES,
  BOUNDARY_PHRASES,
  WAY_PHRASES,
  WHOLE_GARDEN_PHRASES,
  OUTDOOR_PHRASES,
  BARE_PLACE_PHRASES,
  WHEREABOUTS_PHRASES,
  SIZE_PHRASES,
  AMOUNT_PHRASES,
  AFTERTHOUGHTS,
  TALK_PHRASES,
]
const rowsIn = (language: Language) =>
  TABLES.flatMap((table) => table[language]).map(([said, meant]) => [wordsFirst(said), meant] as const)
const ROWS = { fr: rowsIn('fr'), en: rowsIn('en') }

/** "For the bikes and the mower": what a shed is to hold is not asked for. */
const CONTENTS =
  /(?<=(?:\b(?:it|one|autre)|shed|store|cabane|cabanon|abri|remise|carport|hut)\b[^.;]{0,25})(?<!enough|assez grande?|assez de place) (?:for|pour|to keep|to store|pour ranger) (?:(?:the|my|our|all|les?|la|mes|nos|the kids[’']|an?|une?|two|three|deux|trois|\d)? ?(?:bikes?|bicycles?|tools?|lawn ?mower|mower|logs|firewood|vélos?|outils?|tondeuse|bûches|bois)(?:,? (?:and|et|&) (?=(?:the |my |our |les? |la |mes |nos |an? |une? |two |three |deux |trois |\d )?(?:bike|bicycle|tool|lawn ?mower|mower|log|firewood|vélo|outil|tondeuse|bûche|bois)))?)+/giu

/** What is to be grown asks for a vegetable bed, unless one is named beside it. */
const CROPS = {
  fr: 'tomates|haricots|carottes|patates|pommes de terre|salades|laitues|poireaux|oignons|courgettes|courges|potirons|citrouilles|petits pois|choux|fraises|fraisiers|radis|concombres|poivrons',
  en: 'tomatoes|beans|carrots|potatoes|spuds|lettuces?|onions|peas|leeks|cabbages|courgettes|zucchinis?|pumpkins|strawberries|cucumbers|peppers|sweetcorn|squash',
}
/** Bushes, unless they are named after these. */
const BERRIES =
  'framboisiers|groseilliers|cassissiers|rhubarbe?|raspberries|gooseberries|blackcurrants|redcurrants'
const GROWN: Record<Language, readonly [RegExp, string]> = {
  fr: [
    grownIn(CROPS.fr, 'et|ou', 'des|mes|ses|nos|quelques|pieds? de|plants? de|de la|un peu de'),
    'un potager',
  ],
  en: [grownIn(CROPS.en, 'and|or|&', 'some|my|our|a few'), 'a vegetable patch'],
}
const SQUARE_OF_CROPS = new RegExp(`(?<=(?<!\\p{L})carrés?) de (?=(?:${CROPS.fr})(?!\\p{L}))`, 'giu')
/** Where it stands tells where they grow; in it they need no other. */
const BESIDE_BED =
  /(?<!\p{L})(?:à côté|près|autour|le long|derrière|devant|next to|beside|near|by|behind|along|around) (?:du |le |de notre |the |my |our )(?:\p{L}+ ){0,2}?(?:potager|patch|garden|bed|plot)(?!\p{L})/giu
const BED =
  /potager|bacs? |carré|massif|\bde terre\b|\b(?:veg\w*|raised|growing) (?:bed|patch|garden|plot|box)|allotment/i

/** "3 tomato plants, some beans and peas". */
function grownIn(crops: string, and: string, some: string): RegExp {
  const crop = `(?:${crops})(?!\\p{L})`
  const more = `(?:${crops}|${BERRIES})(?!\\p{L})`
  return new RegExp(
    `(?<=(?:^|(?<!\\p{L})(?:plant(?:er?|ez)?|grow|sow|add|want|like|need|put|sem(?:er|ez)|cultiver|ajoute[rz]?|mets|mett(?:re|ez)|veux|voudrais|(?:place|space|spot|bed|coin|endroit) (?:for|pour)) )[^.;!?]*)(?<!\\p{L})(?:(?:${some}|\\d+) )*${crop}(?:(?:,| (?:${and})|, (?:${and})) (?:(?:${some}|\\d+) )*${more})*`,
    'giu',
  )
}

/** "Garden list: - lawn - 2 apple trees". */
const HEADING = /^[^:\d]{0,25}\b(?:list|liste|wishlist)(?: [^:\d]{0,20})? ?: *(?:- *)?/i
const DASH = /(?:^| )[-–•] (?=\S)/g

/** "1. shed to the back 2. bench by the pool", and not "1.5 m fence". */
const withoutNumbers = (text: string) =>
  /^ *1(?![./-]\d)(?:[.)] ?| ?[/-] )(?=[\p{L}\d])/u.test(text)
    ? text
        .replace(/^ *1 ?[.)/-] ?/, '')
        .replace(/[,;.]? \d{1,2}(?:[.)] | ?[/-] |\)(?=\p{L}))(?=[\p{L}\d])/gu, ', ')
    : text

const withoutDashes = (text: string) =>
  (text.match(DASH)?.length ?? 0) > 1
    ? text.replace(/^ *[-–•] /, '').replace(DASH, ', ')
    : text.replace(/(?<=\p{L}{2}) [-–—] (?=\p{L})/gu, ', ') // "some colour in front - dahlias, peonies"

export function inPlainWords(text: string, language: Language): string {
  const [crops, vegetables] = GROWN[language]
  return ROWS[language].reduce(
    (plain, [said, meant]) => plain.replace(said, meant),
    withoutDashes(withoutNumbers(text).replace(HEADING, ''))
      .replace(CONTENTS, '')
      .replace(SQUARE_OF_CROPS, ' potager ')
      .replace(crops, BED.test(text.replace(BESIDE_BED, '')) ? '' : vegetables),
  )
}
