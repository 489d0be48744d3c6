import { dirname } from 'node:path'
import { fileURLToPath } from 'node:url'
import { setShell } from '../shell'
import { createChromiumShell } from '../shell/chromium/shell'
import { startHost } from './lifecycle'

setShell(createChromiumShell(dirname(fileURLToPath(import.meta.url))))
startHost().catch((error) => {
  console.error('Tavelin cannot start:', error)
  process.exit(1)
})
