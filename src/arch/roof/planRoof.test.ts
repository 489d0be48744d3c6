import { describe, expect, test } from 'vitest'
import type { PlanRect } from '../../geometry/plan/rects'
import { planRoof } from './planRoof'
import type { RoofSpec } from './records'

const SHED: RoofSpec = { style: 'shed', pitch: 12, overhang: 0.3, base: 3 }
const MAIN: PlanRect = [0, 0, 12, 8]

describe('shed roof over a house with a wing', () => {
  const WINGS = [
    {
      name: 'a shallow wing leans against the high wall',
      wing: [4, 8, 8, 11],
      role: 'lean-to',
      note: 'monopente sur le volume principal (côté haut au nord), 1 appentis adossé à son mur haut',
    },
    {
      name: 'a wing at the end gets a flat roof',
      wing: [12, 0, 15, 4],
      role: 'terrace',
      note: 'monopente sur le volume principal (côté haut au nord), toiture-terrasse sur 1 aile',
    },
    {
      name: 'a wing too deep to lean gets a flat roof',
      wing: [4, 8, 8, 15],
      role: 'terrace',
      note: 'monopente sur le volume principal (côté haut au nord), toiture-terrasse sur 1 aile',
    },
  ] satisfies { name: string; wing: PlanRect; role: string; note: string }[]
  for (const { name, wing, role, note } of WINGS) {
    test(name, () => {
      const { pieces, notes } = planRoof([MAIN, wing], SHED)
      expect(pieces.map((piece) => piece.role)).toEqual(['main', role])
      expect(notes).toEqual([
        `Toit monopente sur une emprise en L ou en U : ${note} (pas de pignon démesuré).`,
      ])
    })
  }

  test('the wing rises towards the house and lies flush against it', () => {
    const leaning = planRoof([MAIN, [4, 8, 8, 11]], SHED).pieces[1]!.geometry!
    expect(leaning.loops[0]).toEqual([
      [4, 8],
      [8, 8],
      [8, 11.3],
      [4, 11.3],
    ])
    expect(leaning.lines.map((line) => line.kind)).toEqual(['abutment', 'rake', 'eave', 'rake'])
  })

  test('elision before a vowel', () => {
    const turned = planRoof(
      [
        [0, 0, 8, 12],
        [8, 4, 11, 8],
      ],
      SHED,
    )
    expect(turned.notes[0]).toContain('côté haut à l’est')
  })
})

test('one roof over each separate building, the largest first, each with its own gables', () => {
  const { pieces, notes } = planRoof(
    [
      [11, 0, 14, 6],
      [0, 0, 10, 6],
    ],
    { ...SHED, style: 'gable' },
  )
  expect(notes).toEqual([])
  expect(
    pieces.map(({ geometry }) => geometry!.edges.filter((edge) => edge.kind === 'gable').length),
  ).toEqual([2, 2])
  expect(pieces[0]!.geometry!.loops[0]![1]![0]).toBe(10)
})

test('the main roof follows cut corners', () => {
  const loops = [
    [
      [0, 0],
      [12, 0],
      [12, 7],
      [11, 8],
      [0, 8],
    ],
  ] as [number, number][][]
  for (const style of ['hip', 'shed']) {
    expect(planRoof([MAIN], { ...SHED, style }, loops).pieces[0]!.geometry!.loops[0]).toHaveLength(5)
  }
})
