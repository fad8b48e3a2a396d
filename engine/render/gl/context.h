#pragma once

#include <functional>
#include <memory>

struct SDL_Window;

namespace engine {

// An OpenGL ES 3 context, current on this thread while it lives. None where there is none to be
// had.
class GlContext {
public:
    static void prepareWindows();  // before one is made
    static std::unique_ptr<GlContext> forWindow(SDL_Window* window);
    static std::unique_ptr<GlContext> withoutWindow();

    GlContext(const GlContext&) = delete;
    ~GlContext();

private:
    explicit GlContext(std::function<void()> end);

    std::function<void()> end_;
};

}
