/** Where the home screen shows the sample models: the welcome scrolls to it. */
export const SAMPLES_ANCHOR = 'modeles'
