export * from '../geometry/mat4'
import type { Mat4 } from '../geometry/mat4'
export const rotationZ = (a: number) => { const c = Math.round(Math.cos(a)), s = Math.round(Math.sin(a)); return [c, s, 0, 0, -s, c, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1] as unknown as Mat4 }
