// @vitest-environment jsdom
/** Every request that a text of the application gives as an example does something when it is typed. */
import { afterEach, expect, test } from 'vitest'
import { readPlainly } from '../localService/architect/reader/readPlainly'
import type { AiRequest } from '../shared/tavelin-api'
import { executeActions } from '../src/ai/actions/execute'
import { AiConversation } from '../src/ai/box/conversation'
import { textsForTarget } from '../src/ai/box/suggestions'
import { tAiBox } from '../src/ai/box/texts'
import { isReplicaRequest } from '../src/ai/replica/request'
import { tAppAuth } from '../src/app/texts/appAuth'
import { openingTarget, wallTarget, wholeObjectTarget } from '../src/arch/edits/resolveTarget'
import type { WandTarget } from '../src/arch/edits/wandTarget'
import { listWallOpenings } from '../src/arch/walls/wallOpenings'
import type { EditorController } from '../src/editor/EditorController'
import { setWandTarget } from '../src/editor/state/wandStore'
import { createTestEditor } from '../src/editor/testing/testEditor'
import { vec3 } from '../src/geometry/vec3'
import { setLanguage } from '../src/i18n/language'
import { tAiExec } from '../src/i18n/texts/aiExec'
import { tAiWand } from '../src/i18n/texts/aiWand'
import { tAppOnboarding } from '../src/i18n/texts/appOnboarding'
import type { Model } from '../src/model/document/model'
import { definitionTypeOf } from '../src/model/document/partMeta'
import { tEditorTopbar } from '../src/workspace/texts/topbar'

// `does` and both tests change the language, which outlives a test, so it is put back to French
// after each one.
afterEach(() => setLanguage('fr'))

const LANGUAGES = ['fr', 'en'] as const
type Language = (typeof LANGUAGES)[number]
const KINDS = ['wall', 'opening', 'roof', 'room', 'group', 'house'] as const
type Kind = (typeof KINDS)[number] | null

/** A house with shutters, its garden, a cube, and a wall with a window. */
const MODEL = [
  { type: 'house', brief: { area: 110, levels: 1, look: 'provencale' } },
  { type: 'hedge', along: 'back' },
  { type: 'fence', along: 'front' },
  { type: 'plant', species: 'chene' },
  { type: 'plant', species: 'olivier' },
  { type: 'object', kind: 'bench' },
  { type: 'box', name: 'Cube', origin: [-9, -9, 0], size: [1, 1, 1] },
  { type: 'wall', name: 'Mur', from: [-30, -20], to: [-20, -20], height: 2.6, thickness: 0.2 },
  { type: 'opening', target: 'Mur', kind: 'window', position: 2, width: 1, height: 1.2, sill: 0.9 },
]

/** By language, as a saved project: it opens in a fraction of the time that it takes to build. */
const saved = new Map<Language, unknown>()

/**
 * The first call for a language builds MODEL through the same actions that the assistant uses and
 * keeps the result; later calls skip the building. `does` must have set the language before.
 */
function openModel(editor: EditorController, language: Language) {
  if (!saved.has(language)) {
    executeActions(editor, MODEL, '')
    // The trip through JSON cuts the copy loose from the editor it was made in, so nothing that a
    // prompt does to that editor can reach the saved model.
    saved.set(language, JSON.parse(JSON.stringify(editor.serialize(false))))
  }
  // Loaded even right after building, so that the first prompt starts from the same document as
  // the later ones.
  editor.loadDocument(saved.get(language), null)
}

/**
 * Searches depth first and gives the ids from the outermost instance down to the one that is
 * meant, or null when there is none. For the cube, which is not inside another part, that is a
 * path of one id.
 */
function partPath(model: Model, isMeant: (id: string) => boolean, path: string[] = []): string[] | null {
  for (const { id } of model.pathDefinition(path).instances.values()) {
    // An instance is asked about before its contents, so when a part and something inside it both
    // match, the outer one wins.
    const found = isMeant(id) ? [...path, id] : partPath(model, isMeant, [...path, id])
    if (found) return found
  }
  return null
}

/**
 * Makes the target that pointing at a part would give. The `!` marks rest on MODEL: it has to hold
 * parts named Mur and Cube, and a house with a roof and a floor, or the test breaks here.
 */
