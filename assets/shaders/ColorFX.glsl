// Colours a picture in the way that each vertex names: (0, 0) multiplies, (1, 0) brightens as light does on a screen,
// (1, 1) fills the picture's silhouette.
vec4 Paint() {
    vec4 color = texture(picture, uv0.xy);
    vec3 dye = Straight(tint).rgb;
    if (uv1.x < 0.5) return color * tint;
    vec3 mixed = uv1.y < 0.5 ? color.rgb + dye * (color.a - color.rgb) : dye * color.a;
    return vec4(mixed, color.a) * tint.a;
}
