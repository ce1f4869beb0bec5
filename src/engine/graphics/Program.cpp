/*
 * Puts together, links and keeps the GLSL programs that colour meshes. Plain writes a Paint
 * function itself for a number of textures, while Find takes one from a packaged file; both go
 * through Link, which joins the shared source texts, compiles them and looks up the uniforms. Each
 * result stays in a static store, so a program is built at its first use and needs a current GL
 * context then. Compile and link errors travel as exceptions: on the way through Find they become
 * a log line and a remembered empty entry, on the way through Plain they reach the caller.
 */
#include "engine/graphics/Program.h"

#include <GLES3/gl3.h>
#include <bit>
#include <numeric>

#include "engine/assets/Packaged.h"
#include "engine/graphics/Window.h"
#include "engine/services/Log.h"

// Link puts the version, the defines and PassExtras in front of this text. The uniform screen has
// to hold two divided by the size in pixels: at a width of 800, x = 400 gives 400 * 2 / 800 - 1 =
// 0, the middle. Of marks, x picks the texture and y the clipping rectangle.
static constexpr std::string_view vertexSource = R"(
layout(location = 0) in vec2 position;
layout(location = 1) in vec2 texturePlace;
layout(location = 2) in vec4 color;
layout(location = 3) in uvec4 marks;
uniform vec2 screen;
out vec4 tint;
out vec2 place;
out vec2 at;
flat out uint slot;
#ifdef CLIPPED
uniform vec4 clips[CLIPS];
uniform vec2 softness[CLIPS];
flat out vec4 clip;
flat out vec2 soft;
#endif

void main() {
    gl_Position = vec4(position * screen - 1.0, 0.0, 1.0);
    tint = vec4(color.rgb * color.a, color.a);
    place = position;
    at = texturePlace;
    slot = marks.x;
#ifdef CLIPPED
    clip = clips[marks.y];
    soft = softness[marks.y];
#endif
    PassExtras();
}
)";

// Crisp picks the mip level from the texels that one pixel steps over: 2 in both directions, with
// a density of at least 2, gives log2(2.01) - 0.25, about 0.76. The 0.01 keeps the logarithm
// finite where the coordinates stand still. Inside rises from 0 at an edge to 1 at the softness: 5
// pixels in, with a softness of 10, gives 0.5.
static constexpr std::string_view fragmentSource = R"(
uniform sampler2D pictures[TEXTURES];
uniform float cutOff;
uniform float time;
uniform float unit;
uniform float density;
in vec4 tint;
in vec2 place;
in vec2 at;
flat in uint slot;
out vec4 result;

float Grey(vec3 color) { return dot(color, vec3(0.299, 0.587, 0.114)); }
vec4 Straight(vec4 weighted) { return vec4(weighted.rgb / max(weighted.a, 0.001), weighted.a); }

// Icons that are drawn smaller than their picture stay crisp. So do the ends of a box that is only pressed flat: unless
// it is drawn out along the row, it counts as no smaller than in its own size.
vec4 Crisp(sampler2D source) {
    vec2 size = vec2(textureSize(source, 0));
    float right = length(dFdx(at) * size), up = length(dFdy(at) * size);
    float shrunk = right < 0.3 ? up : max(right, min(up, density));
    return textureLod(source, at, log2(shrunk + 0.01) - 0.25);
}

#ifdef CLIPPED
flat in vec4 clip;
flat in vec2 soft;
float Inside() {
    vec2 depth = clamp(min(place - clip.xy, clip.zw - place) / soft, 0.0, 1.0);
    return depth.x * depth.y;
}
#else
float Inside() { return 1.0; }
#endif
)";

// Has to come last, since GLSL wants Paint and Inside declared before they are called. Colours are
// already weighted by alpha, so fading multiplies all four channels.
static constexpr std::string_view mainSource = R"(
void main() {
    result = Paint() * Inside();
    if (result.a < cutOff) discard;
}
)";

