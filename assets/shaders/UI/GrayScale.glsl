// What can't be used or isn't owned.
vec4 Paint() { return Gray(Texel(uv) * color * u_tint); }
