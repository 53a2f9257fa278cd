// The fog and haze of battles. fow_drawer.cpp draws what the player's side sees into _FogTex.
#ifndef VERTEX
uniform vec4 _Params, _Invisible;   // _Params: the picture's corner on the map, and its scale
uniform sampler2D _FogTex;
float Seen(vec2 place) { return texture(_FogTex, (place - _Params.xy) * _Params.wz).a; }
// What nobody of the player's side sees is darker; what is far away is in the haze.
vec3 Veiled(vec3 c) {
    c *= mix(_Invisible.rgb, vec3(1.0), Seen(worldPosition.xz));
    return mix(c, u_haze.rgb, clamp((distance(worldPosition, u_eye.xyz) - u_eye.w) * u_haze.w, 0.0, 1.0));
}
#endif
