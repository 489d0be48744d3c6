/** Which file names and paths are safe, on every system, since projects travel between computers. */
import fs from 'node:fs/promises'
import path from 'node:path'
import { FORBIDDEN_NAME_CHARS } from '../../shared/files'

const FORBIDDEN_RUN = new RegExp(`[\\p{Cc}${FORBIDDEN_NAME_CHARS.join('').replace('\\', '\\\\')}]+`, 'gu')

/** Windows opens a device instead of a file for these, whatever extension follows. */
const DEVICE = /^(con|prn|aux|nul|conin\$|conout\$|(?:com|lpt)[0-9¹²³])(?=\s*(?:\.|$))/i

export const hasForbiddenChars = (name: string) => FORBIDDEN_NAME_CHARS.some((char) => name.includes(char))

/** A name that no user typed by hand: control characters, or a device of the system. */
export const isUnsafeName = (name: string) => /\p{Cc}/u.test(name) || DEVICE.test(name)

/** A name to propose: each run of characters that a file name cannot hold becomes one "-". */
export const cleanFileName = (name: string) =>
  cutName(name.replace(FORBIDDEN_RUN, '-').replace(DEVICE, '$1-'))

/** Most systems allow 255 bytes; an extension, a number or a suffix may follow. */
const MAX_NAME_BYTES = 200

export function cutName(name: string): string {
  const bytes = Buffer.from(name).subarray(0, MAX_NAME_BYTES)
  return new TextDecoder().decode(bytes, { stream: true }).trimEnd() // without a last letter cut in two
}

/** Strictly inside: the folder itself does not count. */
export function insideFolder(folder: string, file: string): boolean {
  const relative = path.relative(path.resolve(folder), path.resolve(file))
  const leadsOut = relative === '..' || relative.startsWith(`..${path.sep}`)
  return relative !== '' && !leadsOut && !path.isAbsolute(relative)
}

/** Inside also once links are followed: one in the folder may lead anywhere. */
export async function leadsInside(folder: string, file: string): Promise<boolean> {
  return insideFolder(folder, file) && insideFolder(await realPath(folder), await realPath(file))
}

/** The file need not be there yet. */
async function realPath(file: string): Promise<string> {
  try {
    return await fs.realpath(file)
  } catch {
    const folder = path.dirname(file)
    return folder === file ? file : path.join(await realPath(folder), path.basename(file))
  }
}
