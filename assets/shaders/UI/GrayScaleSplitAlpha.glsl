vec4 Paint() { return Gray(SplitTexel(uv) * color * u_tint); }
