// Lays a stamp over a picture again and again: as large and turned as the second texture coordinate says, or upright by
// so many tiles a unit. The stamp is the part `_StampRect` of an atlas.
uniform sampler2D _StampTex;
uniform vec4 _StampRect;
uniform vec4 _StampColor;
uniform vec4 _TilesPerUnit;

vec4 Paint() {
    vec4 color = texture(picture, uv0.xy) * tint;
    vec2 tiles = _TilesPerUnit.x > 0.0 ? spot.xy * _TilesPerUnit.xy : uv1.xy;
    // Kept off the edge, where the neighbours in the atlas would show as a seam.
    vec2 inside = clamp(fract(tiles), 0.02, 0.98);
    vec4 stamp = textureLod(_StampTex, _StampRect.xy + inside * _StampRect.zw, 0.0) * _StampColor;
    return stamp * color.a + color * (1.0 - stamp.a);
}
