//! with Mesh/Veiled
// The copies of itself that a hasted hero leaves behind.
uniform vec4 _Color;
uniform float _Alpha;
vec4 Paint() {
    float edge = 1.0 - max(dot(normalize(normal), normalize(u_eye.xyz - worldPosition)), 0.0);
    return vec4(Veiled(_Color.rgb), max(_Alpha, 0.0) * _Color.a * (0.35 + 0.65 * edge));
}