static bool asOnAGpu = false;
void Program::BatchAsOnAGpu() { asOnAGpu = true; }

int Program::TexturesPerCall() {
    if (asOnAGpu || !Window::HasGpu()) return maxTextures;
    // Worked out once, at the first call that gets past the line above, and then kept for the rest
    // of the run.
    static bool const software = [] {
        std::string const name = Window::GpuName();
        return name.find("llvmpipe") != name.npos || name.find("softpipe") != name.npos;
    }();
    return software ? 1 : maxTextures;
}

// The caller owns the shader that is returned. On failure the shader is deleted and the compiler's
// message, cut to fit the buffer, is thrown.
static unsigned Compile(GLenum kind, std::string const& source) {
    GLuint const shader = glCreateShader(kind);
    char const* const text = source.c_str();
    glShaderSource(shader, 1, &text, nullptr);
    glCompileShader(shader);
    GLint good = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &good);
    if (good) return shader;
    char why[2048] = "";
    glGetShaderInfoLog(shader, sizeof why, nullptr, why);
    glDeleteShader(shader);
    throw std::runtime_error(why);
}

static unsigned LinkShaders(unsigned vertex, unsigned fragment) {
    GLuint const program = glCreateProgram();
    for (GLuint const shader : {vertex, fragment}) {
        glAttachShader(program, shader);
        // An attached shader is only marked for deletion here; GL frees it together with the
        // program, so nobody has to keep the two handles.
        glDeleteShader(shader);
    }
    glLinkProgram(program);
    GLint good = 0;
    glGetProgramiv(program, GL_LINK_STATUS, &good);
    if (good) return program;
    char why[2048] = "";
    glGetProgramInfoLog(program, sizeof why, nullptr, why);
    glDeleteProgram(program);
    throw std::runtime_error(why);
}

// `extras` are declared on the way in, handed through, and read by `paint` under their own names.
static Program Link(std::string const& defines, std::string const& paint,
                    std::array<bool, Program::extraNames.size()> const& extras) {
    // For uv1, with index 1, the vertex shader gets `layout(location = 5) in vec4 uv1In` and `out
    // vec4 uv1`, PassExtras gets `uv1 = uv1In;`, and the fragment shader gets `in vec4 uv1`.
    // Locations start at 4 because vertexSource takes 0 to 3, so the order of extraNames fixes
    // where the mesh data must be bound.
    std::string in, pass, out;
    for (std::size_t i = 0; i < extras.size(); ++i) {
        if (!extras[i]) continue;
        std::string const name = Program::extraNames[i];
        in += "layout(location = " + std::to_string(4 + i) + ") in vec4 " + name + "In;\nout vec4 " + name + ";\n";
        pass += name + " = " + name + "In; ";
        out += "in vec4 " + name + ";\n";
    }
    // GLSL ES accepts the version only at the very start, so the defines follow it.
    std::string const head = "#version 300 es\nprecision highp float;\nprecision highp int;\n" + defines +
                             "#define CLIPS " + std::to_string(Program::maxClips) + "\n";
    GLuint const vertex =
        Compile(GL_VERTEX_SHADER, head + in + "void PassExtras() { " + pass + "}\n" + std::string(vertexSource));
    GLuint const fragment = Compile(GL_FRAGMENT_SHADER, head + std::string(fragmentSource) + out + "#line 1\n" + paint +
                                                            std::string(mainSource));

    Program program;
    program.extras = extras;
    program.extraCount = static_cast<int>(std::count(extras.begin(), extras.end(), true));
    program.handle = LinkShaders(vertex, fragment);
    // A uniform that the linked program doesn't use gives -1, which the glUniform calls silently
    // ignore.
    auto const find = [&](char const* name) { return glGetUniformLocation(program.handle, name); };
    program.screen = find("screen");
    program.clips = find("clips");
    program.softness = find("softness");
    program.cutOff = find("cutOff");
    program.time = find("time");
    program.unit = find("unit");
    program.density = find("density");
    // glUniform1iv writes to the program in use, so this has to come first; the new program stays
    // in use afterwards.
    glUseProgram(program.handle);
    std::array<GLint, Program::maxTextures> slots{};
    std::iota(slots.begin(), slots.end(), 0);
    // Sampler i reads texture unit i. GL drops the values beyond the end of a shorter array, so
    // the full count serves every program.
    glUniform1iv(find("pictures"), Program::maxTextures, slots.data());
    return program;
}

