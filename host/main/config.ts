/** Where the page comes from, and which addresses are the application's own. */
import path from 'node:path'
import { shell } from '../shell'

export const isDev = () => !shell().isPackaged

/** `npm run dev` names the address of its server. */
const DEV_SERVER_URL = new URL(process.env.TAVELIN_DEV_SERVER || 'http://127.0.0.1:5173').origin

const usesDevServer = () =>
  isDev() && Boolean(process.env.TAVELIN_DEV_SERVER) && process.env.TAVELIN_LOAD_DIST !== '1'

const INDEX_HTML = () => path.join(shell().folder('script'), '..', 'page', 'index.html')

export const appUrl = () => (usesDevServer() ? `${DEV_SERVER_URL}/` : shell().pageUrl(INDEX_HTML()))

/** Only this page may call the host, and only to it may the window go. */
export function isAppUrl(url: string): boolean {
  if (!URL.canParse(url)) return false
  const { origin, pathname } = new URL(url)
  if (usesDevServer()) return origin === DEV_SERVER_URL
  const page = new URL(appUrl())
  return origin === page.origin && pathname === page.pathname
}

export const iconPath = () => path.join(shell().folder('resources'), 'icon.png')
