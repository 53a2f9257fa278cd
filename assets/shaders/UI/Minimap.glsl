// The map from above; what the player's side doesn't see has the colour of fog.
uniform vec4 _FogColor, _World;   // _World: where the picture begins, and its size, in metres
vec4 Paint() {
    float seen = texture(_FogTex, (_World.xy + uv * _World.zw - _Params.xy) * _Params.wz).a;
    return vec4(Texel(uv).rgb * mix(_FogColor.rgb, vec3(1.0), seen), 1.0) * color;
}
