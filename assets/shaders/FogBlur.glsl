// The visible part of the map, with soft edges that follow changes gradually. sampleParam: x and y set the
// width of the edges, z is the share of the change that is applied in this frame.
uniform sampler2D _PrevTex;
uniform vec4 sampleParam;
vec4 Paint() {
    float sum = 0.0;
    for (int y = -2; y <= 2; ++y)
        for (int x = -2; x <= 2; ++x) sum += Texel(uv + vec2(float(x), float(y)) * sampleParam.xy * 2.0).a;
    return vec4(1.0, 1.0, 1.0, mix(texture(_PrevTex, uv).a, sum / 25.0, clamp(sampleParam.z, 0.02, 1.0)));
}
