/** The single questions in what was typed: "how big is the pool and how many bathrooms are there? I need to know." */
import { Lexicon } from '../language/lexicon'
import { findNouns, isPlural } from '../language/nouns'
import { type Token, textOf } from '../language/tokens'
import { isSentenceEnd } from '../language/vocabulary'
import { STOREY_PLACES } from '../words/houses'
import { MEASURES, QUESTION_WORDS } from '../words/questions'

const QUESTIONS = new Lexicon(QUESTION_WORDS)
const TOPICS = new Lexicon<string>(MEASURES, STOREY_PLACES)
const JOINT = /^(?:et|and|,|puis|then|also|aussi)$/
const BEGINS_QUESTION =
  /^(?:(?:et|and|a|de) )?(?:combien (?:de|d|il|y|fait|font|mesure)|quel|lequel|laquelle|comment|quoi|how (?!much (?:bigger|larger|smaller|taller|higher))|what|which|where|is |are |does |do (?:i|we) |have (?:i|we) |est (?:ce|il|elle)|y a|(?:il )?faut|il y a (?:combien|quoi)|c est quoi|(?:il|elle|ils|elles|ca) (?:est|sont|fait|font) .*(?:ou|combien|comment|quoi)\b|(?:il|elle|ils|elles) (?:est|sont) ou\b)/
/** "How far is the pool from the house? And from the hedge?" */
const GOES_ON =
  /^(?:and|et|or|ou) (?:from|to|of|the|my|our|between|a|au|de|du|des|la|le|les|l|d|entre) (?!.*\b(?:put|add|make|mets|ajoute|fais)\b)/
/** "How many trees are there, and which one is nearest?" */
const OF_THOSE = /^(?:et |and )?(?:lequel|laquelle|lesquel\w+|which (?:ones?|1)|which(?= is| are))\b/
const SPOKEN_OF = /\b(?:it|its|they|them|ones?|il|elle|ils|elles|celui|celle|ca|en|y)\b/

/** Joined things of which each has an answer of its own; a distance needs both. */
const OF_EACH =
  /\b(?:couleurs?|colou?rs?|materiau\w*|materials?|made|where|taille|size|big|area|surface|dimensions?|long|wide|high|tall|deep|haut\w*|large\w*|m2|grande?|how many|combien)\b/
const OF_BOTH =
  /\b(?:between|entre|than|plus|moins|bigger|larger|smaller|taller|higher|distance|far|loin|from|room for|place|fit|or|ou|vs|versus|together|ensemble)\b/
const ASKS_SIZE =
  /^(?:taille|profond|deep|depth|dimension|mesure|fait|long|longueur|large|largeur|haut|hauteur|grand|petit|surface|superficie|m2|metres?$|size|big|small|long|wide|high|tall|height|width|length|area|square|much)/
export const isSizeWord = ({ text }: Token) => ASKS_SIZE.test(text)

/** "En haut" is a place. */
export const asksSize = (tokens: readonly Token[]) =>
  tokens.some(
    (token, i) =>
      isSizeWord(token) && !(token.text === 'haut' && /^(?:en|du)$/.test(tokens[i - 1]?.text ?? '')),
  )

/** `before`: what was asked earlier; a question that names nothing is about that. */
export function questionsIn(tokens: readonly Token[], before: readonly Token[]): Token[][] {
  const goesOn = (i: number) => GOES_ON.test(textOf(tokens.slice(i + 1)))
  const sentences = partedBy(tokens, (token, i) => isSentenceEnd(token) && !goesOn(i))
  const isAsking = (sentence: readonly Token[]) =>
    QUESTIONS.find(sentence) !== null || BEGINS_QUESTION.test(textOf(sentence))
  const asking = sentences.filter(isAsking)
  if (asking.length === 0) return [withSubject([...withoutReason(tokens)], before)]
  const told = sentences.slice(0, sentences.indexOf(asking[0]!)).flat()
  const parts = asking.flatMap((sentence) =>
    partedBy(
      withoutReason(withoutTold(sentence)),
      ({ text }, i) =>
        JOINT.test(text) &&
        BEGINS_QUESTION.test(textOf(sentence.slice(i + 1))) &&
        isAsking(sentence.slice(0, i)), // "if I stay 3 m away, what is left?"
    ),
  )
  return parts
    .map((part, i) => {
      const earlier = [...before, ...told, ...parts.slice(0, i).flat()]
      return withSubject(withMeasure(part, parts[i - 1] ?? []), earlier)
    })
    .flatMap(ofEachThing)
}

