/*
 * Collects the buttons and labels that components ask for during a frame and paints them as a
 * column at the left edge. Each call appends to `asked`, and the length of that list gives the
 * entry its place. The Layout stage moves the list to `shown` and leaves `asked` empty for the
 * next round, and paintTools() draws `shown`.
 */
#include "engine/widgets/tools.h"

#include "engine/platform/device.h"
#include "engine/platform/input.h"
#include "engine/render/plain_text.h"
#include "engine/render/tool_painter.h"
#include "engine/scene/scene.h"

namespace engine {

namespace {

constexpr float margin = 8, lineHeight = 30;
constexpr int textSize = 16;

struct Tool {
    Text text;
    bool isButton;
    Rect area;  // pixels from the lower left corner
};

struct {
    std::vector<Tool> asked, shown;
} tools;

void showAsked()
{
    tools.shown = std::exchange(tools.asked, {});
}

const bool changesInFrame = (App::addToFrame(App::Stage::Layout, showAsked), true);

const Tool& add(const Text& text, bool isButton)
{
    // On a screen 720 pixels high the first entry gets 720 - 8 - 30 = 682 and spans 682 to 708;
    // the second starts at 652.
    const float top =
        float(Device::screenHeight()) - margin - lineHeight * float(tools.asked.size() + 1);
    const float width = float(plainTextWidth(text, textSize)) + margin * 2;
    return tools.asked.emplace_back(text, isButton, Rect{margin, top, width, lineHeight - 4});
}

}

bool Tools::button(const Text& text)
{
    // The reference only holds until the next add(), since the vector may then move its elements.
    const Tool& tool = add(text, true);
    return Input::buttonDown(0) && tool.area.contains(Input::pointer());
}

void Tools::label(const Text& text)
{
    add(text, false);
}

void paintTools(Painter& painter)
{
    const float height = float(Device::screenHeight());
    painter.setClip({0, 0, Device::screenWidth(), Device::screenHeight()});
    painter.setAlpha(1);
    for (const Tool& tool : tools.shown) {
        const Rect& area = tool.area;
        painter.place({{0, height}});
        painter.sliced(SpriteBook::standard().picture({}, tool.isButton ? "button" : "strip", 1),
                       area, {});
        paintPlainText(painter, tool.text, {area.x + margin, height - area.y - area.height + 4},
                       textSize, {});
    }
}

}
