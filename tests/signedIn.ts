/** Starts the application with a local service of its own and a user who is signed in. */
import { mkdtempSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { startService } from '../service/server'
import { type App, type AppOptions, startApp } from './app'

export interface SignedInApp extends App {
  serviceAddress: string
  /** Ends the application and its service. */
  end(): Promise<void>
}

export async function startSignedIn(
  options: AppOptions & { language?: 'fr' | 'en' } = {},
): Promise<SignedInApp> {
  const service = await startService({ folder: mkdtempSync(join(tmpdir(), 'tavelin-service-')) })
  const app = await startApp({ ...options, env: { ...options.env, TAVELIN_API_URL: service.address } })
  await app.page.evaluate(async (language) => {
    const bridge = window.tavelin
    if (!bridge) throw new Error('The page has no way to the host')
    await bridge.settings.update({ language, seenVersion: '99' })
    const answer = await bridge.auth.register({
      email: 'ana@example.org',
      password: 'une maison au bord du lac',
      firstName: 'Ana',
      lastName: 'Morel',
      newsletter: false,
    })
    if (!answer.ok) throw new Error(answer.error)
  }, options.language ?? 'en')
  await app.reload()
  await app.page.locator('.splash').waitFor({ state: 'detached' }) // it would swallow the first press
  return {
    ...app,
    serviceAddress: service.address,
    async end() {
      await app.kill()
      await service.close()
    },
  }
}
