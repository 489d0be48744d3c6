/** Runs work that holds up the page once it has drawn what was just set, such as a busy button. */
export function afterPaint(work: () => void) {
  if (document.hidden)
    setTimeout(work) // a hidden window draws nothing
  else requestAnimationFrame(() => setTimeout(work)) // the frame is drawn between the two
}
