/**
 * How materials shine. Smooth ones and metals mirror their surroundings; all others are matt.
 *
 * Only the mirror image is added: the light that surfaces scatter comes from the lights of the scene.
 */
import type { MeshStandardMaterial, Texture, WebGLProgramParametersWithUniforms } from 'three'
import { GAIN } from './toneCurve'

const SMOOTH = 0.45 // a surface rougher than this shows no image
const METAL = 0.3

/**
 * To be called before the material gets its pictures, which change its roughness. The panorama has its poles on the
 * Y axis.
 */
export function setShine(material: MeshStandardMaterial, panorama: Texture): void {
  if (material.roughness >= SMOOTH && material.metalness < METAL) {
    material.onBeforeCompile = drawMatt
    return
  }
  material.envMap = panorama
  material.envMapIntensity = 1 / GAIN // a mirror shows the sky as bright as it stands behind the house
  material.onBeforeCompile = material.opacity < 1 ? drawGlass : drawMirror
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

function drawMirror(shader: Shader) {
  const image = 'radiance += getIBLRadiance( geometryViewDir, geometryNormal, material.roughness );'
  replace(shader, 'lights_fragment_maps', image)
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
