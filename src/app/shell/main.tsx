// The language comes first: it is read from the host while loading, before any text is drawn.
import '../../i18n/language'
import '../../kit/theme.css'
import '../../kit/base.css'
import '../../kit/surfaces.css'
import '../../kit/panels.css'
import { StrictMode } from 'react'
import { createRoot } from 'react-dom/client'
import { installErrorHooks, setCrashScreenSource } from '../../bridge/crash'
import { scheduleGpuReport } from '../../bridge/graphics'
import { appStore } from '../../store/appStore'
import { AppRoot } from './AppRoot'

installErrorHooks()
setCrashScreenSource(() => appStore.getState().screen)
scheduleGpuReport()

const root = document.getElementById('root')
if (!root) throw new Error('The page has no element "root"')
createRoot(root).render(
  <StrictMode>
    <AppRoot />
  </StrictMode>,
)
