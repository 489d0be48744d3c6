import { type ChildProcess, spawn } from 'node:child_process'
import { once } from 'node:events'
import { existsSync, mkdtempSync, readFileSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import path from 'node:path'
import { afterAll, expect, test } from 'vitest'
import { createFakeShell } from '../shell/fake'

const ROUNDS = 200

const root = mkdtempSync(path.join(tmpdir(), 'tavelin-kill-'))
let running: ChildProcess | undefined
afterAll(async () => {
  // after a failure it may still be saving
  if (running?.kill('SIGKILL')) await once(running, 'close')
  rmSync(root, { recursive: true, force: true })
})

/** Saves until it is killed at a moment of chance, and gives the last round that it answered. */
async function saveUntilKilled(lastRound: number): Promise<number> {
  const host = spawn(process.execPath, [path.join(root, 'saver.mjs'), root, String(lastRound)], {
    stdio: ['ignore', 'pipe', 'inherit'],
  })
  let answered = ''
  running = host
  host.stdout.on('data', (text) => {
    answered += text
  })
  await once(host.stdout, 'data')
  setTimeout(() => host.kill('SIGKILL'), Math.random() * 500)
  await once(host, 'close')
  return Number(answered.trim().split('\n').at(-1))
}

const read = (...file: string[]) => JSON.parse(readFileSync(path.join(root, ...file), 'utf8'))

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
  const { secrets } = createFakeShell()

  for (let answered = 0; answered < ROUNDS; ) {
    answered = await saveUntilKilled(answered)
    const stored = {
      project: read('documents', 'Tavelin', 'Maison.tavelin').round,
      recovery: read('userData', 'recovery', 'projet-en-cours.tavelin').round,
      settings: Number(read('userData', 'preferences.json').seenVersion.split('.')[2]),
      session: Number(
        JSON.parse(secrets.open(readFileSync(path.join(root, 'userData', 'session.bin')))).token,
      ),
    }
    for (const round of Object.values(stored)) expect([answered, answered + 1]).toContain(round)
    expect(existsSync(read('userData', 'recovery', 'projet-en-cours.json').path)).toBe(true)
  }
}, 120_000) // each save waits for the disk, which others may keep busy
