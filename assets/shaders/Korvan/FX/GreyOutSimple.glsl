// Like GreyOut, but drawn over a scene that is already on the screen.
uniform float _GrayScaleAmount;
vec4 Paint() { return vec4(0.36, 0.38, 0.41, 0.6 * _GrayScaleAmount); }
