// A cut that is drawn from its end on: at 1 nothing of it, at 0 all.
uniform float _VParam;
vec4 Paint() { return Texel(uv) * color * u_tint * smoothstep(_VParam - 0.1, _VParam, uv.x) * step(_VParam, 0.999); }
