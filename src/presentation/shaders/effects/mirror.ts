import type { Effect } from './Effect'

/** Panes and water show the garden rather than the sky alone. */
export const mirror: Effect = {
  declarations: /* glsl */ `
	uniform samplerCube uMirror;
	uniform float uMirrored;`,
  surroundings: /* glsl */ `
	if ( uMirrored > 0.0 ) {
		vec3 reflected = reflect( - geometryViewDir, geometryNormal );
		vec3 garden = texture( uMirror, transformDirectionByInverseViewMatrix( reflected, viewMatrix ) ).rgb;
		radiance = mix( radiance, 1.6 * garden, uMirrored );
	}`,
}
