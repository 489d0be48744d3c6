/** Signing in with a password: an account that has one, a new one, and a forgotten password. */
import { tAppAuth } from '../texts/appAuth'
import type { SignInForm } from './signInForm'

export function passwordSignIn(form: SignInForm) {
  const { request, goTo, refuse, signedIn, address, hasEmail, hasCode, hasPassword } = form
  const { getState: get, setState: set } = form.store

  async function logIn() {
    const { password } = get()
    if (!hasEmail() || !hasPassword('passwordLength')) return
    await request(
      ({ auth }) => auth.login(address(), password),
      ({ user }) => signedIn(user, 'password'),
    )
  }

  async function register() {
    const { password, newsletter } = get()
    if (!hasEmail()) return
    const firstName = get().firstName.trim()
    const lastName = get().lastName.trim()
    if (!firstName || !lastName) return refuse(tAppAuth('nameRequired'))
    if (!hasPassword('passwordLength')) return
    await request(
      ({ auth }) => auth.register({ email: address(), password, firstName, lastName, newsletter }),
      ({ user }) => signedIn(user, 'register', true),
    )
  }

  async function requestReset() {
    if (!hasEmail()) return
    const email = address()
    await request(
      ({ auth }) => auth.forgotPassword(email),
      (_, stayed) => {
        if (!stayed) return
        set({ code: '', password: '' })
        form.waitBeforeResending()
        goTo('reset', tAppAuth('resetSent', { email }))
      },
    )
  }

  async function resetPassword() {
    const { code, password } = get()
    if (!hasCode() || !hasPassword('newPasswordLength')) return
    await request(
      ({ auth }) => auth.resetPassword({ email: address(), code, password }),
      ({ user }) => signedIn(user, 'reset'),
    )
  }

  return { logIn, register, requestReset, resetPassword }
}
