/**
 * The sky as one shader: daylight scattered by air and dust (the model of Preetham, Shirley and Smits), stars,
 * clouds, haze and a line of distant hills.
 *
 * Its light is bent by the power 1/2.4 before it is used. That is no gamma: real daylight outshines the ground by
 * so much that one exposure could not show both.
 */
import { BackSide, Color, ShaderMaterial, Vector3 } from 'three'

const createUniforms = () => ({
  turbidity: { value: 2.1 },
  rayleigh: { value: 1.6 },
  mieCoefficient: { value: 0.0045 },
  mieDirectionalG: { value: 0.82 },
  sunPosition: { value: new Vector3(0, 0, 1) },
  up: { value: new Vector3(0, 0, 1) },
  brightness: { value: 1 },
  night: { value: 0 },
  twilight: { value: 0 }, // the blue hour
  hazeColor: { value: new Color(0, 0, 0) },
  hazeHeight: { value: 0.08 }, // as the sine of the altitude
  cloudCover: { value: 0.56 }, // lower means more clouds
  cloudTime: { value: 0 },
  cloudLit: { value: new Color(1, 1, 1) },
  cloudShade: { value: new Color(0.5, 0.55, 0.62) },
  envGround: { value: 0 }, // 1 while the picture is taken that surfaces mirror
  groundTint: { value: new Color(0, 0, 0) },
})

export type SkyUniforms = ReturnType<typeof createUniforms>
type SkyMaterial = ShaderMaterial & { uniforms: SkyUniforms }

export function createPresentationSkyMaterial(): SkyMaterial {
  return new ShaderMaterial({
    name: 'Ciel présentation',
    uniforms: createUniforms(),
    vertexShader: VERTEX,
    fragmentShader: FRAGMENT,
    side: BackSide,
    depthWrite: false,
  }) as SkyMaterial
}

const VERTEX = /* glsl */ `
varying vec3 vDirection;

void main() {
	vec4 world = modelMatrix * vec4( position, 1.0 );
	vDirection = world.xyz - cameraPosition;
	gl_Position = ( projectionMatrix * viewMatrix * world ).xyww; // behind everything
}`

const NOISE = /* glsl */ `
float hash( vec3 p ) {
	p = fract( p * vec3( 0.1031, 0.1030, 0.0973 ) );
	p += dot( p, p.yxz + 33.33 );
	return fract( ( p.x + p.y ) * p.z );
}

float noise( vec2 p ) {
	vec2 cell = floor( p );
	vec2 t = fract( p );
	t = t * t * ( 3.0 - 2.0 * t );
	vec2 near = vec2( hash( vec3( cell, 7.0 ) ), hash( vec3( cell + vec2( 0.0, 1.0 ), 7.0 ) ) );
	vec2 far = vec2( hash( vec3( cell + vec2( 1.0, 0.0 ), 7.0 ) ), hash( vec3( cell + 1.0, 7.0 ) ) );
	vec2 across = mix( near, far, t.x );
	return mix( across.x, across.y, t.y );
}

float cloudNoise( vec2 p ) {
	float sum = 0.0;
	float amplitude = 0.5;
	for ( int octave = 0; octave < 6; octave ++ ) {
		sum += amplitude * noise( p );
		p = vec2( 1.6 * p.x - 1.2 * p.y, 1.2 * p.x + 1.6 * p.y ) + 3.7;
		amplitude *= 0.5;
	}
	return sum;
}`

const DAYLIGHT = /* glsl */ `
/** Light of the sun scattered towards the eye. \`a\` is the sine of the altitude looked at. */
vec3 daylight( float a, vec3 sun, float towardsSun ) {
	const float PI = 3.14159265;
	vec3 air = rayleigh * vec3( 5.8045e-6, 1.35629e-5, 3.02659e-5 ); // scattered per metre at 680, 550 and 450 nm
	vec3 dust = turbidity * mieCoefficient * vec3( 1.597e-4, 2.413e-4, 3.541e-4 );

	float zenithAngle = acos( clamp( a, 0.0, 1.0 ) );
	float airMass = 1.0 / ( cos( zenithAngle ) + 0.15 * pow( 93.885 - degrees( zenithAngle ), - 1.253 ) );
	vec3 passing = exp( - airMass * ( 8400.0 * air + 1250.0 * dust ) );

	float g = mieDirectionalG;
	float half_ = 0.5 * towardsSun + 0.5;
	float airPhase = 3.0 / ( 16.0 * PI ) * ( 1.0 + half_ * half_ );
	float dustPhase = ( 1.0 - g * g ) / ( 4.0 * PI * pow( 1.0 - 2.0 * g * towardsSun + g * g, 1.5 ) );
	vec3 scattered = ( air * airPhase + dust * dustPhase ) / ( air + dust );

	float sunZenith = acos( clamp( dot( sun, up ), - 1.0, 1.0 ) );
	float power = 1000.0 * max( 0.0, 1.0 - exp( ( sunZenith - 1.6110732 ) / 1.5 ) );
	vec3 light = pow( power * scattered * ( 1.0 - passing ), vec3( 1.5 ) );
	float sunset = pow( clamp( 1.0 - dot( sun, up ), 0.0, 1.0 ), 5.0 );
	light *= mix( vec3( 1.0 ), sqrt( power * scattered * passing ), sunset );

	const float DISC = 0.99995668; // cosine of the sun's radius
	float disc = smoothstep( DISC, DISC + 0.00002, towardsSun );
	light += passing * ( 0.1 + 19000.0 * power * disc );
	return pow( 0.04 * light + vec3( 0.0, 0.0003, 0.00075 ), vec3( 1.0 / 2.4 ) );
}`