/** "What are the façade and the roof made of?" */
function ofEachThing(question: Token[]): Token[][] {
  const things = findNouns(question)
  const [first] = things
  const text = textOf(question)
  const isList = things.every(({ from }, i) => {
    const between = i === 0 ? [] : question.slice(things[i - 1]!.to, from)
    return i === 0 || (between.some(({ text }) => JOINT.test(text)) && between.length <= 3)
  })
  if (!first || things.length < 2 || !isList || !OF_EACH.test(text) || OF_BOTH.test(text)) return [question]
  const after = question.slice(things.at(-1)!.to)
  return things.map(({ from, to }) => [
    ...question.slice(0, first.from),
    ...question.slice(from, to),
    ...after,
  ])
}

/** "The buyer has two dogs, is the garden enclosed?" */
function withoutTold(sentence: readonly Token[]): readonly Token[] {
  const said = textOf(sentence)
  const at = sentence.findIndex(({ text }, i) => text === ',' && WHETHER.test(sentence[i + 1]?.text ?? ''))
  const asked = sentence.slice(at + 1)
  const isReason = at > 0 && !BEGINS_QUESTION.test(said) && !/^(?:if|si|s|were|suppos\w*) /.test(said)
  return isReason && findNouns(asked).length > 0 && !SPOKEN_OF.test(textOf(asked)) ? asked : sentence
}
const WHETHER = /^(?:is|are|does|has|est|y)$/

/** "How long is the hedge, I want to trim it." */
function withoutReason(sentence: readonly Token[]): readonly Token[] {
  const at = sentence.findIndex(
    ({ text }, i) =>
      i > 2 &&
      text === ',' &&
      /^(?:(?:i|we|je|j|on|nous|my|ma|mon|c|it)|(?:the|our|les?|la|l|notre|nos) \w+ (?:s|is|are|est|sont|keeps?|say\w*|think\w*|want\w*|dit|disent|veu\w+)) /.test(
        textOf(sentence.slice(i + 1)),
      ),
  )
  return at < 0 || QUESTIONS.find(sentence, at) ? sentence : sentence.slice(0, at)
}

function partedBy(tokens: readonly Token[], parts: (token: Token, i: number) => boolean): Token[][] {
  const found: Token[][] = [[]]
  for (const [i, token] of tokens.entries())
    if (parts(token, i)) found.push([])
    else found.at(-1)!.push(token)
  return found.filter(({ length }) => length > 0)
}

/** "…, and which rooms don't have any?" */
const WITHOUT_ANY = /\b(?:have|has|got|without) (?:any|none|one)$|\bn en (?:ont|a|avons) (?:pas|aucune?)\b/

/** "Which ones do I have?", "il fait combien maintenant ?" */
function withSubject(question: Token[], before: readonly Token[]): Token[] {
  const text = textOf(question)
  const isComplete =
    !WITHOUT_ANY.test(text) &&
    !FROM_IT.test(text) &&
    (findNouns(question).length > 0 || TOPICS.find(question) !== null || !SPOKEN_OF.test(text))
  const subject = findNouns(before).findLast(({ id }) => id !== 'groundFloor' && id !== 'storeys')
  const [those] = OF_THOSE.test(text) && !/\b(?:or|ou)\b/.test(text) ? findNouns(before) : [] // "which is bigger, the terrace or the pool?"
  if (those) return [question[0]!, ...before.slice(those.from, those.to), ...question.slice(1)]
  return isComplete || !subject ? question : [...question, ...before.slice(subject.from, subject.to)]
}

/** "And how far is it from the terrace?" */
const FROM_IT =
  /\b(?:far (?:is|are) (?:it|they)|(?:il|elle|ils|elles) (?:est|sont) (?:\w+ )*loin|l[ae]s? separe\w*)\b/
const FAR = /\b(?:far|distance|loin|separ\w+|entre|between)\b/

/** "How many m² is the pool and how many is the vegetable bed?" */
function withMeasure(question: Token[], last: readonly Token[]): Token[] {
  const [thing] = findNouns(question)
  const measure = last.find(isSizeWord)
  const isOfOne = thing && !isPlural(question.slice(thing.from, thing.to))
  const text = textOf(question)
  return measure && isOfOne && !question.some(isSizeWord) && /^(?:how|combien)/.test(text) && !FAR.test(text)
    ? [measure, ...question]
    : question
}
