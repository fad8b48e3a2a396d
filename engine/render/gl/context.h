#pragma once

#include <functional>
#include <memory>

struct SDL_Window;

namespace engine {

// An OpenGL ES 3 context. While it lives, it is the current one of the thread that made it. Where
// there is no OpenGL ES 3, the functions that make one return none.
class GlContext {
public:
    static void prepareWindows();  // has to be called before a window is made
    static std::unique_ptr<GlContext> forWindow(SDL_Window* window);
    static std::unique_ptr<GlContext> withoutWindow();

    GlContext(const GlContext&) = delete;
    ~GlContext();

private:
    explicit GlContext(std::function<void()> end);

    std::function<void()> end_;
};

}
