/**
 * The page: built to `dist/page/` with relative addresses only, since the host serves it from an origin
 * of its own. The pictures stand beside the page under the names that the code asks for.
 *
 * What this file imports, and what that imports, is named with its extension: Node is to read it as it stands.
 */
import { cpSync, existsSync } from 'node:fs'
import { join } from 'node:path'
import react from '@vitejs/plugin-react'
import { defineConfig, type Plugin } from 'vite'
import { withGeodataUrl } from './shared/geodataHosts.ts'
import { contentPolicy } from './src/app/shell/contentPolicy.ts'
import { logoSvg } from './src/kit/logoSvg.ts'

const OUT_DIR = 'dist/page'
const PICTURE_FOLDERS = ['textures', 'onboarding'] // served from the repository's root in development

function copyPictures(): Plugin {
  let outDir = OUT_DIR
  return {
    name: 'tavelin:pictures',
    apply: 'build',
    configResolved(config) {
      outDir = config.build.outDir
    },
    writeBundle() {
      for (const folder of PICTURE_FOLDERS) {
        if (existsSync(folder)) cpSync(folder, join(outDir, folder), { recursive: true })
      }
    },
  }
}

/** The browser takes the icon of an application's window from its page. */
const windowIcon = (): Plugin => ({
  name: 'tavelin:icon',
  transformIndexHtml: () => [
    {
      tag: 'link',
      attrs: { rel: 'icon', href: `data:image/svg+xml,${encodeURIComponent(logoSvg())}` },
      injectTo: 'head',
    },
  ],
})

/** With `?preview` in its address, a page of the development server gets a host in memory. */
function previewHost(): Plugin {
  return {
    name: 'tavelin:preview',
    apply: 'serve',
    transformIndexHtml: (_html, { originalUrl }) =>
      originalUrl?.includes('?preview')
        ? [{ tag: 'script', attrs: { type: 'module', src: '/src/bridge/preview.ts' }, injectTo: 'head' }]
        : [],
  }
}

function securityPolicy(): Plugin {
  return {
    name: 'tavelin:policy',
    transformIndexHtml(html, { server }) {
      const policy = contentPolicy({ development: server !== undefined })
      const charset = '<meta charset="utf-8" />' // must stay within the first 1024 bytes
      const guarded = html.replace(
        charset,
        `${charset}\n    <meta http-equiv="Content-Security-Policy" content="${policy}" />`,
      )
      return server ? withGeodataUrl(guarded) : guarded
    },
  }
}

export default defineConfig({
  base: './',
  publicDir: false,
  plugins: [react(), windowIcon(), previewHost(), securityPolicy(), copyPictures()],
  build: {
    outDir: OUT_DIR,
    target: 'es2023',
    modulePreload: { polyfill: false },
    chunkSizeWarningLimit: 4000, // everything is read from the user's own disk
  },
  worker: { format: 'es' },
  server: {
    cors: { origin: 'null' }, // of sandboxed frames, as the host's page server
    watch: { ignored: ['**/dist/**', '**/.cache/**', '**/tests/screenshots/**'] },
  },
})
