/*
 * Checks that impatience costs nothing: a button that pays or claims sends one request, however
 * often it is tapped while the answer is missing. Each test goes through a table of panels, with
 * the button to tap and the request to count. Reading the requests removes them, so each count
 * covers only the time since the last reading.
 */
#include "growth/mounts/mount_base_panel_logic.h"
#include "sandbox/economy/till_server.h"
#include "sandbox/guild/guild_server.h"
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
        // The page gets its own data first; only then is the server silenced, so that the button
        // is ready for the tap.
        pass(1);
        silenceServer();
        for (int32_t times = 0; times < 3; ++times) {
            tap(Text(panel) + "/" + button);
            pass(3);
            // An unrelated gain refreshes the client's belongings between the taps. It must not
            // free the button.
            give(1170, 1);
        }
        EXPECT_EQ(requests(system, request).size(), 1) << panel;
        server->isSilent = false;
        UIManager::CloseAll();
        frames();
    }
}

// He taps, sees nothing, closes the page, comes back and taps again.
TEST_F(LateAnswers, WhoComesBackToThePagePaysOnce)
{
    const struct {
        const char *panel, *button, *system;
        int32_t request;
    } cases[] = {
        {"xyzppanel", "转1次", "DiamondTurnTable", 200},
        {"uniondonate", "gold/give_btn", "guild_donate", 101},
        {"unionpray", "bought/pray_btn", "guild_bless", 101},
        {"kingworship", "moneyWorshipBtn", "kingkneel", 300},
        {"shenyumobaipanel", "moneyWorshipBtn", "crossfightwar", 700},
        {"mountskillpanel", "learm_btn", "mount", 303},
        {"equippray", "wash_btn", "pray", 100},
    };
    // The guild panels in the table need a guild.
    part<sandbox::GuildServer>().found(hero().roleID, "【1服】白鹿书院");
    give(1220, 9);
    MountBasePanelLogic::IsShowSkillTip = false;
    for (const auto& [panel, button, system, request] : cases) {
        SCOPED_TRACE(panel);
        const auto comeBack = [&] {
            UIManager::CloseAll();
            frames();
            openPanel(panel);
            pass(0.5);
        };
        const auto pay = [&] {
            tap(Text(panel) + "/" + button);
            return requests(system, request).size();
        };
        comeBack();
        // Longer than the half second in comeBack(), so the second tap comes before the first
        // answer. The lock has to outlive the closed page.
        server->latency = 2;
        EXPECT_EQ(pay(), 1);
        comeBack();
        EXPECT_EQ(pay(), 0);
        pass(12);  // the answers come, and the light runs round the wheel
        server->latency = 0;
        pass(6);

        server->isSilent = true;
        EXPECT_EQ(pay(), 1) << "an honest payment, whose answer gets lost";
        comeBack();
        EXPECT_EQ(pay(), 0);
        pass(10);
        // Half a second after the lost payment the button was still held; ten seconds later it
        // must be free again, or he could never pay.
        EXPECT_EQ(pay(), 1);
        server->isSilent = false;
        pass(10);
    }
}

}
