import { type ChildProcess, spawn } from 'node:child_process'
import { once } from 'node:events'
import { existsSync, mkdtempSync, readFileSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import path from 'node:path'
import { afterAll, expect, test } from 'vitest'
import { createFakeShell } from '../shell/fake'

/** They save side by side, each in a folder of its own: a save mostly waits for the disk. */
const HOSTS = 4
const ROUNDS = 50

const root = mkdtempSync(path.join(tmpdir(), 'tavelin-kill-'))
const running = new Set<ChildProcess>()
afterAll(async () => {
  // after a failure some may still be saving
  await Promise.all([...running].map((host) => host.kill('SIGKILL') && once(host, 'close')))
  rmSync(root, { recursive: true, force: true })
})

/** Saves until it is killed at a moment of chance, and gives the last round that it answered. */
async function saveUntilKilled(folder: string, lastRound: number): Promise<number> {
  const host = spawn(process.execPath, [path.join(root, 'saver.mjs'), folder, String(lastRound)], {
    stdio: ['ignore', 'pipe', 'inherit'],
  })
  let answered = ''
  running.add(host)
  host.stdout.on('data', (text) => {
    answered += text
  })
  await once(host.stdout, 'data')
  setTimeout(() => host.kill('SIGKILL'), Math.random() * 500)
  await once(host, 'close')
  running.delete(host)
  return Number(answered.trim().split('\n').at(-1))
}

async function expectAllKept(folder: string) {
  const { secrets } = createFakeShell()
  const read = (...file: string[]) => JSON.parse(readFileSync(path.join(folder, ...file), 'utf8'))
  for (let answered = 0; answered < ROUNDS; ) {
    answered = await saveUntilKilled(folder, answered)
    const stored = {
      project: read('documents', 'Tavelin', 'Maison.tavelin').round,
      recovery: read('userData', 'recovery', 'projet-en-cours.tavelin').round,
      settings: Number(read('userData', 'preferences.json').seenVersion.split('.')[2]),
      session: Number(
        JSON.parse(secrets.open(readFileSync(path.join(folder, 'userData', 'session.bin')))).token,
      ),
    }
    for (const round of Object.values(stored)) expect([answered, answered + 1]).toContain(round)
    expect(existsSync(read('userData', 'recovery', 'projet-en-cours.json').path)).toBe(true)
  }
}

test('a host killed while saving loses nothing that it answered, and leaves nothing unreadable', async () => {
  const { build } = await import('vite')
  await build({
    configFile: false,
    logLevel: 'error',
    build: {
      ssr: path.join(import.meta.dirname, 'testSaver.ts'),
      outDir: root,
      emptyOutDir: false,
      rolldownOptions: { output: { entryFileNames: 'saver.mjs' } },
    },
  })
  await Promise.all(Array.from({ length: HOSTS }, (_, i) => expectAllKept(path.join(root, `host${i}`))))
}, 120_000) // each save waits for the disk, which others may keep busy
