/** The light of garden lamps and lanterns, for everything that stands outside. */
import { DataTexture, FloatType, RGBAFormat } from 'three'

export const LAMP_REACH = 5 // metres
export const LAMP_MAP_SIZE = 128 // dots a side

/** For each dot of the ground, the place of the nearest lamp. */
export const createLampMap = () =>
  new DataTexture(
    new Float32Array(4 * LAMP_MAP_SIZE ** 2),
    LAMP_MAP_SIZE,
    LAMP_MAP_SIZE,
    RGBAFormat,
    FloatType,
  )

export const LAMPLIGHT = /* glsl */ `
	uniform sampler2D uLampMap;
	uniform vec4 uLampFrame;
	uniform float uLamps;

	// On a surface with that normal, in the camera's coordinates. Leaves get the least from wherever the lamp stands.
	vec3 presLamplight( vec3 normal, float least ) {
		vec3 place = cameraPosition - ( vec4( vViewPosition, 0.0 ) * viewMatrix ).xyz;
		vec3 way = texture2D( uLampMap, ( place.xy - uLampFrame.xy ) / uLampFrame.zw ).xyz - place;
		float away = length( way );
		float facing = dot( ( vec4( normal, 0.0 ) * viewMatrix ).xyz, way / away );
		return vec3( 1.0, 0.66, 0.36 ) * 1.2 * uLamps * max( facing, least )
			* ( 1.0 - smoothstep( 0.4 * ${LAMP_REACH}.0, ${LAMP_REACH}.0, away ) ) / ( away * away + 0.4 );
	}`
