/**
 * How materials shine. Smooth ones and metals mirror their surroundings; all others are matt.
 *
 * Only the mirror image is added: the light that surfaces scatter comes from the lights of the scene.
 */
import { Color, type MeshStandardMaterial, type WebGLProgramParametersWithUniforms } from 'three'
import { GAIN } from './toneCurve'

const SMOOTH = 0.45 // a surface rougher than this shows no image
const METAL = 0.3

/** What there is to mirror: a sky that fades from zenith to horizon, above a plain of one colour. Shared by all materials. */
const surroundings = {
  skyZenith: { value: new Color() },
  skyHorizon: { value: new Color() },
  plain: { value: new Color() },
}

export function setSurroundings(zenith: string, horizon: string, ground: string): void {
  surroundings.skyZenith.value.set(zenith)
  surroundings.skyHorizon.value.set(horizon)
  surroundings.plain.value.set(ground)
}

/** To be called before the material gets its pictures, which change its roughness. */
export function setShine(material: MeshStandardMaterial): void {
  const isMatt = material.roughness >= SMOOTH && material.metalness < METAL
  material.onBeforeCompile = isMatt ? drawMatt : material.opacity < 1 ? drawGlass : drawMirror
}

type Shader = WebGLProgramParametersWithUniforms

const replace = (shader: Shader, chunk: string, code: string) => {
  shader.fragmentShader = shader.fragmentShader.replace(`#include <${chunk}>`, code)
}

/**
 * Scatters light and does nothing else. The 3D library lays a white veil over rough surfaces in the sun, in which
 * dark colours look washed out; without it a frame also takes a fifth less time.
 */
function drawMatt(shader: Shader) {
  replace(
    shader,
    'lights_physical_pars_fragment',
    /* glsl */ `
	#include <lights_physical_pars_fragment>
	void scatter( const in IncidentLight light, const in vec3 position, const in vec3 normal, const in vec3 viewDir, const in vec3 coatNormal, const in PhysicalMaterial material, inout ReflectedLight reflected ) {
		reflected.directDiffuse += saturate( dot( normal, light.direction ) ) * light.color * BRDF_Lambert( material.diffuseColor );
	}
	#undef RE_Direct
	#define RE_Direct scatter
	#undef RE_IndirectSpecular`,
  )
}

/** A mirror shows the sky as bright as it stands behind the house. Rough metal blurs the horizon. */
function drawMirror(shader: Shader) {
  Object.assign(shader.uniforms, surroundings)
  replace(
    shader,
    'lights_physical_pars_fragment',
    /* glsl */ `
	#include <lights_physical_pars_fragment>
	uniform vec3 skyZenith;
	uniform vec3 skyHorizon;
	uniform vec3 plain;`,
  )
  replace(
    shader,
    'lights_fragment_maps',
    /* glsl */ `
	float up = transformDirectionByInverseViewMatrix( reflect( - geometryViewDir, geometryNormal ), viewMatrix ).z;
	float blur = 0.01 + material.roughness * material.roughness;
	vec3 sky = mix( skyHorizon, skyZenith, saturate( up / 0.8 ) );
	radiance += mix( plain, sky, smoothstep( - blur, blur, up ) ) / ${GAIN.toFixed(4)};`,
  )
}

/**
 * A pane hides what lies behind it by its own colour and by what it reflects. The opacity of a material stands
 * for both together, so the colour alone counts with the square of it.
 */
function drawGlass(shader: Shader) {
  drawMirror(shader)
  replace(
    shader,
    'opaque_fragment',
    /* glsl */ `
	float body = diffuseColor.a * diffuseColor.a;
	float glare = ${GAIN.toFixed(4)} * max( totalSpecular.r, max( totalSpecular.g, totalSpecular.b ) );
	float shine = pow( clamp( glare, 1e-4, 1.0 ), 0.8 ); // pixels are blended after they are encoded
	diffuseColor.a = 1.0 - ( 1.0 - body ) * ( 1.0 - shine );
	outgoingLight = mix( totalDiffuse, totalSpecular / clamp( glare, 1e-4, 1.0 ), shine / diffuseColor.a );
	#include <opaque_fragment>`,
  )
}
