/** System commands of the installation: arguments go as a list, never through a shell. */
import { execFile, spawn } from 'node:child_process'

/** Fails unless the command ends with status 0. */
export function run(command: string, args: readonly string[]): Promise<void> {
  return new Promise((resolve, reject) => {
    const child = spawn(command, args, { stdio: 'ignore' })
    child.once('error', reject)
    child.once('exit', (status) => (status === 0 ? resolve() : reject(new Error(`${command}: ${status}`))))
  })
}

/** What the command writes, standard output first. */
export function capture(
  command: string,
  args: readonly string[],
  env: Record<string, string> = {},
): Promise<string> {
  return new Promise((resolve, reject) => {
    const options = { timeout: 60_000, windowsHide: true, env: { ...process.env, ...env } }
    execFile(command, args, options, (error, stdout, stderr) =>
      error ? reject(error) : resolve(stdout + stderr),
    )
  })
}

/** Starts a program that goes on when we end. */
export function launchDetached(command: string, args: readonly string[]) {
  const child = spawn(command, args, { detached: true, stdio: 'ignore' })
  child.once('error', reportLaunch)
  child.unref()
}

export const reportLaunch = (error: unknown) =>
  console.error('[mise à jour] lancement de l’installation impossible', error)

export type Run = typeof run
export type Capture = typeof capture
