#include "engine/graphics/Window.h"

#include <GLES3/gl3.h>
#include <SDL2/SDL.h>

#include "engine/assets/Packaged.h"
#include "engine/assets/Sprites.h"
#include "engine/graphics/Picture.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/Texture.h"
#include "engine/layout/Screen.h"
#include "engine/services/Preferences.h"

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

// In a smaller window nothing can be read.
static constexpr int smallestWidth = 270;
static constexpr int smallestHeight = 480;

static SDL_Window* window = nullptr;
static bool hasGpu = false;
static bool visible = false;
static bool minimised = false;
static std::size_t framesShown = 0;
static Target picture;
static Target middle;
static Vector2 margins; // what the window is larger than the screen
static std::string backdrop;

static void Resize(int width, int height) {
    Vector2 const whole{static_cast<float>(width), static_cast<float>(height)};
    Vector2 const screen{backdrop.empty() ? whole.x : std::min(whole.x, std::ceil(whole.y * 0.75f)), whole.y};
    margins = whole - screen;
    Screen::SetSize(screen);
}

static void Need(bool done) {
    if (!done) throw std::runtime_error(std::string("The game can't draw on this device: ") + SDL_GetError());
}

static bool DrawsInMemory() {
    std::string_view const driver = SDL_GetCurrentVideoDriver();
    return driver == "offscreen" || driver == "dummy";
}

// True when frames are shown, if only in memory.
static bool StartVideo(bool hidden) {
    SDL_SetMainReady();
    SDL_SetHint(SDL_HINT_VIDEO_X11_FORCE_EGL, "1");
    SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
    SDL_SetHint(SDL_HINT_QUIT_ON_LAST_WINDOW_CLOSE, "0"); // the game may ask first
    // The game hears of its end and saves; tests and tools just end.
    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, hidden ? "1" : "0");
    if (hidden) SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);
    Need(SDL_InitSubSystem(SDL_INIT_VIDEO) == 0);
    // Where no display answers, the library would draw in memory unasked, and nobody could close the game.
    if (DrawsInMemory() && !SDL_GetHint(SDL_HINT_VIDEODRIVER)) throw NoDisplay();
    return !hidden;
}

// The same part of every desktop, however fine its pixels are, in the given shape and with room for the title bar.
static SDL_Rect FirstPlace(int width, int height) {
    SDL_Rect desktop;
    bool const isKnown = SDL_GetDisplayUsableBounds(0, &desktop) == 0 && desktop.h >= smallestHeight;
    if (isKnown || SDL_GetDisplayBounds(0, &desktop) == 0) {
        int const room = desktop.h * 9 / 10;
        width = width * room / height;
        height = room;
    }
    return {SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height};
}

// Where the player left the window, unless that display is gone or has become smaller. What panels leave free of it is
// no measure: with several displays, the system may say that it is nothing.
static SDL_Rect PlaceAsLeft(SDL_Rect const& otherwise) {
    SDL_Rect const left{Preferences::GetInt("window.left"), Preferences::GetInt("window.top"),
                        Preferences::GetInt("window.width"), Preferences::GetInt("window.height")};
    if (left.w < smallestWidth || left.h < smallestHeight) return otherwise;
    SDL_Point const titleBar{left.x + left.w / 2, left.y};
    for (int display = 0; display < SDL_GetNumVideoDisplays(); ++display) {
        SDL_Rect whole;
        if (SDL_GetDisplayBounds(display, &whole) == 0 && SDL_PointInRect(&titleBar, &whole) && left.w <= whole.w &&
            left.h <= whole.h)
            return left;
    }
    return otherwise;
}

static void ShowIcon() {
    auto icon = Picture::Read(Packaged::Folder() / "pictures/window-icon@2.png");
    if (!icon) return;
    SDL_Surface* const surface = SDL_CreateRGBSurfaceWithFormatFrom(icon->pixels.data(), icon->width, icon->height, 32,
                                                                    icon->width * 4, SDL_PIXELFORMAT_RGBA32);
    SDL_SetWindowIcon(window, surface);
    SDL_FreeSurface(surface);
}

void Window::Open(std::string const& title, int width, int height, bool hidden) {
    if (window) {
        if (visible) SDL_ShowWindow(window);
        Resize(width, height);
        return;
    }
    visible = StartVideo(hidden);
    SDL_Rect place{SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height};
    if (visible) place = PlaceAsLeft(FirstPlace(width, height));
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, 8);
    auto const flags = SDL_WINDOW_OPENGL | SDL_WINDOW_ALLOW_HIGHDPI | SDL_WINDOW_RESIZABLE;
    window = SDL_CreateWindow(title.c_str(), place.x, place.y, place.w, place.h, flags);
    Need(window);
    if (visible) {
        SDL_SetWindowMinimumSize(window, smallestWidth, smallestHeight);
        ShowIcon();
        // Not by a flag: Wayland ends a program whose maximised window begins smaller.
        if (Preferences::GetInt("window.maximised")) SDL_MaximizeWindow(window);
    }
    Need(SDL_GL_CreateContext(window));
    SetVerticalSync(true);
    hasGpu = true;
    // What is freed later than this must not ask the driver, which is gone by then.
    std::atexit([] { hasGpu = false; });
    Resize(place.w, place.h);
}

