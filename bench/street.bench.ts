/** A project that has grown to a street of twenty houses with their pipes and cables. */
import { measureInPage } from './measureInPage'

export const run = () => measureInPage('streetPage.ts')
