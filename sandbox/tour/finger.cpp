/*
 * Finds widgets by name or caption, tells whether a tap would reach them, and feeds touches and
 * text to the input. Lookups walk the visible nodes below "UI"; shown() takes the first match even
 * if something covers it, while reachable() also tests what lies on top at its middle. Points are
 * pixels on the screen, worked out by middleOf() and linkIn().
 */
#include "sandbox/tour/finger.h"

#include "engine/platform/text_entry.h"
#include "engine/scene/camera.h"
#include "engine/widgets/events.h"
#include "engine/widgets/label.h"
#include "ui/panels/awaited_page.h"

namespace sandbox::Finger {

static bool says(const Ref<Node>& node, std::string_view text)
{
    const Ref<Label> label = node->component<Label>();
    return label && Label::strip(label->text()) == text;
}

// A node made from a template still answers to the plain name: "ok_btn(Clone)" matches "ok_btn".
// The caption of a label on the node itself counts as well.
static bool isCalled(const Ref<Node>& node, std::string_view name)
{
    const std::string_view own = node->name();
    return own == name || own.substr(0, own.find("(Clone)")) == name || says(node, name);
}

// Walks the tree with parents before children. For "bag/ok_btn", a node called "bag" uses up the
// first part, and "ok_btn" may then be at any depth below it. Each branch has its own copy of the
// path, so siblings still look for the whole. A hidden node hides all that is below it.
static void collect(const Ref<Node>& node, std::string_view path, const List<Ref<Node>>& found)
{
    if (!node->active())
        return;
    if (isCalled(node, path))  // The whole path may be a text that contains a slash.
        found.add(node);
    else if (const size_t slash = path.find('/');
             slash != path.npos && isCalled(node, path.substr(0, slash)))
        path.remove_prefix(slash + 1);
    for (const Ref<Node>& child : node->children())
        collect(child, path, found);
}

List<Ref<Node>> allShown(std::string_view widget)
{
    const List<Ref<Node>> found;
    if (const Ref<Node> interface = findNode("UI"))
        collect(interface, widget, found);
    return found;
}

Ref<Node> shown(std::string_view widget)
{
    const List<Ref<Node>> found = allShown(widget);
    return found.empty() ? nullptr : found.front();
}

// A node counts as within itself. Without a node, or when the root is passed without meeting
// `outer`, the answer is false.
bool isWithin(Ref<Node> node, const Ref<Node>& outer)
{
    while (node && node != outer)
        node = node->parent();
    return bool(node);
}

// Returns the first such widget that a tap would reach. A tap on a caption reaches the button that
// carries it. A page that is still loading takes no taps.
Ref<Node> reachable(std::string_view widget)
{
    for (const Ref<Node>& node : allShown(widget)) {
        const Ref<Node> hit = Ui::nodeAt(middleOf(node));
        if (hit && hit->component<AwaitedPage>())
            continue;
        // The hit may be the widget or a part of it, such as an icon on a button. The reverse, a
        // hit on something around the widget, counts only for labels; otherwise any panel behind a
        // widget would do.
        if (isWithin(hit, node) || (node->component<Label>() && hit && isWithin(node, hit)))
            return node;
    }
    return nullptr;
}

Text read(std::string_view widget)
{
    const Ref<Node> node = shown(widget);
    const Ref<Label> label = node ? node->below<Label>() : nullptr;
    return label ? Label::strip(label->text()) : "(not shown)";
}

// A node's position need not be its middle, so the widget's rectangle is used if there is one:
// with x = 0 and a width of 100, the point is at 50. Without a camera for the layer, the result
// lies off the screen.
Vec2 middleOf(const Ref<Node>& node)
{
    Vec3 middle = node->position();
    if (const Ref<Widget> widget = node->below<Widget>(true)) {
        const Rect area = widget->localRect();
        middle = widget->node()->toWorld({area.x + area.width / 2, area.y + area.height / 2});
    }
    const Ref<Camera> camera = Camera::forLayer(node->layer());
    const Vec3 pixel = camera ? camera->worldToScreen(middle) : Vec3{-1, -1};
    return {pixel.x, pixel.y};
}

// Tries the middle of each character in turn and returns the first whose link contains `kind`, so
// part of the address is enough. Without such a link the result is empty.
std::optional<Vec2> linkIn(const Ref<Label>& text, std::string_view kind)
{
    const Ref<Camera> camera = Camera::forLayer(text->node()->layer());
    for (const CharBox& character : text->charBoxes().clone()) {
        const Rect box = character.box;
        const Vec2 middle{box.x + box.width / 2, box.y + box.height / 2};
        if (text->urlAt(middle).find(kind) != Text::npos)
            return Vec2(camera->worldToScreen(text->node()->toWorld(Vec3(middle))));
    }
    return {};
}

// The middle is measured at each call, so the release follows a widget that has moved since the
// press.
void touch(const Ref<Node>& widget, Phase phase)
{
    Input::feed(Touch{0, phase, middleOf(widget)});
}

// Deletes 500 characters on both sides of the cursor before it types, so it needn't know where the
// cursor stands. The input names no field, so the right one must have been tapped before.
void replaceTyped(const Text& text)
{
    constexpr size_t longestInput = 500;
    Input::feed(TypedText{Text(longestInput, TextEntry::deleteBefore) +
                          Text(longestInput, TextEntry::deleteBehind) + text});
}

}
