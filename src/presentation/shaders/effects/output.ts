/** The last steps of a surface's program. */

/** What a pane or water reflects covers what lies behind, however clear it is. */
export const FULL_REFLECTIONS = /* glsl */ `
	gl_FragColor = vec4( ( totalDiffuse + totalEmissiveRadiance ) * diffuseColor.a + totalSpecular, diffuseColor.a );`

/** Fog, which glows around a low sun. */
export const FOG = /* glsl */ `
	#ifdef USE_FOG
	{
		float lowSun = smoothstep( -0.03, 0.05, uSunDir.z ) * ( 1.0 - smoothstep( 0.2, 0.5, uSunDir.z ) );
		float towards = max( dot( normalize( vPresWorld - cameraPosition ), uSunDir ), 0.0 );
		float glare = lowSun * towards * towards * towards * towards;
		#ifdef FOG_EXP2
			float density = fogDensity * ( 1.0 + 2.4 * glare ) * vFogDepth;
			float amount = 1.0 - exp( - density * density );
		#else
			float amount = smoothstep( fogNear, fogFar, vFogDepth );
		#endif
		vec3 lit = mix( fogColor, 0.45 * fogColor + 0.7 * uSunColor, 0.75 * glare );
		gl_FragColor.rgb = mix( gl_FragColor.rgb, lit, amount );
	}
	#endif`
