import type { Material, Object3D } from 'three'

/** Empties `group` and releases its graphics memory. Only for objects that share no geometry or material. */
export function disposeChildren(group: Object3D) {
  group.traverse((object) => {
    const { geometry, material } = object as {
      geometry?: { dispose(): void }
      material?: Material | Material[]
    }
    geometry?.dispose()
    for (const one of material ? [material].flat() : []) one.dispose()
  })
  group.clear()
}
