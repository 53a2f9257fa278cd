// Images and texts.
vec4 Paint() { return Texel(uv) * color * u_tint; }
