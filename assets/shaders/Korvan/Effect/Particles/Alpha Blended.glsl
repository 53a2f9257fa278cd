uniform vec4 _TintColor;
vec4 Paint() { return Texel(uv) * color * _TintColor * 2.0; }
