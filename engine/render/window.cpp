#include "engine/render/window.h"
#include "engine/engine.h"
#include "engine/input/gamepads.h"
#include "engine/input/key_labels.h"
#include "engine/input/keyboard.h"
#include <SDL2/SDL.h>
#include <algorithm>
#include <csignal>
#include <unistd.h>

struct Window::Parts {
    SDL_Window* window = nullptr;
    SDL_GLContext context = nullptr;
    std::vector<SDL_FingerID> fingers;   // a finger's index is its number in the client
    float wheelPosition = 0;             // how far it has been turned so far
    Clicks clicks{Engine::Get().Input()};
    Keyboard keyboard{clicks};
    Gamepads gamepads{clicks};
    Uint32 readAt = 0;           // when events were last read
    bool wasMaximized = false;   // before it filled the screen

    ~Parts() {
        if (context) SDL_GL_DeleteContext(context);
        if (window) SDL_DestroyWindow(window);
        SDL_Quit();
    }

    int Finger(SDL_FingerID id) {
        auto place = std::find(fingers.begin(), fingers.end(), id);
        if (place == fingers.end()) place = std::find(fingers.begin(), fingers.end(), SDL_FingerID(-1));
        if (place == fingers.end()) place = fingers.insert(place, id);
        *place = id;
        return int(place - fingers.begin());
    }

    // Pass an event on to the engine. `size` is the window's, in pixels.
    void ReadMouse(const SDL_Event& e, Vector2 size);
    void ReadFinger(const SDL_TouchFingerEvent& e, Vector2 size);
};

void Window::Parts::ReadMouse(const SDL_Event& e, Vector2 size) {
    int width = 1, height = 1;   // the mouse's units may be larger than pixels
    SDL_GetWindowSize(window, &width, &height);
    const auto point = [&](int x, int y) {
        return Vector2(float(x) * size.x / float(width), size.y - float(y) * size.y / float(height));
    };
    if (e.type == SDL_MOUSEMOTION) {
        const Vector2 place = point(e.motion.x, e.motion.y);
        if (e.motion.state & SDL_BUTTON_LMASK) clicks.Move(0, place);
        if (e.motion.state & SDL_BUTTON_RMASK) clicks.Move(1, place);
        if (!(e.motion.state & (SDL_BUTTON_LMASK | SDL_BUTTON_RMASK))) Engine::Get().Input().PostHover(place);
    } else if (e.button.button == SDL_BUTTON_LEFT || e.button.button == SDL_BUTTON_RIGHT) {
        const int finger = e.button.button == SDL_BUTTON_RIGHT;
        const Vector2 place = point(e.button.x, e.button.y);
        clicks.UseTouchScreen(false);
        if (e.type == SDL_MOUSEBUTTONDOWN)
            clicks.Press(finger, place);
        else
            clicks.Lift(finger, place);
    }
}

void Window::Parts::ReadFinger(const SDL_TouchFingerEvent& e, Vector2 size) {
    const int finger = Finger(e.fingerId);
    const Vector2 place{e.x * size.x, (1 - e.y) * size.y};
    clicks.UseTouchScreen(true);
    if (e.type == SDL_FINGERDOWN) clicks.Press(finger, place);
    if (e.type == SDL_FINGERMOTION) clicks.Move(finger, place);
    if (e.type != SDL_FINGERUP) return;
    clicks.Lift(finger, place);
    fingers[finger] = SDL_FingerID(-1);
}

