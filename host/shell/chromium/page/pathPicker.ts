import type { FolderListing, PickerModel } from '../protocol'
import { element, openDialog } from './dom'
import type { SurfaceConnection } from './surface'

export function pickPath(
  root: ShadowRoot,
  model: PickerModel,
  connection: SurfaceConnection,
): Promise<string | null> {
  const { mode, texts } = model
  return openDialog<string | null>(root, 'picker', null, (dialog, close) => {
    let listing: FolderListing = { folder: model.folder, parent: null, entries: [] }
    let chosen: string | null = null

    const address = element('input', { type: 'text', spellcheck: false, className: 'field address' })
    const filter = element(
      'select',
      { className: 'field kind' },
      ...model.filters.map(({ name }) => element('option', { textContent: name })),
    )
    filter.hidden = model.filters.length < 2
    const list = element('ul')
    const name = element('input', {
      type: 'text',
      spellcheck: false,
      value: model.name,
      className: 'field',
      autofocus: true,
    })
    const confirm = element('button', {
      type: 'submit',
      textContent: model.button,
      className: 'button primary',
    })
    const cancel = element('button', {
      type: 'button',
      textContent: texts.cancel,
      className: 'button',
      onclick: () => close(null),
    })

    const extensions = () => (mode === 'folder' ? [] : model.filters[filter.selectedIndex]?.extensions) ?? []

    async function show(folder: string) {
      const answer = await connection.invoke('shell:list', folder, extensions(), mode === 'folder')
      if (!answer) return
      listing = answer as FolderListing
      address.value = listing.folder
      choose(null)
      const rows = listing.entries.map((entry) =>
        element('li', {
          textContent: entry.name,
          className: entry.isFolder ? 'entry folder' : 'entry',
          onclick: ({ currentTarget }) => {
            if (entry.isFolder) return void show(entry.path)
            choose(entry.path)
            for (const row of list.children) row.classList.toggle('current', row === currentTarget)
            if (mode === 'save') name.value = entry.name
          },
          ondblclick: () => !entry.isFolder && mode === 'open' && close(entry.path),
        }),
      )
      if (listing.parent) {
        const { parent } = listing
        rows.unshift(
          element('li', {
            textContent: texts.parent,
            className: 'entry folder',
            onclick: () => show(parent),
          }),
        )
      }
      list.replaceChildren(...rows)
      if (!listing.entries.length)
        list.append(element('li', { textContent: texts.empty, className: 'empty' }))
    }

    function choose(path: string | null) {
      chosen = path
      confirm.disabled = mode === 'open' && !path
      confirm.textContent = model.button
    }

    async function submit() {
      if (mode === 'folder') return close(listing.folder)
      if (mode === 'open') return chosen ? close(chosen) : undefined
      const target = await connection.invoke('shell:target', listing.folder, name.value, extensions())
      if (!target) return name.focus()
      const { path, exists } = target as { path: string; exists: boolean }
      if (!exists || confirm.textContent === texts.replace) return close(path)
      confirm.textContent = texts.replace // a second press replaces the file
    }

    address.addEventListener('keydown', (event) => {
      if (event.key !== 'Enter') return
      event.preventDefault()
      show(address.value)
    })
    filter.addEventListener('change', () => show(listing.folder))
    name.addEventListener('input', () => choose(null))
    // typing gives another name and keeps the ending
    name.addEventListener('focus', () => name.setSelectionRange(0, name.value.lastIndexOf('.')), {
      once: true,
    })
    const form = element('form', {}, element('h1', { textContent: model.title }), address, list)
    if (mode === 'save') form.append(element('label', {}, texts.name, name))
    form.append(element('footer', {}, filter, cancel, confirm))
    form.addEventListener('submit', (event) => {
      event.preventDefault()
      submit()
    })
    dialog.append(form)
    show(model.folder)
  })
}
