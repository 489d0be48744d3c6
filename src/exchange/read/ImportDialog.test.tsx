// @vitest-environment jsdom
import { cleanup, fireEvent, render, screen } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import type { ModelFileResult } from '../../../shared/files'
import { createTestEditor } from '../../editor/testing/testEditor'
import { setLanguage } from '../../i18n/language'
import { ImportDialog } from './ImportDialog'
import { type PreparedImport, prepareImport } from './load/prepareImport'
import { computeImportPlan } from './plan/planImport'
import type { Sandbox } from './sandbox/openSandbox'

/** Nothing runs in a frame here: the same work is done on the spot. */
function openOnTheSpot(_place: HTMLElement, file: ModelFileResult): Sandbox {
  let prepared: PreparedImport
  return {
    async read() {
      prepared = await prepareImport(file)
      return prepared
    },
    plan: async (frame) => computeImportPlan(prepared.scene, frame),
    turn() {},
    close() {},
  }
}
vi.mock('./sandbox/openSandbox', () => ({ openSandbox: openOnTheSpot }))
afterEach(cleanup)

test('a file that is dropped while another is imported stays open', async () => {
  setLanguage('en')
  const { editor, toast, close } = createTestEditor()
  const onClose = vi.fn()
  const data = new TextEncoder().encode('v 0 0 0\nv 1 0 0\nv 0 1 0\nf 1 2 3\n')
  const dialogOf = (name: string) => (
    <ImportDialog editor={editor} open seed={seeds[name]!} onClose={onClose} />
  )
  const seeds = Object.fromEntries(
    ['table.obj', 'chair.obj'].map((name) => [name, { name, data, companions: [] }]),
  )
  const { rerender } = render(dialogOf('table.obj'))
  fireEvent.click(await screen.findByRole('button', { name: 'Import' }))
  rerender(dialogOf('chair.obj'))
  await vi.waitFor(() => expect(toast()).toContain('“table” imported'))
  await screen.findByText('chair.obj · Wavefront OBJ')
  expect(onClose).not.toHaveBeenCalled()

  fireEvent.click(await screen.findByRole('button', { name: 'Import' }))
  await vi.waitFor(() => expect(onClose).toHaveBeenCalledOnce())
  expect(toast()).toContain('“chair” imported')
  close()
})
