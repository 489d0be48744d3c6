/** What page and sandbox say to each other: one request at a time, each answered once. */
import type { Language } from '../../../../shared/language'
import type { ImportStep } from '../load/loadModelFile'
import type { ImportableFile } from '../load/prepareImport'
import type { ImportFrame, ImportPlan } from '../plan/planImport'
import type { UpAxis } from '../records'

export interface ReadRequest {
  name: string
  data: Blob // handed over without a copy, which would hold up the page
  companions: { path: string; data: Blob }[]
  language: Language
}

export type SandboxRequest = { read: ReadRequest } | { plan: ImportFrame } | { turn: UpAxis }

export type SandboxAnswer = { step: ImportStep } | { done: ImportableFile | ImportPlan } | { failure: string }