function pick(model: Model, kind: Exclude<Kind, null>): WandTarget {
  const typeOf = (id: string) => definitionTypeOf(model, model.instance(id).definitionId)
  // A room is found by its floor. A kind that is missing from this table, such as `group`, goes on
  // to the search by name below.
  const types: Partial<Record<typeof kind, string>> = { roof: 'roof', room: 'floor', house: 'house' }
  if (types[kind]) return wholeObjectTarget(model, partPath(model, (id) => typeOf(id) === types[kind])!, kind)
  const named = (name: string) => partPath(model, (id) => model.instance(id).name === name)!
  if (kind === 'group') return wholeObjectTarget(model, named('Cube'), 'group')
  const wall = named('Mur')
  // The last id of the path is the wall itself, and MODEL puts a single opening in it, so the
  // first one listed is the window.
  const [window] = listWallOpenings(model, wall.at(-1)!)
  return kind === 'opening'
    ? openingTarget(model, wall, window!, null, 'front')
    : { ...wallTarget(model, wall), local: vec3(7, 0, 1) }
}

/** Whether it is understood to the last word, and changes the model or moves the camera. */
async function does(prompt: string, language: Language, kind: Kind): Promise<boolean> {
  // Comes before `openModel`, which builds and stores a model under whichever language is set at
  // that moment.
  setLanguage(language)
  const { editor, close } = createTestEditor()
  openModel(editor, language)
  setWandTarget(editor, kind && pick(editor.model, kind))
  let isUnderstood = true // some the application answers by itself
  const bridge = {
    // Takes the place of the service: the local reader answers at once, and whether it understood
    // the whole prompt is kept for the verdict at the end.
    command: async (request: AiRequest) => {
      const { isWhole, reply } = readPlainly(request, language)
      isUnderstood = isWhole
      return { ok: true as const, data: reply }
    },
    cancel: async () => ({ ok: true as const, data: { state: 'done' as const } }),
  }
  // Time stands still: `now` stays at 0, `after` drops its callback and hands back a cancel
  // function that does nothing, and `painted` is done immediately.
  const clock = { now: () => 0, after: () => () => {}, painted: async () => {} }
  const talk = new AiConversation(editor, bridge, clock)
  talk.submitAiRequest(prompt, 'build')
  const last = () => talk.store.getState().exchanges.at(-1)!
  // A timer, and not just a resolved promise, gives pending work its turn between two looks. The
  // loop has no limit of its own, so a prompt that stays pending lasts until the test times out.
  while (last().status === 'pending') await new Promise((resolve) => setTimeout(resolve))
  const { status, report } = last()
  close()
  // Without a report the prompt counts as not done: `applied` falls back to 0, and an undefined
  // length is not 0.
  return isUnderstood && status === 'done' && (report?.applied ?? 0) > 0 && report?.errors.length === 0
}

for (const language of LANGUAGES) {
  test(`what the box suggests is done, in ${language}`, async () => {
    setLanguage(language)
    // Null stands for the box with nothing pointed at, so seven sets of suggestions are gathered.
    // `textsForTarget` gets a target with just its kind, hence the cast.
    const suggested = [null, ...KINDS].flatMap((kind) =>
      textsForTarget(kind && ({ kind } as WandTarget)).suggestions.map((key) => ({
        kind,
        text: tAiBox(key),
      })),
    )
    // Without this, an empty list of suggestions would pass.
    expect(suggested.length).toBeGreaterThan(20)
    // Failures are collected and compared at the end, so one run names them all.
    const left: string[] = []
    for (const { kind, text } of suggested)
      if (!(await does(text, language, kind))) left.push(`${kind}: ${text}`)
    expect(left).toEqual([])
  })

  test(`what other texts tell to say is done, in ${language}`, async () => {
    setLanguage(language)
    const texts = [
      tEditorTopbar('askAi'),
      tAppOnboarding('tourAiBefore'),
      tAppAuth('heroPoint2'),
      tAiExec('noChangeEllipsis'),
      tAiExec('replicaOccupied', { names: '' }),
      tAiWand('onRoofAskVelux'),
    ]
    // Takes what stands between French or English quotation marks, without the spaces inside: «
    // ajoute un mur » gives "ajoute un mur".
    const examples = texts.flatMap((text) =>
      Array.from(text.matchAll(/[«“]\s*([^»”]+?)\s*[»”]/g), ([, said]) => said!),
    )
    // names of buttons, and the house like the existing one, which only a real plot has
    const whole = examples.filter(
      (said) =>
        !/[{…]|terrain|esquisse|sketch|reprendre|load the|^export/i.test(said) && !isReplicaRequest(said),
    )
    expect(whole.length).toBeGreaterThan(4)
    // An example passes when at least one of the seven targets lets it work, since the text does
    // not say what to point at. Once it has left the set, `has` spares it the remaining tries.
    const left = new Set(whole)
    for (const said of whole)
      for (const kind of [null, ...KINDS] as const)
        if (left.has(said) && (await does(said, language, kind))) left.delete(said)
    expect([...left]).toEqual([])
  })
}
