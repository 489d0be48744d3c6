/** From the sentence to the changed model, on a drawn wall of 8 m with a window and a door, and on houses. */
import { expect, test } from 'vitest'
import { openingTarget, resolveWandTarget, wallTarget } from '../../arch/edits/resolveTarget'
import { runWandRequest } from '../../arch/edits/runRequest'
import type { WandTarget } from '../../arch/edits/wandTarget'
import { buildHouseModel } from '../../arch/house/build/buildHouseModel'
import { planHouse } from '../../arch/house/planner/planHouse'
import { openingStyleOf } from '../../arch/walls/openingStyles'
import { wallInfo } from '../../arch/walls/wallInfo'
import { listWallOpenings } from '../../arch/walls/wallOpenings'
import { transformNormal, transformPoint } from '../../geometry/mat4'
import { vec3 } from '../../geometry/vec3'
import { Model, ROOT_ID } from '../../model/document/model'
import { definitionTypeOf } from '../../model/document/partMeta'
import { definitionBounds } from '../../model/document/queries'
import { cutOpening } from '../../model/primitives/opening'
import { createWall } from '../../model/primitives/solids'
import { checkSolid } from '../../model/solids/checkSolid'
import { parseWandRequest } from './parseRequest'

/** Runs east, so that its front looks south. */
function drawnWall() {
  const model = new Model()
  const id = model.transact('', () => {
    const wall = createWall(model, ROOT_ID, { from: vec3(), to: vec3(8), height: 2.5, thickness: 0.2 })
    cutOpening(model, wall.id, { kind: 'window', position: 2, width: 1.2, height: 1.2, sill: 0.9 })
    cutOpening(model, wall.id, { kind: 'door', position: 6, width: 0.9, height: 2.1 })
    return wall.id
  })
  return { model, id }
}

const UNTOUCHED = ['window 1.20 × 1.20 at 2.00', 'door 0.90 × 2.10 at 6.00']
const [WINDOW, DOOR] = UNTOUCHED

function openingsOf(model: Model, wall: string): string[] {
  return listWallOpenings(model, wall).map((opening) => {
    const { x0, x1, z0, z1 } = opening
    const [width, height, center] = [x1 - x0, z1 - z0, (x0 + x1) / 2].map((n) => n.toFixed(2))
    return `${openingStyleOf(opening, wallInfo(model, wall))} ${width} × ${height} at ${center}`
  })
}

type Pick = 'wall' | 'back' | 'window'

function pickOn(model: Model, id: string, pick: Pick): WandTarget {
  if (pick === 'window') return openingTarget(model, [id], listWallOpenings(model, id)[0]!, null, 'front')
  return { ...wallTarget(model, [id], pick === 'back' ? 'back' : 'front'), local: vec3(4, 0, 1) }
}

const CHANGES: [Pick, string, (string | undefined)[]][] = [
  ['wall', 'ajoute une fenêtre de 1m20', [WINDOW, 'window 1.20 × 1.25 at 4.00', DOOR]],
  [
    'wall',
    'une petite fenêtre de 60 x 60 à 20 cm de la droite',
    [WINDOW, DOOR, 'window 0.60 × 0.60 at 7.50'],
  ],
  ['back', 'une fenêtre de 60 x 60 à 20 cm de la droite', ['window 0.60 × 0.60 at 0.50', WINDOW, DOOR]],
  ['wall', 'supprime la porte', [WINDOW]],
  ['window', 'élargis-la', ['window 1.50 × 1.20 at 2.00', DOOR]],
  ['window', 'décale-la de 30 cm à gauche', ['window 1.20 × 1.20 at 1.70', DOOR]],
  ['back', 'décale la fenêtre de 30 cm à gauche', ['window 1.20 × 1.20 at 2.30', DOOR]],
  ['window', 'décale-la à gauche', ['window 1.20 × 1.20 at 1.50', DOOR]],
  ['window', 'plus haute de 60 cm', ['window 1.20 × 1.80 at 2.00', DOOR]],
  ['window', 'descends-la jusqu’au sol', ['french-window 1.20 × 2.10 at 2.00', DOOR]],
  ['window', 'ajoute une fenêtre de 60 cm à côté', [WINDOW, 'window 0.60 × 1.25 at 3.05', DOOR]],
  ['wall', 'élargis la fenêtre', ['window 1.50 × 1.20 at 2.00', DOOR]],
  ['window', 'rebouche', [DOOR]],
  ['window', 'supprime le mur', [DOOR]],
]
test.each(CHANGES)('%s, « %s »', (pick, text, expected) => {
  const { model, id } = drawnWall()
  const target = pickOn(model, id, pick)
  const revision = model.revision
  const result = runWandRequest(model, target, parseWandRequest(text, target)!, text)
  expect(result).toMatchObject({ applied: 1 })
  expect(openingsOf(model, id)).toEqual(expected)
  expect(checkSolid(model.def(model.instance(id).definitionId).mesh).faults).toEqual([])
  expect(model.revision).toBe(revision + 1)
  model.undo()
  expect(openingsOf(model, id)).toEqual(UNTOUCHED)
})

