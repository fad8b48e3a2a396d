/*
 * Checks that opening a window returns false when SDL finds no video driver of the given name, but
 * throws when there is a display that can't draw, and leaves no window open.
 */
#include "engine/base/fault.h"
#include "engine/platform/window.h"

#include <SDL.h>
#include <gtest/gtest.h>

namespace engine {

struct WindowTest : testing::Test {
    static void useDriver(const char* name) { setenv("SDL_VIDEODRIVER", name, true); }
    ~WindowTest() override
    {
        // SDL keeps its chosen driver until the subsystem is shut down.
        SDL_QuitSubSystem(SDL_INIT_VIDEO | SDL_INIT_JOYSTICK);
        unsetenv("SDL_VIDEODRIVER");
    }
};

TEST_F(WindowTest, IsMissedOnlyWhereThereIsNoDisplay)
{
    useDriver("none of these");
    EXPECT_FALSE(Window::open("game"));
    useDriver("dummy");  // a display that can't draw
    EXPECT_THROW(Window::open("game"), Fault);
    EXPECT_FALSE(Window::isOpen());
}

}
