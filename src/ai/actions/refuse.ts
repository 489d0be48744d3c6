/** How an action ends that has nothing to do. */
import { tAiExec } from '../../i18n/texts/aiExec'

/** It can’t be carried out: the user reads why. */
export function refuse(...why: Parameters<typeof tAiExec>): never {
  throw new Error(tAiExec(...why))
}

/** What is thrown, as the user reads it. */
export const asSentence = (text: string) =>
  text.charAt(0).toUpperCase() + text.slice(1) + (/[.!?…]$/.test(text) ? '' : '.')

/** Thrown where what was asked for is there. The user is told, and it counts as done. */
export class SoAlready extends Error {}
