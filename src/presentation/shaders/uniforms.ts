/** What all programs of the presentation read; written by the controller, shared as the same objects. */
import { Color, Vector3 } from 'three'

export const createPresentationUniforms = () => ({
  uTime: { value: 0 },
  uNight: { value: 0 },
  uSunDir: { value: new Vector3(0, -0.5, 0.8).normalize() },
  uSunColor: { value: new Color(1, 0.95, 0.9) },
  uSun: { value: 1 }, // strength against noon, 0 below the horizon
  uWaterZ: { value: -0.12 },
  uGroundZ: { value: 0 },
  uGarden: { value: new Vector3(0, 0, 30) }, // its middle and radius
  uLamps: { value: 0 },
})

export type PresentationUniforms = ReturnType<typeof createPresentationUniforms>
