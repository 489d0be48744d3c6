/** A few choices in the real window give the house that was shown, and one undo takes it back. */
import { expect, test } from 'vitest'
import { startSignedIn } from './signedIn'

test('choose a house, look at its plan, build it, take it back', async () => {
  const app = await startSignedIn({ language: 'fr' })
  const { page } = app
  const press = (name: string | RegExp) => page.getByRole('button', { name }).first().click()
  await page.getByText('Projet vierge').click()
  await press('Créer')
  await page.getByText('Par où commencer ?').waitFor()

  await press('Nouvelle maison')
  await press(/^Bretonne/)
  await press('Étage')
  const bathrooms = page.getByRole('group', { name: 'Salles de bain' })
  const { x, y } = (await bathrooms.getByRole('button', { name: 'Plus' }).boundingBox())!
  await page.mouse.click(x + 5, y + 5)
  await page.getByText('Programme adapté').waitFor()
  await page.mouse.click(x + 5, y + 5) // where the pointer still is
  expect(await bathrooms.locator('output').textContent()).toBe('3')
  await page.getByRole('switch', { name: 'Garage' }).click()
  await page.getByRole('slider').fill('160')
  await page.getByLabel('Nom de la maison').fill('Ker Avel')
  await page.getByRole('heading', { name: /^Étage/ }).waitFor()
  await app.screenshot('wizard')
  const figures = await page.locator('.wizard-figures').textContent()
  const shownArea = /[\d,]+\s?m²/.exec(figures ?? '')?.[0]
  await press('Construire la maison')
  await page.getByText(/Ker Avel.*construite/).waitFor()
  await app.screenshot('wizard-built')

  await press('Expert')
  expect(await page.locator('.house-card .panel-summary').textContent()).toContain(shownArea)
  await page.keyboard.press('ControlOrMeta+z')
  await page.getByText('0 face · 0 objet').waitFor()
  await app.end()
})
