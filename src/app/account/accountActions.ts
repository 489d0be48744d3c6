/** Changes of the account. A refusal comes back as the sentence to show beside the field. */
import { getBridge } from '../../bridge/bridge'
import { appStore } from '../../store/appStore'
import { showToast } from '../../store/showToast'
import { tAppAccount } from '../texts/appAccount'

/** The service knows the French word only, whatever the user has typed. */
const DELETE_WORD = 'SUPPRIMER'

/** Resolves true once the names are stored, without the blanks around them. */
export async function saveProfile(names: { firstName: string; lastName: string }): Promise<boolean> {
  const trimmed = { firstName: names.firstName.trim(), lastName: names.lastName.trim() }
  const answer = await getBridge().account.update(trimmed)
  if (!answer.ok) {
    showToast(answer.error, 'error')
    return false
  }
  showToast(tAppAccount('profileSaved'), 'success')
  await appStore.getState().refreshAccount()
  return true
}

export async function changePassword(current: string, chosen: string): Promise<string | null> {
  if (chosen.length < 8) return tAppAccount('passwordLength')
  const answer = await getBridge().account.changePassword(current, chosen)
  if (!answer.ok) return answer.error
  showToast(tAppAccount('passwordChanged'), 'success')
  void appStore.getState().refreshAccount() // the account may have got its first password
  return null
}

interface Deletion {
  typedWord: string
  password: string | null // null: the account has none
}

export function isDeletionAllowed({ typedWord, password }: Deletion): boolean {
  const word = typedWord.trim().toUpperCase()
  return (word === tAppAccount('deleteWord') || word === DELETE_WORD) && password !== ''
}

export async function deleteAccount({ password }: Deletion): Promise<string | null> {
  const body = { confirm: DELETE_WORD, ...(password && { password }) }
  const answer = await getBridge().account.deleteAccount(body)
  return answer.ok ? null : answer.error
}

export async function leaveDeletedAccount() {
  await appStore.getState().logout()
  showToast(tAppAccount('deletedToast'), 'success')
}
