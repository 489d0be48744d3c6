// @vitest-environment jsdom
import { cleanup, fireEvent, render, screen } from '@testing-library/react'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { buildHouseModel } from '../../../arch/house/build/buildHouseModel'
import { planHouse } from '../../../arch/house/planner/planHouse'
import { takeOffQuantities } from '../../../arch/quantities/takeOff'
import { emptyMepReport, type MepReport } from '../../../arch/services/report'
import { createTestEditor, type TestEditor } from '../../../editor/testing/testEditor'
import { setLanguage } from '../../../i18n/language'
import { ROOT_ID } from '../../../model/document/model'
import { CalculationNote } from './CalculationNote'
import { FixturesPanel } from './FixturesPanel'
import { glossaryFor, withGlossary } from './glossary'
import { HouseCard } from './HouseCard'
import { LayersPanel } from './LayersPanel'
import { TakeOffPanel } from './TakeOffPanel'
import { takeOffCsv } from './takeOffCsv'

let t: TestEditor
beforeEach(() => {
  setLanguage('en')
  t = createTestEditor()
})
afterEach(() => {
  cleanup()
  t.close()
})

const press = (name: string | RegExp) => fireEvent.click(screen.getByRole('button', { name }))

test.each([
  { text: 'Ballon ECS', terms: ['ECS'] },
  { text: 'EU/EV, EU', terms: ['EU', 'EV'] },
  { text: 'Chute ΔU', terms: ['ΔU'] },
  { text: 'ICTA Ø25', terms: ['ICTA'] },
  { text: 'DN100, éEC, VMCs, ecs', terms: [] },
])('the abbreviations of "$text"', ({ text, terms }) => {
  const lines = glossaryFor(text)?.split('\n') ?? []
  expect(lines.map((line) => line.split(':')[0])).toEqual(terms)
})

test('a text without abbreviations leaves the tooltip as it is', () => {
  expect([withGlossary('Prise', 'Cliquez'), withGlossary('Prise')]).toEqual(['Cliquez', undefined])
})

test('fixtures are found by their name without accents, or by their kind', () => {
  setLanguage('fr')
  render(<FixturesPanel editor={t.editor} />)
  const search = (value: string) => {
    fireEvent.change(screen.getByLabelText('Rechercher un équipement'), { target: { value } })
    return screen.queryAllByRole('button').map((button) => button.textContent?.split(/\d/)[0]?.trim())
  }
  expect(search('EVIER')).toEqual(['Évier'])
  expect(search('heater')).toEqual(['Chauffe-eau'])
  expect(search(' zz ')).toEqual([])
  screen.getByText(/^Aucun équipement ne correspond à/)
})

test('layers: presets are one step each, and new ones take the next colour', () => {
  render(<LayersPanel editor={t.editor} />)
  const { model } = t.editor
  expect(screen.getByRole('button', { name: 'Services' })).toHaveProperty('disabled', true)
  t.user.tool('network')
  t.user.click([0, 0])
  t.user.click([3, 0])
  t.user.key('Enter')
  cleanup()
  render(<LayersPanel editor={t.editor} />)
  press('Services')
  const hidden = () => [...model.tags.values()].filter(({ visible }) => !visible).map(({ id }) => id)
  expect([hidden(), model.undoLabel]).toEqual([['structure', 'sanitary'], 'Services only'])
  const { revision } = model
  press('Services')
  expect(model.revision).toBe(revision)
  fireEvent.change(screen.getByLabelText('New layer name'), { target: { value: ' Garden ' } })
  press('Add layer')
  press('Add layer') // the field is empty again
  expect([...model.tags.values()].slice(10)).toMatchObject([{ name: 'Garden', color: '#d946ef' }])
})

test('a house is summed up, its rooms and trades are listed, and all trades unfold at once', () => {
  const { model } = t.editor
  const house = buildHouseModel(model, ROOT_ID, planHouse({ area: 80, levels: 1, garage: true }))
  render(<HouseCard editor={t.editor} instanceId={house.id} />)
  screen.getByText(/^1 level · \d+ rooms · [\d.]+\sm² habitable$/)
  cleanup()

  render(<TakeOffPanel editor={t.editor} />)
  screen.getByText('Total, incl. garage')
  expect(screen.queryByText('Parquet')).toBeNull()
  press('Expand all')
  screen.getByText('Parquet flooring')
  press(/^Flooring/)
  expect(screen.queryByText('Parquet flooring')).toBeNull()
  press('Expand all')
  press('Collapse all')
  expect(screen.queryByText('Wall painting')).toBeNull()
})

const REPORT: MepReport = {
  ...emptyMepReport(),
  circuits: [
    {
      id: 'C1',
      label: '=Cuisson',
      kind: 'dedicated',
      section: '3G6',
      sectionInitial: '3G2,5',
      protection: '32 A',
      power: 2300,
      length: 12.5,
      points: 1,
    },
  ],
  heating: [{ room: 'Séjour', level: 0, area: 20, need: 1800, power: 2000, emitters: [] }],
}

test('a report shows only what was calculated', () => {
  const { container, rerender } = render(<CalculationNote report={emptyMepReport()} />)
  expect(container.querySelectorAll('table, .summaries, .notice')).toHaveLength(0)
  rerender(<CalculationNote report={REPORT} />)
  screen.getByText('Consumer unit (1 circuit)')
  expect(screen.getByText('3G6').title).toContain('3G2,5')
  screen.getByText('—')
})

test('the file has its sections one empty line apart, with numbers as they are', () => {
  setLanguage('fr')
  const { model } = t.editor
  const empty = takeOffQuantities(model)
  expect(takeOffCsv('', empty, [])).toMatch(/^\ufeff"?Métré Tavelin — Projet · [\s\S]+Nombre\r\n$/u)
  const lots = [{ lot: 'Peinture', designation: 'Murs', unit: 'm²', quantity: 5 } as const]
  const sections = takeOffCsv('Villa', { ...empty, lots: [...lots] }, [{ house: 'Maison', report: REPORT }])
  const [trades, note] = sections.split('Métré par corps de métier')[1]!.split('\r\n\r\nPré-étude')
  expect(trades).toContain('Peinture;Murs;m²;5,00')
  expect(note!.split('\r\n').slice(2)).toEqual([
    "Maison;C1;'=Cuisson;3G6;32 A;;2300;12,5;",
    'Maison;Chauffage;Séjour;;;;2000;;',
  ])
})
