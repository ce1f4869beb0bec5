/*
 * Turns SDL's events into calls to the input and notices of the engine. Once a frame the queue is
 * emptied in order, and only then is the mouse pointer shaped, so that it suits what the events
 * have changed. Mouse positions are first converted to pixels of the screen. Key presses serve for
 * editing and for commands with Ctrl, while typed letters arrive separately as text.
 */
#include "engine/input/SystemEvents.h"

#include <SDL2/SDL.h>

#include "engine/Engine.h"
#include "engine/audio/Audio.h"
#include "engine/graphics/Window.h"
#include "engine/input/Input.h"
#include "engine/layout/Screen.h"
#include "engine/services/Clipboard.h"

// The system counts points of its window from the upper left corner; we count pixels from the lower left one.
static Vector2 PixelAt(Uint32 windowId, int x, int y) {
    Vector2 const pixels = Window::Size();
    // A point counts as one pixel when the window is unknown or reports no size, which also keeps
    // a zero out of the divisions below.
    Vector2 window = pixels;
    if (SDL_Window* const shown = SDL_GetWindowFromID(windowId)) {
        int width = 0, height = 0;
        SDL_GetWindowSize(shown, &width, &height);
        if (width > 0 && height > 0) window = {static_cast<float>(width), static_cast<float>(height)};
    }
    Vector2 const place{static_cast<float>(x), static_cast<float>(y)};
    // With 1600 by 1200 pixels shown as 800 by 600 points and a screen 900 wide, the point (400,
    // 300) becomes x = 800 - 350 = 450 and y = 1200 - 600 = 600. Beside the screen x is negative
    // or beyond its width, which the input checks.
    return {place.x * pixels.x / window.x - (pixels.x - Screen::Size().x) / 2,
            pixels.y - place.y * pixels.y / window.y};
}

static std::optional<Key> KeyOf(SDL_Keycode code) {
    switch (code) {
    case SDLK_RETURN:
    case SDLK_KP_ENTER: return Key::Enter;
    case SDLK_TAB: return Key::Tab;
    case SDLK_BACKSPACE: return Key::Backspace;
    case SDLK_DELETE: return Key::Delete;
    case SDLK_LEFT: return Key::Left;
    case SDLK_RIGHT: return Key::Right;
    case SDLK_HOME: return Key::Home;
    case SDLK_END: return Key::End;
    default: return std::nullopt;
    }
}

// On a keyboard whose letters aren't Latin, the place of the key counts.
static SDL_Keycode LatinLetterOf(SDL_Keysym const& pressed) {
    // A Cyrillic letter on the C key has the code 0x441, above this limit, and becomes SDLK_a + 2,
    // which is SDLK_c. Latin layouts keep their own letters wherever the keys lie. Keys such as F1
    // have high codes as well, hence the check of the scancode.
    constexpr SDL_Keycode lastLatin = 0x24f;
    bool const isLetter = pressed.scancode >= SDL_SCANCODE_A && pressed.scancode <= SDL_SCANCODE_Z;
    return pressed.sym > lastLatin && isLetter ? SDLK_a + (pressed.scancode - SDL_SCANCODE_A) : pressed.sym;
}

// Together with Alt, and as AltGr, it writes.
static bool IsCommand(int held) { return held & KMOD_CTRL && !(held & KMOD_ALT); }

// Editing keys go first and work with Ctrl held, too. The key is taken by value because its letter
// may be replaced below.
static void HandleKey(SDL_Keysym pressed) {
    if (auto const key = KeyOf(pressed.sym)) return Input::PressKey(*key, pressed.mod & KMOD_SHIFT);
    if (!IsCommand(pressed.mod)) return;
    pressed.sym = LatinLetterOf(pressed);
    if (pressed.sym == SDLK_a) {
        // Marks everything: the caret goes to the start, then to the end while extending.
        Input::PressKey(Key::Home);
        Input::PressKey(Key::End, true);
    } else if (pressed.sym == SDLK_c || pressed.sym == SDLK_x) {
        std::string const marked = Input::MarkedText();
        // Cutting deletes only after the clipboard has taken the text. With nothing marked the
        // clipboard keeps what it had.
        if (!marked.empty() && Clipboard::SetText(marked) && pressed.sym == SDLK_x) Input::PressKey(Key::Delete);
    } else if (pressed.sym == SDLK_v && SDL_HasClipboardText()) {
        // SDL hands over this memory, and it must go back through SDL_free.
        std::unique_ptr<char, decltype(&SDL_free)> const pasted(SDL_GetClipboardText(), SDL_free);
        Input::Type(pasted.get());
    }
}

