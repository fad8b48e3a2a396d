#include "sandbox/economy/till_server.h"
#include "tests/kit/playing.h"
#include "ui/panels/ui_manager.h"

namespace {

struct LateAnswers : Playing {};

TEST_F(LateAnswers, ASecondTapNeitherPaysNorClaimsAgain)
{
    const struct {
        const char *panel, *button, *system;
        int32_t request;
    } cases[] = {
        {"treasurehuntpanel", "one/hunt_btn", "EquipTreasureHunt", 200},
        {"cashpointtaskpanel", "getCash_btn", "CashPoint", 101},
        {"wsjdpanel", "one/draw_btn", "GameActivity", 1031},
        {"xyzppanel", "转1次", "DiamondTurnTable", 200},
        {"mrczpanel", "LingQuButton", "FirstRecharge", 200},
        {"jbppanel", "cq_Btn_btn", "Cornucopia", 200},
    };
    part<sandbox::TillServer>().credit(session(), 1);
    frames();
    for (const auto& [panel, button, system, request] : cases) {
        openPanel(panel);
        pass(1);
        silenceServer();
        for (int32_t times = 0; times < 3; ++times) {
            tap(Text(panel) + "/" + button);
            pass(3);
            give(1170, 1);
        }
        EXPECT_EQ(requests(system, request).size(), 1) << panel;
        server->isSilent = false;
        UIManager::CloseAll();
        frames();
    }
}

}
