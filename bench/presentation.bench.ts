/** The photographic view of a house against the editor's view of it, and its garden against building the house. */
import { measureInPage } from './measureInPage'

export const run = () => measureInPage('presentationPage.ts')
