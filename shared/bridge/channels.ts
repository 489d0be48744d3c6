/**
 * Everything that crosses between host and page, one row a channel: its arguments as the host receives
 * them, and its answer. Both sides are typed from these two tables.
 *
 * Values cross as copies of plain data; byte arrays stay byte arrays, and may arrive one by one.
 */
import type { MenuCommand } from '../commands'
import type {
  ExportCompanion,
  ExportKind,
  JpegImage,
  ModelFileResult,
  ProjectListEntry,
  RecoveryMeta,
} from '../files'
import type {
  GeoBox,
  KmlResult,
  ParcelRecord,
  ParcelReference,
  PlaceResult,
  RegionInfo,
  TerrainProgress,
  TerrainRequest,
  TerrainResult,
} from '../geo'
import type { Language } from '../language'
import type { SettingsPatch, SettingsRecord } from '../settings'
import type {
  AccountRecord,
  AiReply,
  AiRequest,
  CloudProjectList,
  CloudUpload,
  HouseImageRequest,
  HouseImageResult,
  RegisterRequest,
  RemoteConfig,
  SessionCheck,
  SignInProviders,
  SupportTicket,
  UserRecord,
  VerifyCodeRequest,
  WorkshopItem,
  WorkshopPatch,
  WorkshopPublication,
  WorkshopQuery,
} from '../tavelin-api'
import type { CrashReport } from '../telemetry'
import type { UpdateStatus } from '../updates'
import type { ApiFailure, ApiResult, ApiSuccess } from './results'

interface AppInfo {
  version: string
  platform: string // `darwin`, `win32`, `linux`
  apiBase: string
  siteUrl: string
  packaged: boolean
  filming: boolean // the presentation may run by itself
}

/** The open document, as the window's frame shows it. */
interface DocumentState {
  title: string
  edited: boolean
  path: string | null
}

type AskSaveAnswer = 'save' | 'discard' | 'cancel'

type UsageProps = Record<string, unknown>

/** A document as the JSON text of its file, in UTF-8 and in parts: the host stores large ones without reading them. */
type DocumentParts = Uint8Array[]

/** Written to the disk while it arrives. Only as an argument, and one a call. */
type ArrivingDocument = AsyncIterable<Uint8Array>

/** Whether the text can be read shows only in the page, which then answers `ifDamaged`. */
type DocumentRead<T> = ApiFailure | (ApiSuccess<T> & { ifDamaged: ApiFailure })

type SignedIn = ApiResult<{ user: UserRecord }>
type ExportResult = ApiFailure | (ApiSuccess<string | null> & { skipped?: string[] })

interface RequestChannels {
  'i18n:lang': () => Language // answered in the same turn

  'app:info': () => AppInfo
  'app:config': () => ApiResult<RemoteConfig>
  'app:open-external': (url: string) => ApiResult<null>
  'app:close-ready': (proceed: boolean) => null
  'app:ask-save': (question: { name?: string | undefined; failed: boolean }) => ApiResult<AskSaveAnswer>
  'window:document': (doc: DocumentState) => null

  'telemetry:track': (name: string, props?: UsageProps) => null
  'telemetry:config': (props: UsageProps) => null
  'telemetry:crash': (report: CrashReport) => null

  'recovery:write': (
    data: ArrivingDocument,
    meta?: { name?: string; path?: string | null; replaces?: string | undefined },
  ) => ApiResult<RecoveryMeta>
  'recovery:info': () => ApiResult<RecoveryMeta | null>
  'recovery:read': () => DocumentRead<{ info: RecoveryMeta; parts: DocumentParts } | null>
  'recovery:clear': (savedAt: string) => ApiResult<null>

  'auth:session': () => ApiResult<SessionCheck>
  'auth:login': (credentials: { email: string; password: string }) => SignedIn
  'auth:register': (body: RegisterRequest) => SignedIn
  'auth:logout': () => ApiResult<null>
  'auth:providers': () => ApiResult<SignInProviders>
  'auth:email-code': (email: string) => ApiResult
  'auth:email-verify': (body: VerifyCodeRequest) => ApiResult<{ user: UserRecord; created: boolean }>
  'auth:forgot': (email: string) => ApiResult
  'auth:reset': (body: { email: string; code: string; password: string }) => SignedIn
  'auth:oauth': (provider: string, options: { newsletter?: boolean }) => SignedIn
  'auth:oauth-code': (code: string) => ApiResult<null>
  'auth:oauth-cancel': () => ApiResult<null>

  'account:get': () => ApiResult<AccountRecord>
  'account:update': (patch: { firstName?: string; lastName?: string }) => ApiResult<AccountRecord>
  'account:password': (body: { currentPassword: string; newPassword: string }) => ApiResult
  'account:newsletter': (body: { subscribed: boolean; via: 'prompt' | 'account' }) => ApiResult<AccountRecord>
  'account:delete': (body: { confirm: string; password?: string }) => ApiResult

