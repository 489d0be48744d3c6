// @vitest-environment jsdom
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { PlaceResult, RegionInfo } from '../../../shared/geo'
import { createFakeHost, succeed } from '../../bridge/fake'
import { createTestEditor, type TestEditor } from '../../editor/testing/testEditor'
import { setLanguage } from '../../i18n/language'
import { TerrainModal } from './TerrainModal'

const box = (w: number, s: number, e: number, n: number) => [
  [
    [w, s],
    [e, s],
    [e, n],
    [w, n],
  ],
]
const REGIONS = [
  { id: 'fr', country: 'FR', name: 'France', outline: box(-5, 42, 8, 49), pick: true, vector: false },
  {
    id: 'nl',
    country: 'NL',
    name: 'Netherlands',
    outline: box(3, 50, 7, 54),
    cadastre: 'Kadaster <BRK>',
    photo: { kind: 'xyz', url: '/{z}/{x}/{y}', maxNativeZoom: 19, attribution: 'PDOK' },
    pick: true,
    vector: false,
  },
] as unknown as RegionInfo[]

const PLACES: PlaceResult[] = [
  { label: 'Utrecht', lon: 5.1, lat: 52.1, kind: 'city', country: 'NL' },
  { label: 'Toulouse', lon: 1.4, lat: 43.6, kind: 'city', country: 'FR' },
  { label: 'London', lon: -0.1, lat: 51.5, kind: 'city', country: 'GB' },
]

let t: TestEditor
beforeEach(() => {
  setLanguage('en')
  t = createTestEditor()
  const host = createFakeHost({
    geo: { regions: () => succeed(REGIONS), search: () => succeed(PLACES) },
  })
  vi.stubGlobal('tavelin', host.bridge)
})
afterEach(() => {
  cleanup()
  t.close()
  vi.unstubAllGlobals()
})

test('the map names the sources of the country that it shows, as plain text, and offers its form alone', async () => {
  render(<TerrainModal editor={t.editor} open onClose={() => {}} />)
  const credit = () => document.querySelector('.leaflet-control-attribution')?.textContent
  const field = screen.getByRole('textbox', { name: 'Address, town or coordinates' })
  for (const [place, sources] of [
    ['Utrecht', /^PDOK, Kadaster <BRK>$/],
    ['Toulouse', /^© IGN [^,]*$/],
    ['London', /^TopPlusOpen [^,]*$/],
  ] as const) {
    fireEvent.change(field, { target: { value: 'to' } }) // too short: forgets the last results
    fireEvent.change(field, { target: { value: 'town' } })
    fireEvent.keyDown(field, { key: 'Enter' })
    fireEvent.click(await screen.findByRole('button', { name: place }))
    await act(async () => {})
    expect(credit()).toMatch(sources)
    const frenchForm = screen.queryByRole('textbox', { name: 'INSEE code of the town' })
    expect(frenchForm !== null).toBe(place === 'Toulouse')
  }
})
