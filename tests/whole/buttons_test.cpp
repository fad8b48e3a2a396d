#include "config/table_text.h"
#include "core/text/parse.h"
#include "engine/widgets/events.h"
#include "engine/widgets/label.h"
#include "engine/widgets/panel.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "sandbox/tour/finger.h"
#include "settings/functions/system_open_util.h"
#include "tables/ActivitywindowDB.h"
#include "tables/BecomeStrongInfoSubclassDB.h"
#include "tables/BecomeStrong_infoDB.h"
#include "tables/itemdefDB.h"
#include "tables/system_openDB.h"
#include "tests/whole/opened.h"
#include "ui/panels/ui_manager.h"

using testing::Contains;
using testing::Not;

namespace {

// No button of a window may be dead, or lead to the notice that a function isn't open.
struct Buttons : Opened, testing::WithParamInterface<int> {};

TEST_P(Buttons, LeadToWhatIsThere)
{
    const ValueList notices = hear(LocalMsgType::ADDTASKTIPS);
    forEachButton(GetParam(), [&](const Text& place, const Ref<Node>& button) {
        EXPECT_TRUE(isButton(Ui::nodeAt(sandbox::Finger::middleOf(button))))
            << place << " is dead in its middle";
        notices.clear();
        tap(button);
        frames(10);
        EXPECT_THAT(texts(notices), Not(Contains(notOpen))) << place;
    });
}

// The buttons of the main screen, also those that its + unfolds.
struct MainScreenButtons : Opened {
    // These buttons open lists that stay over other buttons, or fold other buttons away.
    static constexpr const char* coverTheRest[] = {"BecomeStrongButton", "LineButton",  "Transform",
                                                   "flyShoes_btn",       "buttonArrow", "Fold"};
    static constexpr int32_t nothing = 0;
    int tapped = 0;

    static std::map<Text, Ref<Node>> onMainScreen()
    {
        return buttonsBelow(Global::uiMsgReceive->mMainPanel->node());
    }
};

TEST_F(MainScreenButtons, LeadToWhatIsThere)
{
    const ValueList notices = hear(LocalMsgType::ADDTASKTIPS);
    for (const bool isUnfolded : {false, true}) {
        open(nothing);
        if (isUnfolded) {
            tap("downcontroller/Switch");
            pass(1);
        }
        for (const auto& [path, button] : onMainScreen()) {
            if (std::ranges::any_of(coverTheRest, [&](auto name) { return path.ends_with(name); }))
                continue;
            const std::map<Text, Ref<Node>> now = onMainScreen();
            if (!now.contains(path))
                continue;
            notices.clear();
            tap(now.at(path));
            frames(15);
            EXPECT_THAT(texts(notices), Not(Contains(notOpen))) << path;
            ++tapped;
            open(nothing);
        }
    }
    EXPECT_GT(tapped, 80);
}

// A button gets its node's name as a caption unless its layout says what stands on it. No player
// may ever read such a name.
TEST_F(Opened, ShowsNoNameOfANodeAsItsWords)
{
    for (const int32_t function : JsonDB::system_openDBDict.keys()) {
        open(function);
        for (const Ref<Label>& label : root->allBelow<Label>()) {
            const Text& words = label->text();
            const bool isName = label->node()->name() == "caption" && words.size() > 3 &&
                                label->node()->parent()->name() == words &&
                                std::isalpha(uint8_t(words[0]));
            EXPECT_FALSE(isName) << function << " " << pathOf(label->node(), root);
        }
    }
}

// Hints open functions too: sources of items, ways to grow stronger, and activities of the day.
struct Hints : Opened {
    static std::set<int32_t> functions()
    {
        std::set<int32_t> named;
        for (const auto& item : JsonDB::itemdefDBDict.values())
            for (const Text& source : TableText::entries(item->_button_name))
                named.insert(BQUtil::ParseInt(source.substr(0, source.find(';'))));
        for (const auto& way : JsonDB::BecomeStrong_infoDBDict.values())
            named.insert(way->_panel_id);
        for (const auto& part : JsonDB::BecomeStrongInfoSubclassDBDict.values())
            named.insert(part->_panel_id);
        for (const auto& activity : JsonDB::ActivitywindowDBDict.values())
            named.insert(activity->_panelID);
        return named;
    }
};

TEST_F(Hints, LeadToWhatIsThere)
{
    constexpr int32_t coupleOnly = 1210;
    const ValueList notices = hear(LocalMsgType::ADDTASKTIPS);
    for (const int32_t function : functions()) {
        SystemOpenUtil::OpenPanel(function);
        frames(5);
        if (function != coupleOnly) {
            EXPECT_THAT(texts(notices), Not(Contains(notOpen))) << function;
        }
        notices.clear();
        UIManager::CloseAll();
        frames(5);
    }
}

INSTANTIATE_TEST_SUITE_P(Part, Buttons, Opened::inParts(), testing::PrintToStringParamName());

}