// Every frame, since screens change under a mouse that lies still.
static void ShapePointer() {
    SDL_Window* const window = Window::Handle();
    // Over another window the pointer is not ours to shape.
    if (!window || SDL_GetMouseFocus() != window) return;
    // Made once, at the first need. The order must match Input::Pointer, whose value is the index:
    // Arrow, Hand, Caret.
    static std::array const shapes{SDL_CreateSystemCursor(SDL_SYSTEM_CURSOR_ARROW),
                                   SDL_CreateSystemCursor(SDL_SYSTEM_CURSOR_HAND),
                                   SDL_CreateSystemCursor(SDL_SYSTEM_CURSOR_IBEAM)};
    int x = 0, y = 0;
    SDL_GetMouseState(&x, &y);
    auto* const shape = shapes[static_cast<std::size_t>(Input::PointerAt(PixelAt(SDL_GetWindowID(window), x, y)))];
    // A system may lack one of the shapes, and then the pointer stays as it is.
    if (shape && shape != SDL_GetCursor()) SDL_SetCursor(shape);
}

// One return of the window can be reported by several events; only the first that changes the
// state raises a notice. The window is told before the listeners, so they already find the new
// state.
static void SetMinimised(bool on) {
    if (on == Window::Minimised()) return;
    Window::SetMinimised(on);
    Engine::Paused().Raise(on);
}

static void HandleWindow(SDL_WindowEvent const& event) {
    switch (event.event) {
    case SDL_WINDOWEVENT_FOCUS_GAINED: Engine::Focused().Raise(true); break;
    case SDL_WINDOWEVENT_FOCUS_LOST:
        // Before the notice, so that its listeners find no finger down.
        Input::CancelPress();
        Engine::Focused().Raise(false);
        break;
    case SDL_WINDOWEVENT_MINIMIZED: SetMinimised(true); break;
    // A minimised window comes back as any of the three. Its size may be reported while it is still out of sight.
    case SDL_WINDOWEVENT_SHOWN:
    case SDL_WINDOWEVENT_MAXIMIZED:
    case SDL_WINDOWEVENT_RESTORED:
        if (!(SDL_GetWindowFlags(SDL_GetWindowFromID(event.windowID)) & SDL_WINDOW_HIDDEN)) SetMinimised(false);
        break;
    // Whoever listens decides what closing means; the program quits by itself only when nobody
    // does.
    case SDL_WINDOWEVENT_CLOSE: Engine::WindowClosed().Empty() ? Engine::Quit() : Engine::WindowClosed().Raise(); break;
    default: break;
    }
}

// The first finger arrives as the mouse's left button; the others are not reported that way.
void SystemEvents::Handle(SDL_Event const& event) {
    switch (event.type) {
    case SDL_MOUSEBUTTONDOWN:
        if (event.button.button == SDL_BUTTON_LEFT)
            Input::Press(PixelAt(event.button.windowID, event.button.x, event.button.y));
        break;
    // Also comes with no button held; the input ignores it then.
    case SDL_MOUSEMOTION: Input::Move(PixelAt(event.motion.windowID, event.motion.x, event.motion.y)); break;
    case SDL_MOUSEBUTTONUP:
        if (event.button.button != SDL_BUTTON_LEFT) break;
        // Release takes no position, so the finger is first moved to where it was let go. That can
        // still turn the press into a drag.
        Input::Move(PixelAt(event.button.windowID, event.button.x, event.button.y));
        Input::Release();
        break;
    case SDL_MOUSEWHEEL:
        // The precise values keep fractions of a turn, as touchpads send them.
        Input::Scroll(PixelAt(event.wheel.windowID, event.wheel.mouseX, event.wheel.mouseY),
                      {event.wheel.preciseX, event.wheel.preciseY});
        break;
    case SDL_TEXTINPUT:
        if (!IsCommand(SDL_GetModState())) Input::Type(event.text.text); // some systems send the letter of a command
        break;
    // A key that is held down is reported repeatedly, so the caret keeps moving.
    case SDL_KEYDOWN: HandleKey(event.key.keysym); break;
    case SDL_KEYUP:
        // On letting go, since holding the key would repeat the notice.
        if (event.key.keysym.sym == SDLK_AC_BACK || event.key.keysym.sym == SDLK_ESCAPE) Input::BackKey().Raise();
        break;
    case SDL_WINDOWEVENT: HandleWindow(event.window); break;
    // Raised directly, without changing whether the window counts as minimised.
    case SDL_APP_DIDENTERBACKGROUND: Engine::Paused().Raise(true); break;
    case SDL_APP_WILLENTERFOREGROUND: Engine::Paused().Raise(false); break;
    case SDL_AUDIODEVICEREMOVED:
        if (event.adevice.which && !event.adevice.iscapture) Audio::LoseDevice(); // 0 is one that nobody had opened
        break;
    case SDL_APP_LOWMEMORY: Engine::LowMemory().Raise(); break;
    case SDL_QUIT: Engine::Quit(); break;
    default: break;
    }
}

void SystemEvents::Pump() {
    if (!SDL_WasInit(SDL_INIT_VIDEO)) return;
    for (SDL_Event event; SDL_PollEvent(&event);) Handle(event);
    ShapePointer();
}

// SDL reports typed text only while text input is on, so this matters for devices with a real
// keyboard as well.
void SystemEvents::ShowKeyboard(bool on) {
    if (!SDL_WasInit(SDL_INIT_VIDEO)) return;
    if (on)
        SDL_StartTextInput();
    else
        SDL_StopTextInput();
}
