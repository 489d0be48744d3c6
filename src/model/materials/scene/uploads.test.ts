// @vitest-environment jsdom
import { Texture } from 'three'
import { afterEach, expect, test, vi } from 'vitest'
import { setTextureUpload, uploadTexture } from './uploads'

afterEach(() => void vi.useRealTimers())

test('pictures reach the graphics card a few in a frame, and show together', () => {
  vi.useFakeTimers({ toFake: ['requestAnimationFrame', 'performance'] })
  const log: string[] = []
  const send = (name: string) => {
    const texture = new Texture()
    texture.name = name
    uploadTexture(texture, () => log.push(`${name} shows`))
  }
  send('no view')
  const takeBack = setTextureUpload(({ name }) => {
    log.push(name)
    vi.advanceTimersByTime(5) // of the eight that a frame may take
  })
  for (const name of ['a', 'b', 'c']) send(name)
  expect(log).toEqual(['no view shows'])
  vi.advanceTimersToNextFrame()
  expect(log.slice(1)).toEqual(['a', 'b'])
  vi.advanceTimersToNextFrame()
  expect(log.slice(3)).toEqual(['c', 'a shows', 'b shows', 'c shows'])
  takeBack()
  send('view closed')
  expect(log.slice(7)).toEqual(['view closed shows'])
})
