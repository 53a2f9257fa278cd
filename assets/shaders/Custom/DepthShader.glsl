// How far away it is: what a shadow is made from.
vec4 Paint() { return vec4(vec3(gl_FragCoord.z), 1.0); }
