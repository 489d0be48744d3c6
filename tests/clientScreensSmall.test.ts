/** The screens around the editor, in French in the smallest window. */
import { testScreens } from './clientScreens'

testScreens({ language: 'fr', width: 1100, height: 700 })
