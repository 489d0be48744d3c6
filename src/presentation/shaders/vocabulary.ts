/** What the effects have in common: where a point lies, what time it is, and noise. */

import { LAMPLIGHT } from './lamplight'

export const VARYING = /* glsl */ `
	varying vec3 vPresWorld;`

export const VOCABULARY = /* glsl */ `
	${VARYING}
	uniform float uTime;
	uniform float uNight;
	uniform vec3 uSunDir;
	uniform vec3 uSunColor;
	uniform float uSun;
	uniform float uWaterZ;
	uniform float uGroundZ;
	uniform float uStorey;
	uniform vec3 uGarden;
	uniform float uRooms;
	uniform float uIndoors;
	uniform vec4 uDrawnRoom;

	${LAMPLIGHT}

	float presLuminance( vec3 colour ) {
		return dot( colour, vec3( 0.2126, 0.7152, 0.0722 ) );
	}

	// The place on a surface, whether it lies or stands, in metres.
	vec2 presUnfolded() {
		return vPresWorld.xy + vPresWorld.z * vec2( 0.8, -0.6 );
	}

	// From 0 to below 1, for a point of whole numbers.
	float presHash( vec2 cell ) {
		uvec2 n = uvec2( ivec2( cell ) );
		uint h = ( n.x * 0x9e3779b9u ) ^ ( ( n.y + 0x7f4a7c15u ) * 0x85ebca6bu );
		h = ( h ^ ( h >> 15 ) ) * 0x2c1b3c6du;
		h = ( h ^ ( h >> 12 ) ) * 0x297a2d39u;
		return float( ( h ^ ( h >> 15 ) ) >> 8 ) / 16777216.0;
	}

	float presNoise( vec2 p ) {
		vec2 cell = floor( p );
		vec2 f = p - cell;
		f = f * f * ( 3.0 - 2.0 * f );
		return mix(
			mix( presHash( cell ), presHash( cell + vec2( 1.0, 0.0 ) ), f.x ),
			mix( presHash( cell + vec2( 0.0, 1.0 ) ), presHash( cell + vec2( 1.0, 1.0 ) ), f.x ),
			f.y );
	}

	float presFbm( vec2 p ) {
		float sum = 0.0;
		float amplitude = 0.5;
		for ( int octave = 0; octave < 4; octave ++ ) {
			sum += amplitude * presNoise( p );
			p = 2.03 * p + 17.1;
			amplitude *= 0.5;
		}
		return sum;
	}`
