// Sends a slanted band of light across a picture, once in each phase. Lengths are canvas units, times are seconds.
uniform float _Phase;
uniform float _TimeOffset;
uniform float _Speed;
uniform float _Width;
uniform float _Skew;
uniform float _Intensity;

vec4 Paint() {
    vec4 color = texture(picture, uv0.xy) * tint;
    // The band starts far enough on the left to come from outside.
    float band = mod(time + _TimeOffset, max(_Phase, 0.01)) * _Speed - 400.0;
    float distance = abs(spot.x - spot.y * _Skew - band) / max(_Width * 0.5, 0.01);
    return color + vec4(vec3(_Intensity * color.a * smoothstep(1.0, 0.0, distance)), 0.0);
}
