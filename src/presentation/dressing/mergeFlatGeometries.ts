import { BufferGeometry, Float32BufferAttribute } from 'three'

/** One geometry with a normal for each triangle, from others without an index, which are freed. */
export function mergeFlatGeometries(geometries: readonly BufferGeometry[]): BufferGeometry {
  const positions = geometries.flatMap((geometry) => [...geometry.getAttribute('position').array])
  for (const geometry of geometries) geometry.dispose()
  const merged = new BufferGeometry().setAttribute('position', new Float32BufferAttribute(positions, 3))
  merged.computeVertexNormals()
  merged.computeBoundingSphere()
  return merged
}
