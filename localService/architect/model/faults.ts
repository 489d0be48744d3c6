/** What can go wrong with the language model's server, as the user reads it. Its own words and status go no further. */
import type { Language } from '../../../shared/language'
import type { Sentence } from '../../failures'

const REASONS = {
  connection: { fr: 'Le modèle de langue n’est pas joignable', en: 'The language model can’t be reached' },
  late: {
    fr: 'Le modèle de langue met trop de temps à répondre',
    en: 'The language model takes too long to answer',
  },
  busy: { fr: 'Le modèle de langue est occupé', en: 'The language model is busy' },
  key: {
    fr: 'Le serveur du modèle de langue refuse la clé',
    en: 'The language model’s server refuses the key',
  },
  credit: { fr: 'Le crédit du modèle de langue est épuisé', en: 'The language model is out of credit' },
  name: {
    fr: 'Le serveur ne connaît pas ce modèle de langue',
    en: 'The server doesn’t know this language model',
  },
  unable: {
    fr: 'Le serveur du modèle de langue n’a pas pu répondre',
    en: 'The language model’s server couldn’t answer',
  },
  unreadable: {
    fr: 'Le modèle de langue a donné une réponse illisible',
    en: 'The language model gave an unreadable answer',
  },
} satisfies Record<string, Sentence>

export type FaultKind = keyof typeof REASONS

export class ModelFault extends Error {
  constructor(readonly kind: FaultKind) {
    super(REASONS[kind].en)
  }

  /** Without a full stop: the sentence goes on with what happens instead. */
  reason(language: Language): string {
    return REASONS[this.kind][language]
  }
}

const BY_STATUS: Record<number, FaultKind> = {
  401: 'key',
  402: 'credit',
  403: 'key',
  404: 'name',
  408: 'late',
  429: 'busy',
  503: 'busy',
  504: 'late',
  529: 'busy',
}

/** Some servers say that they are busy when the credit is used up, and only their words tell. */
export const faultOf = (status: number, said: string) =>
  new ModelFault(
    /insufficient[ _](?:quota|balance|credit)/i.test(said) ? 'credit' : (BY_STATUS[status] ?? 'unable'),
  )
