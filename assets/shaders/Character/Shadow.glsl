//! with Character/Moved
//! blend=Alpha queue=100 once=true
// The body's shadow on the ground at its feet.
uniform vec4 _RolePos;
#ifdef VERTEX
uniform vec4 _LightDir;
vec4 Place(vec3 place, inout vec3 normal) {
    place = Moved(place, normal);
    vec4 world = u_toWorld * vec4(place, 1.0);
    float height = max(world.y - _RolePos.y, 0.0);
    return vec4(world.x - _LightDir.x * height, _RolePos.y + 0.06, world.z - _LightDir.z * height, 1.0);
}
#else
uniform float _InvPlanarShadowRange;
vec4 Paint() {
    float far = distance(worldPosition.xz, _RolePos.xz) * _InvPlanarShadowRange;
    return vec4(0.07, 0.08, 0.12, 0.38 * (1.0 - clamp(far, 0.0, 1.0)));
}
#endif
