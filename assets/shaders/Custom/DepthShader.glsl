// Draws distances, from which shadows are made.
vec4 Paint() { return vec4(vec3(gl_FragCoord.z), 1.0); }
