/** The screens around the editor, in English in the usual window. */
import { testScreens } from './clientScreens'

testScreens({ language: 'en', width: 1480, height: 920 })
