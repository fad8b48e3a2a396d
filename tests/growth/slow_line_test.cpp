#include "settings/functions/system_open_util.h"
#include "tests/kit/playing.h"
#include "ui/panels/ui_manager.h"

using testing::SizeIs;

namespace {

// What raises the veteran, on a line with three seconds to each answer.
struct SlowLine : Playing {
    struct Deed {
        int32_t function;
        Lines way;  // to the button
        const char* button;
        const char* system;
        int32_t request;
    };
};

}

TEST_F(SlowLine, WhoPressesAgainBeforeTheAnswerPaysOnce)
{
    for (const int32_t material :
         {8801, 8811, 8781, 8791, 8301, 8302, 5004, 8401, 8402, 8911, 7652})
        give(material, 200);
    for (const Deed& deed : std::vector<Deed>{
             {1346, {}, "active_go", "GodsSystem", 101},
             {1140, {}, "gold_btn", "godhoodsystem", 101},
             {134401, {}, "dragongodpanel/active_btn", "DragonGod", 101},
             {1097, {}, "build_btn", "GodEquip", 200},
             {102903, {}, "upgrade_btn", "GodEquip", 605},
             {1336, {"peiYang_btn"}, "oneKeyGive_btn", "BeautySystem", 102},
             {1027, {"runeitem/生命符文"}, "levelup_btn", "talent", 104},
             {1240, {}, "starveinpanel/up_btn", "StarPulse", 101},
             {1046, {}, "onekey_btn", "alchemy", 200},
         }) {
        SystemOpenUtil::OpenPanel(deed.function);
        frames(30);
        for (const Text& step : deed.way) {
            tap(step);
            frames(10);
        }
        requests();
        server->latency = 3;
        tap(deed.button);
        pass(2.5);
        give(19011, 1);  // something else changes meanwhile
        tap(deed.button);
        EXPECT_THAT(requests(deed.system, deed.request), SizeIs(1)) << deed.button;
        pass(4);
        server->latency = 0;
        UIManager::CloseAll();
        frames(30);
    }
}
