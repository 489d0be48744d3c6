/** Whether a request asks for something to be told, and not to be done. */
import { isQuestion as asks } from '../../../shared/isQuestion'
import { type Token, textOf } from '../language/tokens'

export const isQuestion = (tokens: readonly Token[]) => asks(textOf(tokens))
