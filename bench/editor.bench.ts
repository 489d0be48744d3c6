/** The editor's 3D view: picking, snapping, moving and drawing in large models. */
import { measureInPage } from './measureInPage'

export const run = () => measureInPage('editorPage.ts')
