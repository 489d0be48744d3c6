import { Box3, Vector3 } from 'three'
import { expect, test } from 'vitest'
import type { PlantInstance } from '../landscape/records'
import { shadeOnView } from './exposeForHouse'
import { shadowFit } from './fitShadow'
import { hazeColorForElevation, lightLevels, sunColorForElevation } from './tuning'

const LEVELS = [
  { elevation: 60, night: 0, lamps: 0, rooms: 0, exposure: 0.45, environment: 0.8, tint: [1, 1, 1] },
  { elevation: 40, night: 0, lamps: 0, rooms: 0, exposure: 0.5, environment: 0.8, tint: [1, 1, 1] },
  { elevation: 4, night: 0, lamps: 0.277, rooms: 0.94, exposure: 0.8, environment: 1, tint: [1.05, 1, 0.92] },
  {
    elevation: -10,
    night: 1,
    lamps: 1,
    rooms: 1,
    exposure: 1.45,
    environment: 2.4,
    tint: [0.94, 0.99, 1.08],
  },
]
for (const { elevation, tint, ...levels } of LEVELS) {
  test(`light with the sun at ${elevation}°`, () => {
    const found = lightLevels(elevation)
    for (const [name, level] of Object.entries(levels))
      expect(found[name as keyof typeof levels], name).toBeCloseTo(level, 2)
    expect(found.tint.toArray().map((part) => Number(part.toFixed(3)))).toEqual(tint)
  })
}

test('a white wall in the sun does not glow, a lamp at night does', () => {
  expect(lightLevels(50).bloom.threshold).toBeGreaterThan(3)
  expect(lightLevels(-10).bloom.threshold).toBeLessThan(1)
})

test('the light warms towards the horizon, and the haze ends dark', () => {
  expect(sunColorForElevation(45).toArray()).toEqual([1, 0.955, 0.9])
  expect(sunColorForElevation(0).b).toBeCloseTo(0.24)
  expect(hazeColorForElevation(40).getHexString()).toBe('c9d8e6')
  expect(hazeColorForElevation(-12).getHexString()).toBe('141b29')
})

const towards = (degrees: number) => {
  const angle = (degrees * Math.PI) / 180
  return new Vector3(0, -Math.cos(angle), Math.sin(angle))
}

const VIEWS = [
  { name: 'at the sunny side', from: [0, -1], elevation: 40, shade: 0 },
  { name: 'at the side in the shade', from: [0, 1], elevation: 40, shade: 1 },
  { name: 'against the last sun, which is meant to dazzle', from: [0, 1], elevation: 2, shade: 0 },
]
for (const { name, from, elevation, shade } of VIEWS) {
  test(`metering ${name}`, () => {
    const view = { sun: towards(elevation), elevation }
    expect(shadeOnView(new Vector3(...from), view)).toBeCloseTo(shade)
  })
}

const SCENE = new Box3(new Vector3(0, 0, 0), new Vector3(10, 8, 6))
const plant = (x: number): PlantInstance => ({
  kind: 'feuillu',
  x,
  y: 4,
  radius: 3,
  height: 8,
  rotation: 0,
  tint: 0,
  variant: 0,
})
const SUNS = [
  { name: 'high', degrees: 60 },
  { name: 'overhead', degrees: 90 },
  { name: 'on the horizon', degrees: 0 },
]
for (const { name, degrees } of SUNS) {
  test(`the shadow map covers the scene with the sun ${name}`, () => {
    const { position, target, frustum } = shadowFit(towards(degrees), SCENE, 0, [])
    const forward = position.clone().sub(target).normalize()
    const right = new Vector3(0, 0, 1).cross(forward).normalize()
    const up = forward.clone().cross(right)
    for (const corner of [SCENE.min, SCENE.max]) {
      const seen = corner.clone().sub(position)
      expect(seen.dot(right)).toBeGreaterThan(frustum.left)
      expect(seen.dot(right)).toBeLessThan(frustum.right)
      expect(seen.dot(up)).toBeGreaterThan(frustum.bottom)
      expect(seen.dot(up)).toBeLessThan(frustum.top)
      expect(-seen.dot(forward)).toBeGreaterThan(frustum.near)
      expect(-seen.dot(forward)).toBeLessThan(frustum.far)
    }
  })
}

test('shadows grow as the sun sinks, and trees far away cost no detail', () => {
  const frustumAt = (degrees: number, x = 5) => shadowFit(towards(degrees), SCENE, 0, [plant(x)]).frustum
  const width = (x: number) => frustumAt(45, x).right - frustumAt(45, x).left
  expect(frustumAt(2).far).toBeGreaterThan(frustumAt(30).far + 50)
  expect(frustumAt(0).far - frustumAt(60).far).toBeLessThan(300)
  expect(width(60)).toBeGreaterThan(60)
  expect(width(90)).toBe(width(5))
})
