import { getBridge } from '../bridge/bridge'
import { appStore, currentSignIn } from './appStore'
import { showToast } from './showToast'

/** Resolves true when the service has taken the choice; a refusal is shown here. */
export async function setNewsletterSubscription(
  subscribed: boolean,
  via: 'prompt' | 'account',
): Promise<boolean> {
  const askedUnder = currentSignIn()
  const answer = await getBridge().account.setNewsletter(subscribed, via)
  if (!answer.ok) {
    showToast(answer.error, 'error')
    return false
  }
  if (askedUnder === currentSignIn()) appStore.setState({ account: answer.data })
  return true
}
