/**
 * Seals texts with a key that only this user can read: kept by the system's keyring or, where none answers,
 * in a private file away from the sealed ones.
 *
 *   [which key, 1 byte][initialisation vector, 12][authentication tag, 16][ciphertext]
 */
import { createCipheriv, createDecipheriv, randomBytes } from 'node:crypto'
import { mkdirSync, readFileSync, renameSync, rmSync, writeFileSync } from 'node:fs'
import { createRequire } from 'node:module'
import path from 'node:path'
import { entryOf } from '../../../shared/remember'
import type { SecretStore } from '../types'

const CIPHER = 'aes-256-gcm'
const KEY_BYTES = 32
const IV_BYTES = 12
const TAG_BYTES = 16

/** The first sealed byte; never "{", which begins a clear text. */
const KEYRING = 1
const FILE = 2

export function createSecretStore(keyFolder: string, keyring = systemKeyring): SecretStore {
  const keys = new Map<number, Buffer>()

  function findKey(kind: number): Buffer {
    return entryOf(keys, kind, () =>
      kind === KEYRING ? keyringKey(keyring()) : fileKey(path.join(keyFolder, 'session.key')),
    )
  }

  function bestKey(): [kind: number, key: Buffer] {
    try {
      return [KEYRING, findKey(KEYRING)]
    } catch {
      return [FILE, findKey(FILE)] // no keyring, or a locked one
    }
  }

  return {
    isAvailable() {
      try {
        return Boolean(bestKey())
      } catch {
        return false // neither a keyring nor a place to write
      }
    },
    seal(text) {
      const [kind, key] = bestKey()
      const iv = randomBytes(IV_BYTES)
      const cipher = createCipheriv(CIPHER, key, iv)
      const sealed = Buffer.concat([cipher.update(text, 'utf8'), cipher.final()])
      return Buffer.concat([Buffer.from([kind]), iv, cipher.getAuthTag(), sealed])
    },
    open(bytes) {
      const sealed = Buffer.from(bytes)
      const ivEnd = 1 + IV_BYTES
      const decipher = createDecipheriv(CIPHER, findKey(sealed[0] ?? 0), sealed.subarray(1, ivEnd))
      decipher.setAuthTag(sealed.subarray(ivEnd, ivEnd + TAG_BYTES))
      return decipher.update(sealed.subarray(ivEnd + TAG_BYTES), undefined, 'utf8') + decipher.final('utf8')
    },
  }
}

interface Keyring {
  getPassword(): string | null
  setPassword(password: string): void
}

/**
 * Loaded at its first use: the start of the application does not wait for it. On Linux the secret service is
 * named, since the package would else keep the key in the kernel's memory, which a restart empties.
 */
function systemKeyring(): Keyring {
  const { Entry } = createRequire(import.meta.url)('@napi-rs/keyring') as typeof import('@napi-rs/keyring')
  return new Entry('Tavelin', 'session-key', { linux: { store: 'secret-service' } })
}

function keyringKey(keyring: Keyring): Buffer {
  const stored = Buffer.from(keyring.getPassword() ?? '', 'base64')
  if (stored.length === KEY_BYTES) return stored
  const key = randomBytes(KEY_BYTES)
  keyring.setPassword(key.toString('base64'))
  return key
}

function fileKey(file: string): Buffer {
  const stored = readKey(file)
  if (stored) return stored
  mkdirSync(path.dirname(file), { recursive: true, mode: 0o700 })
  const temporary = `${file}.${process.pid}`
  try {
    writeFileSync(temporary, randomBytes(KEY_BYTES), { mode: 0o600, flush: true })
    renameSync(temporary, file)
  } finally {
    rmSync(temporary, { force: true })
  }
  return readFileSync(file)
}

/** Null when there is none, or only what a full disk or a power cut has left of it. */
function readKey(file: string): Buffer | null {
  try {
    const key = readFileSync(file)
    return key.length === KEY_BYTES ? key : null
  } catch (error) {
    if ((error as NodeJS.ErrnoException).code === 'ENOENT') return null
    throw error // a key that cannot be read now is still the one that opens what is sealed
  }
}
