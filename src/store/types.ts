/** What the application's screens share. */
export type AppScreen = 'boot' | 'auth' | 'home' | 'editor'
export type HomeSection = 'projects' | 'workshop' | 'account' | 'settings' | 'support'

export type ToastTone = 'info' | 'success' | 'error'

export interface ToastAction {
  label: string
  run: () => void
}

export interface Toast {
  id: number
  message: string
  tone: ToastTone
  action?: ToastAction
  stays?: boolean // until it is closed
}

export type ProjectTemplateId = 'vierge' | 'maison' | 'esquisse' | 'parcelle' | 'terrain' | 'modele' // a sample house, named by `model`

/** What the editor is asked to open next. */
export type OpenRequest =
  | { kind: 'file'; path: string }
  | {
      kind: 'new'
      name: string
      template: ProjectTemplateId
      model?: string
      prompt?: string // for the virtual architect
      sketch?: string // a sketch template
    }
  | { kind: 'workshop'; itemId: string; title: string }
  | { kind: 'recovery' }

/** What the screens around the editor need of it. */
export interface OpenEditor {
  readonly active: boolean // its screen is the one shown
  readonly isDirty: boolean
  readonly docInfo: { name: string; path: string | null }
  undo(): void
  redo(): void
  selectAll(): void
  relocate(path: string, name?: string): void
  newDocument(name?: string): void
  insertWorkshopItem(item: { id: string; title: string }): Promise<boolean>
}
