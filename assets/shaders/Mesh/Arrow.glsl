// Repeats the texture along its length: for the arrow of a skill that is being aimed.
uniform vec4 _Color;
uniform float _Length;
vec4 Paint() { return Texel(vec2(uv.x, uv.y * _Length)) * color * _Color; }
