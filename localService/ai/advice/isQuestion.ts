/** Whether a request asks for something to be told, and not to be done. */
import { Lexicon } from '../language/lexicon'
import { takeVerb } from '../language/takeVerb'
import { type Token, textOf } from '../language/tokens'
import { POLITE_OPENINGS, QUESTION_WORDS } from '../words/questions'

const QUESTIONS = new Lexicon(QUESTION_WORDS)
const POLITE_WORDS = new Lexicon(POLITE_OPENINGS)
const LATEST_OPENING = 14 // after a greeting

/** "Could you add a pergola?" is none, "could you tell me" is. */
export function isQuestion(tokens: readonly Token[]): boolean {
  if (tokens.some(({ text }, i) => text === 'quelle' && tokens[i + 1]?.text === 'horreur')) return false
  const opening = POLITE_WORDS.find(tokens.slice(0, LATEST_OPENING))
  const request = opening?.id === 'polite' ? tokens.slice(skipMe(tokens, opening.to)) : tokens
  if (
    tokens.every(({ value, unit }) => value === undefined || unit === undefined) &&
    (ASKS_MEASURE.test(textOf(tokens)) || TOLD_TO_TELL.test(textOf(request)))
  )
    return true
  if (ASKS_PLAINLY.test(tokens[0]?.text ?? '') && QUESTIONS.matchAt(tokens, 0)?.id === 'question') return true
  if (ASKS_FOR_OTHERS.test(textOf(tokens))) return true
  if (opening?.id === 'polite') return POLITE_WORDS.matchAt(request, 0)?.id === 'telling'
  return QUESTIONS.matchAt(tokens, 0)?.id === 'question' || asksAmid(tokens)
}

const MEASURED =
  '(?:the |la |le |les |l |all (?:the )?)?(?:total |exact |overall )?(?:floor |living )?(?:perimeter|number|size|height|length|width|area|dimensions|distance|perimetre|nombre|taille|hauteur|longueur|largeur|surface|superficie)s?'

/** "Donnez-moi la surface de chaque pièce", "confirm the total floor area". */
const TOLD_TO_TELL = new RegExp(
  `^(?:(?:please|kindly|merci de|veuillez|svp) )?(?:give|tell|state|confirm|specify|indicate|list|calculate|donne[rz]?|dites?|dis|indique[rz]?|precise[rz]?|confirme[rz]?|liste[rz]?|calcule[rz]?|rappele[rz]?) (?:me |us |moi |nous )?${MEASURED}\\b`,
)

/** "Number of rooms", "le potager il est grand comment": "height of the hedge 2 m" asks for something else. */
const ASKS_MEASURE = new RegExp(
  `^(?:please )?${MEASURED} (?:of|from|between|de|du|des|d|entre|totale?)\\b|^(?:total (?:floor |living )?(?:area|surface|size)|(?:floor|living) area|surface (?:totale|habitable))\\b|\\blist (?:it|them|all)\\b|\\b(?:is|are|est|sont) (?:on |at |in |sur |de |du )?(?:which|where|quel(?:le)?|ou)\\b|\\b(?:trouve|vois|retrouve) (?:plus|pas)\\b|\\b(?:can|cant|can t|cannot) find\\b|\\b(?:grande?s?|hautes?|hauts?|longue?s?|larges?|loin|profonde?s?) comment\\b`,
)

/** "My mother asks whether there is a bathroom upstairs"; "he asks if you could move it" is a wish. */
const ASKS_FOR_OTHERS =
  /\b(?:demande(?:nt)?|asks|asking|wonders?|wondering|wants? to know|(?:veut|veulent|voudrait|aimerait) savoir) (?:si|s|if|whether|where|how|what|which|ou|combien|quel\w*) (?!(?:you|we|i|tu|vous|on|nous|je) (?:c|p|w|s|m))(?!.*\b(?:could|can|might|pourrai\w*)\b)/

const ASKS_PLAINLY = /^(?:how|what|where|which|why|when|who|combien|comment|quel(?:le)?s?|pourquoi|quand|ou)$/

const skipMe = (tokens: readonly Token[], at: number) =>
  /^(?:me|m|nous)$/.test(tokens[at]?.text ?? '') ? at + 1 : at

/** "Il y a quoi"; "une maison normale, quoi" asks nothing. */
const ASKED_LAST = /\b(?:est|c|fait|font|y a|ai|a|avons|sont|sert|ca|en) quoi$/

/** "Ça va me coûter combien", "mon mur il fait quelle hauteur". */
function asksAmid(tokens: readonly Token[]): boolean {
  const at = tokens.findIndex(({ text }) => /^(?:combien|quel(?:le)?s?|quoi|whats|how)$/.test(text))
  const word = tokens[at - 1]?.text
  const isTold = /^(?:je|j|on|tu|il|elle|ca|ma|mon|la|le|les)$/.test(tokens[0]!.text) // not "mets des volets et dis-moi combien"
  return (
    at > 0 &&
    !(tokens[at]!.text === 'quoi' && at === tokens.length - 1 && !ASKED_LAST.test(textOf(tokens))) &&
    !/^(?:importe|tel(?:le)?s?)$/.test(word ?? '') &&
    !(word === 'de' && /^\w+(?:er|ir|re)$/.test(tokens[at + 1]?.text ?? '')) && // "de quoi ranger le bois"
    (isTold || takeVerb(tokens.slice(0, at)).said === null)
  )
}
