// For pictures on the ground: below the actors, but visible even where the ground beside them is higher.
#ifdef VERTEX
vec4 Place(vec3 place, inout vec3 normal) {
    normal = mat3(u_toWorld) * normal;
    vec4 world = u_toWorld * vec4(place, 1.0);
    const float nearer = 0.85;   // in meters; courts are 0.7 above the lanes
    world.xyz += nearer * normalize(u_eye.xyz - world.xyz);
    return world;
}
#else
vec4 Paint() { return Texel(uv) * color * u_tint; }
#endif
