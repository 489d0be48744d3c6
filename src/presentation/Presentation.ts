/**
 * The photographic view of one editor. It has no scene, renderer or camera of its own: while it is active it
 * borrows the editor's, and gives each setting back as it found it. The methods are functions of the files
 * around; this class holds what they share.
 */
import { Group, type Object3D, Vector2 } from 'three'
import type { EditorController } from '../editor/EditorController'
import type { PlanPoint } from '../geometry/plan/planVectors'
import type { PlanRing, SceneDescription } from '../site/scene/records'
import type { PresentationStore } from '../store/presentationStore'
import type { SiteDressing } from './dressing/SiteDressing'
import type { FoliageAtlas } from './foliage/foliageAtlas'
import type { PresentationVegetation } from './foliage/PresentationVegetation'
import * as gardens from './garden/buildGarden'
import * as swapping from './garden/swap'
import type { Landscape } from './landscape/records'
import * as shadows from './light/fitShadow'
import { PRESENTATION_TUNING } from './light/tuning'
import * as light from './light/updateSun'
import type { PresentationMaterialLibrary } from './looks/PresentationMaterialLibrary'
import * as composing from './pipeline/composer'
import * as frames from './pipeline/frame'
import * as governing from './pipeline/governor'
import { createPresentationUniforms } from './shaders/uniforms'
import type { ShotScene } from './shots/shotScene'
import type { PresentationAtmosphere } from './sky/PresentationAtmosphere'
import { DEFAULT_SUN_PLACE } from './sun/namedTimes'
import type { SunPlace } from './sun/solar'

/** Where the sun is looked up; `northOffset` turns the model against true north. */
export interface PresentationPlace extends SunPlace {
  northOffset: number
  real: boolean // the house's own place, not the typical one
  label: string
}

export class Presentation {
  active = false
  session = 0 // counts every entry and exit: an entry that finds another number stops
  compiling = false
  encoding = false

  // The scene
  readonly root = new Group()
  readonly uniforms = createPresentationUniforms()
  readonly tuning = PRESENTATION_TUNING
  info: SceneDescription | null = null
  place: PresentationPlace = { ...DEFAULT_SUN_PLACE, utcOffset: 2, northOffset: 0, real: false, label: '' }
  looks: PresentationMaterialLibrary | null = null
  atmosphere: PresentationAtmosphere | null = null
  dressing: SiteDressing | null = null
  vegetation: PresentationVegetation | null = null
  atlas: FoliageAtlas | null = null // kept between entries
  landscape: Landscape | null = null
  parcelPoly: PlanRing | null = null
  framesMesh: Object3D | null = null
  shotScene: ShotScene | null = null

  // The picture
  chain: composing.RenderChain | null = null // none on simple graphics hardware
  readonly size = new Vector2(1, 1) // of the drawing buffer
  scale = 1
  modelDirty = false
  shadowDirty = true
  lensShift = 0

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

  // The light
  readonly updateSun = this.method(light.updateSun)
  readonly fitShadow = this.method(shadows.fitShadow)

  // The picture
  readonly buildComposer = this.method(composing.buildComposer)
  readonly disposeComposer = this.method(composing.disposeComposer)
  readonly configureQuality = this.method(composing.configureQuality)
  readonly setDof = this.method(composing.setDof)
  readonly renderInner = this.method(frames.renderInner)
  readonly govern = this.method(governing.govern)
  readonly bench = this.method(governing.bench)

  // The model and its garden
  readonly applyModel = this.method(swapping.applyModel)
  readonly restoreModel = this.method(swapping.restoreModel)
  readonly buildGarden = this.method(gardens.buildGarden)
  readonly shotSightLines = this.method(gardens.shotSightLines)
  readonly otherObstacles = this.method(gardens.otherObstacles)

  /** Height of the ground, with its pits. */
  groundAt(_x: number, _y: number): number {
    return this.info?.ground ?? 0
  }

  gardenDirection(): PlanPoint | null {
    return null
  }

  heroDirection(): PlanPoint {
    return [0, -1]
  }
}
