// The scene, which gradually turns gray while the player's hero is dead.
uniform float _GrayScaleAmount;
vec4 Paint() {
    vec4 c = Texel(uv);
    return vec4(mix(c.rgb, Gray(c).rgb * 0.8 + 0.07, _GrayScaleAmount), 1.0);
}
