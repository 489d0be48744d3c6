/** Lit rooms, and the panes before them. */
import type { Effect } from './Effect'

/** A surface within a lived-in house: some daylight comes in, and each room has lamps of its own brightness. */
export const rooms: Effect = {
  emission: /* glsl */ `
	{
		float storey = vPresWorld.z / 2.7;
		float own = presHash( floor( vPresWorld.xy / 3.7 ) + 5.0 * floor( storey ) );
		vec3 lamps = vec3( 1.0, 0.66, 0.36 ) * 1.8 * uRooms * ( 0.55 + 0.6 * own ) * mix( 0.7, 1.15, fract( storey ) );
		totalEmissiveRadiance += diffuseColor.rgb * ( vec3( 1.0, 0.98, 0.95 ) * 0.12 * uSun + lamps );
	}`,
}

/** Dust and curtains catch a little of the light behind a pane. */
export const glow: Effect = {
  emission: /* glsl */ `
	totalEmissiveRadiance += vec3( 1.0, 0.62, 0.3 ) * uLamps * 0.1
		* ( 0.35 + 0.25 * presNoise( floor( 0.7 * vPresWorld.xy ) + 7.0 * floor( 0.4 * vPresWorld.z ) ) );`,
}