void Window::RememberPlace() {
    if (!visible) return;
    bool const fillsScreen = SDL_GetWindowFlags(window) & SDL_WINDOW_MAXIMIZED;
    if (minimised && !fillsScreen) return;
    Preferences::SetInt("window.maximised", fillsScreen);
    if (fillsScreen) return; // it keeps the place that it would go back to
    SDL_Rect place;
    int leftEdge = 0, titleBar = 0; // a window is opened at the corner of its frame
    SDL_GetWindowPosition(window, &place.x, &place.y);
    SDL_GetWindowSize(window, &place.w, &place.h);
    SDL_Rect display;
    if (SDL_GetDisplayBounds(SDL_GetWindowDisplayIndex(window), &display) == 0 && place.w >= display.w &&
        place.h >= display.h)
        return; // full screen
    SDL_GetWindowBordersSize(window, &titleBar, &leftEdge, nullptr, nullptr);
    Preferences::SetInt("window.left", place.x - leftEdge);
    Preferences::SetInt("window.top", place.y - titleBar);
    Preferences::SetInt("window.width", place.w);
    Preferences::SetInt("window.height", place.h);
}

void Window::Hide() {
    if (visible) SDL_HideWindow(window);
}

void Window::ComeForward() {
    if (!visible) return;
    if (minimised) SDL_RestoreWindow(window);
    SDL_ShowWindow(window); // one whose size was changed while it was minimised isn't restored
    SDL_RaiseWindow(window);
}

void Window::SetBackdrop(std::string sprite) { backdrop = std::move(sprite); }
Vector2 Window::Size() { return Screen::Size() + margins; }

bool Window::HasGpu() { return hasGpu; }
std::string Window::GpuName() { return hasGpu ? reinterpret_cast<char const*>(glGetString(GL_RENDERER)) : ""; }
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
    Resize(width, height);
}

static void DrawBackdrop(GLuint into, int width, int height) {
    glBindFramebuffer(GL_FRAMEBUFFER, into);
    glClear(GL_COLOR_BUFFER_BIT);
    static std::shared_ptr<Sprite const> const sprite = backdrop.empty() ? nullptr : Sprites::Find(backdrop);
    if (!sprite) return;
    static GLuint source = 0;
    if (!source) glGenFramebuffers(1, &source);
    Texture const& texture = *sprite->texture;
    glBindFramebuffer(GL_READ_FRAMEBUFFER, source);
    glFramebufferTexture2D(GL_READ_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture.Handle(), 0);
    // A band across its middle, in the window's proportions.
    int const band = std::min(texture.Height(), texture.Width() * height / width), edge = (texture.Height() - band) / 2;
    glBlitFramebuffer(0, edge, texture.Width(), edge + band, 0, 0, width, height, GL_COLOR_BUFFER_BIT, GL_LINEAR);
}

static void DrawInto(GLuint frame) {
    int const width = static_cast<int>(Screen::Size().x), height = static_cast<int>(Screen::Size().y);
    int const margin = static_cast<int>(margins.x) / 2;
    if (margin > 0) Fit(middle, width, height);
    glBindFramebuffer(GL_FRAMEBUFFER, margin > 0 ? middle.frame : frame);
    Renderer::Draw();
    if (margin == 0) return;
    glDisable(GL_SCISSOR_TEST);
    DrawBackdrop(frame, static_cast<int>(Window::Size().x), height);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, middle.frame);
    glBlitFramebuffer(0, 0, width, height, margin, 0, margin + width, height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
    glBindFramebuffer(GL_FRAMEBUFFER, frame);
}

void Window::Show() {
    if (!visible || minimised) return;
    DrawInto(0);
    SDL_GL_SwapWindow(window);
    ++framesShown;
}
bool Window::Minimised() { return minimised; }
void Window::SetMinimised(bool on) { minimised = on; }
void Window::SetVerticalSync(bool on) { SDL_GL_SetSwapInterval(on); }
std::size_t Window::FramesShown() { return framesShown; }

Picture Window::Screenshot() {
    if (!hasGpu) throw std::logic_error("Without a window there is nothing to see");
    int const width = static_cast<int>(Size().x), height = static_cast<int>(Size().y);
    Fit(picture, width, height);
    DrawInto(picture.frame);
    auto const row = static_cast<std::size_t>(width) * 4;
    Picture taken{width, height, std::vector<std::uint8_t>(row * static_cast<std::size_t>(height))};
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
    glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, taken.pixels.data());
    taken.TurnOver();
    return taken;
}
