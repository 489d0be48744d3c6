/** After "De quel objet s’agit-il ? « Villa », « Maison »" a bare name is an answer, not a wish for another villa. */
import { fold } from '../../language/tokens'

const QUESTIONS = /De quel objet s’agit-il \?|Which one\?/
const QUOTED = /[«“]\s?(.+?)\s?[»”]/g
const ARTICLE = /^(?:la |le |les |l['’]|the )/

export function findChosenName(prompt: string, lastAnswer: string): string | null {
  if (!QUESTIONS.test(lastAnswer)) return null
  const said = fold(prompt).replace(ARTICLE, '').replace(/[.!]$/, '')
  const names = Array.from(lastAnswer.matchAll(QUOTED), ([, name = '']) => name)
  return names.find((name) => fold(name) === said) ?? null
}
