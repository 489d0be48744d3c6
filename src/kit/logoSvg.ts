import { LOGO_FACETS } from './logoFacets.ts'

/** The logo mark as a square picture of its own, for the window's icon. */
export function logoSvg(): string {
  const facets = LOGO_FACETS.map(({ id, points, from, to, axis: [x1, y1, x2, y2] }) => {
    const stops = `<stop stop-color="${from}"/><stop offset="1" stop-color="${to}"/>`
    const axis = `gradientUnits="userSpaceOnUse" x1="${x1}" y1="${y1}" x2="${x2}" y2="${y2}"`
    return `<linearGradient id="${id}" ${axis}>${stops}</linearGradient><polygon points="${points}" fill="url(#${id})"/>`
  })
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 512 512">${facets.join('')}</svg>`
}
