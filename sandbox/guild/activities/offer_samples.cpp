/*
 * Fills four guild pages with made-up data, so that they can be looked at without a server's
 * answer. Each function enters a sample guild, opens its panel, builds the message that a server
 * would send and hands it over. Three of the pages get it as a reply through answerOffer, while
 * the ranking page gets it as an event.
 */
#include "sandbox/guild/activities/offer_samples.h"

#include "core/events/event_bus.h"
#include "guild/activities/guild_help.h"
#include "messages/GameActivity2.h"
#include "sandbox/guild/guild_samples.h"
#include "ui/panels/ui_manager.h"

using namespace GameActivity2;

namespace {

constexpr int32_t aDay = 24 * 60 * 60;

void answerOffer(int32_t talk, const Ref<Object>& state)
{
    Sample::tellReply(61, talk, state);
}

void openOffer(const Text& panel)
{
    GuildSamples::enterGuild(9);
    Sample::learnItems();
    Sample::openPanel(panel);
}

}

void GuildOfferSamples::guildhelppanel()
{
    openOffer("guildhelppanel");
    const auto shop = make<s_c_guildAssist_shop_data>();
    shop->remainTime = aDay;
    for (int32_t number = 1; number <= 4; ++number) {
        shop->itemList.add(make<GuildAssistShopItem>());
        shop->itemList.back()->itemNo = number;
        shop->itemList.back()->bargainNum = number - 1;
        shop->itemList.back()->remainBuyNum = 4 - number;
    }
    findNode("UI")->below<GuildHelpPanelData>()->ShopClick();
    answerOffer(90, shop);
}

void GuildOfferSamples::guildrebatepanel()
{
    openOffer("guildrebatepanel");
    const auto state = make<S_C_GetGuildConsumeRebatePanel>();
    state->nGuildTotalRebate = 128400;
    state->nRemainTime = 4 * aDay;
    state->nDays = 3;
    state->nPersonTotalRebate = 860;
    state->nPersonRebateState = 1;
    // The days add up to the 860 above, and those after the third stay 0 because nDays is 3.
    state->nPersonDayTotalRebate = {300, 160, 400, 0, 0, 0, 0};
    state->nRemainGiftNum = 2;
    answerOffer(95, state);
}

void GuildOfferSamples::guildrebaterankpanel()
{
    GuildSamples::enterGuild(9);
    UIManager::Open("guildrebaterankpanel", ValueMap{{"Type", 1}});
    const auto ranking = make<S_C_GetGuildRebateGuildRank>();
    ranking->nMyRank = 2;
    for (const char* name : {"青云门", "听雨楼", "百草堂", "沧浪阁"}) {
        ranking->list.add(make<GuildRebateStringStruct>());
        ranking->list.back()->sName = Text("【1服】") + name;
        // The row is already in the list when its size is read, so the values run 7300, 5600,
        // 3900, 2200.
        ranking->list.back()->sValue = std::to_string(9000 - 1700 * ranking->list.size());
    }
    // The lambda copies the Ref, so the message outlives this function's own variable.
    soon([ranking] {
        MsgDispatch::SendMsg("GuildRetbateRank_Change", ValueMap{{"Type", 1}, {"Info", ranking}});
    });
}

void GuildOfferSamples::guildallotpanel()
{
    openOffer("guildallotpanel");
    const auto gifts = make<S_C_GetGuildRebateAllocationPanel>();
    gifts->nRemainGiftNum = 3;
    gifts->nSingleGiftNum = 100;
    for (const char* name : {"云游", "苏晚晴", "燕北归", "柳如烟"}) {
        const auto member = make<GuildRebateAllocationNode>();
        // Here the size is read before the member is added, so it counts from 0: contributions of
        // 4800, 3350, 1900 and 450, and 0, 1, 0, 1 gifts.
        member->sRoleId = std::to_string(gifts->list.size());
        member->sName = Text(name);
        member->nContribution = 4800 - 1450 * gifts->list.size();
        member->nGetAllocationNum = gifts->list.size() % 2;
        gifts->list.add(member);
    }
    answerOffer(98, gifts);
}
