/** Code that an effect adds to the program of a physically based material, by the stage in which it runs. */
export interface Effect {
  declarations?: string
  /** In place of looking up the colour map; `diffuseColor` holds the material's colour. */
  sampling?: string
  /** Changes `diffuseColor`. */
  colour?: string
  /** In place of the normal map; sets `normal`, in the camera's coordinates. */
  relief?: string
  /** Changes `normal` after the normal map. */
  normal?: string
  /** Adds to `totalEmissiveRadiance`. */
  emission?: string
  /** In place of the light of sun and lamps. */
  lights?: string
  /** Changes `irradiance`, `iblIrradiance` and `radiance`, which come from all around. */
  surroundings?: string
  /** Changes `reflectedLight`, once all light is in. */
  reflected?: string
}

/** A number as the shading language takes it. */
export const real = (x: number) => (Number.isInteger(x) ? x.toFixed(1) : String(x))
