#include "sandbox/guild/activities/offer_samples.h"

#include "core/events/event_bus.h"
#include "guild/activities/guild_help.h"
#include "messages/CommonSpace.h"
#include "messages/GameActivity2.h"
#include "sandbox/guild/activities/group_sale_server.h"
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

template<class Task>
void addExpertTasks(const List<Ref<Task>>& tasks)
{
    constexpr const char* words[] = {"向帮会捐献2次", "完成1环帮会任务", "击败镇山神龟1次"};
    for (int32_t state = 0; state < 3; ++state) {
        const auto task = make<Task>();
        task->id = state + 1;
        task->finishNum = state;
        task->totalNum = std::max(state, 1);
        task->state = state;
        task->desc = Text(words[state]);
        task->awards.add(make<CommonSpace::ItemNode>());
        task->awards[0]->nItemID = 5001 + state;
        task->awards[0]->nCount = 5;
        tasks.add(task);
    }
}

}

void GuildOfferSamples::guildactivitypanel()
{
    openOffer("guildactivitypanel");
    const auto activities = sandbox::GroupSaleServer::activities();
    activities->list[0]->nRedPoint = true;
    answerOffer(70, activities);
}

void GuildOfferSamples::guildgroupbuyingpanel()
{
    openOffer("guildgroupbuyingpanel");
    const auto offer = make<s_c_groupBuy_base_data>();
    offer->remainTime = aDay;
    for (int32_t id = 1; id <= 3; ++id) {
        const auto gift = make<SingleGiftData>();
        gift->id = id;
        gift->buyMemberNum = 4 - id;
        for (int32_t step = 1; step <= 3; ++step) {
            gift->groupBuyList.add(make<GroupBuyNode>());
            gift->groupBuyList.back()->index = step;
            gift->groupBuyList.back()->awardState = id == 1 ? 3 - step : 0;
        }
        offer->giftList.add(gift);
    }
    answerOffer(80, offer);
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

void GuildOfferSamples::guildprivilegepanel()
{
    openOffer("guildprivilegepanel");
    const auto panel = make<S_C_GuildPrivilegePanel>();
    for (int32_t id = 1; id <= 3; ++id) {
        const auto task = make<GuildPrivilegeNode>();
        task->nTaskId = id;
        task->nOpenCountdown = id == 3 ? aDay : 0;
        task->nCloseCountdown = id == 1 ? 2 * aDay : -1;
        task->nSchedule = 1;
        task->nGuildAwardState = id == 1 ? 2 : 0;
        task->nPersonAwardState = id == 1;
        panel->list.add(task);
    }
    answerOffer(85, panel);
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
        ranking->list.back()->sValue = std::to_string(9000 - 1700 * ranking->list.size());
    }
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
        member->sRoleId = std::to_string(gifts->list.size());
        member->sName = Text(name);
        member->nContribution = 4800 - 1450 * gifts->list.size();
        member->nGetAllocationNum = gifts->list.size() % 2;
        gifts->list.add(member);
    }
    answerOffer(98, gifts);
}

void GuildOfferSamples::guildexpertpanel()
{
    openOffer("guildexpertpanel");
    const auto state = make<s_c_guildMan_base_data>();
    state->remainTime = aDay;
    addExpertTasks(state->taskList);
    answerOffer(60, state);
}

void GuildOfferSamples::cheerexpertpanel()
{
    openOffer("cheerexpertpanel");
    const auto state = make<s_c_teamMan_base_data>();
    state->remainTime = aDay;
    addExpertTasks(state->taskList);
    for (const int32_t type : {19009, 5004, 4002}) {
        state->disAwards.add(make<CommonSpace::ItemNode>());
        state->disAwards.back()->nItemID = type;
        state->disAwards.back()->nCount = 20;
    }
    answerOffer(59, state);
}
