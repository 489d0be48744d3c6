import type {
  ChannelAnswer,
  ChannelArguments,
  DocumentState,
  HostEvents,
  Language,
  RequestChannel,
} from '../../shared/bridge/channels'
import type { ApiResult } from '../../shared/bridge/results'

/** A method that hands its arguments unchanged to one request channel. */
type Call<C extends RequestChannel> = (...args: ChannelArguments<C>) => Promise<ChannelAnswer<C>>
type Answer<C extends RequestChannel> = Promise<ChannelAnswer<C>>
type Unsubscribe = () => void

/** The object `tavelin` of the page's global scope: the page's only way to the host. */
export interface TavelinBridge {
  readonly platform: string
  readonly i18n: {
    lang(): Language // in the same turn
  }
  readonly app: {
    info: Call<'app:info'>
    config: Call<'app:config'>
    openExternal: Call<'app:open-external'>
    setDocument(doc: DocumentState): Answer<'window:document'>
    /** At most one listener; files opened before it came are handed to it at once. */
    onOpenFile(callback: (path: string) => void): Unsubscribe
    onMenu(callback: (command: string) => void): Unsubscribe
    closeReady: Call<'app:close-ready'>
    askSave(name: string | undefined, failed?: boolean): Answer<'app:ask-save'>
  }
  readonly telemetry: {
    track: Call<'telemetry:track'>
    config: Call<'telemetry:config'>
    crash: Call<'telemetry:crash'>
  }
  readonly recovery: {
    write(data: unknown, meta?: { name?: string; path?: string | null }): Answer<'recovery:write'>
    info: Call<'recovery:info'>
    read: Call<'recovery:read'>
    clear: Call<'recovery:clear'>
  }
  readonly auth: {
    session: Call<'auth:session'>
    login(email: string, password: string): Answer<'auth:login'>
    register: Call<'auth:register'>
    logout: Call<'auth:logout'>
    providers: Call<'auth:providers'>
    requestCode: Call<'auth:email-code'>
    verifyCode: Call<'auth:email-verify'>
    forgotPassword: Call<'auth:forgot'>
    resetPassword: Call<'auth:reset'>
    oauth(provider: string, options?: { newsletter?: boolean }): Answer<'auth:oauth'>
    cancelOAuth: Call<'auth:oauth-cancel'>
    submitOAuthCode: Call<'auth:oauth-code'>
    onOAuthReady(callback: () => void): Unsubscribe
    onExpired(callback: () => void): Unsubscribe
  }
  readonly account: {
    get: Call<'account:get'>
    update: Call<'account:update'>
    changePassword(currentPassword: string, newPassword: string): Answer<'account:password'>
    setNewsletter(subscribed: boolean, via?: 'prompt' | 'account'): Answer<'account:newsletter'>
    deleteAccount: Call<'account:delete'>
  }
  readonly ai: {
    command: Call<'ai:command'>
    cancel: Call<'ai:cancel'>
    image: Call<'ai:image'>
  }
  readonly workshop: {
    list: Call<'workshop:list'>
    get: Call<'workshop:get'>
    model: Call<'workshop:model'>
    mine: Call<'workshop:mine'>
    publish: Call<'workshop:publish'>
    update: Call<'workshop:update'>
    remove: Call<'workshop:remove'>
    like: Call<'workshop:like'>
    report(id: string, reason: string, message?: string): Answer<'workshop:report'>
    thumbnail: Call<'workshop:thumbnail'>
  }
  readonly support: {
    list: Call<'support:list'>
    create(subject: string, message: string, category: string): Answer<'support:create'>
    reply: Call<'support:reply'>
  }
  readonly projects: {
    list: Call<'projects:list'>
    folder: Call<'projects:folder'>
    chooseFolder: Call<'projects:choose-folder'>
    read(path: string): Promise<ApiResult>
    write(path: string, data: unknown): Answer<'projects:write'>
    pickOpen: Call<'projects:pick-open'>
    pickSave: Call<'projects:pick-save'>
    newPath: Call<'projects:new-path'>
    rename: Call<'projects:rename'>
    trash: Call<'projects:trash'>
    reveal: Call<'projects:reveal'>
  }
  readonly cloud: {
    list: Call<'cloud:list'>
    links: Call<'cloud:links'>
    upload: Call<'cloud:upload'>
    download: Call<'cloud:download'>
    remove: Call<'cloud:remove'>
    onSynced(callback: (...payload: HostEvents['cloud:synced']) => void): Unsubscribe
  }
  readonly settings: {
    get: Call<'settings:get'>
    update: Call<'settings:update'>
  }
  readonly updates: {
    status: Call<'updates:status'>
    check: Call<'updates:check'>
    download: Call<'updates:download'>
    install: Call<'updates:install'>
    onStatus(callback: (...payload: HostEvents['updates:status']) => void): Unsubscribe
  }
  readonly geo: {
    search(query: string, world?: boolean): Answer<'geo:search'>
    parcelAt: Call<'geo:parcel'>
    parcelByRef: Call<'geo:parcel-ref'>
    regions: Call<'geo:regions'>
    parcelsIn: Call<'geo:parcels-in'>
    parcelByRegionRef: Call<'geo:parcel-ref-region'>
    terrain: Call<'geo:terrain'>
    cancelTerrain: Call<'geo:terrain-cancel'>
    importKml: Call<'geo:import-kml'>
    onProgress(callback: (...payload: HostEvents['geo:progress']) => void): Unsubscribe
  }
  readonly exporter: {
    save: Call<'export:save'>
  }
  readonly importer: {
    pickModel: Call<'import:pick-model'>
    imageToJpeg: Call<'image:to-jpeg'>
    /** Path of a file dropped on the window, "" when there is none; a project becomes readable by it. */
    pathOf(file: File): Promise<string>
  }
}

declare global {
  interface Window {
    tavelin?: TavelinBridge
  }
}
