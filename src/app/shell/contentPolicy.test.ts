import { build } from 'vite'
import { expect, test } from 'vitest'
import { MAP_IMAGE_ORIGINS } from '../../../shared/geodataHosts'

/** The page as it is shipped, without the application that it loads. */
async function builtPage() {
  const result = await build({
    logLevel: 'silent',
    build: { write: false },
    plugins: [
      {
        name: 'no-application',
        enforce: 'pre',
        load: (id) => (id.endsWith('main.tsx') ? 'document.title = "Tavelin"' : null),
      },
    ],
  })
  const files = [result].flat().flatMap((part) => ('output' in part ? part.output : []))
  const page = files.find(({ fileName }) => fileName === 'index.html')
  return page?.type === 'asset' ? String(page.source) : ''
}

test('the built page reaches nothing by itself but the pictures of the maps', async () => {
  const html = await builtPage()
  const policy = html.match(/http-equiv="Content-Security-Policy" content="([^"]+)"/)?.[1] ?? ''
  const rules = Object.fromEntries(
    policy.split('; ').map((rule) => {
      const [name = '', ...sources] = rule.split(' ')
      return [name, sources]
    }),
  )
  expect(rules).toMatchObject({
    'default-src': ["'none'"],
    'script-src': ["'self'"],
    'connect-src': ["'self'", 'data:', 'blob:'],
    'img-src': ["'self'", 'data:', 'blob:', ...MAP_IMAGE_ORIGINS],
  })
  expect(html).not.toMatch(/(?:src|href)="\//) // the address of the page is the host's business
})
