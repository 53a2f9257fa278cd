// Blurs along _Offsets and tints: the backdrop of full-screen dialogs.
uniform vec4 _Offsets, _TintColor;
vec4 Paint() {
    vec4 sum = texture(u_texture, uv) * 0.4;
    for (float i = 1.0; i < 4.0; ++i) {
        float weight = 0.2 - 0.05 * i;
        sum += (texture(u_texture, uv + _Offsets.xy * i) + texture(u_texture, uv - _Offsets.xy * i)) * weight;
    }
    return sum * sqrt(_TintColor);   // every pass draws twice: along x and along y
}
