/** "Descendez" and "descendons" beside "descendre": who writes politely says the same. */
import type { WordTable } from '../language/lexicon'

/**
 * The first rule that fits wins, so the rules for "-ger" and "-cer" must stand before the plain
 * "-er". "Ranger" keeps its e in "rangeons", and "placer" gets only "placez", since "plaçons"
 * would need another letter than its stem has. The lookbehinds test the letters before the ending
 * without making them part of the match. An infinitive such as "mettre" fits no rule and gets no
 * forms.
 */
const ENDINGS: readonly (readonly [infinitive: RegExp, politely: readonly string[]])[] = [
  [/(?<=g)er$/, ['ez', 'eons']],
  [/(?<=c)er$/, ['ez']],
  [/er$/, ['ez', 'ons']],
  [/(?<=nd)re$/, ['ez', 'ons']],
  [/(?<=ui)re$/, ['sez', 'sons']],
  [/ir$/, ['issez', 'issons']],
]

/**
 * Gives the forms in "-ez" and "-ons" of a single infinitive: "descendre" becomes "descendez" and
 * "descendons", "construire" becomes "construisez" and "construisons".
 */
function politeForms(phrase: string): string[] {
  // A phrase with a space gives false and a word without a rule gives undefined; both fall back to
  // the empty list, so that no forms come out.
  const [, endings = []] =
    (!phrase.includes(' ') && ENDINGS.find(([infinitive]) => infinitive.test(phrase))) || []
  // Only the last two letters are cut, whichever rule was found, so each ending in the table has
  // to bring all that follows the stem, as "issez" does for "agrandir".
  return endings.map((ending) => phrase.replace(/(?:er|re|ir)$/, ending))
}

/**
 * Returns a new table and leaves the given one as it was. English passes through unchanged.
 */
export const withPoliteForms = <Id extends string>(table: WordTable<Id>): WordTable<Id> =>
  Object.fromEntries(
    Object.entries(table as WordTable<string>).map(([id, { fr, en }]) => {
      // The comma and the space together part the phrases; a comma alone would leave two of them
      // as one.
      const said = fr.split(', ')
      // Forms already written by hand are dropped here, so that listing "plantez" beside "planter"
      // does not put it in twice.
      const more = said.flatMap(politeForms).filter((form) => !said.includes(form))
      // The written words keep their order and the derived ones come after them.
      return [id, { fr: [...said, ...more].join(', '), en }]
    }),
  ) as WordTable<Id> // the same ids
