/** The photographic view of a house against the editor's view of it, and its garden against building the house. */
import { measureInPage } from './measureInPage'

/** In a small window: without a graphics card a photograph takes the processor seconds. */
export const run = () => measureInPage('presentationPage.ts', { width: 960, height: 600 })