  'ai:command': (request: AiRequest) => ApiResult<AiReply>
  'ai:cancel': (requestId: string) => ApiResult<{ state: 'done' | 'cancelled' | 'unknown' }>
  'ai:image': (request: HouseImageRequest) => ApiResult<HouseImageResult>
  'image:to-jpeg': (data: Uint8Array, maxSide?: number) => ApiResult<JpegImage>

  'workshop:list': (query?: WorkshopQuery) => ApiResult<{ items: WorkshopItem[]; total: number }>
  'workshop:get': (id: string) => ApiResult<WorkshopItem>
  'workshop:model': (id: string) => ApiResult
  'workshop:mine': () => ApiResult<{ items: WorkshopItem[] }>
  'workshop:publish': (
    request: WorkshopPublication,
  ) => ApiResult<{ id: string; status: NonNullable<WorkshopItem['status']> }>
  'workshop:update': (id: string, patch: WorkshopPatch) => ApiResult<WorkshopItem>
  'workshop:remove': (id: string) => ApiResult
  'workshop:like': (id: string, liked: boolean) => ApiResult<{ likedByMe: boolean; likes: number }>
  'workshop:report': (id: string, body: { reason: string; message?: string | undefined }) => ApiResult
  'workshop:thumbnail': (thumbnailUrl: string) => ApiResult<string>

  'support:list': () => ApiResult<{ items: SupportTicket[] }>
  'support:create': (body: {
    subject: string
    message: string
    category: string
  }) => ApiResult<{ id: string }>
  'support:reply': (id: string, message: string) => ApiResult

  'projects:list': () => ApiResult<ProjectListEntry[]>
  'projects:folder': () => ApiResult<string>
  'projects:choose-folder': () => ApiResult<string | null>
  'projects:read': (path: string) => DocumentRead<DocumentParts>
  'projects:write': (path: string, data: ArrivingDocument) => ApiResult<string>
  'projects:allow-dropped': (path: string) => ApiResult<null>
  'projects:pick-open': () => ApiResult<string | null>
  'projects:pick-save': (name?: string) => ApiResult<string | null>
  'projects:new-path': (name?: string) => ApiResult<string>
  'projects:rename': (path: string, name: string) => ApiResult<string>
  'projects:trash': (path: string) => ApiResult<null>
  'projects:reveal': (path: string) => ApiResult<null>

  'cloud:list': () => ApiResult<CloudProjectList>
  'cloud:links': () => ApiResult<Record<string, string>> // path -> cloud id
  'cloud:upload': (path: string) => ApiResult<CloudUpload | string | null>
  'cloud:download': (id: string) => ApiResult<string>
  'cloud:remove': (id: string) => ApiResult<null>

  'settings:get': () => ApiResult<SettingsRecord>
  'settings:update': (patch: SettingsPatch) => ApiResult<SettingsRecord>

  'updates:status': () => UpdateStatus
  'updates:check': () => UpdateStatus
  'updates:download': () => UpdateStatus
  'updates:install': () => UpdateStatus

  'export:save': (
    kind: ExportKind,
    suggestedName: string,
    data: AsyncIterable<Uint8Array> | string,
    companions?: ExportCompanion[],
  ) => ExportResult
  'import:pick-model': () => ApiResult<ModelFileResult | null>

  'geo:search': (query: string, world: boolean) => ApiResult<PlaceResult[]>
  'geo:parcel': (
    lon: number,
    lat: number,
    country?: string,
    atAddress?: boolean, // the point of a chosen house number: the parcel beside it will do
  ) => ApiResult<ParcelRecord | null>
  'geo:regions': () => ApiResult<RegionInfo[]>
  'geo:parcels-in': (region: string, box: GeoBox) => ApiResult<ParcelRecord[]>
  'geo:parcel-ref-region': (region: string, reference: string) => ApiResult<ParcelRecord[]>
  'geo:parcel-ref': (reference: ParcelReference) => ApiResult<ParcelRecord[]>
  'geo:terrain': (request: TerrainRequest) => ApiResult<TerrainResult>
  'geo:terrain-cancel': (buildId: string) => ApiResult<{ cancelled: boolean }>
  'geo:import-kml': () => ApiResult<KmlResult | null>
}

export type RequestChannel = keyof RequestChannels
export type ChannelArguments<C extends RequestChannel> = Parameters<RequestChannels[C]>
export type ChannelAnswer<C extends RequestChannel> = ReturnType<RequestChannels[C]>

/** Sent by the host to its page: event -> payload values. */
export interface HostEvents {
  'app:menu': [command: MenuCommand | 'before-close'] // which asks the page to settle unsaved work
  'app:open-file': [path: string]
  'auth:expired': []
  'auth:oauth-ready': []
  'projects:version-kept': [kept: { name: string }] // another computer's, saved in the same file
  'cloud:synced': [outcome: { path: string; ok: boolean; error?: string | undefined }]
  'updates:status': [status: UpdateStatus]
  'geo:progress': [progress: TerrainProgress]
}

export type HostEvent = keyof HostEvents
