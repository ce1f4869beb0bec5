// Rounds a rectangle off. The second texture coordinate says how far out a point is (1 is the edge), then how wide the
// soft edge and the outline are by the same measure; an outline of 0 fills the shape.
vec4 Paint() {
    float reach = length(uv1.xy);
    float soft = max(uv1.z, 0.001);
    float covered = 1.0 - smoothstep(1.0 - soft, 1.0, reach);
    if (uv1.w > 0.0) covered *= smoothstep(1.0 - uv1.w - soft, 1.0 - uv1.w, reach);
    return texture(picture, uv0.xy) * tint * covered;
}
