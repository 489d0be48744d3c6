/**
 * For `killedSaves.test.ts`: a host that saves without end and says after each round that it has, until it
 * is killed. Arguments: the folder to save in, and the number of the last round.
 */
import path from 'node:path'
import { setShell } from '../shell'
import { createFakeShell } from '../shell/fake'
import { writeProject } from './projects/store'
import { writeRecovery } from './recovery'
import { saveSession } from './session'
import { updateSettings } from './settings'

const [root = '', lastRound = '0'] = process.argv.slice(2)
setShell(createFakeShell({ folder: (name) => path.join(root, name) }))

const project = path.join(root, 'documents', 'Tavelin', 'Maison.tavelin')
const user = { id: 'u1', email: 'a@b.fr', firstName: 'A', lastName: 'B', createdAt: '' }

let copiedAt: string | undefined
for (let round = Number(lastRound) + 1; ; round++) {
  const document = { round, walls: 'x'.repeat(200_000) }
  const [copy] = await Promise.all([
    writeRecovery(document, { path: project, replaces: copiedAt }),
    writeProject(project, document),
    updateSettings({ seenVersion: `1.0.${round}` }),
    saveSession({ token: String(round), user, savedAt: '' }),
  ])
  copiedAt = copy.savedAt
  process.stdout.write(`${round}\n`)
}
