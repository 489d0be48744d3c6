/** The last pass over the picture: colours and contrast as a photographer would set them, and darker corners. */
import { Color } from 'three'

export const FINISH_SHADER = {
  name: 'Finish',
  uniforms: {
    tDiffuse: { value: null },
    vignette: { value: 0.14 },
    saturation: { value: 1.06 },
    tint: { value: new Color(1, 1, 1) }, // of bright parts
    contrast: { value: 1.04 },
  },
  vertexShader: /* glsl */ `
	varying vec2 vUv;
	void main() {
		vUv = uv;
		gl_Position = projectionMatrix * modelViewMatrix * vec4( position, 1.0 );
	}`,
  fragmentShader: /* glsl */ `
	uniform sampler2D tDiffuse;
	uniform float vignette;
	uniform float saturation;
	uniform vec3 tint;
	uniform float contrast;
	varying vec2 vUv;
	void main() {
		vec4 texel = texture2D( tDiffuse, vUv );
		float light = dot( texel.rgb, vec3( 0.2126, 0.7152, 0.0722 ) );
		vec3 colour = mix( vec3( light ), texel.rgb, saturation );
		colour *= mix( vec3( 1.0 ), tint, smoothstep( 0.15, 0.9, light ) );
		colour = clamp( ( colour - 0.5 ) * contrast + 0.5, 0.0, 1.0 );
		vec2 fromCentre = vUv - 0.5;
		colour *= 1.0 - vignette * smoothstep( 0.25, 0.85, 2.2 * dot( fromCentre, fromCentre ) );
		gl_FragColor = vec4( colour, texel.a );
	}`,
}
