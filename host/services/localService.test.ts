import fs from 'node:fs/promises'
import { tmpdir } from 'node:os'
import path from 'node:path'
import { afterAll, expect, test } from 'vitest'
import { startService } from '../../localService/server'
import { startTestHost } from './testHost'

const data = await fs.mkdtemp(path.join(tmpdir(), 'tavelin-service-'))
const service = await startService({ folder: data, port: 0 })
process.env.TAVELIN_API_URL = service.address
afterAll(async () => {
  await service.close()
  await fs.rm(data, { recursive: true, force: true })
})

/** One of the user's computers. */
async function startComputer() {
  const shell = await startTestHost()
  const session = await import('./session')
  const { api, configureApi } = await import('./api')
  configureApi({ token: session.sessionToken, unauthorized: () => void session.clearSession() })
  return {
    shell,
    api,
    ...(await import('./signIn')),
    ...(await import('./projects/store')),
    ...(await import('./cloud/transfer')),
    ...(await import('./cloud/links')),
    folder: await (await import('./settings')).projectsFolder(),
  }
}

test('two computers of one user meet through the service, and neither overwrites the other', async () => {
  const account = { email: 'a@b.fr', password: 'longer than eight', firstName: 'A', lastName: 'B' }
  const home = await startComputer()
  const registered = await home.api.post('/auth/register', { ...account, newsletter: false }, { auth: false })
  expect(await home.storeAuth(registered)).toMatchObject({ ok: true, data: { user: { email: 'a@b.fr' } } })
  expect(await home.checkSession()).toMatchObject({
    data: { offline: false, account: { passwordSet: true } },
  })

  const villa = path.join(home.folder, 'Villa.tavelin')
  await home.writeProject(villa, { name: 'Villa', updatedAt: '2024-01-01T00:00:00Z' })
  expect(await home.uploadProject(villa)).toMatchObject({ ok: true })
  const id = (await home.cloudIdOf(villa)) ?? ''

  const office = await startComputer()
  await office.storeAuth(await office.api.post('/auth/login', account, { auth: false }))
  const copy = await office.downloadProject(id)
  expect(copy).toEqual({ ok: true, data: path.join(office.folder, 'Villa.tavelin') })
  await office.writeProject(copy.ok && copy.data, { name: 'Villa', updatedAt: '2024-01-02T00:00:00Z' })
  expect(await office.uploadProject(copy.ok && copy.data)).toMatchObject({ ok: true })

  expect(await home.uploadProject(villa)).toMatchObject({ ok: false, code: 'CLOUD_CONFLICT' })
  expect(await home.uploadProject(villa, { force: true })).toMatchObject({ ok: true })
  expect(await home.listCloud()).toMatchObject({ data: { items: [{ id, name: 'Villa' }] } })
  expect(await home.removeCloudProject(id)).toEqual({ ok: true, data: null })
  expect(await office.downloadProject(id)).toMatchObject({ status: 404 })
})
