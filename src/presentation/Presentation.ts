/**
 * The photographic view of one editor. It has no scene, renderer or camera of its own: while it is active it
 * borrows the editor's, and gives each setting back as it found it. The methods are functions of the files
 * around; this class holds what they share.
 */
import { Group, type Object3D, Vector2 } from 'three'
import type { EditorController } from '../editor/EditorController'
import type { Box3, PlanRing, SceneDescription, Storey } from '../site/scene/records'
import type { PresentationStore } from '../store/presentationStore'
import * as capturing from './capture'
import type { SiteDressing } from './dressing/SiteDressing'
import type { FoliageAtlas } from './foliage/foliageAtlas'
import type { PresentationVegetation } from './foliage/PresentationVegetation'
import type { Turf } from './foliage/Turf'
import * as gardens from './garden/buildGarden'
import * as obstacles from './garden/obstacles'
import * as swapping from './garden/swap'
import type { Landscape } from './landscape/records'
import { PRESENTATION_TUNING } from './light/tuning'
import type { PresentationMaterialLibrary } from './looks/PresentationMaterialLibrary'
import * as composing from './pipeline/composer'
import * as frames from './pipeline/frame'
import * as governing from './pipeline/governor'
import { StillView } from './pipeline/stillView'
import * as entering from './session/enter'
import * as leaving from './session/exit'
import * as choosing from './session/options'
import * as places from './session/place'
import { createPresentationUniforms } from './shaders/uniforms'
import * as scouting from './shots/buildShotScene'
import * as playing from './shots/player'
import type { ShotScene } from './shots/shotScene'
import type { PresentationAtmosphere } from './sky/PresentationAtmosphere'
import type { CivilDate } from './sun/civilDate'
import { DEFAULT_SUN_PLACE } from './sun/namedTimes'
import type { SunPlace } from './sun/solar'

/** Where the sun is looked up; `northOffset` turns the model against true north. */
interface PresentationPlace extends SunPlace {
  northOffset: number
  real: boolean // the house's own place, not the typical one
  label: string
}

export class Presentation {
  active = false
  session = 0 // counts every entry and exit: an entry that finds another number stops
  compiling = false
  encoding = false // a picture of the view, which must not change meanwhile
  giveBack: (() => void) | null = null // the editor's view, as it was before the entry
  readonly cleanups: (() => void)[] = [] // of what listens to the editor

  // The scene
  readonly root = new Group()
  readonly uniforms = createPresentationUniforms()
  readonly tuning = PRESENTATION_TUNING
  info: SceneDescription | null = null
  drawnStoreys: readonly Storey[] = [] // of houses that were drawn by hand
  drawnBox: Box3 | undefined // of what the editor had drawn on entry
  place: PresentationPlace = { ...DEFAULT_SUN_PLACE, utcOffset: 2, northOffset: 0, real: false, label: '' }
  looks: PresentationMaterialLibrary | null = null
  atmosphere: PresentationAtmosphere | null = null
  dressing: SiteDressing | null = null
  vegetation: PresentationVegetation | null = null
  turf: Turf | null = null
  takesPicture = false // a picture of its own size is being taken
  atlas: FoliageAtlas | null = null // kept between entries
  growing: Promise<void> | null = null // the garden of a preview, after its first picture
  landscape: Landscape | null = null
  parcelPoly: PlanRing | null = null
  planted: ReadonlySet<string> = new Set() // paths of the model's own plants and hedges that it draws
  dress: swapping.ModelDress | null = null
  framesMesh: Object3D | null = null
  shotScene: ShotScene | null = null

  // The picture
  inSoftware = false // the processor draws, without a graphics card
  chain: composing.RenderChain | null = null // none on simple graphics hardware
  readonly size = new Vector2(1, 1) // of the drawing buffer
  scale = 1
  readonly pace = governing.createFramePace()
  stillView = new StillView()
  modelDirty = false
  shadowDirty = true
  lensShift = 0 // of the picture's half height

