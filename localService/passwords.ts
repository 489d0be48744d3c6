import { randomBytes, type ScryptOptions, scrypt, timingSafeEqual } from 'node:crypto'
import { promisify } from 'node:util'

/** The cost stands beside the hash, so that it can be raised later without locking anyone out. */
export interface PasswordHash {
  salt: string // base64, like the hash
  hash: string
  N: number
  r: number
  p: number
}

const COST = { N: 131_072, r: 8, p: 1 }
const LENGTH = 32

const derive = promisify<string, Buffer, number, ScryptOptions, Buffer>(scrypt)

const hashWith = (password: string, salt: Buffer, { N, r, p }: typeof COST) =>
  derive(password, salt, LENGTH, { N, r, p, maxmem: 256 * N * r }) // twice what scrypt needs

export async function hashPassword(password: string): Promise<PasswordHash> {
  const salt = randomBytes(16)
  const hash = await hashWith(password, salt, COST)
  return { salt: salt.toString('base64'), hash: hash.toString('base64'), ...COST }
}

/** Matches no password, and takes as long to say so as a real one. */
const NO_PASSWORD: PasswordHash = {
  salt: randomBytes(16).toString('base64'),
  hash: randomBytes(LENGTH).toString('base64'),
  ...COST,
}

export async function isPassword(password: string, stored: PasswordHash | null | undefined) {
  const expected = stored ?? NO_PASSWORD
  const hash = await hashWith(password, Buffer.from(expected.salt, 'base64'), expected)
  return timingSafeEqual(hash, Buffer.from(expected.hash, 'base64'))
}
