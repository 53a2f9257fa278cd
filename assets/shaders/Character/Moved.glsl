#ifdef VERTEX
// Animations are stored in textures: each vertex's position per frame, in 16 bits from -4 to 4 meters.
uniform sampler2D _AnimTex, _NormalTex;
uniform float _frame, _scale;
vec3 Baked(int frame) {
    vec3 high = texelFetch(_AnimTex, ivec2(frame, gl_VertexID * 2), 0).rgb,
         low = texelFetch(_AnimTex, ivec2(frame, gl_VertexID * 2 + 1), 0).rgb;
    return (high * 65280.0 + low * 255.0) / 65535.0 * 8.0 - 4.0;
}
vec3 Moved(vec3 place, inout vec3 normal) {
#ifdef TEX_BASED_ANIM
    int frame = int(_frame * 512.0 + 0.001);
    normal = texelFetch(_NormalTex, ivec2(frame, gl_VertexID), 0).rgb * 2.0 - 1.0;
    return mix(Baked(frame), Baked(frame + 1), fract(_frame * 512.0)) * _scale;
#else
    return place;
#endif
}
#endif
