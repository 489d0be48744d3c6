/** "A Japanese maple" stands as a tree here, and the answer says so. */
import type { Language } from '../../../../shared/language'
import { stemOf } from '../../language/lexicon'
import { readTokens, written } from '../../language/tokens'
import type { Wish } from '../../language/wishes'
import { nameOf, quote } from '../../names'
import { PLANTS } from '../../words/garden'
import { isIn, NOUNS } from '../../words/nouns'

/** These words name no kind of their own. */
const GENERAL =
  /^(?:arbre|arbuste|buisson|plante?|pied|pot|fleur|fleuri|fruitier|verger|conifere|persistant|feuillage|feuillu|vert|gros|petit|tree|shrub|bush|flower|flowering|orchard|evergreen|conifer|herbe|grass|graminee|ornamental|shade|tall|green|perennial|vivace|a|de|d|du|en|in)s?$/

/** A narrow pergola. */
export const isArch = ({ word }: Pick<Wish, 'word'>) => word.some(({ text }) => /^arch(?:e|es)?$/.test(text))

/**
 * Adds the words of the wish to the name when they mean a kind that the name itself does not.
 * Other nouns than plants pass only as an arch, and must then be a key of NOUNS.
 */
export function withKindMeant(name: string, { noun, word }: Wish, language: Language): string {
  if (!(isIn(PLANTS, noun) || isArch({ word })) || word.length === 0) return name
  // Stems are compared, so that a plural or another ending still counts as the same word.
  const own = readTokens(nameOf(NOUNS[noun!], language)).map(({ text }) => stemOf(text))
  const said = word.filter(({ text }) => !GENERAL.test(text)).map(({ text }) => stemOf(text))
  // "Tall tree" leaves nothing once the general words are gone, so the name stays bare. One shared
  // stem is enough too.
  const isSame = said.length === 0 || written(word) === '' || said.some((stem) => own.includes(stem))
  return isSame ? name : `${name} ${language === 'fr' ? 'pour' : 'for'} ${quote(written(word), language)}`
}
