import { expect, test } from 'vitest'
import { humanError, serverError } from './errors'

const coded = (code: string) => Object.assign(new Error('raw system text'), { code })
const GENERIC = /^Erreur inattendue/

test.each([
  ['a missing file', coded('ENOENT'), /^Fichier introuvable \(/],
  ['a system code nobody explained', coded('ENXIO'), GENERIC],
  ['a library code', coded('ERR_INVALID_ARG_TYPE'), GENERIC],
  ['a truncated project', new SyntaxError('Unexpected end of JSON input'), /^Fichier projet endommagé/],
  ['another text that does not parse', new SyntaxError('bad header'), /^Fichier illisible/],
  ['a fault of ours', new TypeError('x is null'), GENERIC],
  ['a cancellation', new DOMException('stop', 'AbortError'), GENERIC],
  ['our own sentence', new Error('Nom invalide'), /^Nom invalide$/],
  ['an error without words', new Error(''), GENERIC],
  ['a thrown sentence', 'Nom invalide', /^Nom invalide$/],
  ['a thrown blank', '  ', GENERIC],
  ['a thrown number', 3, GENERIC],
])('what the user reads for %s', (_name, error, sentence) => {
  expect(humanError(error)).toMatch(sentence)
})

test('a refusal without words gets the sentence of its status', () => {
  expect(serverError(502)).toBe(serverError(504))
  expect(serverError(501)).toBe(serverError(500))
  expect(serverError(418)).toContain('(erreur 418)')
})
