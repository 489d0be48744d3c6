import { readFileSync } from 'node:fs'
import { expect, test } from 'vitest'

const css = readFileSync(new URL('./theme.css', import.meta.url), 'utf8')

function colour(name: string): [number, number, number] {
  const hex = css.match(new RegExp(`--${name}: #([0-9a-f]{6});`))?.[1]
  if (!hex) throw new Error(`no colour --${name}`)
  return [0, 2, 4].map((at) => Number.parseInt(hex.slice(at, at + 2), 16)) as [number, number, number]
}

/** Relative luminance as the accessibility guidelines define it. */
function luminance(name: string) {
  const [r, g, b] = colour(name).map((channel) => {
    const value = channel / 255
    return value <= 0.04045 ? value / 12.92 : ((value + 0.055) / 1.055) ** 2.4
  }) as [number, number, number]
  return 0.2126 * r + 0.7152 * g + 0.0722 * b
}

function contrast(a: string, b: string) {
  const [low, high] = [luminance(a), luminance(b)].sort((x, y) => x - y) as [number, number]
  return (high + 0.05) / (low + 0.05)
}

const SURFACES = ['deep', 'window', 'panel', 'raised', 'overlay', 'field'].map((name) => `surface-${name}`)
const TEXTS = ['text', 'text-secondary', 'text-muted', 'orange', 'blue', 'violet', 'ok', 'warn', 'err']
const FILLS = ['orange-strong', 'orange-darker', 'blue-strong', 'blue-darker']

test('every text colour is readable on every surface, and white on every filled control', () => {
  const pairs = [
    ...TEXTS.flatMap((text) => SURFACES.map((surface) => [text, surface] as const)),
    ...FILLS.map((fill) => ['text-on-accent', fill] as const),
  ]
  const weak = pairs.filter(([text, ground]) => contrast(text, ground) < 4.5)
  expect(weak).toEqual([])
})
