import { Box3, Ray, Vector3 } from 'three'
import { expect, test } from 'vitest'
import { BoxTree } from './BoxTree'
import { patternRandom } from './patternTextures'

test('a ray meets the same boxes as without the tree, whatever its direction', () => {
  const random = patternRandom(7)
  const at = () => Math.floor(random() * 20) // whole numbers, so that many rays run within a side
  const boxes = Array.from({ length: 300 }, () => {
    const min = new Vector3(at(), at(), at())
    return new Box3(min, min.clone().add(new Vector3(random() < 0.2 ? 0 : 1, 1, 1)))
  })
  const tree = new BoxTree(boxes)
  const directions = [new Vector3(1, 0, 0), new Vector3(0, 0, -1), new Vector3(1, 2, -1).normalize()]
  let met = 0
  for (let i = 0; i < 300; i++) {
    const ray = new Ray(new Vector3(at() + 0.5, at() + 0.5, at() + 0.5), directions[i % 3])
    const found: number[] = []
    tree.cast(ray, (item) => {
      found.push(item)
      return Number.MAX_VALUE
    })
    const expected = boxes.flatMap((box, item) => (ray.intersectsBox(box) ? [item] : []))
    expect(found.sort((a, b) => a - b)).toEqual(expected)
    met += found.length
  }
  expect(met).toBeGreaterThan(100)
})

test('boxes beyond the limit are passed over', () => {
  const boxes = Array.from(
    { length: 100 },
    (_, x) => new Box3(new Vector3(x, 0, 0), new Vector3(x + 0.5, 1, 1)),
  )
  const ray = new Ray(new Vector3(-1, 0.5, 0.5), new Vector3(1, 0, 0))
  let visits = 0
  new BoxTree(boxes).cast(ray, (item) => {
    visits++
    return item + 1
  })
  expect(visits).toBeLessThan(8)
})
