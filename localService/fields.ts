/** Takes the fields of a request's body one by one; each has its own sentence when it is refused. */
import type { FastifyRequest } from 'fastify'
import { type Fields, isRecord } from '../shared/isRecord'
import { Failure, type Sentence } from './failures'

const LABELS = {
  firstName: { fr: 'Prénom', en: 'First name' },
  lastName: { fr: 'Nom', en: 'Last name' },
  password: { fr: 'Mot de passe', en: 'Password' },
  newPassword: { fr: 'Nouveau mot de passe', en: 'New password' },
  title: { fr: 'Titre', en: 'Title' },
  description: { fr: 'Description', en: 'Description' },
  category: { fr: 'Catégorie', en: 'Category' },
  license: { fr: 'Licence', en: 'Licence' },
  subject: { fr: 'Sujet', en: 'Subject' },
  message: { fr: 'Message', en: 'Message' },
  reason: { fr: 'Motif', en: 'Reason' },
  subscribed: { fr: 'Nouveautés par e-mail', en: 'News by email' },
  confirm: { fr: 'Confirmation', en: 'Confirmation' },
} satisfies Record<string, Sentence>

type Field = keyof typeof LABELS

export function fieldsOf(request: FastifyRequest): Fields {
  if (!isRecord(request.body)) throw new Failure('VALIDATION')
  return request.body
}

/** Trimmed before it is measured. A missing text is an empty one. */
export function text(fields: Fields, field: Field, { min = 0, max }: { min?: number; max: number }): string {
  const value = fields[field] ?? ''
  const trimmed = typeof value === 'string' ? value.trim() : null
  if (trimmed === null || trimmed.length < min || trimmed.length > max) throw wrongLength(field, min, max)
  return trimmed
}

/** Taken exactly as typed, blanks included. */
export function newPassword(fields: Fields, field: 'password' | 'newPassword'): string {
  const value = fields[field]
  if (typeof value !== 'string' || value.length < 8 || value.length > 200) throw wrongLength(field, 8, 200)
  return value
}

export function email(fields: Fields): string {
  const value = typeof fields.email === 'string' ? fields.email.trim().toLowerCase() : ''
  if (value.length > 160 || !/^[^\s@]+@[^\s@]+\.[^\s@]{2,}$/.test(value)) {
    throw new Failure('VALIDATION', { fr: 'Adresse e-mail invalide.', en: 'Invalid email address.' })
  }
  return value
}

export function oneOf<const T extends string>(fields: Fields, field: Field, choices: readonly T[]): T {
  const found = choices.find((choice) => choice === fields[field])
  if (!found) throw unknownChoice(field)
  return found
}

export function flag(fields: Fields, field: Field): boolean {
  const value = fields[field]
  if (typeof value !== 'boolean') throw unknownChoice(field)
  return value
}

const unknownChoice = (field: Field) =>
  new Failure('VALIDATION', {
    fr: `${LABELS[field].fr} : choix inconnu.`,
    en: `${LABELS[field].en}: unknown choice.`,
  })

function wrongLength(field: Field, min: number, max: number) {
  const { fr, en } = LABELS[field]
  return new Failure(
    'VALIDATION',
    min > 0
      ? { fr: `${fr} : de ${min} à ${max} caractères.`, en: `${en}: ${min} to ${max} characters.` }
      : { fr: `${fr} : ${max} caractères au plus.`, en: `${en}: at most ${max} characters.` },
  )
}
