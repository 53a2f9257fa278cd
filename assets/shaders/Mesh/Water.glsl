//! with Mesh/Veiled
// Small waves that reflect the previous frame, or a picture of the shore.
uniform float _Time, _uvBias;
uniform sampler2D _ReflectTexture, _StaticReflectTexture;
vec4 Paint() {
    vec2 at = worldPosition.xz * 1.7;
    float turn = sin(at.x * 0.7 + at.y * 0.4 + _Time * 0.5) * 1.6;
    float wave = sin(at.x * 1.9 + at.y * 0.8 + turn + _Time * 1.1) * sin(at.y * 2.6 - at.x * 0.5 - turn - _Time * 0.9) * 0.5 +
                 sin((at.x * 0.6 + at.y) * 5.1 + turn * 2.0 + _Time * 2.3) * 0.25;
    vec4 c = color;
#ifdef DYNAMIC_REFLECT
    vec2 screen = gl_FragCoord.xy / vec2(textureSize(_ReflectTexture, 0));
    c.rgb = mix(c.rgb, texture(_ReflectTexture, screen + vec2(wave * 0.01, 0.06 + wave * 0.01)).rgb, 0.5);
#else
    c.rgb = mix(c.rgb, texture(_StaticReflectTexture, at * 0.03 + vec2(wave * 0.01, _uvBias * 0.5)).rgb, 0.15);
#endif
    float glint = smoothstep(0.5, 0.75, wave);
    c.rgb += vec3(0.4, 0.45, 0.4) * glint;
    return vec4(Veiled(c.rgb), c.a * (1.0 + 1.5 * glint));
}
