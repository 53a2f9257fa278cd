//! with Mesh/Veiled
// Like Lit, with grains of sand that are too fine for the texture.
uniform sampler2D _Grain;
vec4 Paint() {
    vec3 c = Texel(uv).rgb * (0.85 + 0.3 * texture(_Grain, (worldPosition.xz + worldPosition.y * vec2(0.7, 1.1)) * 0.375).a);
    return vec4(Veiled(c * Light(normalize(normal))), 1.0);
}
