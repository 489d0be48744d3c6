/** Water that moves, and its light on the walls of the pool. */
import type { Effect } from './Effect'

/** Three swells and the ripples on them. */
export const water: Effect = {
  relief: /* glsl */ `
	{
		vec2 p = vPresWorld.xy;
		vec2 slope = vec2( 0.0 );
		vec2 way = normalize( vec2( 1.0, 0.35 ) );
		slope += way * cos( 2.1 * dot( way, p ) + 1.3 * uTime ) * 0.028;
		way = normalize( vec2( -0.45, 1.0 ) );
		slope += way * cos( 3.3 * dot( way, p ) + 1.7 * uTime ) * 0.02;
		way = normalize( vec2( 0.8, -0.9 ) );
		slope += way * cos( 5.2 * dot( way, p ) + 2.3 * uTime ) * 0.012;
		vec2 q = 1.7 * p + vec2( 0.22, 0.15 ) * uTime;
		float height = presFbm( q );
		slope += 0.035 * vec2( presFbm( q + vec2( 0.05, 0.0 ) ) - height, presFbm( q + vec2( 0.0, 0.05 ) ) - height ) / 0.05;
		normal = normalize( ( viewMatrix * vec4( -slope, 1.0, 0.0 ) ).xyz );
	}`,
}

/** Below the water line the sun draws bright nets by day, and lamps shine at night. */
export const pool: Effect = {
  declarations: /* glsl */ `
	float presCaustic( vec2 p, float t ) {
		vec2 q = mod( 2.2 * p, 6.2831853 ) - 250.0;
		vec2 i = q;
		float c = 1.0;
		for ( int n = 0; n < 4; n ++ ) {
			float tt = t * ( 1.0 - 3.5 / float( n + 1 ) );
			i = q + vec2( cos( tt - i.x ) + sin( tt + i.y ), sin( tt - i.y ) + cos( tt + i.x ) );
			c += 1.0 / length( vec2( q.x * 0.005 / sin( i.x + tt ), q.y * 0.005 / cos( i.y + tt ) ) );
		}
		c = 1.17 - pow( c / 4.0, 1.4 );
		return clamp( pow( abs( c ), 8.0 ), 0.0, 3.0 );
	}`,
  emission: /* glsl */ `
	{
		float depth = uWaterZ - vPresWorld.z;
		float under = smoothstep( -0.02, 0.05, depth ) * clamp( 1.0 - 0.35 * depth, 0.45, 1.0 );
		vec3 nets = uSunColor * presCaustic( vPresWorld.xy, 0.9 * uTime ) * 0.55 * uSun;
		vec3 lamps = vec3( 0.55, 0.95, 1.25 ) * uNight * 1.6;
		totalEmissiveRadiance += diffuseColor.rgb * ( nets + lamps ) * under;
	}`,
}
