/** What weather and size do to large surfaces. */
import { type Effect, real } from './Effect'

/** Lighter and darker areas, about 1 / frequency metres wide, which hide that a texture repeats. */
export const macro = ([amplitude, frequency]: readonly [number, number]): Effect => ({
  colour: /* glsl */ `
	diffuseColor.rgb *= 1.0 + ${real(2 * amplitude)} * ( presFbm( ${real(frequency)} * vPresWorld.xy ) - 0.5 );`,
})

/** Rain splashes the foot of a façade. Even fresh paint is no pure white, which would show no relief in the sun. */
export const grime: Effect = {
  colour: /* glsl */ `
	diffuseColor.rgb *= 1.0 - 0.3 * smoothstep( 0.4, 0.95, presLuminance( diffuseColor.rgb ) );
	diffuseColor.rgb *= mix( 0.9, 1.0, smoothstep( 0.0, 0.7, vPresWorld.z - uGroundZ ) );`,
}

/** How much of the surroundings' light arrives, as a factor: little of the sky shines into a room. */
export const environment = (share: number): Effect => ({
  surroundings: /* glsl */ `
	iblIrradiance *= ${real(share)};
	radiance *= ${real(share)};`,
})
