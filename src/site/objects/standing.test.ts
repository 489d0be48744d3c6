import { expect, test } from 'vitest'
import { heldTogether } from './standing'

const box = (name: string, [x0, y0, z0]: number[], [x1, y1, z1]: number[]) => ({
  name,
  outline: [
    [x0!, y0!],
    [x1!, y0!],
    [x1!, y1!],
    [x0!, y1!],
  ] as [number, number][],
  bottom: z0!,
  top: z1!,
  stands: z0 === 0,
})
const post = (x: number) => box(`post ${x}`, [x, 0, 0], [x + 0.1, 0.1, 2.4])
const table = box('table', [1, -1, 0], [2, 1, 0.75])

const CASES = [
  {
    name: 'posts under a beam are one, the bench at a post is not',
    things: [
      post(0),
      post(3),
      box('beam', [0, 0, 2.4], [3.1, 0.1, 2.6]),
      box('bench', [0.1, 0, 0], [1, 0.4, 0.5]),
    ],
    bodies: ['beam, post 0, post 3', 'bench'],
  },
  {
    name: 'a lamp goes with its table, also below a roof that is drawn as one with its posts',
    things: [table, box('pergola', [0, -2, 0], [3, 2, 2.5]), box('lamp', [1.4, 0, 0.75], [1.6, 0.2, 1])],
    bodies: ['lamp, table', 'pergola'],
  },
  {
    name: 'what hangs belongs to what it hangs from',
    things: [
      post(0),
      box('arm', [0.1, 0, 2], [1, 0.1, 2.1]),
      box('lantern', [0.8, 0, 1.7], [1, 0.1, 2]),
      table,
    ],
    bodies: ['arm, lantern, post 0', 'table'],
  },
]
for (const { name, things, bodies } of CASES) {
  test(`held together: ${name}`, () => {
    const names = heldTogether(things).map((body) =>
      body
        .map((one) => one.name)
        .sort()
        .join(', '),
    )
    expect(names.sort()).toEqual(bodies)
  })
}
