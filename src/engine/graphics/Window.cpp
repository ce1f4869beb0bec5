#include "engine/graphics/Window.h"

#include <GLES3/gl3.h>
#include <SDL2/SDL.h>

#include "engine/graphics/Picture.h"
#include "engine/graphics/Renderer.h"
#include "engine/layout/Screen.h"

namespace {
// A picture in memory with the depth that masks need.
struct Target {
    GLuint frame = 0;
    GLuint colors = 0;
    GLuint stencil = 0;
    int width = 0;
    int height = 0;
};
}

static SDL_Window* window = nullptr;
static bool hasGpu = false;
static bool visible = false;
static Target picture;

static void Need(bool done) {
    if (!done) throw std::runtime_error(std::string("The game can't draw on this device: ") + SDL_GetError());
}

// True when there is something to see.
static bool StartVideo(bool hidden) {
    SDL_SetMainReady();
    SDL_SetHint(SDL_HINT_VIDEO_X11_FORCE_EGL, "1");
    // The game hears of its end and saves; tests and tools just end.
    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, hidden ? "1" : "0");
    bool const hasDisplay = std::getenv("DISPLAY") || std::getenv("WAYLAND_DISPLAY");
    if (!hidden && hasDisplay && SDL_InitSubSystem(SDL_INIT_VIDEO) == 0) return true;
    SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);
    Need(SDL_InitSubSystem(SDL_INIT_VIDEO) == 0);
    return false;
}

void Window::Open(std::string const& title, int width, int height, bool hidden) {
    if (window) {
        Screen::SetSize({static_cast<float>(width), static_cast<float>(height)});
        return;
    }
    visible = StartVideo(hidden);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, 8);
    auto const flags = SDL_WINDOW_OPENGL | SDL_WINDOW_ALLOW_HIGHDPI | SDL_WINDOW_RESIZABLE;
    window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height,
                              static_cast<Uint32>(flags));
    Need(window);
    Need(SDL_GL_CreateContext(window));
    SDL_GL_SetSwapInterval(1);
    hasGpu = true;
    // What is freed later than this must not ask the driver, which is gone by then.
    std::atexit([] { hasGpu = false; });
    Screen::SetSize({static_cast<float>(width), static_cast<float>(height)});
}

bool Window::HasGpu() { return hasGpu; }
SDL_Window* Window::Handle() { return visible ? window : nullptr; }

static void Fit(Target& target, int width, int height) {
    if (target.width == width && target.height == height) return;
    if (!target.frame) {
        glGenFramebuffers(1, &target.frame);
        glGenRenderbuffers(1, &target.colors);
        glGenRenderbuffers(1, &target.stencil);
    }
    target.width = width;
    target.height = height;
    glBindRenderbuffer(GL_RENDERBUFFER, target.colors);
    glRenderbufferStorage(GL_RENDERBUFFER, GL_RGBA8, width, height);
    glBindRenderbuffer(GL_RENDERBUFFER, target.stencil);
    glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH24_STENCIL8, width, height);
    glBindFramebuffer(GL_FRAMEBUFFER, target.frame);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, target.colors);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_RENDERBUFFER, target.stencil);
}

void Window::Measure() {
    if (!visible) return;
    int width = 0, height = 0;
    SDL_GL_GetDrawableSize(window, &width, &height);
    Screen::SetSize({static_cast<float>(width), static_cast<float>(height)});
}

void Window::Show() {
    if (!visible) return;
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    Renderer::Draw();
    SDL_GL_SwapWindow(window);
}

Picture Window::Screenshot() {
    if (!hasGpu) throw std::logic_error("Without a window there is nothing to see");
    int const width = static_cast<int>(Screen::Size().x), height = static_cast<int>(Screen::Size().y);
    Fit(picture, width, height);
    glBindFramebuffer(GL_FRAMEBUFFER, picture.frame);
    Renderer::Draw();
    auto const row = static_cast<std::size_t>(width) * 4;
    Picture taken{width, height, std::vector<std::uint8_t>(row * static_cast<std::size_t>(height))};
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
    glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, taken.pixels.data());
    taken.TurnOver();
    return taken;
}
