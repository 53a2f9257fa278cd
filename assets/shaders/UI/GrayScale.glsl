// What can't be used or isn't owned.
vec4 Paint() {
    vec4 c = Texel(uv) * color * u_tint;
    return vec4(vec3(dot(c.rgb, vec3(0.299, 0.587, 0.114))), c.a);
}
