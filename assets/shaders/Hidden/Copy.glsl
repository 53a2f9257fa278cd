vec4 Paint() { return texture(u_texture, uv); }
