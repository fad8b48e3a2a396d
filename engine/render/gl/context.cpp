/*
 * Opens an OpenGL ES 3 context, either for an SDL window or through EGL with no window at all.
 * Both ways return null on failure, and otherwise hand the constructor a function that the
 * destructor calls to end the context.
 */
#include "engine/render/gl/context.h"

#include <EGL/egl.h>
#include <EGL/eglext.h>
#include <SDL_video.h>

namespace engine {

// SDL reads these settings when it creates a window, so they must be set before that.
void GlContext::prepareWindows()
{
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 24);
}

std::unique_ptr<GlContext> GlContext::forWindow(SDL_Window* window)
{
    // SDL also makes the new context current on this thread.
    const SDL_GLContext context = SDL_GL_CreateContext(window);
    if (!context)
        return nullptr;
    SDL_GL_SetSwapInterval(0);  // doesn't wait for the screen, because App::run() paces the frames
    return std::unique_ptr<GlContext>(new GlContext([context] { SDL_GL_DeleteContext(context); }));
}

std::unique_ptr<GlContext> GlContext::withoutWindow()
{
    const EGLDisplay display =
        eglGetPlatformDisplay(EGL_PLATFORM_SURFACELESS_MESA, EGL_DEFAULT_DISPLAY, nullptr);
    if (!eglInitialize(display, nullptr, nullptr) || !eglBindAPI(EGL_OPENGL_ES_API))
        return nullptr;
    const EGLint version[] = {EGL_CONTEXT_MAJOR_VERSION, 3, EGL_NONE};
    // Without a surface there is no default framebuffer, so pictures must be drawn into
    // framebuffers of their own.
    const EGLContext context =
        eglCreateContext(display, EGL_NO_CONFIG_KHR, EGL_NO_CONTEXT, version);
    if (!context || !eglMakeCurrent(display, EGL_NO_SURFACE, EGL_NO_SURFACE, context))
        return nullptr;
    return std::unique_ptr<GlContext>(new GlContext([display, context] {
        // A context that is still current would only be marked for deletion, so it is released
        // first.
        eglMakeCurrent(display, EGL_NO_SURFACE, EGL_NO_SURFACE, EGL_NO_CONTEXT);
        eglDestroyContext(display, context);
    }));
}

GlContext::GlContext(std::function<void()> end) : end_(std::move(end)) {}

GlContext::~GlContext()
{
    end_();
}

}
