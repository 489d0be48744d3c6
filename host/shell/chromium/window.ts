/**
 * The application window: one browser process that shows one page, and nothing else.
 *
 * The browser asks the page before it closes or leaves it; the bridge script always objects, which hands
 * each such question to the host, where it is answered without the user seeing it.
 */
import { randomBytes } from 'node:crypto'
import type { HostEvent, HostEvents } from '../../../shared/bridge/channels'
import { Emitter, isPrevented } from '../emitter'
import type { Sender, ShellWindow, WindowEvents, WindowOptions } from '../types'
import { type Browser, type BrowserOptions, extraArguments, startBrowser } from './browser'
import { type Answerer, Connection } from './connection'
import { BLANK_URL, type PageServer } from './pageServer'
import { Surface } from './surface'

const SURFACE_WORLD = 'tavelin-shell'
const CLOSE_LIMIT_MS = 5000
const NAVIGATION_ASKS_WITHIN_MS = 2000

/** What the shell lends to its window. */
export interface WindowServices {
  server: PageServer
  bridgeScript: string
  profile: string // folder
  isPackaged: boolean
  permissions: ReadonlySet<string>
  answer(sender: Sender, channel: string, args: unknown[]): unknown
  readLanguage(sender: Sender): string
}

export class ChromiumWindow implements ShellWindow {
  readonly surface: Surface
  private readonly events = new Emitter<WindowEvents>()
  private readonly secrets = { page: newSecret(), surface: newSecret() }

  private browser: Browser | null = null
  private session: string | undefined // of the page, with the debugger
  private target = ''
  private url = '' // that the host wants
  private shownUrl = '' // that the page has

  private connection: Connection | null = null
  private unsent: [event: string, payload: unknown[]][] = []
  private state: 'loading' | 'loaded' | 'gone' = 'loading'
  private hasLoaded = false // the document; `loaded` also waits for its connection
  private language = ''
  private bridgeScriptId: Promise<string> | null = null

  /** A navigation that the browser is about to ask about; without one, the question means closing. */
  private navigation: { url: string; fromPage: boolean; at: number } | null = null
  private hostNavigates = false
  private isClosing = false
  private destroyed = false

  private release = () => {}
  private prepared = Promise.resolve()

  constructor(
    private readonly options: WindowOptions,
    private readonly services: WindowServices,
  ) {
    this.surface = new Surface(options, this)
  }

  /** Resolves once the bridge will be there before the first script of any document. */
  documentsMayLoad = () => this.prepared

  private admitPage() {
    const { server, answer } = this.services
    const answerPage: Answerer = (channel, args) =>
      channel === 'shell:path-of' ? this.pathOf(String(args[0])) : answer(this.sender(), channel, args)
    server.admit(this.secrets.page, this.origin(), (socket) => {
      this.connection = new Connection(socket, answerPage, () => this.renewLanguage())
      for (const [event, payload] of this.unsent.splice(0)) this.connection.emit(event, ...payload)
      this.checkLoaded()
    })
    server.admit(this.secrets.surface, this.origin(), (socket) => this.surface.connect(socket))
  }

  private origin() {
    return new URL(this.url).origin
  }

  on<E extends keyof WindowEvents>(event: E, listener: (...details: WindowEvents[E]) => void) {
    return this.events.on(event, listener)
  }

  load(url: string) {
    this.url = url
    this.open(url)
  }

  reload() {
    this.load(this.url)
  }

  isLoading() {
    return this.state === 'loading'
  }

  hasLivePage() {
    return this.state !== 'gone'
  }

  show() {} // the browser shows its window by itself

  focus() {
    this.run('Page.bringToFront')
    this.setBounds({ windowState: 'normal' })
  }

  restore() {
    this.setBounds({ windowState: 'normal' })
  }

  isMinimized() {
    return false // not known without asking; `focus` restores in any case
  }