const FAILURES: [Pick, string, RegExp][] = [
  ['wall', 'ajoute une baie vitrée de 4 m', /Pas de place libre/],
  ['wall', 'supprime la porte de garage', /Aucune porte de garage sur ce mur/],
  ['wall', 'élargis la baie vitrée', /Aucune baie vitrée sur ce mur/],
  ['window', 'largeur 6 m', /Pas de place libre sur le mur/],
  ['window', 'plus haute de 2 m', /ne permet pas ces dimensions/],
  ['wall', 'décale le mur de 50 cm vers l’est', /pas orienté vers l’est.*\(vers le sud ou à l’opposé\)/],
]
test.each(FAILURES)('%s, « %s »: refused, and nothing has changed', (pick, text, message) => {
  const { model, id } = drawnWall()
  const target = pickOn(model, id, pick)
  const revision = model.revision
  const result = runWandRequest(model, target, parseWandRequest(text, target)!, text)
  expect(result).toMatchObject({ applied: 0 })
  expect(result.message).toMatch(message)
  expect(model.revision).toBe(revision)
})

function firstPart(model: Model, type: string, path: string[] = []): string[] | null {
  const { id, instances } = model.pathDefinition(path)
  if (definitionTypeOf(model, id) === type) return path
  for (const child of instances.keys()) {
    const found = firstPart(model, type, [...path, child])
    if (found) return found
  }
  return null
}

/** Asks something of the first part of that type, as if its front had been clicked. */
function askOfPart(model: Model, type: string, text: string) {
  const path = firstPart(model, type)!
  const { id, mesh } = model.pathDefinition(path)
  const { min, max } = definitionBounds(model, id)!
  const face = [...mesh.faces.values()].find(({ normal }) => normal.z > 0.3)!
  const matrix = model.pathMatrix(path)
  const point = transformPoint(matrix, vec3((min.x + max.x) / 2, min.y, (min.z + max.z) / 2))
  const pick = { path, faceId: face.id, point, normal: transformNormal(matrix, vec3(0, -1, 0)) }
  const target = resolveWandTarget(model, pick)!
  const { applied, message } = runWandRequest(model, target, parseWandRequest(text, target)!, text)
  expect(applied, message).toBe(1)
  return path.at(-1)!
}

test('who deletes an outside wall of a house is told that the house is open there', () => {
  const model = new Model()
  buildHouseModel(model, ROOT_ID, planHouse({ area: 120 }))
  const answers = ['exterior', 'partition'].map((role) => {
    const wall = [...model.parentOf.keys()].find((id) => wallInfo(model, id)?.role === role)!
    const path = [...model.root.instances.keys(), wall]
    return runWandRequest(model, wallTarget(model, path, 'front'), { type: 'remove-element' }, '').message
  })
  expect(answers).toEqual([expect.stringMatching(/ouverte de ce côté/), expect.not.stringMatching(/ouverte/)])
})

test('what hangs on a house is picked for itself', () => {
  const model = new Model()
  buildHouseModel(model, ROOT_ID, planHouse({ area: 120, look: 'normande' }))
  const roof = askOfPart(model, 'roof', 'ajoute un velux')
  const roofWindow = askOfPart(model, 'roof-window', 'supprime le velux')
  expect([model.hasInstance(roof), model.hasInstance(roofWindow)]).toEqual([true, false])
  const shutters = askOfPart(model, 'shutters', 'peins les volets en rouge')
  expect(model.instance(shutters).material).toBe('ral-3000')
  const cladding = askOfPart(model, 'cladding', 'en pierre')
  expect(model.instance(cladding).material).toBe('pierre')
})
