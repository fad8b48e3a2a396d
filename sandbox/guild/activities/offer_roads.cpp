#include "sandbox/guild/activities/offer_roads.h"

#include "core/global.h"
#include "sandbox/guild/guild_server.h"
#include "sandbox/server/calendar_server.h"
#include "sandbox/server/event_time.h"
#include "sandbox/social/people_server.h"
#include "settings/functions/system_open_util.h"

using namespace sandbox;

// Founds a guild with the player and two stand-ins.
static void foundForThree(GuildServer& guilds, int64_t leader)
{
    Guild& own = guilds.found(leader, "【1服】白鹿书院");
    for (const int64_t role : {PeopleServer::Novice, PeopleServer::Archer}) {
        // Both may be in a guild already, so they are taken out of it before the new one admits
        // them.
        if (Guild* other = guilds.guildOf(role))
            guilds.dismiss(*other, role);
        guilds.admit(own, role);
    }
}

Routine GuildGroupBuyingRoad::travel()
{
    co_await enterAsVeteran();
    foundForThree(part<GuildServer>(), player().role->id);
    co_await openFunction("帮会");
    co_await tap("unionhallpanel/tequan_btn");
    co_await tap("guildactivitypanel/团购礼包");
    co_await see("buyNum_lbl", "已有0人购买");
    // Does nothing as long as nobody has bought the gift.
    co_await tap("guildgroupbuyingpanel/getAward_btn");
    co_await picture("offers");
    co_await tap("guildgroupbuyingpanel/buy_btn");
    co_await see("是否花费125钻石购买同门礼包？");
    co_await tap("确定");
    co_await see("buyNum_lbl", "已有3人购买");
    // The same tap as before the purchase now has an effect, since the player is a buyer and the
    // count is reached.
    co_await tap("guildgroupbuyingpanel/getAward_btn");
    co_await see("guildgroupbuyingpanel/hasGet_go");
    co_await picture("claimed");
}

Routine GuildBargainRoad::travel()
{
    co_await enterAsVeteran();
    foundForThree(part<GuildServer>(), player().role->id);
    co_await openFunction("帮会");
    co_await tap("unionhallpanel/tequan_btn");
    co_await tap("guildactivitypanel/砍价互助");
    co_await see("guildhelppanel/newPrice_lbl", "100");
    co_await picture("shop");
    co_await tap("guildhelppanel/invite_btn");
    co_await see("guildhelppanel/num_lbl", "2/5");
    co_await picture("cheaper");
    co_await tap("guildhelppanel/buy_btn");
    co_await tap("确定");
    co_await tap("帮友砍价");
    // Being helped and buying cost none of his own helps, so all 3 of the day are left.
    co_await see("helpNum_lbl", "今日还可帮助3次");
    co_await tap("guildhelppanel/帮他砍价");
    co_await see("helpNum_lbl", "今日还可帮助2次");
    co_await picture("helped");
}

Routine GuildRebateRoad::travel()
{
    co_await enterAsVeteran();
    foundForThree(part<GuildServer>(), player().role->id);
    co_await openFunction("帮会");
    co_await tap("unionhallpanel/tequan_btn");
    // A guild of three already meets this condition, so the reward can be claimed without further
    // steps.
    co_await see("guildprivilegepanel/condition_lbl", "帮会成员达到1人");
    co_await picture("privileges");
    co_await tap("personAwards/claim_btn");
    co_await see("personAwards/hasGet_go");

    co_await tap("guildactivitypanel/消费返利");
    co_await see("GetBtnName", "领取");
    // The button can be tapped before anything has been spent, and the refusal is what is tested
    // here.
    co_await tap("guildrebatepanel/get_btn");
    co_await see("还没有返利可以领取");
    co_await tap("guildactivitypanel/团购礼包");
    // The purchase is needed for the rebate: GroupSaleServer::buy reports the price to the
    // rebate's server part.
    co_await tap("guildgroupbuyingpanel/神兵礼包");
    co_await tap("guildgroupbuyingpanel/buy_btn");
    co_await tap("确定");
    co_await see("buyNum_lbl", "已有3人购买");
    co_await tap("guildactivitypanel/消费返利");
    co_await see("myNum_lbl", "120");
    co_await picture("rebate");
    co_await tap("guildrebatepanel/get_btn");
    co_await see("GetBtnName", "已领取");
    co_await tap("返利排行");
    co_await see("guildrebaterankpanel/白鹿书院");
    co_await picture("ranking");
    co_await tap("guildrebaterankpanel/close_btn");
    // The remainder starts at 0 and the names of the days at 1, so a remainder of 3 leads to the
    // fourth day. Working it out from the current day lets the road pass whatever the day is.
    co_await tap("guildrebatepanel/第" + Global::NumberToCharacter(dayNumber() % eachWeek + 1) +
                 "天");
    co_await see("guildrebaterankpanel/myNum_lbl", "120");
    co_await tap("guildrebaterankpanel/close_btn");
    co_await tap("分配礼包");
    // The guild has one gift to give away, so a single tap brings the number to 0.
    co_await see("giftNum_lbl", "剩余礼包：1");
    co_await tap("guildallotpanel/allot_btn");
    co_await see("giftNum_lbl", "剩余礼包：0");
    co_await picture("gifts");
}

Routine GuildExpertsRoad::travel()
{
    co_await enterAsVeteran();
    foundForThree(part<GuildServer>(), player().role->id);
    // Opens the page by the number that ExpertServer knows as guildPage; 10069 below is its
    // cheerPage.
    SystemOpenUtil::OpenPanel(10071);
    co_await see("guildexpertpanel/title_lbl", "向帮会捐献");
    co_await picture("tasks");
    co_await tap("guildexpertpanel/go_btn");
    // The first task asks for two donations. Each adds 10 to the figure shown, so 20 tells that
    // both have been counted.
    co_await tap("gold/give_btn");
    co_await see("uniondonate/struction_lbl", "10/300");
    co_await seconds(0.5);
    co_await tap("gold/give_btn");
    co_await see("uniondonate/struction_lbl", "20/300");
    co_await tap("uniondonate/close_btn");
    SystemOpenUtil::OpenPanel(10071);
    co_await see("guildexpertpanel/btnName_lbl", "领取");
    // The same button led to the donations while the task was under way; now that it is done, it
    // claims the reward.
    co_await tap("guildexpertpanel/go_btn");
    co_await see("guildexpertpanel/已领取");
    co_await picture("claimed");
    co_await tap("guildexpertpanel/close_btn");
    SystemOpenUtil::OpenPanel(10069);
    // The friend task is the first of the second set in the table, so its title stands at the top.
    co_await see("cheerexpertpanel/title_lbl", "拥有1位好友");
    co_await picture("cheering");
}