Window::Window(const std::string& title, Vector2 size, bool mayFitScreen)
    : parts_(std::make_unique<Parts>()) {
    const auto check = [&](bool done) {
        if (done) return;
        const std::string reason = SDL_GetError();
        if (!isatty(STDERR_FILENO))   // started from a menu: nobody would see the exception
            SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, title.c_str(),
                                     "The game can't be shown: it needs a graphics driver with OpenGL ES 3.",
                                     nullptr);
        throw std::runtime_error("can't open a window: " + reason);
    };
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
    SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");
    SDL_SetHint(SDL_HINT_APP_NAME, title.c_str());        // desktops say who keeps the screen on
    SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");   // until OnFocus forbids it
    // Otherwise KDE draws the whole desktop without shadows, transparency and previews while the game runs.
    SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0");
    check(SDL_Init(SDL_INIT_VIDEO | SDL_INIT_GAMECONTROLLER) == 0);
    // Older versions of SDL don't know this gamepad, and guess another layout.
    SDL_GameControllerAddMapping(
        "050000005e040000200b000000000000,Xbox Wireless Controller,a:b0,b:b1,x:b3,y:b4,leftshoulder:b6,"
        "rightshoulder:b7,back:b10,start:b11,guide:b12,leftstick:b13,rightstick:b14,dpup:h0.1,dpright:h0.2,"
        "dpdown:h0.4,dpleft:h0.8,leftx:a0,lefty:a1,rightx:a2,righty:a3,righttrigger:a4,lefttrigger:a5,");
    // Without a display, SDL draws to an invisible screen.
    if (std::string_view(SDL_GetCurrentVideoDriver()) == "offscreen" && !SDL_GetHint(SDL_HINT_VIDEODRIVER))
        throw std::runtime_error("can't open a window: there is no display");
    SDL_Rect room{};
    Uint32 maximized = 0;
    if (mayFitScreen && SDL_GetDisplayUsableBounds(0, &room) == 0) {
        constexpr float titleBar = 40;   // or less
        // On a screen with so many pixels, most desktops draw everything twice as large.
        if (float(room.w) >= 2 * size.x && float(room.h) > 2 * size.y) size = size * 2;
        // On a small laptop, the lowest buttons would be below the screen.
        if (float(room.w) < size.x || float(room.h) < size.y + titleBar) maximized = SDL_WINDOW_MAXIMIZED;
    }
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, 8);
    parts_->window = SDL_CreateWindow(
        title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, int(size.x), int(size.y),
        SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI | maximized);
    check(parts_->window);
    parts_->context = SDL_GL_CreateContext(parts_->window);
    check(parts_->context);
    SDL_GL_SetSwapInterval(0);   // it may open behind another window: see OnFocus
    // Closing the terminal ends the program like a request from the system.
    if (std::signal(SIGHUP, [](int) { std::raise(SIGTERM); }) == SIG_IGN) std::signal(SIGHUP, SIG_IGN);
    SDL_StopTextInput();
    Input& input = Engine::Get().Input();
    input.GetClipboard = [] {
        char* text = SDL_GetClipboardText();
        std::string copy = text ? text : "";
        SDL_free(text);
        return copy;
    };
    input.SetClipboard = [](const std::string& text) { SDL_SetClipboardText(text.c_str()); };
    KeyLabel = Keyboard::Label;
    input.ShowKeyboard = [this](bool show) { parts_->keyboard.Show(show); };
    input.PlaceCandidates = [this](Vector2 position) {
        int width = 0, height = 0;
        SDL_GetWindowSize(parts_->window, &width, &height);
        const Vector2 size = Size();
        const SDL_Rect line{int(position.x * float(width) / size.x),
                            int((size.y - position.y) * float(height) / size.y), 1, 1};
        SDL_SetTextInputRect(&line);
    };
}

Window::~Window() = default;

Vector2 Window::Size() const {
    int w = 0, h = 0;
    SDL_GL_GetDrawableSize(parts_->window, &w, &h);
    return {float(w), float(h)};
}

void Window::SetIcon(const Image& picture) {
    Image turned = picture;   // SDL's rows begin at the top
    for (int y = 0; y < picture.height; ++y)
        std::copy_n(picture.At(0, picture.height - 1 - y), picture.width * 4,
                    turned.rgba.begin() + std::ptrdiff_t(y) * picture.width * 4);
    const std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)> icon(
        SDL_CreateRGBSurfaceWithFormatFrom(turned.rgba.data(), turned.width, turned.height, 32,
                                           turned.width * 4, SDL_PIXELFORMAT_RGBA32),
        &SDL_FreeSurface);
    if (icon) SDL_SetWindowIcon(parts_->window, icon.get());
}

