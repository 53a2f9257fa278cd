//! with Character/Moved
//! with Mesh/Veiled
//! blend=Alpha queue=600
// The body's reflection in the water at its feet: mirrored, and projected onto the surface.
#ifdef VERTEX
uniform float _WaterHeight;
vec4 Place(vec3 place, inout vec3 normal) {
    place = Moved(place, normal);
    vec3 world = (u_toWorld * vec4(place, 1.0)).xyz;
    world.y = 2.0 * _WaterHeight - max(world.y, _WaterHeight);
    float part = (_WaterHeight + 0.02 - u_eye.y) / (world.y - u_eye.y);
    normal = mat3(u_toWorld) * normal;
    return vec4(u_eye.xyz + (world - u_eye.xyz) * part, 1.0);
}
#else
vec4 Paint() {
    vec4 c = Texel(uv) * color;
    return vec4(Veiled(c.rgb * 0.8), 0.28);
}
#endif
