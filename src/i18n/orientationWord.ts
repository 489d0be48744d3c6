import { tAiExec } from './texts/aiExec'

/** A French compass word ("nord-est"), as the virtual architect's sentences name it; others stay as they are. */
export const orientationWord = (direction: string): string => tAiExec.dyn(`o.${direction}`, {}, direction)
