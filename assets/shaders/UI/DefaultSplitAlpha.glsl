// Images whose transparency lies in a texture of its own.
vec4 Paint() { return SplitTexel(uv) * color * u_tint; }
