#include "engine/widgets/label.h"
#include "engine/widgets/scroll.h"
#include "protocol/records/character.h"
#include "sandbox/items/belongings_server.h"
#include "settings/functions/system_open_util.h"
#include "tables/itemdefDB.h"
#include "tables/system_openDB.h"
#include "tests/kit/playing.h"
#include "ui/panels/ui_manager.h"
#include "ui/widgets/frame_animation.h"

#include <random>
#include <regex>

namespace {

// What a player reads and sees in the open windows, whatever its order.
class Sight {
public:
    static Sight ofWindows()
    {
        Sight sight;
        for (const char* place : {"Windows", "BqWindowMgr"})
            if (const Ref<Node> windows = findNode(Text("UI/") + place))
                sight.take(*windows, "");
        return sight;
    }
    bool empty() const { return things_.empty(); }

    // What only one of the two shows, each with a sign.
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

private:
    // These differ by design: notices come and go, effects are in the middle of their play, and
    // times run on.
    static bool isPassing(const Node& node)
    {
        return node.name().starts_with("tasktipspanel") || node.component<BQFrameAnimation>();
    }
    static Text withoutTimes(const Text& text)
    {
        static const std::regex time(R"(\d+(:\d\d)+|\d+(秒|分|小时|天)|（\d+）)");
        return std::regex_replace(text, time, "#");
    }

    void take(const Node& node, const Text& above)
    {
        const Text path = above + "/" + node.name();
        if (const Ref<Label> label = node.component<Label>(); label && !label->text().empty())
            things_.insert(path + " says " + withoutTimes(label->text()));
        if (const Ref<Sprite> sprite = node.component<Sprite>();
            sprite && !sprite->spriteName().empty())
            things_.insert(path + " is " + sprite->spriteName() + (sprite->grey() ? ", grey" : ""));
        for (const Ref<Node>& child : node.children())
            if (child->active() && !isPassing(*child))
                take(*child, path);
    }

    std::multiset<Text> things_;
};

// An open panel hears of all that happens meanwhile, so it shows what a newly opened one shows.
struct Reopened : Playing {
    Reopened()
    {
        constexpr int32_t meditation = 1199;  // an idle hero would sit down and gain experience
        allowError();
        row(JsonDB::system_openDBDict, meditation)._t_level_active = INT32_MAX;
    }

    void live()
    {
        auto& belongings = part<sandbox::BelongingsServer>();
        const List<int32_t> types = JsonDB::itemdefDBDict.keys();
        for (int deed = 0; deed < 12; ++deed) {
            const int32_t type = types[int32_t(chance() % uint32_t(types.size()))];
            const int32_t count = int32_t(chance() % 20) + 1;
            if (chance() % 2)
                belongings.add(session(), type, count);
            else
                belongings.subtract(session(), type, count);
            frames(2);
        }
        frames(150);
    }
    // Each opening would show the next unread one.
    static void readAllMail()
    {
        constexpr int32_t mail = 1056;
        for (int opening = 0; opening < 5; ++opening) {
            SystemOpenUtil::OpenPanel(mail);
            pass(1);
            UIManager::CloseAll();
            pass(0.5);
        }
    }

    std::mt19937 chance{7};
};

TEST_F(Reopened, EachFunctionShowsWhatItShowedWhenItWasOpen)
{
    constexpr int32_t quiz = 1142;  // each opening begins it anew
    readAllMail();
    for (const int32_t function : JsonDB::system_openDBDict.keys()) {
        const auto open = [&] {
            SystemOpenUtil::OpenPanel(function);
            frames(150);  // long lists fill frame by frame
        };
        UIManager::CloseAll();
        pass(0.5);
        open();
        if (Sight::ofWindows().empty())
            continue;
        live();
        const Sight before = Sight::ofWindows();
        UIManager::CloseAll();
        pass(0.5);
        open();
        if (function != quiz) {
            EXPECT_THAT(before.differenceTo(Sight::ofWindows()), testing::IsEmpty())
                << "function " << function;
        }
    }
}

}
