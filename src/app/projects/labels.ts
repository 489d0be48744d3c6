/** Words of the projects section that follow a rule: sizes, names, and the system's file manager. */
import { FORBIDDEN_NAME_CHARS } from '../../../shared/files'
import { findBridge } from '../../bridge/bridge'
import { formatUiNumber } from '../../i18n/format'
import { tAppProjects } from '../texts/appProjects'

const MIB = 1024 ** 2
const GIB = 1024 ** 3

export function formatSize(bytes: number): string {
  if (bytes >= GIB) return tAppProjects('gb', { n: formatUiNumber(bytes / GIB, 1) })
  const size = bytes > 0 ? Math.max(0.1, bytes / MIB) : 0
  return tAppProjects('mb', { n: formatUiNumber(size, 1) })
}

/** What is wrong with a project's name while it is being typed. */
export const nameProblem = (name: string): string | null =>
  FORBIDDEN_NAME_CHARS.some((character) => name.includes(character)) ? tAppProjects('forbiddenName') : null

const REVEAL_LABELS: Record<string, 'revealFinder' | 'revealExplorer'> = {
  darwin: 'revealFinder',
  win32: 'revealExplorer',
}

export const revealLabel = () => tAppProjects(REVEAL_LABELS[findBridge()?.platform ?? ''] ?? 'revealFolder')
