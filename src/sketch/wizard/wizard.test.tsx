// @vitest-environment jsdom
import { act, cleanup, fireEvent, render, screen, waitFor } from '@testing-library/react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { STYLE_PRESETS } from '../../arch/house/catalogue/stylePresets'
import { planHouse as planRealHouse } from '../../arch/house/planner/planHouse'
import type { HouseBrief, HouseProgram } from '../../arch/house/records'
import type { EditorController } from '../../editor/EditorController'
import { createEditorStore } from '../../editor/state/editorStore'
import { setLanguage } from '../../i18n/language'
import { NewHouseWizard } from './NewHouseWizard'
import { ProgramMiniPlan } from './ProgramMiniPlan'
import { chooseStyle, FIRST_WISHES, type Wishes, type WizardSeed, wishesFromSeed } from './wizardState'

beforeEach(() => setLanguage('en'))
afterEach(cleanup)

const choose = (wishes: Wishes, id: string) =>
  chooseStyle(wishes, STYLE_PRESETS.find((preset) => preset.id === id)!)

test('a villa brings its size and extras, which stay when another style is chosen', () => {
  const villa = choose(FIRST_WISHES, 'villa')
  const size = { area: 180, bedrooms: 4, bathrooms: 2, garage: true, terrace: true, pool: true }
  expect(villa.controls).toMatchObject({ ...size, style: 'villa', look: 'contemporaine', roof: 'flat' })
  expect(choose(villa, 'bois').controls).toMatchObject({ ...size, roof: 'shed' })
  const large = { ...FIRST_WISHES, controls: { ...FIRST_WISHES.controls, area: 250 } }
  expect(choose(large, 'villa').controls.area).toBe(250)
})

const SEED: WizardSeed = {
  brief: { look: 'mas', attic: true, carport: true, name: 'Les Tilleuls' },
  summary: 'A stone house',
  approximations: ['the roof'],
}

test('what a picture showed is kept until another look is chosen; its attic is a second storey', () => {
  const wishes = wishesFromSeed(SEED)
  expect(wishes.controls).toMatchObject({ look: 'mas', levels: 2 })
  expect(wishes.kept).toEqual({ carport: true })
  expect(choose(wishes, 'mas').kept).toEqual({ carport: true })
  expect(choose(wishes, 'bois').kept).toEqual({})
})

function openWizard({ planHouse = vi.fn(planRealHouse), builds = true } = {}) {
  const built: [HouseProgram, { mep: boolean }][] = []
  const editor = {
    store: createEditorStore(),
    suggestHouseOrigin: () => [7, 3],
    buildHouse(...house: [HouseProgram, { mep: boolean }]) {
      built.push(house)
      return builds
    },
  } as unknown as EditorController // all that the wizard asks of it
  const onClose = vi.fn()
  const show = (open: boolean, seed?: WizardSeed) => (
    <NewHouseWizard {...{ editor, open, seed, onClose, planHouse }} />
  )
  const { rerender } = render(show(true))
  return {
    planHouse,
    built,
    onClose,
    reopen(seed?: WizardSeed) {
      rerender(show(false))
      rerender(show(true, seed))
    },
  }
}

const press = (name: string | RegExp) => fireEvent.click(screen.getByRole('button', { name }))

test('the house on screen is built, with its name, once', async () => {
  const { planHouse, built, onClose } = openWizard()
  await waitFor(() => expect(document.activeElement?.textContent, 'Enter builds').toBe('Build the house'))
  fireEvent.change(screen.getByRole('slider'), { target: { value: '150' } })
  const plans = planHouse.mock.calls.length
  fireEvent.change(screen.getByLabelText('House name'), { target: { value: ' Les Pins ' } })
  expect(planHouse.mock.calls.length, 'a name needs no other plan').toBe(plans)
  press('Build the house')
  press('Build the house')
  await waitFor(() => expect(onClose).toHaveBeenCalledOnce())
  const wish = { ...FIRST_WISHES.controls, area: 150, name: 'Les Pins' }
  expect(built).toEqual([[planRealHouse(wish, [7, 3]), { mep: false }]])
})

test('a slider that moves faster than houses are planned gets a plan of where it stops', async () => {
  const { planHouse } = openWizard()
  planHouse.mockClear()
  await act(async () => {
    for (const value of ['150', '200', '250']) {
      fireEvent.change(screen.getByRole('slider'), { target: { value } })
    }
  })
  expect(planHouse.mock.calls.map(([brief]) => brief?.area)).toEqual([250])
})

test('a failed build leaves the wizard open, ready for another try', async () => {
  const { built, onClose } = openWizard({ builds: false })
  for (const times of [1, 2]) {
    press('Build the house')
    await waitFor(() => expect(built).toHaveLength(times))
  }
  expect(onClose).not.toHaveBeenCalled()
})

test('a house that cannot be planned says why, until a change makes it possible', () => {
  const planHouse = vi.fn((brief?: HouseBrief, origin?: readonly [number, number]) => {
    if (brief?.bedrooms === 3) throw new Error('No place for a corridor')
    return planRealHouse(brief, origin)
  })
  openWizard({ planHouse })
  expect(screen.getByRole('alert').textContent).toContain('No place for a corridor')
  expect(screen.getByRole('button', { name: 'Build the house' })).toHaveProperty('disabled', true)
  fireEvent.click(screen.getAllByRole('button', { name: 'More' })[0]!)
  expect(screen.queryByRole('alert')).toBeNull()
  expect(screen.getByRole('img', { name: 'Ground floor plan' })).toBeTruthy()
})

test('opened again without a picture, the wizard forgets what one showed, but not its controls', () => {
  const { planHouse, reopen } = openWizard()
  const lastBrief = () => planHouse.mock.lastCall?.[0]
  reopen(SEED)
  expect(lastBrief()).toMatchObject({ look: 'mas', carport: true })
  expect(screen.getByText(/^Façades, joinery/)).toBeTruthy()
  reopen()
  expect(lastBrief()).toMatchObject({ look: 'mas', levels: 2 })
  expect(lastBrief()).not.toHaveProperty('carport')
  expect(screen.getByLabelText('House name')).toHaveProperty('value', 'Les Tilleuls')
})

test('the small plan fills its width or its height', () => {
  const program = planRealHouse({ area: 110 })
  program.levels = [{ height: 2.5, rooms: [{ name: 'Séjour', usage: 'living', rect: [0, 0, 20, 8] }] }]
  program.extras = { ground: true }
  render(<ProgramMiniPlan program={program} />)
  const plan = screen.getByRole('img')
  expect([plan.getAttribute('width'), plan.getAttribute('height')]).toEqual(['332', '134']) // and a margin
})
