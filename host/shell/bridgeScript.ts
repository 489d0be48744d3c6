/**
 * What the shell runs in each new document before the page's own code: in the page itself the object
 * `tavelin`, its only way out of the sandbox, and in a world of its own the surface, with the menu bar and
 * the dialogs.
 */
import type { ChannelAnswer, HostEvents, Language } from '../../shared/bridge/channels'
import type { TavelinBridge } from '../../src/bridge/types'
import { type ConnectionSettings, connect } from './chromium/page/connection'
import { documentFromParts, documentToParts } from './wire'

export { installSurface } from './chromium/page/surface'

export interface BridgeSettings extends ConnectionSettings {
  platform: string
}

/** The ways to the host that the bridge's methods use. */
export interface Transport {
  readonly platform: string
  lang(): string
  invoke(channel: string, ...args: unknown[]): Promise<unknown>
  on<E extends keyof HostEvents>(event: E, callback: (...payload: HostEvents[E]) => void): () => void
  pathOf(file: File): Promise<string>
}

export function installBridge(settings: BridgeSettings) {
  const connection = connect<HostEvents>(settings)
  if (!connection) return
  const bridge = createBridge({ ...connection, platform: settings.platform })
  Object.defineProperty(window, 'tavelin', { value: bridge, enumerable: true })
  // Each attempt to close the window then asks the host, which decides; nothing is shown to the user.
  addEventListener('beforeunload', (event) => event.preventDefault())
}

export function createBridge({ platform, lang, invoke, on, pathOf }: Transport): TavelinBridge {
  const call =
    (channel: string) =>
    (...args: unknown[]) =>
      invoke(channel, ...args)

  const openFileQueue: string[] = []
  let openFileListener: ((path: string) => void) | null = null
  on('app:open-file', (path) => {
    if (openFileListener) openFileListener(String(path))
    else openFileQueue.push(String(path))
  })

  const bridge = {
    platform,
    i18n: {
      lang(): Language {
        try {
          return lang() === 'en' ? 'en' : 'fr'
        } catch {
          return 'fr'
        }
      },
    },
    app: {
      info: call('app:info'),
      config: call('app:config'),
      openExternal: call('app:open-external'),
      setDocument: call('window:document'),
      onOpenFile(callback: (path: string) => void) {
        openFileListener = callback
        for (const path of openFileQueue.splice(0)) callback(path)
        return () => {
          if (openFileListener === callback) openFileListener = null
        }
      },
      onMenu: (callback: (command: string) => void) => on('app:menu', (command) => callback(String(command))),
      closeReady: call('app:close-ready'),
      askSave: (name: string | undefined, failed = false) => invoke('app:ask-save', { name, failed }),
    },
    telemetry: {
      track: call('telemetry:track'),
      config: call('telemetry:config'),
      crash: call('telemetry:crash'),
    },
    recovery: {
      write: async (data: unknown, meta?: object) => invoke('recovery:write', documentToParts(data), meta),
      info: call('recovery:info'),
      read: call('recovery:read'),
      clear: call('recovery:clear'),
    },
    auth: {
      session: call('auth:session'),
      login: (email: string, password: string) => invoke('auth:login', { email, password }),
      register: call('auth:register'),
      logout: call('auth:logout'),
      providers: call('auth:providers'),
      requestCode: call('auth:email-code'),
      verifyCode: call('auth:email-verify'),
      forgotPassword: call('auth:forgot'),
      resetPassword: call('auth:reset'),
      oauth: (provider: string, options = {}) => invoke('auth:oauth', provider, options),
      cancelOAuth: call('auth:oauth-cancel'),
      submitOAuthCode: call('auth:oauth-code'),
      onOAuthReady: (callback: () => void) => on('auth:oauth-ready', () => callback()),
      onExpired: (callback: () => void) => on('auth:expired', () => callback()),
    },
    account: {
      get: call('account:get'),
      update: call('account:update'),
      changePassword: (currentPassword: string, newPassword: string) =>
        invoke('account:password', { currentPassword, newPassword }),
      setNewsletter: (subscribed: boolean, via = 'account') =>
        invoke('account:newsletter', { subscribed, via }),
      deleteAccount: call('account:delete'),
    },
    ai: {
      command: call('ai:command'),
      cancel: call('ai:cancel'),
      image: call('ai:image'),
    },
    workshop: {
      list: call('workshop:list'),
      get: call('workshop:get'),
      model: call('workshop:model'),
      mine: call('workshop:mine'),
      publish: call('workshop:publish'),
      update: call('workshop:update'),
      remove: call('workshop:remove'),
      like: call('workshop:like'),
      report: (id: string, reason: string, message?: string) =>
        invoke('workshop:report', id, { reason, message }),
      thumbnail: call('workshop:thumbnail'),
    },
    support: {
      list: call('support:list'),
      create: (subject: string, message: string, category: string) =>
        invoke('support:create', { subject, message, category }),
      reply: call('support:reply'),
    },
    projects: {
      list: call('projects:list'),
      folder: call('projects:folder'),
      chooseFolder: call('projects:choose-folder'),
      async read(path: string) {
        const answer = (await invoke('projects:read', path)) as ChannelAnswer<'projects:read'>
        if (!answer.ok) return answer
        try {
          return { ok: true, data: documentFromParts(answer.data) }
        } catch {
          return answer.ifDamaged
        }
      },
      write: async (path: string, data: unknown) => invoke('projects:write', path, documentToParts(data)),
      pickOpen: call('projects:pick-open'),
      pickSave: call('projects:pick-save'),
      newPath: call('projects:new-path'),
      rename: call('projects:rename'),
      trash: call('projects:trash'),
      reveal: call('projects:reveal'),
    },
    cloud: {
      list: call('cloud:list'),
      links: call('cloud:links'),
      upload: call('cloud:upload'),
      download: call('cloud:download'),
      remove: call('cloud:remove'),
      onSynced: (callback: (...payload: HostEvents['cloud:synced']) => void) => on('cloud:synced', callback),
    },
    settings: {
      get: call('settings:get'),
      update: call('settings:update'),
    },
    updates: {
      status: call('updates:status'),
      check: call('updates:check'),
      download: call('updates:download'),
      install: call('updates:install'),
      onStatus: (callback: (...payload: HostEvents['updates:status']) => void) =>
        on('updates:status', callback),
    },
    geo: {
      search: (query: string, world?: boolean) => invoke('geo:search', query, Boolean(world)),
      parcelAt: call('geo:parcel'),
      parcelByRef: call('geo:parcel-ref'),
      regions: call('geo:regions'),
      parcelsIn: call('geo:parcels-in'),
      parcelByRegionRef: call('geo:parcel-ref-region'),
      terrain: call('geo:terrain'),
      cancelTerrain: call('geo:terrain-cancel'),
      importKml: call('geo:import-kml'),
      onProgress: (callback: (...payload: HostEvents['geo:progress']) => void) =>
        on('geo:progress', callback),
    },
    exporter: {
      save: call('export:save'),
    },
    importer: {
      pickModel: call('import:pick-model'),
      imageToJpeg: call('image:to-jpeg'),
      async pathOf(file: File) {
        const path = await pathOf(file).catch(() => '')
        // The user dropped it, so the page may now read and save it. Calls arrive in order: no need to wait.
        if (path.toLowerCase().endsWith('.tavelin')) invoke('projects:allow-dropped', path).catch(() => {})
        return path
      },
    },
  }
  for (const group of Object.values(bridge)) Object.freeze(group)
  return Object.freeze(bridge) as unknown as TavelinBridge // the host answers as the channel table says
}
