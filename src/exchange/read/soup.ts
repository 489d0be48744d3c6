/** Triangles and lines as a file has them: no shared corners, nothing merged. Millions of them fit. */

type Numbers = Float64Array | Float32Array | Int32Array

/** A typed array that makes room for what is added to it. */
class GrowableArray<T extends Numbers> {
  length = 0

  private constructor(
    private items: T,
    private readonly make: (size: number) => T,
  ) {}

  static of<T extends Numbers>(make: (size: number) => T): GrowableArray<T> {
    return new GrowableArray(make(256), make)
  }

  reserve(more: number): void {
    const needed = this.length + more
    if (needed <= this.items.length) return
    let room = this.items.length
    while (room < needed) room *= 2
    const grown = this.make(room)
    grown.set(this.view())
    this.items = grown
  }

  push(value: number): void {
    this.reserve(1)
    this.items[this.length++] = value
  }

  push3(a: number, b: number, c: number): void {
    this.reserve(3)
    this.items[this.length++] = a
    this.items[this.length++] = b
    this.items[this.length++] = c
  }

  /** What has been added, without copying. */
  view(): T {
    return this.items.subarray(0, this.length) as T
  }
}

export interface SoupArrays {
  pos: Float64Array // x, y, z of three corners; counter-clockwise seen from the front
  nrm: Float32Array // a unit normal for each corner, zero where the file has none
  mat: Int32Array // one material for each triangle, -1 for none
  lines: Float64Array // x, y, z of both ends
}

/** The geometry of one definition, in the units and axes of the file. */
export class TriangleSoup {
  readonly pos = GrowableArray.of((size) => new Float64Array(size))
  readonly nrm = GrowableArray.of((size) => new Float32Array(size))
  readonly mat = GrowableArray.of((size) => new Int32Array(size))
  readonly lines = GrowableArray.of((size) => new Float64Array(size))

  get triangles(): number {
    return this.mat.length
  }

  get segments(): number {
    return this.lines.length / 6
  }

  arrays(): SoupArrays {
    return { pos: this.pos.view(), nrm: this.nrm.view(), mat: this.mat.view(), lines: this.lines.view() }
  }
}
