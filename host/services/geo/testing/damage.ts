import { test } from 'vitest'
import { createRandom } from '../../../../src/paint/random'

/** DAMAGED_FILES=10000 tries as many as before a release. */
const COUNT = Number(process.env.DAMAGED_FILES ?? 300)
const MAX_MS = 2000 // each; a busy machine takes its time

/**
 * Hands damaged copies of the files to their reader, which may refuse them with an error of its own or give a
 * part, but must come to an end. Half of the faults hit the `weakSpot`, where the file says how to read it.
 */
export function testDamaged(
  name: string,
  files: { bytes: Buffer; weakSpot?: [from: number, to: number] }[],
  read: (bytes: Buffer) => unknown,
) {
  test(`${COUNT} damaged files: ${name}`, () => {
    for (let seed = 0; seed < COUNT; seed++) {
      const { bytes, weakSpot = [0, bytes.length] } = files[seed % files.length]!
      const damaged = damage(bytes, weakSpot, createRandom(seed))
      const start = performance.now()
      try {
        read(damaged)
      } catch (error) {
        if (!(error instanceof Error) || error instanceof RangeError || error instanceof TypeError) {
          throw new Error(`The reader itself failed on seed ${seed}.`, { cause: error })
        }
      }
      const duration = performance.now() - start
      if (duration > MAX_MS) throw new Error(`Seed ${seed} took ${Math.round(duration)} ms.`)
    }
  }, 600_000)
}

function damage(file: Buffer, [from, to]: [number, number], random: () => number): Buffer {
  const damaged = Buffer.from(file)
  for (let faults = 1 + 8 * random(); faults > 0; faults--) {
    const at = random() < 0.5 ? from + random() * (to - from) : random() * file.length
    damaged[Math.floor(at)] = random() < 0.3 ? 255 : 256 * random()
  }
  return random() < 0.2 ? damaged.subarray(0, random() * file.length) : damaged
}
