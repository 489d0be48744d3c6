/**
 * The desktop shell as the host sees it: window, menu, dialogs, single instance, links, files, secrets,
 * images, and the way to the page. Nothing outside `host/shell/` knows which program stands behind it.
 *
 * Every page runs sandboxed and without rights of its own, and no page can embed another one.
 */
import type { HostEvent, HostEvents, RequestChannel } from '../../shared/bridge/channels'

export interface Shell {
  readonly isPackaged: boolean
  readonly version: string
  readonly platform: NodeJS.Platform
  readonly args: readonly string[] // of this launch, without program and script
  readonly workingFolder: string // relative arguments are resolved against it
  readonly executable: string

  folder(name: ShellFolder): string
  setUserData(path: string): void // before anything reads the folder

  preferredLanguages(): readonly string[] // most wanted first
  locale(): string
  systemVersion(): string // "13.6.1"; may fail

  whenReady(): Promise<void>
  on<E extends keyof ShellEvents>(event: E, listener: (...details: ShellEvents[E]) => void): () => void

  /** True when no other instance uses the same user-data folder; else that one hears `secondInstance`. */
  claimInstance(): Promise<boolean>
  handleScheme(scheme: string): void
  quit(): void
  /** Whether the system still shows the application, and can reopen it, once its window is closed. */
  readonly livesWithoutWindow: boolean

  allowPermissions(allowed: ReadonlySet<string>): void
  setAbout(about: { name: string; version: string }): void
  setDockIcon(path: string): void
  setMenu(menus: readonly MenuItem[]): void
  createWindow(options: WindowOptions): ShellWindow
  /** The address under which a window loads a built page. */
  pageUrl(indexFile: string): string

  /** Gives the index of the button chosen. */
  showMessage(parent: ShellWindow | null, message: MessageOptions): Promise<number>
  pickFile(parent: ShellWindow | null, options: PickFileOptions): Promise<string | null>
  pickFolder(parent: ShellWindow | null, options: { title: string }): Promise<string | null>
  /** The path ends in the filter's extension, and the user has agreed to replace a file that is there. */
  pickSaveFile(parent: ShellWindow | null, options: PickSaveOptions): Promise<string | null>

  openLink(url: string): Promise<void> // resolves once the system has the link, not when it is shown
  trash(path: string): Promise<void>
  reveal(path: string): void

  /** A request channel of the page. What the handler throws reaches the page as a rejection. */
  handle(channel: RequestChannel, handler: RequestHandler): void
  /** A channel that the page reads without waiting; asked again whenever its answer may have changed. */
  handleInstantly(channel: RequestChannel, handler: (sender: Sender) => string): void

  readonly secrets: SecretStore
  /** An image from a file or its bytes, upright; null when it cannot be read. */
  openImage(source: string | Uint8Array): Promise<ShellImage | null>
}

export type ShellFolder =
  | 'appData' // the system's place for application data
  | 'userData'
  | 'documents'
  | 'temp'
  | 'home'
  | 'resources'
  | 'script' // of the host's own script

export type RequestHandler = (sender: Sender, ...args: unknown[]) => unknown

/** The page that made a request. */
export interface Sender {
  readonly url: string // of the frame that asked; empty when unknown
  send<E extends HostEvent>(event: E, ...payload: HostEvents[E]): void
  isDestroyed(): boolean
}

export interface Preventable {
  prevent(): void
}

export interface ShellEvents {
  secondInstance: [args: string[], workingFolder: string]
  openUrl: [url: string]
  openFile: [path: string]
  activate: [hasWindow: boolean]
  beforeQuit: [] // before the windows are asked to close
  willQuit: [event: Preventable] // after they have closed; comes again with the next `quit`
  allWindowsClosed: []
  helperGone: [helper: ProcessEnd & { type: string; name?: string | undefined }]
}

export interface ProcessEnd {
  reason: string
  exitCode: number
  clean: boolean
}

export interface WindowOptions {
  title: string
  width: number
  height: number
  minWidth: number
  minHeight: number
  background: string
  icon: string // path of an image; left out when it cannot be read
  hidden: boolean // drawn but never shown, its timers at full speed
}

export interface ShellWindow {
  on<E extends keyof WindowEvents>(event: E, listener: (...details: WindowEvents[E]) => void): () => void
  load(url: string): void
  reload(): void
  isLoading(): boolean
  hasLivePage(): boolean // false from a crash of the page until its reload
  show(): void
  focus(): void
  restore(): void
  isMinimized(): boolean
  close(): void
  isDestroyed(): boolean
  setTitle(title: string): void
  setEdited(edited: boolean): void // mark on the close button, macOS
  setRepresentedFile(path: string): void // macOS; "" for none
  send<E extends HostEvent>(event: E, ...payload: HostEvents[E]): void
}

export interface WindowEvents {
  firstFrame: []
  closing: [event: Preventable] // each attempt, whoever makes it
  closed: []
  loaded: []
  pageGone: [end: ProcessEnd]
  navigating: [url: string, event: Preventable]
  openingWindow: [url: string] // always denied
}

export type MenuItem =
  | { type: 'separator' } // drawn only between two items, and once
  | { type: 'submenu'; label: string; items: readonly MenuItem[] }
  | { type: 'role'; role: MenuRole; label: string }
  | {
      type: 'item'
      label: string
      click(): void
      /** "Mod+Shift+S", Mod being Command on macOS and Control elsewhere. */
      shortcut?: string
      shownOnly?: boolean // the page handles the key itself
      disabled?: boolean
    }

/** Items whose action the system or the shell provides. */
export type MenuRole =
  | 'about'
  | 'hide'
  | 'hideOthers'
  | 'unhide'
  | 'quit'
  | 'cut'
  | 'copy'
  | 'paste'
  | 'fullscreen'
  | 'devTools'
  | 'windowMenu'

export interface MessageOptions {
  kind: 'error' | 'warning' | 'info'
  message: string
  detail?: string
  buttons: readonly string[] // one to three
  defaultButton?: number // 0
  dismissButton?: number // answered when the box is dismissed; the last one
}

export interface FileFilter {
  name: string
  extensions: readonly string[] // without the dot
}

export interface PickFileOptions {
  title: string
  folder?: string
  button?: string // left out by the dialogs of systems that name their buttons themselves
  filters: readonly FileFilter[]
}

export interface PickSaveOptions {
  title: string
  path: string // proposed, whole
  filter: FileFilter
}

/** Seals texts so that another account of this computer cannot read them. Sealed bytes never begin with "{". */
export interface SecretStore {
  isAvailable(): boolean
  seal(text: string): Uint8Array
  open(bytes: Uint8Array): string
  isAvailableAsync?(): Promise<boolean>
  sealAsync?(text: string): Promise<Uint8Array>
  openAsync?(bytes: Uint8Array): Promise<{ text: string; reseal: boolean }>
}

export interface ShellImage {
  readonly width: number
  readonly height: number
  /** Scaled to the given side, keeping its proportions. `quality` from 0 to 100. */
  toJpeg(options: { width?: number; height?: number; quality: number }): Promise<Uint8Array>
}
