//! with Character/Moved
//! with Mesh/Veiled
// The body of an actor. Its effects depend on the actor's state: see core/models/shader_mgr.h.
uniform vec4 _TintColor, _RimColor, _WaterColor;
uniform float _Alpha, _RimWidth, _RimIntensity, _FlowAlpha, _FlowSpeed, _WaterHeight, _UVOffset, _Time;
uniform sampler2D _FlowTex;
#ifdef VERTEX
vec4 Place(vec3 place, inout vec3 normal) {
    place = Moved(place, normal);
    normal = mat3(u_toWorld) * normal;
    return u_toWorld * vec4(place, 1.0);
}
#else
vec4 Paint() {
    vec4 c = Texel(uv + vec2(_UVOffset, 0.0)) * color * u_tint;
    vec3 up = normalize(normal), eye = normalize(u_eye.xyz - worldPosition);
    float edge = 1.0 - max(dot(up, eye), 0.0);
    c.rgb *= 0.8 + 0.32 * clamp(worldPosition.y * 0.7, 0.0, 1.0);   // darker near the ground
    c.rgb *= Light(up) + vec3(0.06, 0.09, 0.15) * (1.0 - up.y);
    c.rgb = c.rgb * (1.15 - 0.26 * c.rgb) + vec3(0.26, 0.3, 0.36) * edge * edge * edge;   // bright colors keep their shades
#ifdef FLOW_LIGHT
    // A band of light runs up the body.
    float band = texture(_FlowTex, vec2(worldPosition.x + worldPosition.z, worldPosition.y) * 0.4).r;
    c.rgb += band * _FlowAlpha * pow(0.5 + 0.5 * sin(worldPosition.y * 4.0 - _Time * (1.0 + _FlowSpeed)), 6.0);
#endif
#ifdef RIM_LIGHT
    c.rgb += _RimColor.rgb * _RimIntensity * smoothstep(1.0 - _RimWidth, 1.0, edge);
#endif
#ifdef WATER_HEIGHT
    c.rgb = mix(c.rgb, _WaterColor.rgb, 0.6 * step(worldPosition.y, _WaterHeight));
#endif
    c.rgb += _TintColor.rgb * 0.7;
#ifdef DESATURATION
    c = Gray(c);
#endif
#ifdef TRANSPARENT
    c.a *= _Alpha;
#endif
    return vec4(Veiled(c.rgb), c.a);
}
#endif
