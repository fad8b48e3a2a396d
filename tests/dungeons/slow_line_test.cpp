/*
 * Taps each button a second time while the first answer is still on its way, and expects a single
 * request.
 */
#include "sandbox/guild/guild_server.h"
#include "settings/functions/system_open_util.h"
#include "tests/kit/playing.h"
#include "ui/panels/ui_manager.h"

namespace {

struct SlowLine : Playing {};

// Each answer takes three seconds, and the player presses again after two and a half.
TEST_F(SlowLine, WhatPaysOrGivesLeavesOnce)
{
    part<sandbox::GuildServer>().found(hero().roleID, "【1服】白鹿书院");
    frames();
    // The last two fields name the request that is counted, so others sent by the same page don't
    // matter.
    const struct {
        int32_t function;
        const char *button, *system;
        int32_t request;
    } deeds[] = {
        {1133, "gold/give_btn", "guild_donate", 101},
        {1132, "bought/pray_btn", "guild_bless", 101},
        {1001, "enterButton_btn", "story_copy", 102},
        {103600, "btn_OneKeyPractice", "SkillUpgrade", 200},
    };
    for (const auto& [function, button, system, request] : deeds) {
        SCOPED_TRACE(button);
        SystemOpenUtil::OpenPanel(function);
        pass(1);
        requests();
        server->latency = 3;
        tap(button);
        pass(2.5);
        if (shown(button))
            tap(button);
        // A second request, sent at 2.5 seconds, would be answered at 5.5; waiting until 6.5
        // covers that too.
        pass(4);
        EXPECT_EQ(requests(system, request).size(), 1);
        server->latency = 0;
        UIManager::CloseAll();
        pass(1);
    }
}

}
