//! with Mesh/Veiled
// Lit by the lights of its layer, with a soft shade where none shines.
vec4 Paint() {
    vec4 c = Texel(uv) * color * u_tint;
    vec3 up = normalize(normal);
    c.rgb *= Light(up) + vec3(0.06, 0.09, 0.15) * (1.0 - up.y);   // includes light from the sky
    return vec4(Veiled(c.rgb * (1.15 - 0.26 * c.rgb)), c.a);      // bright colors keep their shades
}
