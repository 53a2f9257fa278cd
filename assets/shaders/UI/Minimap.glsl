// The map from above; what the player's side doesn't see has the colour of fog.
uniform vec4 _FogColor, _Seen;   // _Seen: whether the second texture tells that
vec4 Paint() {
    float seen = _Seen.x > 0.0 ? texture(u_alpha, uv).r : 1.0;
    return vec4(Texel(uv).rgb * mix(_FogColor.rgb, vec3(1.0), seen), 1.0) * color;
}
