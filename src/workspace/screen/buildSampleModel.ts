import { showHouse } from '../../editor/commands/framing'
import { tEditorScreen } from '../texts/screen'
import type { OpenerContext } from './openRequests'

/** Builds a sample house with its garden into the new document; an unknown one leaves it empty. */
export async function buildSampleModel({ editor, toast }: OpenerContext, id: string | undefined) {
  const [{ executeActions }, { findSampleModel }] = await Promise.all([
    import('../../ai/actions/execute'),
    import('../../ai/sampleModels'),
  ])
  const sample = findSampleModel(id)
  if (!sample) return
  const { title } = sample
  const report = executeActions(editor, sample.actions(), tEditorScreen('sampleAction', { title }))
  if (report.applied === 0) {
    const error = report.errors[0] ?? tEditorScreen('unknownError')
    toast(tEditorScreen('sampleFailed', { title, error }), 'error')
  }
  editor.clearSelection()
  showHouse(editor)
}
