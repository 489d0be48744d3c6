/**
 * A desktop shell for unit tests: no window, no system. It keeps its folders below a temporary one,
 * records what it is asked to do, answers dialogs from `answers`, and lets a test call channels as the
 * page would.
 */
import { mkdtempSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import type { HostEvent, HostEvents, RequestChannel } from '../../shared/bridge/channels'
import { Emitter, isPrevented } from './emitter'
import type {
  MenuItem,
  MessageOptions,
  PickFileOptions,
  PickSaveOptions,
  RequestHandler,
  Sender,
  Shell,
  ShellEvents,
  ShellFolder,
  ShellImage,
  ShellWindow,
  WindowEvents,
  WindowOptions,
} from './types'

const FAKE_PAGE_URL = 'http://tavelin.localhost/'

/** Facts such as `platform` or `args` can be set for one test. */
export function createFakeShell(facts: Partial<Shell> = {}): FakeShell {
  return Object.assign(new FakeShell(), facts)
}

export class FakeShell implements Shell {
  readonly root = mkdtempSync(join(tmpdir(), 'tavelin-test-'))
  readonly isPackaged = false
  readonly version = '0.9.3'
  readonly platform: NodeJS.Platform = 'linux'
  readonly args: readonly string[] = []
  readonly workingFolder = this.root
  readonly executable = join(this.root, 'tavelin')
  readonly livesWithoutWindow = false

  /** What the user does with the dialogs to come. */
  readonly answers = {
    message: 0,
    file: null as string | null,
    folder: null as string | null,
    saveFile: null as string | null,
    image: null as ShellImage | null,
  }
  instanceIsFree = true

  // what the shell was asked to do
  readonly messages: MessageOptions[] = []
  readonly pickers: (PickFileOptions | PickSaveOptions | { title: string })[] = []
  readonly links: string[] = []
  readonly trashed: string[] = []
  readonly revealed: string[] = []
  readonly schemes: string[] = []
  readonly windows: FakeWindow[] = []
  readonly sent: SentEvent[] = [] // by handlers, to the page that called them
  permissions: ReadonlySet<string> = new Set()
  menu: readonly MenuItem[] = []
  about = { name: '', version: '' }
  quits = 0 // quits that nothing prevented

  private readonly folders = new Map<ShellFolder, string>([['script', join(this.root, 'dist', 'host')]])
  private readonly events = new Emitter<ShellEvents>()
  private readonly handlers = new Map<string, RequestHandler>()

  folder(name: ShellFolder) {
    return this.folders.get(name) ?? join(this.root, name)
  }
  setUserData(path: string) {
    this.folders.set('userData', path)
  }
  preferredLanguages(): readonly string[] {
    return ['fr-FR']
  }
  locale() {
    return 'fr'
  }
  systemVersion() {
    return '6.1.0'
  }
  async whenReady() {}

  on<E extends keyof ShellEvents>(event: E, listener: (...details: ShellEvents[E]) => void) {
    return this.events.on(event, listener)
  }
  emit<E extends keyof ShellEvents>(event: E, ...details: ShellEvents[E]) {
    this.events.emit(event, ...details)
  }

  async claimInstance() {
    return this.instanceIsFree
  }
  handleScheme(scheme: string) {
    this.schemes.push(scheme)
  }
  quit() {
    this.emit('beforeQuit')
    for (const window of this.windows) window.close()
    if (this.windows.some((window) => !window.isDestroyed())) return
    if (!isPrevented((event) => this.emit('willQuit', event))) this.quits += 1
  }

  allowPermissions(allowed: ReadonlySet<string>) {
    this.permissions = allowed
  }
  setAbout(about: { name: string; version: string }) {
    this.about = about
  }
  setDockIcon() {}
  setMenu(menus: readonly MenuItem[]) {
    this.menu = menus
  }
  pageUrl() {
    return FAKE_PAGE_URL
  }
  createWindow(options: WindowOptions) {
    const window = new FakeWindow(options)
    this.windows.push(window)
    return window
  }

  async showMessage(_parent: ShellWindow | null, message: MessageOptions) {
    this.messages.push(message)
    return this.answers.message
  }
  async pickFile(_parent: ShellWindow | null, options: PickFileOptions) {
    this.pickers.push(options)
    return this.answers.file
  }
  async pickFolder(_parent: ShellWindow | null, options: { title: string }) {
    this.pickers.push(options)
    return this.answers.folder
  }
  async pickSaveFile(_parent: ShellWindow | null, options: PickSaveOptions) {
    this.pickers.push(options)
    return this.answers.saveFile
  }

  async openLink(url: string) {
    this.links.push(url)
  }
  async trash(path: string) {
    this.trashed.push(path)
  }
  reveal(path: string) {
    this.revealed.push(path)
  }

  handle(channel: RequestChannel, handler: RequestHandler) {
    this.handlers.set(channel, handler)
  }
  handleInstantly(channel: RequestChannel, handler: (sender: Sender) => string) {
    this.handlers.set(channel, handler)
  }
  channels() {
    return [...this.handlers.keys()]
  }
  /** Calls a channel as the page does. */
  call(channel: RequestChannel, ...args: unknown[]): Promise<unknown> {
    return this.callFrom(FAKE_PAGE_URL, channel, ...args)
  }
  async callFrom(url: string, channel: RequestChannel, ...args: unknown[]): Promise<unknown> {
    const handler = this.handlers.get(channel)
    if (!handler) throw new Error(`No such channel: ${channel}`)
    const sender: Sender = {
      url,
      send: (event, ...payload) => void this.sent.push({ event, payload }),
      isDestroyed: () => false,
    }
    return handler(sender, ...args)
  }

  readonly secrets = {
    isAvailable: () => true,
    seal: (text: string): Uint8Array => Buffer.from(`sealed:${Buffer.from(text).toString('base64')}`),
    open(bytes: Uint8Array) {
      const [, text] = /^sealed:(.*)$/.exec(Buffer.from(bytes).toString()) ?? []
      if (text === undefined) throw new Error('Sealed by another account')
      return Buffer.from(text, 'base64').toString()
    },
  }
  async openImage() {
    return this.answers.image
  }
}

interface SentEvent {
  event: HostEvent
  payload: unknown[]
}

class FakeWindow implements ShellWindow {
  url = ''
  title: string
  edited = false
  representedFile = ''
  loading = false
  live = true
  minimized = false
  shown = false
  destroyed = false
  focused = 0
  reloads = 0
  readonly sent: SentEvent[] = []
  private readonly events = new Emitter<WindowEvents>()

  constructor(readonly options: WindowOptions) {
    this.title = options.title
  }

  on<E extends keyof WindowEvents>(event: E, listener: (...details: WindowEvents[E]) => void) {
    return this.events.on(event, listener)
  }
  emit<E extends keyof WindowEvents>(event: E, ...details: WindowEvents[E]) {
    this.events.emit(event, ...details)
  }

  load(url: string) {
    this.url = url
    this.loading = true
  }
  reload() {
    this.reloads += 1
    this.loading = true
  }
  finishLoad() {
    this.loading = false
    this.live = true
    this.emit('loaded')
  }
  crash() {
    this.live = false
    this.emit('pageGone', { reason: 'crashed', exitCode: 5, clean: false })
  }
  isLoading() {
    return this.loading
  }
  hasLivePage() {
    return this.live
  }
  show() {
    this.shown = true
  }
  focus() {
    this.focused += 1
  }
  restore() {
    this.minimized = false
  }
  isMinimized() {
    return this.minimized
  }
  close() {
    if (this.destroyed || isPrevented((event) => this.emit('closing', event))) return
    this.destroyed = true
    this.emit('closed')
  }
  isDestroyed() {
    return this.destroyed
  }
  setTitle(title: string) {
    this.title = title
  }
  setEdited(edited: boolean) {
    this.edited = edited
  }
  setRepresentedFile(path: string) {
    this.representedFile = path
  }
  send<E extends HostEvent>(event: E, ...payload: HostEvents[E]) {
    this.sent.push({ event, payload })
  }
}
