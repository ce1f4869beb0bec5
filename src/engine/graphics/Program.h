// The small program on the GPU that colours the pixels of a mesh. A material names one: a file in assets/shaders/
// with properties and one function, put behind what all programs share:
//
//     uniform float _DesatAmount;
//
//     vec4 Paint() {
//         vec4 color = texture(picture, uv0.xy) * tint;
//         return mix(color, vec4(vec3(Grey(color.rgb)), color.a), _DesatAmount);
//     }
//
// Colours are weighted by their alpha; `Straight` gives back the plain one. There are also uv1 to uv3, normal, tangent
// and spot (the place in the graphic's own space); they are sent to the GPU only where a program names them. `place`
// counts in pixels from the lower left of the screen, `unit` is how many of them one canvas unit takes, and `time` are
// the seconds since the start.
#pragma once
#include <array>
#include <string>

struct Program {
    // What the mesh can carry beside position, colour and the first texture coordinate.
    static constexpr std::array<char const*, 7> extraNames{"uv0", "uv1", "uv2", "uv3", "normal", "tangent", "spot"};
    // The most textures and clipping rectangles of one drawing call.
    static constexpr int maxTextures = 8;
    static constexpr int maxClips = 16;
    // A software renderer reads all textures of a program for each pixel, so there it is only one.
    static int TexturesPerCall();
    // For measuring on a machine without one.
    static void BatchAsOnAGpu();

    unsigned handle = 0;
    std::array<bool, extraNames.size()> extras{};
    int extraCount = 0;
    int screen = -1;
    int clips = -1;
    int softness = -1;
    int cutOff = -1;
    int time = -1;
    int unit = -1;
    int density = -1;

    // For everything without a material of its own, by how many textures it mixes and whether something is clipped.
    static Program const& Plain(int textures, bool clipped);
    // None without a GPU, and for an unknown or broken one, which is reported once.
    static Program const* Find(std::string const& name);
};
