/** A house built in the real window goes to the gallery; someone else finds it, likes it and builds with it. */
import { mkdtempSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, onTestFinished, test } from 'vitest'
import { startService } from '../localService/server'
import { PERSON, signInAs, startSignedIn } from './signedIn'

/** As a stranger may write it. */
const TITLE = '../Mas ocre <img src=x onerror="document.title=0">'

test('publish a house, find it as another user, take it with its colours, withdraw it', async () => {
  const service = await startService({ folder: mkdtempSync(join(tmpdir(), 'tavelin-gallery-')) })
  const app = await startSignedIn({ serviceAddress: service.address })
  onTestFinished(async () => {
    await app.end()
    await service.close()
  })
  const { page } = app
  const button = (name: string | RegExp) => page.getByRole('button', { name }).first()
  const press = (name: string | RegExp) => button(name).click()
  /** What a project on the disk adds to the catalogue. */
  const materialsOf = (name: string) =>
    page.evaluate(async (name) => {
      const { projects } = window.tavelin ?? (undefined as never)
      const list = await projects.list()
      const found = list.ok ? list.data.find((project) => project.name.includes(name)) : undefined
      const project = await projects.read(found?.path ?? '')
      if (!project.ok) throw new Error(project.error)
      const { materials } = project.data as { materials: Record<string, unknown>[] }
      return materials.map(({ id, color, texture }) => ({ id, color, texture }))
    }, name)

  await press(/^Blank project/)
  await press('Create')
  await press('New house')
  await press(/^Traditional/)
  await press('Build the house')
  await page.getByText('Selection: 1 object').waitFor()
  await page.keyboard.press('ControlOrMeta+s')
  await page.getByText('Project saved').waitFor()
  const colours = await materialsOf('New project')
  expect(colours).toMatchObject([{ id: expect.stringMatching(/^enduit-gratte~/) }])
  await press('Publish to Workshop')
  await page.getByLabel('Title').fill(TITLE)
  await page.getByLabel('Keywords').fill('Provence, ocre')
  await app.screenshot('gallery-publish')
  await page.keyboard.press('Enter')
  await page.getByText('Model published to the Workshop!').waitFor()

  await signInAs(app, { ...PERSON, firstName: 'Léo', email: 'leo@example.org' })
  await press('Workshop')
  await page.getByLabel('Search the Workshop').fill('PROVENCE')
  const card = page.locator('.workshop-card')
  await card.locator('img').waitFor()
  expect(await card.locator('strong').textContent()).toBe(TITLE)
  await app.screenshot('gallery')
  await card.click()
  await press('Like (0)')
  await button('Like (1)').waitFor()
  await app.screenshot('gallery-item')
  await press('Open in a new project')
  await page.getByText('Saved').waitFor()
  await app.screenshot('gallery-taken')
  expect(await materialsOf('Mas ocre')).toEqual(colours)

  await signInAs(app, PERSON)
  await press('Workshop')
  await press('My publications')
  await page.getByText('1 download · 1 like').waitFor()
  await app.screenshot('gallery-mine')
  await press('Remove')
  await page.getByRole('dialog').getByRole('button', { name: 'Remove' }).click()
  await page.getByText('You haven’t published anything yet').waitFor()
})
