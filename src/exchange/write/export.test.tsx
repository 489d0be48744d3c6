// @vitest-environment jsdom
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createTestEditor } from '../../editor/testing/testEditor'
import { setLanguage } from '../../i18n/language'
import { appStore } from '../../store/appStore'
import { captureRatio, captureViewPng } from './captureView'
import { ExportDialog } from './ExportDialog'

const PICTURE = 'data:image/png;base64,AA=='
const save = vi.fn()
let t: ReturnType<typeof createTestEditor>
let ratios: number[]

beforeEach(() => {
  setLanguage('en')
  t = createTestEditor()
  ratios = []
  const { renderer } = t.editor.viewport
  renderer.setPixelRatio = (ratio) => ratios.push(ratio)
  renderer.getContext = () => ({ getParameter: () => null }) as unknown as WebGL2RenderingContext
  vi.stubGlobal('WebGL2RenderingContext', {})
  vi.stubGlobal('tavelin', { exporter: { save } })
  vi.spyOn(HTMLCanvasElement.prototype, 'toDataURL').mockReturnValue(PICTURE)
})
afterEach(() => {
  cleanup()
  t.close()
  vi.unstubAllGlobals()
  vi.restoreAllMocks()
})

test.each([
  { name: 'as wide as asked', width: 7680, view: [1200, 800], limit: 8192, pixels: [7680, 5120] },
  { name: 'as wide as the card allows', width: 7680, view: [2000, 1000], limit: 4096, pixels: [4096, 2048] },
  {
    name: 'a high view is limited by its height',
    width: 7680,
    view: [500, 1000],
    limit: 8192,
    pixels: [4096, 8192],
  },
])('a picture is $name', ({ width, view: [w = 0, h = 0], limit, pixels }) => {
  const ratio = captureRatio(width, { width: w, height: h }, limit)
  expect([Math.floor(w * ratio), Math.floor(h * ratio)]).toEqual(pixels)
})

test('a picture that cannot be had leaves the view as it was', () => {
  t.user.tool('rectangle')
  t.user.click([0, 0])
  t.user.click([2, 2])
  t.editor.selectAll()
  const highlight = vi.spyOn(t.editor.renderer, 'setHighlight')
  vi.mocked(HTMLCanvasElement.prototype.toDataURL).mockReturnValue('data:,') // too large for the browser
  expect(() => captureViewPng(t.editor, 7680)).toThrow('Export failed')
  expect(ratios).toEqual([expect.closeTo(6.4, 2), 1])
  expect(highlight).toHaveBeenLastCalledWith('selection', t.editor.highlightSet())
})

test.each([
  {
    name: 'a file',
    answer: { ok: true, data: 'C:\\Plans\\Chalet.png' },
    says: 'Export complete: Chalet.png',
  },
  {
    name: 'a file without its pictures',
    answer: { ok: true, data: '/a.obj', skipped: ['a', 'b', 'c', 'd', 'e'] },
    says: 'Export saved, but 5 companion files were not written (a, b, c…): missing textures or materials.',
  },
  {
    name: 'nothing: the user thought better of it',
    answer: { ok: true, data: null },
    says: undefined,
    stays: true,
  },
  {
    name: 'a failure',
    answer: { ok: false, error: 'The disk is full.' },
    says: 'The disk is full.',
    stays: true,
  },
])('the dialog ends in $name', async ({ answer, says, stays = false }) => {
  appStore.setState({ toasts: [] })
  save.mockResolvedValue(answer)
  const onClose = vi.fn()
  render(<ExportDialog editor={t.editor} open onClose={onClose} />)
  const button = screen.getByRole('button', { name: 'Export' })
  fireEvent.click(button)
  await vi.waitFor(() => expect(button.ariaBusy).toBe('true'))
  await vi.waitFor(() => expect(button.ariaBusy).toBeNull())
  await act(async () => {})
  expect(save).toHaveBeenLastCalledWith('png', t.editor.docInfo.name, PICTURE, undefined)
  expect(appStore.getState().toasts.at(-1)?.message).toBe(says)
  expect(onClose).toHaveBeenCalledTimes(stays ? 0 : 1)
})

test('“Cancel” ends an export: nothing is written', async () => {
  save.mockClear()
  const [postMessage, terminate] = [vi.fn(), vi.fn()]
  const Worker = class {
    postMessage = postMessage
    terminate = terminate
  }
  vi.stubGlobal('Worker', Worker)
  render(<ExportDialog editor={t.editor} open onClose={() => {}} />)
  fireEvent.click(screen.getByText('OBJ'))
  fireEvent.click(screen.getByRole('button', { name: 'Export' }))
  await vi.waitFor(() => expect(postMessage).toHaveBeenCalled())
  fireEvent.click(screen.getByRole('button', { name: 'Cancel' }))
  await vi.waitFor(() => expect(terminate).toHaveBeenCalled())
  await act(async () => {})
  expect(save).not.toHaveBeenCalled()
})
