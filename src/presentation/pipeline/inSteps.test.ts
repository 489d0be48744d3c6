import { Scene, Vector4, type WebGLRenderer, WebGLRenderTarget } from 'three'
import { expect, test } from 'vitest'
import { drawInStrips } from './inSteps'

/** Notes what is cleared and drawn, where, and in which order. */
function createRecorder() {
  const drawn: string[] = []
  let target: WebGLRenderTarget | null = null
  const note = (what: string) => {
    const { y, w } = target?.scissorTest ? target.scissor : new Vector4()
    drawn.push(`${what} ${target?.texture.name} ${y}-${y + w}`)
  }
  const renderer = {
    getRenderTarget: () => target,
    setRenderTarget: (next: WebGLRenderTarget | null) => {
      target = next
    },
    getActiveCubeFace: () => 0,
    getActiveMipmapLevel: () => 0,
    clear: () => note('clear'),
    render: () => renderer.clear(), // as the library does
    getContext: () => ({ fenceSync: () => null }),
  }
  return { renderer: renderer as unknown as WebGLRenderer, drawn }
}

const createPass = (name: string, width: number, height: number) => {
  const target = new WebGLRenderTarget(width, height)
  target.texture.name = name
  return target
}

test('a picture in strips: each pass is whole before the next begins, and nothing is drawn twice', async () => {
  const { renderer, drawn } = createRecorder()
  const passes = [createPass('scene', 500, 250), createPass('glow', 250, 125), createPass('finish', 500, 250)]
  const shares: number[] = []
  const draw = () => {
    for (const pass of passes) {
      renderer.setRenderTarget(pass)
      renderer.render(new Scene(), undefined as never)
    }
  }
  const { render, clear } = renderer
  await drawInStrips(renderer, draw, { isActive: () => true, onProgress: (share) => shares.push(share) })
  expect(drawn).toEqual([
    'clear scene 0-100',
    'clear scene 100-250',
    'clear glow 0-125',
    'clear finish 0-100',
    'clear finish 100-250',
  ])
  expect(shares).toEqual(shares.toSorted((a, b) => a - b))
  expect(shares.at(-1)).toBe(1)
  expect(renderer).toMatchObject({ render, clear })
  expect(passes.some(({ scissorTest }) => scissorTest)).toBe(false)
})

test('a picture that is cancelled stops after the strip that is being drawn', async () => {
  const { renderer, drawn } = createRecorder()
  renderer.setRenderTarget(createPass('scene', 2000, 1000))
  const draw = () => renderer.render(new Scene(), undefined as never)
  await drawInStrips(renderer, draw, { isActive: () => drawn.length === 0 })
  expect(drawn).toHaveLength(1)
})
