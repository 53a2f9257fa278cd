// Softens a shadow's edge along one direction.
uniform float texelOffset;
uniform vec4 _Direction;
vec4 Paint() {
    float sum = texture(u_texture, uv).r * 0.25;
    for (float i = 1.0; i < 4.0; ++i) {
        vec2 way = _Direction.xy * texelOffset * i * 1.5;
        sum += (texture(u_texture, uv + way).r + texture(u_texture, uv - way).r) * 0.125;
    }
    return vec4(vec3(sum), 1.0);
}
