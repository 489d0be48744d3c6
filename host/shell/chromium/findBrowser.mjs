/**
 * Finds the browser that draws the window. The set-up asks as well, before anything is installed or built:
 * hence plain JavaScript, and nothing but Node.
 */
import { accessSync, constants } from 'node:fs'
import { homedir } from 'node:os'
import path from 'node:path'

const MAC_PROGRAMS = ['Google Chrome', 'Chromium', 'Microsoft Edge'].map(
  (name) => `${name}.app/Contents/MacOS/${name}`,
)
const WINDOWS_PROGRAMS = [
  'Google/Chrome/Application/chrome.exe',
  'Chromium/Application/chrome.exe',
  'Microsoft/Edge/Application/msedge.exe',
]
const COMMANDS = [
  'chromium',
  'chromium-browser',
  'google-chrome',
  'google-chrome-stable',
  'microsoft-edge',
  'microsoft-edge-stable',
]

/**
 * `TAVELIN_BROWSER` names another one than those in the usual places.
 * @returns {string | null}
 */
export function findBrowser() {
  const { TAVELIN_BROWSER } = process.env
  return (TAVELIN_BROWSER ? [TAVELIN_BROWSER] : usualPlaces()).find(isProgram) ?? null
}

function usualPlaces() {
  const { LOCALAPPDATA = '', ProgramFiles = 'C:\\Program Files', PATH = '' } = process.env
  const { 'ProgramFiles(x86)': ProgramFilesX86 = 'C:\\Program Files (x86)' } = process.env
  if (process.platform === 'darwin') {
    return inEach([path.join(homedir(), 'Applications'), '/Applications'], MAC_PROGRAMS)
  }
  if (process.platform === 'win32') {
    return inEach([LOCALAPPDATA, ProgramFiles, ProgramFilesX86], WINDOWS_PROGRAMS)
  }
  return inEach([...PATH.split(path.delimiter), '/snap/bin'], COMMANDS)
}

/** @param {string[]} folders @param {string[]} programs the most wanted first, wherever it is */
const inEach = (folders, programs) =>
  programs.flatMap((program) => folders.filter(Boolean).map((folder) => path.join(folder, program)))

/** @param {string} file */
function isProgram(file) {
  try {
    accessSync(file, constants.X_OK)
    return true
  } catch {
    return false // not there, or not ours to run: look on
  }
}
