/**
 * The system's own file dialogs, asked through the small program each system has for it. Null when there is
 * none: the shell then draws its own.
 */
import { execFile } from 'node:child_process'
import { accessSync, constants } from 'node:fs'
import path from 'node:path'
import type { FileFilter } from '../types'
import { findTarget } from './folders'

export interface PathQuestion {
  mode: 'open' | 'save' | 'folder'
  title: string
  start: string // a folder, or the whole path proposed when saving
  filters: readonly FileFilter[]
}

interface Command {
  program: string
  args: string[]
  env?: Record<string, string>
}

/** The answer is `path` null when the user cancelled. */
type Answer = { path: string | null } | null

/**
 * Some systems ask about replacing the name as it was typed, still without its extension. `mayReplace` asks
 * about the file that is meant; the user who says no chooses again.
 */
export async function askSystem(
  question: PathQuestion,
  mayReplace: (file: string) => Promise<boolean>,
): Promise<Answer> {
  const answer = await runDialog(question)
  if (!answer?.path || question.mode !== 'save') return answer
  const [filter] = question.filters
  const target = await findTarget(path.dirname(answer.path), path.basename(answer.path), filter?.extensions)
  if (!target || target.path === answer.path) return answer
  if (!target.exists || (await mayReplace(target.path))) return { path: target.path }
  return askSystem({ ...question, start: target.path }, mayReplace)
}

function runDialog(question: PathQuestion): Promise<Answer> {
  const command = dialogCommand(question, process.platform, isOnPath)
  if (!command) return Promise.resolve(null)
  const { program, args, env } = command
  return new Promise((done) => {
    execFile(program, args, { env: { ...process.env, ...env } }, (error, output) => {
      const isMissing = error && (error as NodeJS.ErrnoException).code === 'ENOENT'
      done(isMissing ? null : { path: error ? null : output.replace(/\r?\n$/, '') || null })
    })
  })
}

export function dialogCommand(
  question: PathQuestion,
  platform: NodeJS.Platform,
  hasProgram: (name: string) => boolean,
): Command | null {
  if (platform === 'darwin') {
    return { program: 'osascript', args: ['-l', 'JavaScript', '-e', MAC_SCRIPT, JSON.stringify(question)] }
  }
  if (platform === 'win32') {
    const env = { TAVELIN_QUESTION: JSON.stringify(question) }
    return { program: 'powershell', args: ['-NoProfile', '-STA', '-Command', WINDOWS_SCRIPT], env }
  }
  if (hasProgram('zenity')) return { program: 'zenity', args: zenityArguments(question) }
  if (hasProgram('kdialog')) return { program: 'kdialog', args: kdialogArguments(question) }
  return null
}

const patterns = ({ extensions }: FileFilter) => extensions.map((extension) => `*.${extension}`).join(' ')

function zenityArguments({ mode, title, start, filters }: PathQuestion): string[] {
  return [
    '--file-selection',
    `--title=${title}`,
    `--filename=${mode === 'save' ? start : `${start}/`}`,
    ...(mode === 'save' ? ['--save', '--confirm-overwrite'] : []),
    ...(mode === 'folder' ? ['--directory'] : []),
    ...filters.map((filter) => `--file-filter=${filter.name} | ${patterns(filter)}`),
  ]
}

function kdialogArguments({ mode, title, start, filters }: PathQuestion): string[] {
  const kind = { open: '--getopenfilename', save: '--getsavefilename', folder: '--getexistingdirectory' }[
    mode
  ]
  const list = filters.map((filter) => `${filter.name} (${patterns(filter)})`).join('\n')
  return ['--title', title, kind, start, ...(list ? [list] : [])]
}

const MAC_SCRIPT = `
function run([text]) {
  const { mode, title, start, filters } = JSON.parse(text)
  const app = Application.currentApplication()
  app.includeStandardAdditions = true
  app.activate()
  if (mode === 'folder') return app.chooseFolder({ withPrompt: title, defaultLocation: Path(start) }).toString()
  if (mode === 'open') {
    const ofType = filters.flatMap((filter) => filter.extensions)
    return app.chooseFile({ withPrompt: title, ofType, defaultLocation: Path(start) }).toString()
  }
  const cut = start.lastIndexOf('/')
  const place = { defaultLocation: Path(start.slice(0, cut)), defaultName: start.slice(cut + 1) }
  return app.chooseFileName({ withPrompt: title, ...place }).toString()
}`

const WINDOWS_SCRIPT = `
Add-Type -AssemblyName System.Windows.Forms
[Console]::OutputEncoding = [Text.Encoding]::UTF8
$question = $env:TAVELIN_QUESTION | ConvertFrom-Json
# Without an owner in front of all windows, the dialog would open behind the application's.
$owner = New-Object Windows.Forms.Form -Property @{
  TopMost = $true; ShowInTaskbar = $false; Opacity = 0; StartPosition = 'CenterScreen'
}
$owner.Show()
$owner.Activate()
if ($question.mode -eq 'folder') {
  $dialog = New-Object Windows.Forms.FolderBrowserDialog
  $dialog.Description = $question.title
  $dialog.SelectedPath = $question.start
  if ($dialog.ShowDialog($owner) -eq 'OK') { $dialog.SelectedPath }
  exit
}
if ($question.mode -eq 'save') {
  $dialog = New-Object Windows.Forms.SaveFileDialog
  $dialog.InitialDirectory = [IO.Path]::GetDirectoryName($question.start)
  $dialog.FileName = [IO.Path]::GetFileName($question.start)
} else {
  $dialog = New-Object Windows.Forms.OpenFileDialog
  $dialog.InitialDirectory = $question.start
}
$dialog.Title = $question.title
$dialog.Filter = ($question.filters | ForEach-Object {
  $_.name + '|' + (($_.extensions | ForEach-Object { '*.' + $_ }) -join ';')
}) -join '|'
if ($dialog.ShowDialog($owner) -eq 'OK') { $dialog.FileName }
`

function isOnPath(name: string): boolean {
  return (process.env.PATH ?? '').split(path.delimiter).some((folder) => {
    try {
      accessSync(path.join(folder, name), constants.X_OK)
      return true
    } catch {
      return false // not in this folder
    }
  })
}
