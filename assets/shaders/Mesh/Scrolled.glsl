// The texture can be moved, for a fuse that burns down.
uniform vec4 _MainTex_ST;
vec4 Paint() { return Texel(uv * _MainTex_ST.xy + _MainTex_ST.zw) * color * u_tint; }
