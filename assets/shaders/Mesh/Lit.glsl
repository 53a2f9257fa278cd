// Lit from one side, with a soft shade on the other.
vec4 Paint() {
    float facing = max(dot(normalize(normal), -u_lightDirection), 0.0);
    vec4 c = Texel(uv) * color * u_tint;
    return vec4(c.rgb * (u_ambient.rgb + u_light.rgb * facing), c.a);
}
