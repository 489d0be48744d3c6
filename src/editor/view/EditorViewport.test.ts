// @vitest-environment jsdom
import { Vector3 } from 'three'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { DEFAULT_VIEW_STYLE } from '../state/viewStyle'
import { createTestEditor, type TestEditor } from '../testing/testEditor'
import type { EditorViewport } from './EditorViewport'

vi.mock('../../bridge/crash', () => ({ reportUiCrash: vi.fn() }))

let t: TestEditor
let viewport: EditorViewport
let drawings: ReturnType<typeof vi.spyOn>
beforeEach(() => {
  vi.useFakeTimers({ toFake: ['requestAnimationFrame', 'cancelAnimationFrame', 'performance'] })
  t = createTestEditor()
  viewport = t.editor.viewport
  vi.advanceTimersToNextFrame()
  drawings = vi.spyOn(viewport, 'render')
})
afterEach(() => {
  t.close()
  vi.useRealTimers()
})

const frames = (count: number) => {
  for (let i = 0; i < count; i++) vi.advanceTimersToNextFrame()
}

test('a frame is drawn only when something asks for it, however often it asks', () => {
  frames(10)
  expect(drawings).not.toHaveBeenCalled()
  viewport.requestRender()
  viewport.requestRender()
  frames(3)
  expect(drawings).toHaveBeenCalledOnce()
  const stop = viewport.onBeforeRender(() => true)
  frames(3)
  stop()
  frames(3)
  expect(drawings).toHaveBeenCalledTimes(4)
})

test('after a pause animations go on where they were', () => {
  const steps: number[] = []
  viewport.onBeforeRender((dt) => steps.push(dt) < 0)
  const now = performance.now()
  const clock = vi.spyOn(performance, 'now').mockReturnValue(now + 3000)
  frames(1)
  clock.mockRestore()
  expect(steps).toEqual([0.1])
})

test('without its graphics context the view waits, and draws what was asked meanwhile', () => {
  const told: boolean[] = []
  viewport.onContextChange((lost) => told.push(lost))
  viewport.canvas.dispatchEvent(new Event('webglcontextlost', { cancelable: true }))
  viewport.requestRender()
  frames(2)
  expect(drawings).not.toHaveBeenCalled()
  viewport.canvas.dispatchEvent(new Event('webglcontextrestored'))
  frames(2)
  expect(drawings).toHaveBeenCalledOnce()
  expect(told).toEqual([true, false])
})

test('a picture of the view is drawn only when the canvas does not show it already', () => {
  vi.spyOn(HTMLCanvasElement.prototype, 'getContext').mockReturnValue(null)
  vi.spyOn(HTMLCanvasElement.prototype, 'toDataURL').mockReturnValue('data:,')
  t.user.tool('rectangle')
  t.user.click([0, 0])
  t.user.click([2, 2])
  t.user.tool('select')
  t.user.move([9, 9])
  frames(1)
  drawings.mockClear()
  t.editor.thumbnail()
  frames(3)
  expect(drawings).not.toHaveBeenCalled()
  t.editor.selectAll()
  frames(1)
  t.editor.thumbnail()
  frames(3)
  expect(drawings).toHaveBeenCalledTimes(3) // the selection, the view without it, and with it again
})

test('on weak graphics the view turns coarse while the camera moves, and sharp when it rests', () => {
  const ratios: number[] = []
  vi.spyOn(viewport.renderer, 'setPixelRatio').mockImplementation((ratio) => ratios.push(ratio))
  let now = performance.now()
  const clock = vi.spyOn(performance, 'now').mockImplementation(() => now)
  const draw = (count: number, frameMs: number, orbits: boolean) => {
    for (let i = 0; i < count; i++) {
      if (orbits) t.editor.camera.orbit(5, 0)
      now += frameMs
      frames(1)
    }
  }
  draw(10, 40, true)
  expect(ratios).toEqual([])
  draw(10, 80, true)
  expect(ratios).toEqual([0.5])
  drawings.mockClear()
  draw(20, 16, false)
  expect([ratios, drawings.mock.calls.length]).toEqual([[0.5, 1], 1])
  draw(1, 80, true) // may be a jump to another view
  expect(ratios).toEqual([0.5, 1])
  draw(1, 80, true)
  expect(ratios).toEqual([0.5, 1, 0.5])
  clock.mockRestore()
})

test('a hook draws instead of the view', () => {
  const draw = vi.spyOn(viewport.renderer, 'render')
  viewport.renderHook = vi.fn()
  viewport.render()
  expect(viewport.renderHook).toHaveBeenCalledOnce()
  expect(draw).not.toHaveBeenCalled()
})

test('the sun stands where the style says, and its shadows cover the model', () => {
  viewport.updateShadowFrustum()
  const { sun } = viewport
  const towards = sun.position.clone().sub(sun.target.position)
  expect(towards.length()).toBeCloseTo(40)
  expect(towards.normalize().distanceTo(new Vector3(-0.473, -0.473, 0.743))).toBeLessThan(0.001)
  expect([sun.shadow.camera.left, sun.shadow.camera.top, sun.shadow.camera.far]).toEqual([-20, 20, 80])
  viewport.applyStyle({ ...DEFAULT_VIEW_STYLE, sunAzimuth: 90, sunElevation: 0 })
  viewport.updateShadowFrustum()
  expect(sun.position.x).toBeCloseTo(40)
})

test('shadows are drawn anew when something moved, not when the camera did', () => {
  const renewed: unknown[] = []
  vi.spyOn(viewport.renderer, 'render').mockImplementation(() => {
    renewed.push(viewport.renderer.shadowMap.autoUpdate)
  })
  viewport.render()
  renewed.length = 0
  t.editor.camera.orbit(10, 0)
  viewport.render()
  t.editor.updateViewStyle({ sunAzimuth: 10 })
  viewport.render()
  expect(renewed).toEqual([false, false, true, true]) // model and overlay each time
})

test('there is one grid, at the level of the ground', () => {
  viewport.setGrid(true)
  viewport.setGrid(true)
  expect(viewport.helpers.children).toHaveLength(2) // with the axes
  viewport.setGroundLevel(-1.5)
  expect([viewport.grid?.position.z, viewport.axes?.position.z]).toEqual([-1.5, 0])
  frames(1)
  viewport.setGroundLevel(-1.5 + 1e-7)
  frames(1)
  expect(drawings).toHaveBeenCalledOnce()
  viewport.setGrid(false)
  viewport.setGrid(false)
  expect(viewport.helpers.children).toHaveLength(1)
})

test('far from everything the near plane moves out, and comes back in time', () => {
  t.user.tool('rectangle')
  t.user.click([0, 0])
  t.user.click([2, 2])
  t.editor.camera.setState({ position: [0, -100, 40], target: [0, 0, 0] })
  viewport.render()
  expect(viewport.camera.near).toBeCloseTo(4)
  t.editor.camera.setState({ position: [1, 1, 0.2], target: [1, 2, 0] })
  viewport.render()
  expect(viewport.camera.near).toBe(0.05)
})