const STARS = /* glsl */ `
vec3 stars( vec3 direction, float a ) {
	vec3 cell = floor( direction * 300.0 );
	if ( hash( cell ) < 0.9982 ) return vec3( 0.0 );
	vec3 jitter = vec3( hash( cell + 11.0 ), hash( cell + 23.0 ), hash( cell + 37.0 ) );
	vec3 star = normalize( ( cell + 0.2 + 0.6 * jitter ) / 300.0 );
	float light = smoothstep( 4e-6, 0.0, 1.0 - dot( direction, star ) ) * smoothstep( 0.05, 0.3, a );
	float size = hash( cell + 53.0 );
	return light * vec3( 0.85, 0.92, 1.0 ) * ( 0.25 + 0.9 * size * size );
}`

const FRAGMENT = /* glsl */ `
uniform float turbidity, rayleigh, mieCoefficient, mieDirectionalG;
uniform vec3 sunPosition, up;
uniform float brightness, night, twilight, hazeHeight, cloudCover, cloudTime, envGround;
uniform vec3 hazeColor, cloudLit, cloudShade, groundTint;
varying vec3 vDirection;
${NOISE}
${DAYLIGHT}
${STARS}

vec3 nightSky( vec3 direction, float a ) {
	vec3 dark = mix( vec3( 0.028, 0.04, 0.075 ), vec3( 0.004, 0.007, 0.018 ), smoothstep( 0.0, 0.6, a ) );
	dark += twilight * mix( vec3( 0.34, 0.27, 0.27 ), vec3( 0.035, 0.09, 0.23 ), smoothstep( - 0.02, 0.32, a ) );
	return dark + smoothstep( 0.25, 0.8, night ) * stars( direction, a );
}

vec3 withClouds( vec3 color, vec3 direction, float a, float towardsSun ) {
	vec2 at = direction.xy / ( a + 0.12 ) * 0.9 + vec2( 0.0035, 0.0012 ) * cloudTime;
	float n = cloudNoise( at * vec2( 1.0, 1.6 ) );
	float cover = smoothstep( cloudCover, cloudCover + 0.22, n );
	float density = smoothstep( cloudCover + 0.05, cloudCover + 0.45, n );
	float lit = 0.35 + 0.65 * pow( max( towardsSun, 0.0 ), 4.0 ) + 0.25 * ( 1.0 - density );
	vec3 cloud = mix( cloudShade, cloudLit, clamp( lit, 0.0, 1.0 ) );
	cloud = mix( cloud, 0.8 * cloudShade, 0.45 * density );
	return mix( color, cloud, 0.92 * cover * smoothstep( 0.004, 0.09, a ) );
}

vec3 withHills( vec3 color, vec3 direction, float a ) {
	vec2 around = direction.xy / max( length( direction.xy ), 0.001 ) + 9.0;
	float crest = 0.004 + 0.034 * noise( 2.6 * around ) + 0.012 * noise( 9.0 * around ) + 0.003 * noise( 40.0 * around );
	vec3 hills = mix( hazeColor, vec3( 0.13, 0.20, 0.22 ) * 1.5 * luminance( hazeColor ), 0.42 );
	return mix( color, hills, smoothstep( crest + 0.001, crest - 0.001, a ) );
}

void main() {
	vec3 direction = normalize( vDirection );
	vec3 sun = normalize( sunPosition );
	float a = dot( direction, up );
	float towardsSun = dot( direction, sun );

	vec3 color = brightness * daylight( a, sun, towardsSun );
	color = mix( color, color * vec3( 0.78, 0.93, 1.22 ), smoothstep( 0.08, 0.7, a ) * ( 1.0 - night ) );

	color *= mix( vec3( 1.0 ), vec3( 0.7, 0.9, 1.4 ), twilight );
	if ( night > 0.0 ) color = mix( color, nightSky( direction, a ), night );
	if ( a > 0.0 && cloudCover < 0.99 ) color = withClouds( color, direction, a, towardsSun );
	color = mix( color, hazeColor, 1.0 - smoothstep( - 0.02, hazeHeight, a ) );
	color = withHills( color, direction, a );

	// shade is lit by all of the sky: with its full blue, white walls turn blue
	color = mix( color, vec3( luminance( color ) ), 0.4 * envGround );
	color = mix( color, groundTint, envGround * smoothstep( 0.0, - 0.06, a ) );
	gl_FragColor = vec4( color, 1.0 );

	#include <tonemapping_fragment>
	#include <colorspace_fragment>
}`
