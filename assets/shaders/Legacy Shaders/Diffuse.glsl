//! with Mesh/Veiled
// Lit by the lights of its layer, with a soft shade where none shines.
vec4 Paint() {
    vec4 c = Texel(uv) * color * u_tint;
    return vec4(Veiled(c.rgb * Light(normalize(normal))), c.a);
}
