/** The menu bar as the page's surface draws it, with what happens when an item is chosen. */
import type { MenuItem, MenuRole } from '../types'
import type { MenuEntry, MenuModel } from './protocol'
import { tShell } from './texts'

export interface Menu {
  model: MenuModel[]
  choose(id: number): void
}

/** Actions of the items that the shell itself provides; an item without one is left out. */
export type RoleActions = Partial<Record<Exclude<MenuRole, 'windowMenu'>, () => void>> & {
  minimize(): void
  close(): void
}

const ROLE_SHORTCUTS: Partial<Record<MenuRole, string>> = {
  quit: 'Mod+Q',
  fullscreen: 'F11',
}

/** Keys that the browser acts on by itself: shown, not taken. */
const BROWSER_KEYS: Partial<Record<MenuRole, string>> = {
  cut: 'Mod+X',
  copy: 'Mod+C',
  paste: 'Mod+V',
  devTools: 'F12',
}

export function buildMenuModel(menus: readonly MenuItem[], actions: RoleActions, isMac: boolean): Menu {
  const clicks: (() => void)[] = []
  const add = (
    label: string,
    click: () => void,
    shortcut?: string,
    { shownOnly = false, disabled = false }: { shownOnly?: boolean; disabled?: boolean } = {},
  ): MenuEntry => ({
    id: clicks.push(click) - 1,
    label,
    keys: shortcut ? shownShortcut(shortcut, isMac) : '',
    shortcut: shortcut && !shownOnly && !disabled ? shortcut : null,
    disabled,
  })

  function entries(item: MenuItem): (MenuEntry | null)[] {
    if (item.type === 'separator') return [null]
    if (item.type === 'submenu') return item.items.flatMap(entries)
    if (item.type === 'item') return [add(item.label, item.click, item.shortcut, item)]
    const action = item.role === 'windowMenu' ? undefined : actions[item.role]
    if (!action) return []
    const browserKey = BROWSER_KEYS[item.role]
    return [
      add(item.label, action, browserKey ?? ROLE_SHORTCUTS[item.role], {
        shownOnly: browserKey !== undefined,
      }),
    ]
  }

  const model = menus.map((menu): MenuModel => {
    if (menu.type === 'submenu') return { label: menu.label, entries: tidy(menu.items.flatMap(entries)) }
    const minimize = add(tShell('minimize'), actions.minimize, isMac ? 'Mod+M' : undefined)
    const close = add(tShell('close'), actions.close, 'Mod+W', { shownOnly: true })
    return { label: 'label' in menu ? menu.label : '', entries: [minimize, close] }
  })
  return { model, choose: (id) => clicks[id]?.() }
}

/** No separator at an end or beside another one, where items were left out. */
function tidy(entries: (MenuEntry | null)[]) {
  return entries.filter((entry, i) => entry || (entries[i - 1] && entries.slice(i + 1).some(Boolean)))
}

function shownShortcut(shortcut: string, isMac: boolean): string {
  if (isMac) return shortcut.replace('Mod+', '⌘').replace('Shift+', '⇧')
  return shortcut.replace('Mod', 'Ctrl').replace('Shift', tShell('shift'))
}
