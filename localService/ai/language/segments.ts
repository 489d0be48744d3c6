/** Cuts a request into the parts that each say one thing: "a house | with a pool | and a garden | without hedge". */
import { JOINTS, REFUSALS } from '../words/verbs'
import { Lexicon } from './lexicon'
import { findNounAt } from './nouns'
import type { Token } from './tokens'

export type Joint = keyof typeof JOINTS | 'mark' | 'start'

export interface Segment {
  joint: Joint // how it is joined to the segment before
  refused: boolean // says what is not wanted
  tokens: Token[]
}

const MARKS = new Set([',', ';', ':', '.', '!', '?', '…', '(', ')', '&', '+', '\n'])
const JOINT_WORDS = new Lexicon(JOINTS)
const REFUSAL_WORDS = new Lexicon(REFUSALS)
const REPLACING = /^(?:remplac|replac|swap)/
/** "Piscine : non", "pool: no". */
const NO = new Set(['non', 'no', 'aucun', 'aucune'])

const GOES_ON_REFUSING = new Set(['ou', 'or'])
const COMPARED = /^(?:grand|petit|haut|bas|large|long|clair|fonce|loin|pres|profond|moderne|tard|que|de|d)/

export function cutIntoSegments(tokens: readonly Token[]): Segment[] {
  const segments: Segment[] = [{ joint: 'start', refused: false, tokens: [] }]
  let isReplacing = false // until "par" or "with" brings what comes instead
  for (let i = 0; i < tokens.length; i++) {
    const token = tokens[i]!
    const current = segments.at(-1)!
    if (REPLACING.test(token.text)) isReplacing = true

    if (MARKS.has(token.text)) {
      segments.push({ joint: 'mark', refused: false, tokens: [] })
      continue
    }
    const refusal = REFUSAL_WORDS.matchAt(tokens, i)
    const joint = jointAt(tokens, i, isReplacing)
    const isAnswer = NO.has(token.text) && MARKS.has(tokens[i + 1]?.text ?? '.')
    if (isAnswer && current.tokens.length === 0 && segments.length > 1) {
      segments.at(-2)!.refused = true
      continue
    }
    if (refusal && refusal.to > (joint?.to ?? 0) && !findNounAt(tokens, i)) {
      if (!current.refused || current.tokens.length > 0)
        segments.push({ joint: 'mark', refused: true, tokens: [] })
      i = refusal.to - 1
      continue
    }
    if (current.refused && GOES_ON_REFUSING.has(token.text)) {
      segments.push({ joint: 'and', refused: true, tokens: [] })
      continue
    }
    if (!joint) {
      current.tokens.push(token)
      continue
    }
    const bringsNew = isReplacing && (joint.id === 'by' || joint.id === 'with')
    if (bringsNew) isReplacing = false
    segments.push({ joint: bringsNew ? 'by' : joint.id, refused: false, tokens: [] })
    i = joint.to - 1
  }
  return segments.filter((segment) => segment.tokens.length > 0)
}

function jointAt(tokens: readonly Token[], at: number, isReplacing: boolean) {
  const joint = JOINT_WORDS.matchAt(tokens, at)
  if (!joint) return null
  if (joint.id === 'by' && !isReplacing) return null
  if (joint.id === 'plus' && COMPARED.test(tokens[joint.to]?.text ?? 'de')) return null
  return joint
}
