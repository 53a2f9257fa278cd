//! with Mesh/Veiled
// Weeds and trees in the wind. Actors bend the weeds that they walk through.
#ifdef VERTEX
uniform vec4 _Wind, _TimeFrequency, _TouchBendingForce, _TouchBendingPosition;
uniform float _WindWaveSize;
uniform mat4 _RotMatrix;
vec4 Place(vec3 place, inout vec3 normal) {
    vec4 world = u_toWorld * vec4(place, 1.0);
    float high = a_uv.y;   // above its root
    float phase = dot(world.xz, _Wind.xz + vec2(0.3, 0.1)) * _WindWaveSize * 6.0 + _TimeFrequency.y * 6.0;
    vec2 sway = _Wind.xz * (sin(phase) * 0.6 + sin(phase * 2.7 + world.x) * 0.25) * _Wind.w * 0.16;
    world.xz += sway * high * high * 2.0;
#ifdef TOUCHBENDING
    vec3 bent = (_RotMatrix * vec4(0.0, high, 0.0, 0.0)).xyz;
    world.xyz += vec3(bent.x, bent.y - high, bent.z) + _TouchBendingForce.xyz * _TouchBendingForce.w * high;
#endif
    return world;
}
#else
vec4 Paint() {
#ifdef TOUCHBENDING
    const float opacity = 0.75;   // while somebody is in them
#else
    const float opacity = 1.0;
#endif
    vec3 up = normalize(normal);
    return vec4(Veiled(color.rgb * (Light(up) + vec3(0.06, 0.09, 0.15) * (1.0 - up.y))), opacity);   // as in Lit
}
#endif
