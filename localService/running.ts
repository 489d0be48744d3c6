/**
 * One service per data folder. Every start takes the next number below `running/`, and the highest one
 * says which service has the folder and where it answers.
 *
 * Creating a file is atomic: of two starts that find the last service gone, one gets the
 * next number. The highest number stays, also when its service has ended, so that no number serves twice.
 */
import { randomUUID } from 'node:crypto'
import { mkdir, readdir, readFile, rm, writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import { setTimeout as wait } from 'node:timers/promises'
import { writeWhole } from './records'

const PATIENCE = 10_000 // ms, for a service that starts or ends, or another process that reuses a dead one's id

interface Running {
  name: string
  pid: number
  address?: string // once it listens
}

export class Claim {
  private constructor(
    private readonly path: string,
    readonly name: string,
  ) {}

  /** Takes the folder, or gives the address of the service that has it. */
  static async on(folder: string): Promise<Claim | string> {
    const numbers = join(folder, 'running')
    await mkdir(numbers, { recursive: true, mode: 0o700 })
    const name = randomUUID()
    const deadline = Date.now() + PATIENCE
    for (;;) {
      const last = await lastNumber(numbers)
      const other = last ? await readRunning(join(numbers, String(last))) : 'ended'
      if (isListening(other) && (await answers(other))) return other.address
      if (isOver(other) || Date.now() > deadline) {
        if (await takeNumber(numbers, last + 1, { name, pid: process.pid })) {
          return new Claim(join(numbers, String(last + 1)), name)
        }
      } else {
        await wait(50)
      }
    }
  }

  async announce(address: string) {
    await writeWhole(this.path, JSON.stringify({ name: this.name, pid: process.pid, address }))
  }

  async release() {
    await writeWhole(this.path, '"ended"').catch(() => {}) // the next start finds this process gone
  }
}

async function lastNumber(numbers: string): Promise<number> {
  return Math.max(0, ...(await readdir(numbers)).map(Number).filter(Number.isInteger))
}

async function takeNumber(numbers: string, number: number, running: Running): Promise<boolean> {
  const path = join(numbers, String(number))
  try {
    await writeFile(path, JSON.stringify(running), { flag: 'wx', mode: 0o600 })
  } catch (error) {
    if ((error as NodeJS.ErrnoException).code === 'EEXIST') return false
    throw error
  }
  if ((await lastNumber(numbers)) > number) {
    await rm(path, { force: true }) // this start was held up, and its number had been cleared away
    return false
  }
  for (const name of await readdir(numbers)) {
    if (Number.parseInt(name, 10) < number) await rm(join(numbers, name), { force: true })
  }
  return true
}

async function readRunning(path: string): Promise<Running | 'ended' | null> {
  try {
    return JSON.parse(await readFile(path, 'utf8'))
  } catch {
    return null // being written, or cleared away
  }
}

const isListening = (other: Running | 'ended' | null): other is Required<Running> =>
  typeof other === 'object' && other?.address !== undefined

/** A killed service leaves its file as it was. */
function isOver(other: Running | 'ended' | null): boolean {
  if (typeof other === 'string') return true
  if (!other) return false
  try {
    process.kill(other.pid, 0)
    return false
  } catch (error) {
    return (error as NodeJS.ErrnoException).code !== 'EPERM' // alive, and someone else's
  }
}

async function answers({ address, name }: Required<Running>) {
  try {
    const answer = await fetch(`${address}/`, { signal: AbortSignal.timeout(2000) })
    return ((await answer.json()) as { name?: string }).name === name
  } catch {
    return false
  }
}