  minimize() {
    this.setBounds({ windowState: 'minimized' })
  }

  async toggleFullscreen() {
    const { bounds } = await this.bounds()
    this.setBounds({ windowState: bounds.windowState === 'fullscreen' ? 'normal' : 'fullscreen' })
  }

  resize(width: number, height: number) {
    this.setBounds({ width, height })
  }

  /** Cut, copy or paste in the field that has the focus. */
  edit(command: 'cut' | 'copy' | 'paste') {
    this.run('Input.dispatchKeyEvent', { type: 'keyDown', commands: [command] })
    this.run('Input.dispatchKeyEvent', { type: 'keyUp' })
  }

  close() {
    if (this.destroyed || this.isClosing) return
    if (!isPrevented((event) => this.events.emit('closing', event))) this.end()
  }

  isDestroyed() {
    return this.destroyed
  }

  isEnding() {
    return this.isClosing
  }

  setTitle(title: string) {
    this.surface.setTitle(title)
  }

  setEdited() {} // the browser's window has no such mark
  setRepresentedFile() {}

  send<E extends HostEvent>(event: E, ...payload: HostEvents[E]) {
    if (this.connection) this.connection.emit(event, ...payload)
    else this.unsent.push([event, payload])
  }

  /** Brings a page for message boxes when the application's own is gone. */
  ensureSurface() {
    if (this.state === 'gone' && this.shownUrl !== BLANK_URL) this.open(BLANK_URL)
  }

  private sender(): Sender {
    const connection = this.connection
    return {
      url: this.shownUrl,
      send: (event, ...payload) => connection?.emit(event, ...payload),
      isDestroyed: () => !connection?.isOpen(),
    }
  }

  private open(url: string) {
    if (url === this.url) this.state = 'loading'
    this.hasLoaded = false
    this.connection = null
    this.hostNavigates = true
    if (this.browser) this.run('Page.navigate', { url })
    else this.start(url)
  }

  private start(url: string) {
    this.admitPage()
    this.prepared = new Promise((done) => {
      this.release = done
    })
    const { width, height, hidden } = this.options
    const settings: BrowserOptions = {
      url,
      width,
      height,
      hidden,
      language: this.services.readLanguage({ ...this.sender(), url: this.url }),
      profile: this.services.profile,
      pagePort: this.services.server.port,
    }
    const browser = startBrowser(settings)
    this.browser = browser
    this.session = undefined
    browser.process.on('exit', (code, signal) => this.ended(browser, code ?? -1, signal))
    this.listen(browser)
    browser.devTools.send('Target.setDiscoverTargets', { discover: true, filter: [{ type: 'page' }] })
    browser.devTools.send('Target.setAutoAttach', {
      autoAttach: true,
      waitForDebuggerOnStart: true,
      flatten: true,
      filter: [{ type: 'page' }],
    })
  }

