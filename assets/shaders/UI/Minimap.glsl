//! with Mesh/Veiled
// The map from above. Areas that the player's team can't see have the color of fog.
uniform vec4 _FogColor, _World;   // _World: the picture's origin and size, in meters
vec4 Paint() {
    float seen = Seen(_World.xy + uv * _World.zw);
    return vec4(Texel(uv).rgb * mix(_FogColor.rgb, vec3(1.0), seen), 1.0) * color;
}