static std::string Textures(int count) { return "#define TEXTURES " + std::to_string(count) + "\n"; }

// GLSL ES 3.00 indexes sampler arrays only with constants, hence a switch with one case per
// texture. Four textures give the cases 3, 2 and 1, and slot 0 falls to the default; a single
// texture needs no switch.
static Program LinkPlain(int textures, bool clipped) {
    std::string paint = "vec4 Paint() {\n";
    if (textures > 1) paint += "switch (slot) {\n";
    for (int i = textures - 1; i > 0; --i)
        paint += "case " + std::to_string(i) + "u: return Crisp(pictures[" + std::to_string(i) + "]) * tint;\n";
    paint +=
        textures > 1 ? "default: return Crisp(pictures[0]) * tint; }\n}\n" : "return Crisp(pictures[0]) * tint;\n}\n";
    return Link(Textures(textures) + (clipped ? "#define CLIPPED\n" : ""), paint, {});
}

Program const& Program::Plain(int textures, bool clipped) {
    // Few programs, so that the game seldom stops to make one.
    textures = static_cast<int>(std::bit_ceil(static_cast<unsigned>(textures)));
    // Indexed by the rounded count itself, so 3 uses row 4, and a count above maxTextures makes
    // `at` throw. If linking throws, the handle stays 0 and the next call tries again.
    static std::array<std::array<Program, 2>, maxTextures + 1> made;
    Program& program = made.at(static_cast<std::size_t>(textures))[clipped];
    if (!program.handle) program = LinkPlain(textures, clipped);
    return program;
}

// Finds whole words only: `spot` is not found in `spotlight`. A name inside a comment counts too,
// which merely sends an extra that isn't needed.
static bool Mentions(std::string_view source, std::string_view word) {
    auto const inWord = [](char c) { return std::isalnum(static_cast<unsigned char>(c)) || c == '_'; };
    for (auto at = source.find(word); at != source.npos; at = source.find(word, at + 1)) {
        auto const end = at + word.size();
        if ((at == 0 || !inWord(source[at - 1])) && (end == source.size() || !inWord(source[end]))) return true;
    }
    return false;
}

static std::optional<Program> Load(std::string const& name) {
    try {
        auto const source = Packaged::Read("shaders/" + name + ".glsl");
        if (!source) throw std::runtime_error("there is no such file");
        std::array<bool, Program::extraNames.size()> extras{};
        for (std::size_t i = 0; i < extras.size(); ++i) extras[i] = Mentions(*source, Program::extraNames[i]);
        // Always built with clipping, so one program per name serves clipped and unclipped meshes
        // alike; its caller has to fill the clip uniforms in both cases.
        return Link(Textures(1) + "#define CLIPPED\n#define picture pictures[0]\n", *source, extras);
    } catch (std::exception const& failure) {
        Log::Error("The program shaders/" + name + ".glsl can't be used: " + failure.what());
        return std::nullopt;
    }
}

Program const* Program::Find(std::string const& name) {
    if (!Window::HasGpu()) return nullptr;
    static std::map<std::string, std::optional<Program>> known;
    auto found = known.find(name);
    // A failed load is stored as an empty entry, so it isn't tried or logged again. Map entries
    // don't move, so the pointers handed out stay valid.
    if (found == known.end()) found = known.emplace(name, Load(name)).first;
    return found->second ? &*found->second : nullptr;
}
