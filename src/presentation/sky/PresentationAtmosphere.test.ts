import { CubeCamera, PMREMGenerator, Scene, Texture, Vector3, type WebGLRenderer } from 'three'
import { expect, test, vi } from 'vitest'
import { PRESENTATION_TUNING } from '../light/tuning'
import { GardenReflections } from './GardenReflections'
import { PresentationAtmosphere } from './PresentationAtmosphere'

const towards = (degrees: number) => {
  const angle = (degrees * Math.PI) / 180
  return new Vector3(Math.cos(angle), 0, Math.sin(angle))
}

test('the sky is photographed once for each sun, and not without a graphics context', () => {
  const dispose = vi.fn()
  const photographs = vi
    .spyOn(PMREMGenerator.prototype, 'fromScene')
    .mockImplementation(() => ({ texture: new Texture(), dispose }) as never)
  let isLost = false
  const renderer = { getContext: () => ({ isContextLost: () => isLost }) } as unknown as WebGLRenderer
  const atmosphere = new PresentationAtmosphere(renderer)

  atmosphere.setSun(towards(40), 40)
  const first = atmosphere.environment()
  atmosphere.setSun(towards(40.001), 40.001)
  expect(atmosphere.environment()).toBe(first)
  expect(photographs).toHaveBeenCalledOnce()

  atmosphere.setSun(towards(20), 20)
  isLost = true
  expect(atmosphere.environment()).toBe(first)
  isLost = false
  expect(atmosphere.environment()).not.toBe(first)
  expect(dispose).toHaveBeenCalledOnce()
  expect(atmosphere.uniforms.envGround.value).toBe(0)
  photographs.mockRestore()
})

test('the moon takes over when the sun has gone', () => {
  const atmosphere = new PresentationAtmosphere({} as WebGLRenderer)
  atmosphere.setSun(towards(30), 30)
  expect(atmosphere.lightDirection).toEqual(atmosphere.state.sun)
  expect(atmosphere.sunInPlan()).toEqual([1, 0])
  atmosphere.setSun(towards(-13), -13)
  expect(atmosphere.lightDirection.x).toBeLessThan(0)
  expect(atmosphere.lightDirection.z).toBeCloseTo(Math.sin((47.7 * Math.PI) / 180), 2)
  expect(atmosphere.sun.intensity).toBeCloseTo(PRESENTATION_TUNING.moon)
  expect(atmosphere.sunInPlan()).toBeNull()
})

test('the garden is photographed once it has come to rest, the first time at once', () => {
  const photographs = vi.spyOn(CubeCamera.prototype, 'update').mockImplementation(() => {})
  const reflections = new GardenReflections()
  const due = (now: number) => reflections.isDue({ now })
  expect(due(0)).toBe(false)
  reflections.expire(0)
  expect(due(0)).toBe(true)
  reflections.photograph({} as WebGLRenderer, new Scene(), new Vector3())
  expect(due(5000)).toBe(false)
  reflections.expire(6000)
  expect([due(6100), due(7000), reflections.isDue({ now: 6100, atOnce: true })]).toEqual([false, true, true])
  photographs.mockRestore()
})
