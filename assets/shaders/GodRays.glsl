// Rays that turn around the middle of an element and fade out at `_Radius` units. `_ClipNormals` are the normals of two
// lines between which the rays show; all zeros let them show all around.
uniform vec4 _Color;
uniform float _Rays;
uniform float _Speed;
uniform float _Radius;
uniform vec4 _ClipNormals;

vec4 Paint() {
    float beam = smoothstep(-0.2, 0.6, sin((atan(spot.y, spot.x) + time * _Speed) * _Rays));
    float fade = 1.0 - smoothstep(0.0, max(_Radius, 1.0), length(spot.xy));
    float inside = step(0.0, dot(spot.xy, _ClipNormals.xy)) * step(0.0, dot(spot.xy, _ClipNormals.zw));
    return _Color * tint * beam * fade * inside;
}