  private listen({ devTools }: Browser) {
    devTools.on('Target.attachedToTarget', ({ sessionId, targetInfo }) => {
      if (this.session) {
        // A second window, whoever opened it. `Page.windowOpen` has told the address.
        devTools.send('Target.closeTarget', { targetId: targetInfo.targetId })
        return
      }
      this.session = sessionId
      this.target = targetInfo.targetId
      this.prepare()
    })
    devTools.on('Target.detachedFromTarget', ({ sessionId }) => {
      if (sessionId === this.session) this.end()
    })
    devTools.on('Target.targetCrashed', ({ targetId, status, errorCode }) => {
      if (targetId === this.target) this.lose(status, errorCode)
    })
    devTools.on('Page.windowOpen', ({ url }) => this.events.emit('openingWindow', url))

    const isMainFrame = (frameId: string) => frameId === this.target
    const announce = (url: string, fromPage: boolean) => {
      this.navigation = { url, fromPage, at: Date.now() }
    }
    devTools.on(
      'Page.frameRequestedNavigation',
      ({ frameId, url }) => isMainFrame(frameId) && announce(url, true),
    )
    devTools.on('Page.frameStartedNavigating', ({ frameId, url, navigationType }) => {
      if (isMainFrame(frameId) && navigationType.startsWith('reload') && !this.navigation)
        announce(url, false)
    })
    devTools.on('Page.navigatedWithinDocument', () => {
      this.navigation = null
    })
    devTools.on('Page.frameNavigated', ({ frame }) => {
      if (!isMainFrame(frame.id)) return
      this.navigation = null
      this.hostNavigates = false
      this.shownUrl = frame.url
      if (this.state === 'loaded') {
        this.state = 'loading' // the page has reloaded itself
        this.hasLoaded = false
        this.connection = null
      }
    })
    devTools.on('Page.domContentEventFired', () => this.events.emit('firstFrame'))
    devTools.on('Page.loadEventFired', () => {
      this.hasLoaded = true
      // The browser lets a page object to its closing only once the user has done something in it.
      this.run('Runtime.evaluate', { expression: '0', userGesture: true })
      this.checkLoaded()
    })

    devTools.on('Page.javascriptDialogOpening', ({ type }) => {
      const accept = type !== 'beforeunload' || this.mayLeave()
      this.run('Page.handleJavaScriptDialog', { accept })
    })
    devTools.on('Fetch.requestPaused', ({ requestId, request, frameId }) => {
      if (isMainFrame(frameId) && (this.hostNavigates || this.mayNavigate(request.url))) {
        this.run('Fetch.continueRequest', { requestId })
      } else {
        this.run('Fetch.failRequest', { requestId, errorReason: 'Aborted' })
      }
    })
  }

  private async prepare() {
    const { server, isPackaged, permissions } = this.services
    const origin = this.origin()
    const { minWidth, minHeight } = this.options
    this.bridgeScriptId = this.addBridgeScript()
    const connection = {
      address: server.socketAddress(origin),
      origin,
      secret: this.secrets.surface,
      lang: '',
    }
    const inspectable = !isPackaged && extraArguments().length > 0
    const surface = { ...connection, platform: process.platform, minWidth, minHeight, inspectable }
    // What is not granted here is refused, without a question to the user.
    this.browser?.devTools
      .send('Browser.grantPermissions', {
        origin,
        permissions: permissions.has('clipboard-sanitized-write') ? ['clipboardSanitizedWrite'] : [],
      })
      .catch((error) => console.error('[tavelin]', error))
    this.run('Emulation.setDefaultBackgroundColorOverride', { color: parseColor(this.options.background) })
    await Promise.all([
      this.run('Page.enable'),
      this.bridgeScriptId,
      this.run('Page.addScriptToEvaluateOnNewDocument', {
        source: this.script('installSurface', surface),
        worldName: SURFACE_WORLD,
      }),
      this.run('Fetch.enable', { patterns: [{ urlPattern: '*', resourceType: 'Document' }] }),
    ])
    this.release()
  }

  private script(install: string, settings: object): string {
    return `(() => {${this.services.bridgeScript}\n;tavelinBridge.${install}(${JSON.stringify(settings)})})()`
  }

  private async addBridgeScript(): Promise<string> {
    const { server, readLanguage } = this.services
    const origin = this.origin()
    this.language = readLanguage({ ...this.sender(), url: this.url })
    const settings = {
      address: server.socketAddress(origin),
      origin,
      secret: this.secrets.page,
      lang: this.language,
      platform: process.platform,
    }
    const source = this.script('installBridge', settings)
    const added = await this.run('Page.addScriptToEvaluateOnNewDocument', { source })
    return added?.identifier ?? ''
  }

  /** The page reads the language without waiting, so its copy must be right before anything else arrives. */
  private renewLanguage() {
    const language = this.services.readLanguage(this.sender())
    if (language === this.language || this.shownUrl === BLANK_URL) return
    this.language = language
    this.connection?.send({ lang: language })
    const before = this.bridgeScriptId
    this.bridgeScriptId = this.addBridgeScript()
    before?.then((identifier) => this.run('Page.removeScriptToEvaluateOnNewDocument', { identifier }))
  }

