// Lays a stamp over a picture again and again, as large and turned as the second texture coordinate says.
uniform sampler2D _StampTex;

vec4 Paint() {
    vec4 color = texture(picture, uv0.xy) * tint;
    vec4 stamp = textureGrad(_StampTex, fract(uv1.xy), dFdx(uv1.xy), dFdy(uv1.xy)) * color.a;
    return stamp + color * (1.0 - stamp.a);
}
