// A cut that is drawn from its end. _VParam: 1 shows nothing, 0 the whole cut.
uniform float _VParam;
vec4 Paint() { return Texel(uv) * color * u_tint * smoothstep(_VParam - 0.1, _VParam, uv.x) * step(_VParam, 0.999); }
