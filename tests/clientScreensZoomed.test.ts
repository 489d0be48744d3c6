/** The screens around the editor, in French in the smallest window at 200 % zoom. */
import { testScreens } from './clientScreens'

testScreens({ language: 'fr', width: 550, height: 350 })
