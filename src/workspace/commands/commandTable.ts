/** All commands, in the order in which menus, bars and the shortcut sheet show those of one group. */
import { MENU_COMMANDS, type MenuCommand } from '../../../shared/commands'
import { type Command, shownKeys } from './command'
import { MODEL_COMMANDS } from './modelCommands'
import { PRESENTATION_COMMANDS } from './presentationCommands'
import { PROJECT_COMMANDS } from './projectCommands'
import { START_COMMANDS } from './startCommands'
import { TERRAIN_COMMANDS } from './terrainCommands'

const ROWS = {
  ...MODEL_COMMANDS,
  ...START_COMMANDS,
  ...TERRAIN_COMMANDS,
  ...PRESENTATION_COMMANDS,
  ...PROJECT_COMMANDS,
} satisfies Record<MenuCommand, Command>

type CommandId = keyof typeof ROWS

export interface ListedCommand extends Command {
  id: string
  shortcut: string | undefined // as labels write it
}

const MENU_KEYS: Readonly<Record<string, { text: string; key?: string }>> = MENU_COMMANDS

export const COMMANDS: readonly ListedCommand[] = Object.entries<Command>(ROWS).map(([id, command]) => {
  const keys = command.keys?.[0] ?? MENU_KEYS[id]?.key
  return { ...command, id, shortcut: keys && shownKeys(keys) }
})

export const commandOf = (id: CommandId) => COMMANDS.find((command) => command.id === id) as ListedCommand
