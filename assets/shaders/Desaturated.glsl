// Takes the colour out of a picture: 0 leaves it as it is, 1 leaves only greys.
uniform float _DesatAmount;

vec4 Paint() {
    vec4 color = texture(picture, uv0.xy) * tint;
    return vec4(mix(color.rgb, vec3(Grey(color.rgb)), _DesatAmount), color.a);
}
