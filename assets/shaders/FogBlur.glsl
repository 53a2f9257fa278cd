// What is seen of the map, softly, and a bit later: x and y of sampleParam are how far it spreads, z is how much of
// the way it comes in this frame.
uniform sampler2D _PrevTex;
uniform vec4 sampleParam;
vec4 Paint() {
    float sum = 0.0;
    for (int y = -2; y <= 2; ++y)
        for (int x = -2; x <= 2; ++x) sum += Texel(uv + vec2(float(x), float(y)) * sampleParam.xy * 2.0).a;
    return vec4(1.0, 1.0, 1.0, mix(texture(_PrevTex, uv).a, sum / 25.0, clamp(sampleParam.z, 0.02, 1.0)));
}
