// Clipped at the edge of the minimap. _MaskPos: the minimap's corner, and 1 divided by its size.
uniform vec4 _MaskPos;
vec4 Paint() {
    vec2 at = (worldPosition.xy - _MaskPos.xy) * _MaskPos.zw;
    if (any(lessThan(at, vec2(0.0))) || any(greaterThan(at, vec2(1.0)))) discard;
    return Texel(uv) * color * u_tint;
}
