// @vitest-environment jsdom
import { afterEach, expect, test } from 'vitest'
import { createTestEditor } from '../editor/testing/testEditor'
import { setLanguage } from '../i18n/language'
import { executeActions } from './actions/execute'
import { findSampleModel, SAMPLE_MODELS } from './sampleModels'

afterEach(() => setLanguage('fr'))

test.each(SAMPLE_MODELS.map(({ id }) => id))('%s is built whole, and one undo takes it away', (id) => {
  const { editor, close } = createTestEditor()
  const { model } = editor
  const report = executeActions(editor, findSampleModel(id)!.actions(), 'Modèle')
  expect(report).toMatchObject({ applied: 3, errors: [], notes: [] })
  expect(model.undo()).toBe(true)
  expect(model.root.instances.size).toBe(0)
  close()
})

test('a sample speaks the language of the interface, and its house stays French', () => {
  const [villa] = SAMPLE_MODELS
  expect(villa?.tags).toEqual(['3 chambres', 'Piscine', 'Toit plat'])
  setLanguage('en')
  expect(villa).toMatchObject({
    projectName: 'Contemporary villa',
    tags: ['3 bedrooms', 'Pool', 'Flat roof'],
  })
  expect(villa?.actions()[0]).toMatchObject({ type: 'house', name: 'Villa contemporaine' })
  expect(findSampleModel('constructor')).toBeNull()
})
