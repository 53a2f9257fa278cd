// The scene, the greyer the longer the player has been dead.
uniform float _GrayScaleAmount;
vec4 Paint() {
    vec4 c = Texel(uv);
    return vec4(mix(c.rgb, Gray(c).rgb * 0.85, _GrayScaleAmount), 1.0);
}
