/** Pictures of the welcome's choices, relative to the page. */
export const WELCOME_IMAGES = {
  ai: 'onboarding/welcome-ai.jpg',
  sketch: 'onboarding/welcome-sketch.jpg',
  terrain: 'onboarding/welcome-terrain.jpg',
} as const
