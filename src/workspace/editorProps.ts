import type { EditorController } from '../editor/EditorController'

/** Of whatever shows something of the open model. */
export interface EditorProps {
  editor: EditorController
}
