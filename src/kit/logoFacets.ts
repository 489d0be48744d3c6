/** The logo mark: a roof over a faceted house, six polygons in drawing order. */
interface LogoFacet {
  id: string
  points: string
  from: string
  to: string
  axis: readonly [x1: number, y1: number, x2: number, y2: number] // of the gradient, in drawing units
  enter: readonly [dx: number, dy: number] // pixels: where the facet comes from when the mark assembles
}

export const LOGO_VIEWBOX = '40 8 432 496'
export const LOGO_RATIO = 496 / 432

export const LOGO_FACETS: readonly LogoFacet[] = [
  {
    id: 'top-left',
    points: '256,8 256,128 40,252 40,132',
    from: '#ffb27d',
    to: '#f4762e',
    axis: [256, 8, 40, 252],
    enter: [-90, -110],
  },
  {
    id: 'top-right',
    points: '256,8 472,132 472,252 256,128',
    from: '#f4762e',
    to: '#c8480f',
    axis: [256, 8, 472, 252],
    enter: [110, -100],
  },
  {
    id: 'left-up',
    points: '40,276 248,157 248,316 40,380',
    from: '#7db0ff',
    to: '#3f7ff5',
    axis: [40, 260, 248, 330],
    enter: [-140, 10],
  },
  {
    id: 'left-low',
    points: '40,380 248,316 248,499',
    from: '#3f7ff5',
    to: '#1f4fc0',
    axis: [140, 330, 220, 490],
    enter: [-100, 120],
  },
  {
    id: 'right-up',
    points: '264,157 472,276 472,380 264,316',
    from: '#7c8ca3',
    to: '#56657b',
    axis: [264, 170, 472, 370],
    enter: [140, 0],
  },
  {
    id: 'right-low',
    points: '264,316 472,380 264,499',
    from: '#45536a',
    to: '#2b374a',
    axis: [300, 320, 300, 490],
    enter: [100, 130],
  },
]
