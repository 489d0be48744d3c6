import { tAiBox } from './texts'

const LONGEST_PROMPT = 40

/** What the undo button says of a request. */
export function undoLabelOf(prompt: string): string {
  const letters = [...prompt] // a sign outside the first plane counts as one, and is never halved
  const short = letters.length > LONGEST_PROMPT ? `${letters.slice(0, LONGEST_PROMPT).join('')}…` : prompt
  return tAiBox('undoLabel', { prompt: short })
}