  private checkLoaded() {
    if (this.state !== 'loading' || !this.hasLoaded || !this.connection || this.shownUrl === BLANK_URL) return
    this.state = 'loaded'
    this.events.emit('loaded')
  }

  /** The browser asks whether the page may go: because it navigates, or because the window closes. */
  private mayLeave(): boolean {
    const navigation = this.navigation
    this.navigation = null
    if (this.hostNavigates) return true
    if (navigation && Date.now() - navigation.at < NAVIGATION_ASKS_WITHIN_MS) {
      return navigation.fromPage && this.mayNavigate(navigation.url)
    }
    return this.isClosing || !isPrevented((event) => this.events.emit('closing', event))
  }

  private mayNavigate(url: string): boolean {
    return !isPrevented((event) => this.events.emit('navigating', url, event))
  }

  private lose(reason: string, exitCode: number) {
    if (this.state === 'gone' || this.isClosing) return
    this.state = 'gone'
    this.shownUrl = ''
    this.connection = null
    this.unsent = []
    this.events.emit('pageGone', { reason, exitCode, clean: false })
  }

  private end() {
    if (this.isClosing) return
    this.isClosing = true
    const { browser } = this
    if (!browser) return this.finish()
    browser.devTools.send('Browser.close').catch(() => {}) // it may answer no more
    setTimeout(() => browser.process.kill('SIGKILL'), CLOSE_LIMIT_MS).unref()
  }

  private ended(browser: Browser, exitCode: number, signal: string | null) {
    if (browser !== this.browser) return
    this.browser = null
    if (this.isClosing) this.finish()
    else this.lose(signal ? `browser-${signal.toLowerCase()}` : 'browser-exited', exitCode)
  }

  private finish() {
    this.destroyed = true
    this.events.emit('closed')
  }

  private async pathOf(name: string): Promise<string> {
    const file = await this.run('Runtime.evaluate', { expression: `window[${JSON.stringify(name)}]` })
    const objectId = file?.result.objectId
    if (!objectId) return ''
    const info = await this.run('DOM.getFileInfo', { objectId })
    this.run('Runtime.releaseObject', { objectId })
    return info?.path ?? ''
  }

  private async bounds() {
    if (!this.browser) throw new Error('The window is closed.')
    return this.browser.devTools.send('Browser.getWindowForTarget', { targetId: this.target })
  }

  private async setBounds(bounds: { width?: number; height?: number; windowState?: WindowState }) {
    try {
      const { windowId, bounds: now } = await this.bounds()
      if (bounds.windowState && bounds.windowState === now.windowState) return
      await this.browser?.devTools.send('Browser.setWindowBounds', { windowId, bounds })
    } catch {
      // the window is closing
    }
  }

  /** A command to the page; null when the page is gone, which other events tell. */
  private run: RunCommand = async (method, ...params) => {
    try {
      return (await this.browser?.devTools.sendTo(this.session, method, params[0])) ?? null
    } catch {
      return null
    }
  }
}

type WindowState = 'normal' | 'minimized' | 'maximized' | 'fullscreen'
type Commands = import('devtools-protocol/types/protocol-mapping.js').ProtocolMapping.Commands
type RunCommand = <M extends keyof Commands>(
  method: M,
  ...params: Commands[M]['paramsType']
) => Promise<Commands[M]['returnType'] | null>

/** "#rrggbb" */
function parseColor(color: string) {
  const [r = 0, g = 0, b = 0] = (color.match(/[0-9a-f]{2}/gi) ?? []).map((part) => Number.parseInt(part, 16))
  return { r, g, b }
}

const newSecret = () => randomBytes(32).toString('hex')
