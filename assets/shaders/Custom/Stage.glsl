// The stage on which heroes are shown: lit, with the hero's shadow.
uniform mat4 _LightShadowMatrix;
uniform sampler2D _SMTexture;
uniform float _esmScaleFactor;
uniform vec4 _shadowColor;
vec4 Paint() {
    vec4 c = Texel(uv) * color * u_tint;
    vec3 place = (_LightShadowMatrix * vec4(worldPosition, 1.0)).xyz;
    float depth = place.z * 0.5 + 0.5, nearer = texture(_SMTexture, place.xy).r;
    bool within = all(greaterThan(place.xy, vec2(0.0))) && all(lessThan(place.xy, vec2(1.0)));
    float light = within ? clamp(exp(-_esmScaleFactor * (depth - nearer - 0.01)), 0.0, 1.0) : 1.0;
    return vec4(c.rgb * Light(normalize(normal)) * mix(_shadowColor.rgb * 0.45, vec3(1.0), light), c.a);
}
