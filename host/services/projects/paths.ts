/**
 * Which project files the page may touch: those of the projects folder, those of the recent list, and
 * those that the user chose in this run. A damaged page can reach no other file of the disk.
 */
import path from 'node:path'
import { PROJECT_EXT } from '../../../shared/files'
import { isUnsafeName, leadsInside } from '../fileNames'
import { tFiles } from '../locales/files'
import { loadSettings, projectsFolder } from '../settings'

const userChosen = new Set<string>()

export const hasProjectExtension = (file: string) => file.toLowerCase().endsWith(PROJECT_EXT)

/** The normalised path, or null when it cannot be one of a project. */
export function findProjectPath(file: unknown): string | null {
  if (typeof file !== 'string' || !path.isAbsolute(file) || /\p{Cc}/u.test(file)) return null
  const isProject = path.extname(file).toLowerCase() === PROJECT_EXT && !isUnsafeName(path.basename(file))
  return isProject ? path.normalize(file) : null
}

export function assertProjectPath(file: unknown): string {
  const project = findProjectPath(file)
  if (!project) throw new Error(tFiles('invalidProjectPath'))
  return project
}

/** For what the user reached in a visible way: a dialog, the system, a drop on the window. */
export function allowProjectPath(file: unknown) {
  const project = findProjectPath(file)
  if (project) userChosen.add(project)
}

export async function assertAllowedProject(file: unknown): Promise<string> {
  const project = assertProjectPath(file)
  if (userChosen.has(project)) return project
  const { recent } = await loadSettings()
  if (recent.some((known) => path.normalize(known) === project)) return project
  if (await leadsInside(await projectsFolder(), project)) return project
  throw new Error(tFiles('projectPathRefused'))
}
