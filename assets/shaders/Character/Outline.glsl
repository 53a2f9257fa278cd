//! with Character/Moved
//! cull=Front depthWrite=true
// A line around the body.
uniform vec4 _OutlineColorOutter;
#ifdef VERTEX
uniform float _OutlineOutter;
vec4 Place(vec3 place, inout vec3 normal) {
    place = Moved(place, normal);
    normal = mat3(u_toWorld) * normal;
    return u_toWorld * vec4(place, 1.0) + vec4(normalize(normal) * _OutlineOutter, 0.0);
}
#else
vec4 Paint() {
    if (_OutlineColorOutter.a < 0.01) discard;
    return _OutlineColorOutter;
}
#endif
