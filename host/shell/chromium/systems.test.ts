/** What other systems than this one are asked, with small scripts in the place of their programs. */
import { lstatSync, mkdirSync, mkdtempSync, readFileSync, symlinkSync, writeFileSync } from 'node:fs'
import { tmpdir, userInfo } from 'node:os'
import path from 'node:path'
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import { openOwnLock } from './browser'
import { documentsFolder, reveal } from './desktop'
import { findBrowser } from './findBrowser.mjs'

const { platform } = process
const pretend = (value: NodeJS.Platform) => Object.defineProperty(process, 'platform', { value })

let root: string
beforeEach(() => {
  root = mkdtempSync(path.join(tmpdir(), 'tavelin-systems-'))
})
afterEach(() => {
  pretend(platform)
  vi.unstubAllEnvs()
})

function addProgram(file: string, script = '') {
  const program = path.join(root, file)
  mkdirSync(path.dirname(program), { recursive: true })
  writeFileSync(program, `#!/bin/sh\n${script}\n`, { mode: 0o755 })
  return program
}

describe.skipIf(platform === 'win32')('asked of another system', () => {
  describe('on Windows', () => {
    beforeEach(() => {
      vi.stubEnv('PATH', `${root}:${process.env.PATH}`)
      pretend('win32')
    })

    test('projects go to the documents wherever the user keeps them', () => {
      vi.stubEnv('HOME', userInfo().homedir)
      addProgram('powershell', `printf '%s\\r\\n' 'D:\\Élodie\\Mes documents'`)
      expect(documentsFolder()).toBe('D:\\Élodie\\Mes documents')
    })

    test('a file whose path has spaces is shown in its folder', async () => {
      addProgram('explorer', `printf %s "$1" > '${root}/asked'`)
      const project = path.join(root, 'Ma maison.tavelin')
      reveal(project)
      await vi.waitFor(() =>
        expect(readFileSync(path.join(root, 'asked'), 'utf8')).toBe(`/select,"${project}"`),
      )
    })
  })

  test('the lock that a power cut left opens for the same computer under another name alone', () => {
    const lock = path.join(root, 'SingletonLock')
    const isLeft = () => lstatSync(lock, { throwIfNoEntry: false }) !== undefined
    openOwnLock(root, 'old-name', 'id 1')
    symlinkSync('old-name-4711', lock)
    openOwnLock(root, 'old-name', 'id 1')
    openOwnLock(root, 'laptop', 'id 2') // in a shared folder
    expect(isLeft()).toBe(true)
    openOwnLock(root, 'new-name', 'id 1')
    expect(isLeft()).toBe(false)
  })

  test.each([
    ['darwin', 'HOME', '', 'Applications/Google Chrome.app/Contents/MacOS/Google Chrome'],
    ['win32', 'LOCALAPPDATA', '', 'Google/Chrome/Application/chrome.exe'],
    ['linux', 'PATH', 'bin', 'bin/chromium'],
  ] as const)('on %s a browser that the user alone has is found', (system, variable, folder, program) => {
    vi.stubEnv('TAVELIN_BROWSER', '')
    vi.stubEnv(variable, path.join(root, folder))
    const browser = addProgram(program)
    pretend(system)
    expect(findBrowser()).toBe(browser)
  })
})
