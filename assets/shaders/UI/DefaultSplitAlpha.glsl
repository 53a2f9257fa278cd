// Images with their transparency in a separate texture.
vec4 Paint() { return SplitTexel(uv) * color * u_tint; }
