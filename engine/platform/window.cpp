#include "engine/platform/window.h"

#include "engine/platform/device.h"
#include "engine/render/canvas.h"
#include "engine/render/draw_list.h"
#include "engine/render/tool_painter.h"
#include "engine/base/log.h"
#include "engine/scene/scene.h"
#include "engine/platform/window_events.h"

#include <SDL.h>

namespace engine::Window {

namespace {

constexpr SDL_Color background = {18, 22, 32, 255};

struct Open {
    SDL_Window* window;
    Canvas canvas;

    ~Open() { SDL_DestroyWindow(window); }
};
std::unique_ptr<Open> present;

void draw(Canvas& canvas)
{
    static Painter painter;
    DrawList::current().paint(painter);
    paintTools(painter);
    SDL_SetRenderDrawColor(canvas.renderer(), background.r, background.g, background.b, 255);
    SDL_RenderClear(canvas.renderer());
    canvas.draw(painter);
}

void takeSize()
{
    SDL_GetRendererOutputSize(present->canvas.renderer(), &Device::setup().screenWidth,
                              &Device::setup().screenHeight);
}

void takeWindowEvent(const SDL_WindowEvent& event)
{
    switch (event.event) {
    case SDL_WINDOWEVENT_SIZE_CHANGED: takeSize(); break;
    case SDL_WINDOWEVENT_FOCUS_GAINED:
    case SDL_WINDOWEVENT_FOCUS_LOST:
        App::setFocus(event.event == SDL_WINDOWEVENT_FOCUS_GAINED);
        break;
    case SDL_WINDOWEVENT_MINIMIZED:
    case SDL_WINDOWEVENT_RESTORED: App::setPause(event.event == SDL_WINDOWEVENT_MINIMIZED); break;
    }
}

// What the player did meanwhile, for the next frame.
void takeEvents()
{
    SDL_Event event;
    while (SDL_PollEvent(&event)) {
        if (event.type == SDL_QUIT)
            App::quit();
        else if (event.type == SDL_WINDOWEVENT)
            takeWindowEvent(event.window);
        else
            feedInput(event);
    }
}

void drawFrame()
{
    if (!present)
        return;
    draw(present->canvas);
    SDL_RenderPresent(present->canvas.renderer());
    takeEvents();
}

}

bool open(const Text& title)
{
    if (SDL_InitSubSystem(SDL_INIT_VIDEO | SDL_INIT_JOYSTICK) != 0) {
        Log::plain(Text("No display: the client runs without a window. ") + SDL_GetError());
        return false;
    }
    SDL_Window* window =
        SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                         Device::screenWidth(), Device::screenHeight(), SDL_WINDOW_RESIZABLE);
    SDL_Renderer* renderer = window ? SDL_CreateRenderer(window, -1, 0) : nullptr;
    if (!renderer) {
        Log::error(Text("Can't open a window: ") + SDL_GetError());
        SDL_DestroyWindow(window);
        return false;
    }
    present.reset(new Open{window, Canvas(renderer)});
    takeSize();
    static const bool drawn = (App::addToFrame(App::Stage::Draw, drawFrame), true);
    return drawn;
}

bool isOpen()
{
    return present != nullptr;
}

void close()
{
    present.reset();
}

bool savePicture(const Text& path)
{
    Pixels picture(Device::screenWidth(), Device::screenHeight());
    SDL_Surface* surface =
        SDL_CreateRGBSurfaceWithFormatFrom(picture.colors.data(), picture.width, picture.height, 32,
                                           picture.width * 4, SDL_PIXELFORMAT_ARGB8888);
    if (SDL_Renderer* renderer = surface ? SDL_CreateSoftwareRenderer(surface) : nullptr) {
        Canvas canvas(renderer);
        draw(canvas);
        SDL_RenderFlush(renderer);
    }
    SDL_FreeSurface(surface);
    return savePicture(picture, path);
}

}