bool Window::IsFullScreen() const { return SDL_GetWindowFlags(parts_->window) & SDL_WINDOW_FULLSCREEN; }

void Window::SetFullScreen(bool fill) {
    if (fill) parts_->wasMaximized = SDL_GetWindowFlags(parts_->window) & SDL_WINDOW_MAXIMIZED;
    SDL_SetWindowFullscreen(parts_->window, fill ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0);
    if (!fill && parts_->wasMaximized) SDL_MaximizeWindow(parts_->window);   // SDL only restores its size
    HoldPointer(holdsPointer_);
}

void Window::Resize(Vector2 size, bool fillScreen) {
    SDL_Window* const window = SDL_GL_GetCurrentWindow();
    if (!window) return;
    SDL_SetWindowFullscreen(window, fillScreen ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0);
    SDL_SetWindowSize(window, int(size.x), int(size.y));   // the size after full screen ends
}

void Window::HoldPointer(bool hold) {
    holdsPointer_ = hold;
    // While a program holds the pointer, the X server also sends it the first finger as a mouse.
    const SDL_bool isGrabbed = SDL_bool(hold && IsFullScreen() && !SDL_GetNumTouchDevices());
    if (isGrabbed != SDL_GetWindowMouseGrab(parts_->window))
        SDL_SetWindowMouseGrab(parts_->window, isGrabbed);
}

void Window::OnFocus(bool hasKeyboard) {
    // Some desktops show a covered window only one picture a second, and Show would wait for each. So the
    // window waits for the screen only while it has the keyboard. The client limits its frame rate itself.
    SDL_GL_SetSwapInterval(hasKeyboard);
    // While the game is in front, the screen stays on, also for players with a gamepad. Otherwise it may turn
    // dark and lock itself, as always.
    if (hasKeyboard)
        SDL_DisableScreenSaver();
    else
        SDL_EnableScreenSaver();
    Engine::Get().Input().PostAxis("Away", hasKeyboard ? 0 : 1);
}

void Window::Show() { SDL_GL_SwapWindow(parts_->window); }

void Window::ReadEvents() {
    Engine& engine = Engine::Get();
    const Vector2 size = Size();
    const Uint32 now = SDL_GetTicks();
    parts_->clicks.OnFrame(now - std::exchange(parts_->readAt, now), size.y);
    std::vector<SDL_Event> events;
    for (SDL_Event e; SDL_PollEvent(&e);) events.push_back(e);
    parts_->keyboard.Read(std::move(events), [&](const SDL_Event& e) {
        switch (e.type) {
        case SDL_QUIT: closed_ = true; break;
        case SDL_WINDOWEVENT:
            uncovered_ = true;
            if (e.window.event == SDL_WINDOWEVENT_FOCUS_GAINED) OnFocus(true);
            if (e.window.event == SDL_WINDOWEVENT_FOCUS_LOST) OnFocus(false);
            break;
        case SDL_APP_WILLENTERBACKGROUND:
        case SDL_APP_DIDENTERFOREGROUND: engine.Pause(e.type == SDL_APP_WILLENTERBACKGROUND); break;
        case SDL_MOUSEBUTTONDOWN: parts_->clicks.PutPadAside(true); [[fallthrough]];
        case SDL_MOUSEBUTTONUP:
        case SDL_MOUSEMOTION: parts_->ReadMouse(e, size); break;
        case SDL_MOUSEWHEEL:
            engine.Input().PostAxis("MouseWheel", parts_->wheelPosition += float(e.wheel.y));
            break;
        case SDL_FINGERDOWN: parts_->clicks.PutPadAside(true); [[fallthrough]];
        case SDL_FINGERMOTION:
        case SDL_FINGERUP: parts_->ReadFinger(e.tfinger, size); break;
        case SDL_KEYDOWN: SetFullScreen(!IsFullScreen()); break;   // F11 or Alt+Enter
        default: parts_->gamepads.Read(e);
        }
    });
}
