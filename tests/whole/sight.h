#pragma once

#include "engine/widgets/label.h"
#include "engine/widgets/widget.h"
#include "tests/kit/kit_test.h"
#include "ui/widgets/frame_animation.h"

#include <regex>
#include <set>

// The texts and pictures that a player sees on the screen, in no order.
class Sight {
public:
    static Sight of(const Lines& places)
    {
        Sight sight;
        for (const Text& place : places)
            if (const Ref<Node> node = findNode(place))
                sight.take(*node, "");
        return sight;
    }
    static Sight ofWindows() { return of({"UI/Windows", "UI/BqWindowMgr"}); }
    bool empty() const { return things_.empty(); }

    // Returns what only one of the two shows. Lines begin with "- " for what only this one shows,
    // and with "+ " for what only the other one shows.
    Lines differenceTo(const Sight& other) const
    {
        Lines lines;
        for (const auto& [mine, his, sign] :
             {std::tuple(this, &other, "- "), {&other, this, "+ "}}) {
            std::vector<Text> only;
            std::ranges::set_difference(mine->things_, his->things_, std::back_inserter(only));
            for (const Text& thing : only)
                lines.push_back(sign + thing);
        }
        return lines;
    }

    // Returns the changes from `before` to `after` that this sight doesn't show.
    Lines missedNews(const Sight& before, const Sight& after) const
    {
        std::set<Text> things(before.things_.begin(), before.things_.end());
        things.insert(after.things_.begin(), after.things_.end());
        Lines missed;
        for (const Text& thing : things) {
            const size_t was = before.things_.count(thing), is = after.things_.count(thing),
                         shown = things_.count(thing);
            if (is > was && shown < is)
                missed.push_back("+ " + thing);
            else if (is < was && shown > is)
                missed.push_back("- " + thing);
        }
        return missed;
    }

private:
    // Returns whether the node changes by itself: notices come and go, people talk, effects are in
    // the middle of their play, and times run on.
    static bool isPassing(const Node& node)
    {
        constexpr std::string_view passing[] = {
            "sceneTalkUIPanel", "chat_spr", "chat_lbl",  // what people say
            "objDeadLine",                               // a label for each part of the time
        };
        return node.name().starts_with("tasktipspanel") ||
               std::ranges::count(passing, node.name()) || node.component<BQFrameAnimation>();
    }
    // Returns whether the sprite is seen. An effect leaves the empty picture "di" behind.
    static bool isSeen(const Sprite& sprite)
    {
        const Text& name = sprite.spriteName();
        return !name.empty() && name != "none" && name != "di";
    }
    static Text withoutTimes(const Text& text)
    {
        static const std::regex time(R"((\d+(:\d\d|秒|分钟|分|小时|时|天)+)+|（\d+）)");
        return std::regex_replace(text, time, "#");
    }

    void take(const Node& node, const Text& above)
    {
        const Text path = above + "/" + node.name();
        if (const Ref<Label> label = node.component<Label>(); label && !label->text().empty())
            things_.insert(path + " says " + withoutTimes(label->text()));
        if (const Ref<Sprite> sprite = node.component<Sprite>(); sprite && isSeen(*sprite))
            things_.insert(path + " is " + sprite->spriteName() + (sprite->grey() ? ", grey" : ""));
        for (const Ref<Node>& child : node.children())
            if (child->active() && child->localScale().x != 0 && !isPassing(*child))
                take(*child, path);
    }

    std::multiset<Text> things_;
};