  // The clock
  private readonly clock0 = performance.now()
  filmTime: number | null = null // seconds, while a script holds the clock
  playFrom = 0 // when the playing shot began, as `performance.now` tells

  constructor(
    readonly editor: EditorController,
    readonly store: PresentationStore,
  ) {
    this.root.name = 'Présentation'
  }

  /** Turns a function that takes the presentation first into a method. */
  private method<Args extends unknown[], Result>(
    run: (presentation: Presentation, ...args: Args) => Result,
  ): (...args: Args) => Result {
    return (...args) => run(this, ...args)
  }

  // The picture
  readonly setDof = this.method(composing.setDof)
  readonly renderInner = this.method(frames.renderInner)
  readonly bench = this.method(governing.bench)

  // The model and its garden
  readonly applyModel = this.method(swapping.applyModel)
  readonly restoreModel = this.method(swapping.restoreModel)
  readonly buildGarden = this.method(gardens.buildGarden)
  readonly otherObstacles = this.method(obstacles.otherObstacles)

  // The session
  readonly enter = this.method(entering.enter)
  readonly exit = this.method(leaving.exit)
  readonly applyOptions = this.method(choosing.applyOptions)
  readonly setDate = this.method(choosing.setDate)
  readonly setHour = this.method(choosing.setHour)
  readonly setPreset = this.method(choosing.setPreset)
  readonly setTime = this.method(choosing.setTime)
  readonly setVegetation = this.method(choosing.setVegetation)

  // The place
  readonly describeHouses = this.method(places.describeHouses)
  readonly setupPlace = this.method(places.setupPlace)
  readonly gardenDirection = this.method(places.gardenDirection)
  readonly groundAt = this.method(places.groundAt)

  // The camera
  readonly buildShotScene = this.method(scouting.buildShotScene)
  readonly setShot = this.method(playing.setShot)
  readonly togglePlay = this.method(playing.togglePlay)
  readonly updateShot = this.method(playing.updateShot)
  readonly shot = this.method(playing.shot)
  readonly renderAt = this.method(playing.renderAt)
  readonly frame = this.method(playing.frame)
  readonly setCamera = this.method(playing.setCamera)
  readonly snapshot = this.method(capturing.snapshot)
  readonly captureBytes = this.method(capturing.captureBytes)
  readonly texturesReady = this.method(capturing.texturesReady)

  get date(): CivilDate {
    return places.civilDate(this.store.getState().date)
  }

  /** The view is drawn plainly, see `pipeline/preview.ts`. */
  get isPreview(): boolean {
    return this.inSoftware && !this.takesPicture && this.store.getState().quality !== 'film'
  }

  /** Seconds that water, clouds and leaves have moved. */
  now(): number {
    return this.filmTime ?? (performance.now() - this.clock0) / 1000
  }

  contextLost(): boolean {
    const { viewport } = this.editor
    return viewport.contextLost || viewport.renderer.getContext().isContextLost()
  }

  assertActive() {
    if (!this.active) throw new Error('Mode Présentation inactif')
  }

  /** Draws a frame, unless the view is being prepared or must stand still. */
  readonly render = () => {
    if (!this.compiling && !this.encoding) this.renderInner()
  }

  /** What scripts and tests see. */
  state() {
    const { editor, landscape, size, store } = this
    const { active, hour, date, preset, vegetation, shot, shotTime, quality, sun, simplified, fps } =
      store.getState()
    const { position, target } = editor.camera.getState()
    return {
      ...{ active, hour, date, preset, vegetation, shot, shotTime, quality, sun, simplified, fps },
      camera: { position, target, fov: editor.viewport.camera.fov },
      plants: landscape?.plants.length ?? 0,
      hedges: landscape?.hedges.length ?? 0,
      paths: landscape?.paths.map(({ kind }) => kind) ?? [],
      size: size.toArray(),
    }
  }
}
