/**
 * One service per data folder: the file `running.json` says which one, and where it answers.
 *
 * A killed service leaves its file behind. It counts only while its process lives and answers by the
 * same name, so a number that the system gave to another process in the meantime is no obstacle.
 */
import { randomUUID } from 'node:crypto'
import { readFile, rename, rm, writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import { setTimeout as wait } from 'node:timers/promises'
import { writeWhole } from './records'

const PATIENCE = 10_000 // for one that is starting or ending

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
    const path = join(folder, 'running.json')
    const claim = new Claim(path, randomUUID())
    const deadline = Date.now() + PATIENCE
    while (!(await claim.take())) {
      const other = await readRunning(path)
      if (other?.address && (await answers(other))) return other.address
      if ((other && !isAlive(other.pid)) || Date.now() > deadline) await claim.clear(other)
      else await wait(50)
    }
    return claim
  }

  async announce(address: string) {
    await writeWhole(this.path, JSON.stringify({ name: this.name, pid: process.pid, address }))
  }

  async release() {
    if ((await readRunning(this.path))?.name === this.name) await rm(this.path, { force: true })
  }

  /** Creating the file is one step for the system: of two that try, one succeeds. */
  private async take() {
    try {
      const text = JSON.stringify({ name: this.name, pid: process.pid })
      await writeFile(this.path, text, { flag: 'wx', mode: 0o600 })
      return true
    } catch (error) {
      if ((error as NodeJS.ErrnoException).code === 'EEXIST') return false
      throw error
    }
  }

  /** Moves the file of a dead service away; a third service may have been quicker, and keeps its own. */
  private async clear(dead: Running | null) {
    const aside = `${this.path}.${this.name}`
    try {
      await rename(this.path, aside)
    } catch {
      return // gone already
    }
    const moved = await readRunning(aside)
    if (moved?.name === dead?.name) await rm(aside)
    else await rename(aside, this.path)
  }
}

async function readRunning(path: string): Promise<Running | null> {
  try {
    return JSON.parse(await readFile(path, 'utf8'))
  } catch {
    return null // gone, or being written
  }
}

function isAlive(pid: number) {
  try {
    process.kill(pid, 0)
    return true
  } catch (error) {
    return (error as NodeJS.ErrnoException).code === 'EPERM' // alive, and someone else's
  }
}

async function answers({ address, name }: Running) {
  try {
    const answer = await fetch(`${address}/`, { signal: AbortSignal.timeout(2000) })
    return ((await answer.json()) as { name?: string }).name === name
  } catch {
    return false
  }
}
