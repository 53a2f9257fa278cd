// Gray images, for things that can't be used or aren't owned.
vec4 Paint() { return Gray(Texel(uv) * color * u_tint); }
