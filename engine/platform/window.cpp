#include "engine/platform/window.h"

#include "engine/base/fault.h"
#include "engine/base/guard.h"
#include "engine/base/log.h"
#include "engine/platform/device.h"
#include "engine/platform/text_entry.h"
#include "engine/platform/window_events.h"
#include "engine/render/draw_list.h"
#include "engine/render/gl/canvas.h"
#include "engine/render/gl/context.h"
#include "engine/render/tool_painter.h"
#include "engine/scene/scene.h"

#include <SDL.h>

namespace engine::Window {

namespace {

constexpr Color background{18 / 255.f, 22 / 255.f, 32 / 255.f, 1};

SDL_Window* window = nullptr;

// What drawing needs. The context is the window's while one is open. This is never destroyed,
// because the graphics driver may be gone before the program's end.
struct Drawing {
    std::unique_ptr<GlContext> context;
    std::unique_ptr<Canvas> canvas;
};
Drawing& drawing = *new Drawing;

void stopDrawing()
{
    drawing.canvas.reset();
    drawing.context.reset();
}

Canvas* canvas()
{
    if (drawing.canvas)
        return drawing.canvas.get();
    drawing.context = GlContext::withoutWindow();
    if (drawing.context)
        drawing.canvas = std::make_unique<Canvas>();
    else
        Log::error("Nothing can be drawn: this machine offers no OpenGL ES 3.");
    return drawing.canvas.get();
}

void draw(Canvas& canvas, Canvas::Target target)
{
    canvas.begin(Device::screenWidth(), Device::screenHeight(), target, background);
    DrawList::current().paint(canvas);
    paintTools(canvas.painter());
    canvas.end();
}

// Takes over the window's size. A minimised window may have none, and the last size stays.
void takeSize()
{
    int width = 0, height = 0;
    SDL_GL_GetDrawableSize(window, &width, &height);
    if (width < 1 || height < 1)
        return;
    Device::setup().screenWidth = width;
    Device::setup().screenHeight = height;
}

void takeWindowEvent(const SDL_WindowEvent& event)
{
    switch (event.event) {
    case SDL_WINDOWEVENT_SIZE_CHANGED: takeSize(); break;
    case SDL_WINDOWEVENT_FOCUS_GAINED: App::setFocus(true); break;
    case SDL_WINDOWEVENT_FOCUS_LOST:
        TextEntry::drop();
        letGoOfInput();  // a release outside the window isn't reported
        App::setFocus(false);
        break;
    case SDL_WINDOWEVENT_MINIMIZED:
    case SDL_WINDOWEVENT_RESTORED: App::setPause(event.event == SDL_WINDOWEVENT_MINIMIZED); break;
    }
}

// Takes in what the player did since the last call. The next frame sees it.
void takeEvents()
{
    SDL_Event event;
    while (SDL_PollEvent(&event)) {
        if (event.type == SDL_QUIT)
            App::quit();
        else if (event.type == SDL_WINDOWEVENT)
            takeWindowEvent(event.window);
        else {
            if (event.type == SDL_KEYDOWN && event.key.keysym.sym == SDLK_F11)
                SDL_SetWindowFullscreen(window, SDL_WINDOW_FULLSCREEN_DESKTOP);
            feedInput(event);
        }
    }
}

bool isHidden()
{
    return SDL_GetWindowFlags(window) & (SDL_WINDOW_HIDDEN | SDL_WINDOW_MINIMIZED);
}

// Waits instead of drawing, until the player does something or the time is up.
void rest()
{
    constexpr int milliseconds = 300;  // the game's clock cuts frames that are longer than 1/3 s
    SDL_WaitEventTimeout(nullptr, milliseconds);
    takeEvents();
}

void drawFrame()
{
    if (!window)
        return;
    if (isHidden())
        return rest();
    guard("drawing", [] { draw(*canvas(), Canvas::Target::Window); });
    SDL_GL_SwapWindow(window);
    takeEvents();
}

}

// Makes the window fit on the screen together with the frame that the desktop draws around it.
static void fitScreen()
{
    SDL_PumpEvents();  // one of the events brings the size of that frame
    SDL_Rect screen;
    if (SDL_GetDisplayUsableBounds(0, &screen) != 0)
        return;
    int top = 0, left = 0, bottom = 0, right = 0, width = 0, height = 0;
    SDL_GetWindowBordersSize(window, &top, &left, &bottom, &right);
    SDL_GetWindowSize(window, &width, &height);
    const int widest = screen.w - left - right, highest = screen.h - top - bottom;
    if (width <= widest && height <= highest)
        return;
    SDL_SetWindowSize(window, std::min(width, widest), std::min(height, highest));
    SDL_SetWindowPosition(window, screen.x + left, screen.y + top);
}

bool open(const Text& title)
{
    SDL_SetHint(SDL_HINT_IME_SHOW_UI, "1");
    SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");
    // The click that brings the window forward counts in the game, too.
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
    if (SDL_InitSubSystem(SDL_INIT_VIDEO | SDL_INIT_JOYSTICK) != 0) {
        Log::plain(Text("No display: the client runs without a window. ") + SDL_GetError());
        return false;
    }
    // SDL begins with the input method on. It may stay on only if a text field waits for text.
    TextEntry::awaitText(TextEntry::awaitedAt());
    close();
    GlContext::prepareWindows();
    window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                              Device::screenWidth(), Device::screenHeight(),
                              SDL_WINDOW_RESIZABLE | SDL_WINDOW_OPENGL);
    if (window)
        drawing.context = GlContext::forWindow(window);
    if (!drawing.context) {
        const Text reason = SDL_GetError();
        close();
        throw Fault("The game needs OpenGL ES 3, which this display doesn't offer: " + reason);
    }
    drawing.canvas = std::make_unique<Canvas>();
    fitScreen();
    takeSize();
    static const bool drawn = (App::addToFrame(App::Stage::Draw, drawFrame), true);
    return drawn;
}

bool isOpen()
{
    return window != nullptr;
}

void leaveFullScreen()
{
    if (window)
        SDL_SetWindowFullscreen(window, 0);
}

void close()
{
    stopDrawing();
    if (window)
        SDL_DestroyWindow(std::exchange(window, nullptr));
}

std::shared_ptr<Pixels> picture()
{
    if (!canvas())
        return nullptr;
    draw(*canvas(), Canvas::Target::SmoothPicture);
    return canvas()->read();
}

bool savePicture(const Text& path)
{
    const std::shared_ptr<Pixels> pixels = picture();
    return pixels && savePicture(*pixels, path);
}

DrawCounts drawUnseen()
{
    if (!canvas())
        return {};
    draw(*canvas(), Canvas::Target::Memory);
    canvas()->wait();
    return canvas()->counts();
}

}
