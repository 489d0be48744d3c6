import { MeshStandardMaterial, Texture } from 'three'
import { expect, test } from 'vitest'
import { patchPresentationShader, type ShaderPatchFlags } from './patch'
import { createPresentationUniforms } from './uniforms'

const uniforms = createPresentationUniforms()
const patched = (flags: ShaderPatchFlags) => {
  const material = new MeshStandardMaterial()
  patchPresentationShader(material, uniforms, flags)
  return material
}

test('materials share a program when they have the same effects', () => {
  const photoLawn = () => ({ mask: new Texture(), lawn: new Texture(), gain: 1 })
  const keyOf = (flags: ShaderPatchFlags) => patched(flags).customProgramCacheKey()
  expect(keyOf({ macro: [0.03, 0.18], grime: true })).toBe(
    'pres:{"macro":[0.03,0.18],"grime":true,"photoLawn":false}',
  )
  expect(keyOf({ photoLawn: photoLawn() })).toBe(keyOf({ photoLawn: photoLawn() }))
  expect(keyOf({ photoLawn: photoLawn() })).not.toBe(keyOf({}))
})
