/*
 * Checks the pages of a guild's activities by playing the server: a test opens a page, hands it a
 * message through answer(), then reads the labels or the requests that its buttons send. Since the
 * real server is silenced, a page shows just what the test has told it, and a claim stays open
 * until the test answers it. Several tests tell apart an answer the page has asked for by itself,
 * which must keep the scroll position, from one it hasn't, which goes back to the top.
 * CheeringExpert alone leaves the local server running and looks at what it gives out.
 */
#include "core/time/answer_slot.h"
#include "engine/platform/device.h"
#include "guild/activities/guild_activity_panel.h"
#include "guild/activities/guild_allot.h"
#include "guild/activities/guild_group_buying.h"
#include "guild/activities/guild_help.h"
#include "guild/activities/guild_privilege.h"
#include "guild/activities/guild_rebate.h"
#include "guild/activities/guild_rebate_rank.h"
#include "guild/experts/expert_panels.h"
#include "messages/CommonSpace.h"
#include "messages/GameActivity2.h"
#include "protocol/records/character.h"
#include "sandbox/guild/activities/expert_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/social/friends/friend_server.h"
#include "sandbox/social/people_server.h"
#include "settings/functions/function_id.h"
#include "tables/guildPrivilegeDB.h"
#include "tables/guild_assistDB.h"
#include "tables/guild_groupBuyDB.h"
#include "tests/kit/playing.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

namespace {

using namespace GameActivity2;

// The veteran has a guild. The test answers in the server's place.
struct GuildOffers : Playing {
    GuildOffers()
    {
        // The guild is written into the client's record alone; no guild is founded on the server
        // for these tests.
        hero().mGuildName = "白鹿书院";
        hero().mGuildTitle = 204;
        silenceServer();
    }
    // Answers to these pages share window 61, and talk tells them apart. The message type has to
    // fit the talk number, as 80 goes with the group buying data and 81 with the result of a
    // claim.
    void answer(int32_t talk, const Ref<Object>& message) { replyToWindow(61, talk, message); }
    template<class Row>
    Lines captions(const AnyNode& grid, Ref<Label> Row::* label)
    {
        // The member pointer picks the label, so one helper reads a column from any kind of row.
        // Lines come in the order in which shownRows gives the rows.
        Lines lines;
        for (const Ref<Row>& row : shownRows<Row>(grid))
            lines.push_back(read(((*row).*label)->node()));
        return lines;
    }
};

TEST_F(GuildOffers, TheHubOpensThePageThatWasAskedForAndKeepsIt)
{
    struct Case {
        int32_t function;
        const char* panel;
    };
    for (const auto& [function, panel] : {Case{10076, "guildprivilegepanel"},
                                          {20134, "guildhelppanel"},
                                          {201342, "guildhelppanel"}}) {
        const auto hub = open<GuildActivityPanelData>("guildactivitypanel", function);
        const auto list = make<S_C_GuildPrivilegeActList>();
        // The names are the type numbers, so the captions show the order directly. The buttons
        // must not simply follow the numbers: 20135 stands before 20133.
        for (const int32_t type : {30001, 20136, 20134, 20133, 20135}) {
            list->list.add(make<GuildPrivilegeActListNode>());
            list->list.back()->nActType = type;
            list->list.back()->sActName = std::to_string(type);
        }
        // Called for its effect: requests() takes away what has been recorded so far, so the
        // counts below start from nothing. The same holds wherever its result is dropped.
        requests();
        answer(70, list);
        frames();
        EXPECT_TRUE(shown(panel)) << function;
        EXPECT_EQ(captions(hub->btn_grid, &guildBtnData::nameLabel),
                  (Lines{"20135", "20133", "20134", "20136", "30001"}));
        // Both 20134 and 201342 lead to the help panel, but the second one must also send request
        // 982.
        if (function == 201342) {
            EXPECT_EQ(requests("GameActivity", 982).size(), 1);
        }
        // At midnight the hub asks for its list again. The new answer must leave the page open
        // that is being read, and closing the hub must take that page with it.
        passMidnight();
        EXPECT_EQ(requests("GameActivity", 959).size(), 1) << "what can be claimed has changed";
        answer(70, list);
        frames();
        EXPECT_TRUE(shown(panel));
        tap("guildactivitypanel/close_btn");
        frames();
        EXPECT_FALSE(shown(panel));
    }
}

Ref<SingleGiftData> gift(int32_t id, std::initializer_list<int32_t> states)
{
    const auto made = make<SingleGiftData>();
    made->id = id;
    made->buyMemberNum = 3;
    for (const int32_t state : states) {
        made->groupBuyList.add(make<GroupBuyNode>());
        // The size is read after the add, so steps count from 1: gift(1, {2, 0, 1, 1}) has the
        // steps 1 to 4, of which 3 and 4 can be claimed.
        made->groupBuyList.back()->index = made->groupBuyList.size();
        made->groupBuyList.back()->awardState = state;
    }
    return made;
}

TEST_F(GuildOffers, AClaimIsWrittenIntoItsOwnGift)
{
    row(JsonDB::guild_groupBuyDBDict, 1)._group_member = "1;2;3;4";
    row(JsonDB::guild_groupBuyDBDict, 1)._front_show_group_award = "1722;1722;1722;1722";
    const auto page = open<GuildGroupBuyingPanelData>("guildgroupbuyingpanel");
    const auto offer = make<s_c_groupBuy_base_data>();
    // The gifts arrive as 2, 1, yet gift 1 is shown first. Its steps are sorted by state: 3 and 4
    // with state 1 can be claimed and lead, step 2 with state 0 follows, and step 1 with state 2
    // is done and comes last.
    offer->giftList = {gift(2, {0}), gift(1, {2, 0, 1, 1})};
    answer(80, offer);
    EXPECT_EQ(captions(page->awardItem_grid, &GuildGroupBuyingAwardItemData::desc_lbl),
              (Lines{"3人购买后可领", "4人购买后可领", "2人购买后可领", "1人购买后可领"}));
    requests();
    tap("guildgroupbuyingpanel/getAward_btn");
    tap("guildgroupbuyingpanel/getAward_btn");
    frames();
    // The first row holds step 3, so the request must carry the step's own index and not the row's
    // place in the grid.
    EXPECT_EQ(sent<c_s_groupBuy_get_award>("GameActivity", 971)->index, 3);

    const auto tags = shownRows<GuildGroupBuyingTagItemData>(page->tagItem_grid);
    // He turns to the other gift before the result comes. The result names gift 1, so it has to
    // change that gift's steps and red point, tags[0], and not those of the gift on show.
    tags[1]->ItemClick();
    const auto result = make<s_c_groupBuy_get_award>();
    result->id = 1;
    result->index = 3;
    result->awardState = 2;
    answer(81, result);
    EXPECT_TRUE(tags[0]->redPoint_go->active()) << "step 4 is still to claim";
    // With step 4 claimed as well, no step of gift 1 has state 1 any more and its red point goes
    // out.
    result->index = 4;
    answer(81, result);
    EXPECT_FALSE(tags[0]->redPoint_go->active());
    EXPECT_EQ(read("itemTitle_lbl"), "锻造礼包");
}

TEST_F(GuildOffers, AStepWithoutAwardsSaysWhatItTakesAndAnOfferWithoutTimeStandsStill)
{
    row(JsonDB::guild_groupBuyDBDict, 1)._group_member = "5";
    row(JsonDB::guild_groupBuyDBDict, 1)._front_show_group_award = "";
    const auto page = open<GuildGroupBuyingPanelData>("guildgroupbuyingpanel");
    const auto offer = make<s_c_groupBuy_base_data>();
    offer->giftList = {gift(1, {0})};
    offer->remainTime = 100;
    answer(80, offer);
    EXPECT_EQ(captions(page->awardItem_grid, &GuildGroupBuyingAwardItemData::desc_lbl),
              Lines{"5人购买后可领"});
    // The countdown from 100 is already running here. An answer with no time left has to stop it,
    // so the text must be the same three seconds later.
    offer->remainTime = 0;
    answer(80, offer);
    const Text left = read("countTime_lbl");
    pass(3);
    EXPECT_EQ(read("countTime_lbl"), left);
}

TEST_F(GuildOffers, AnotherGiftIsShownFromItsTop)
{
    const auto page = open<GuildGroupBuyingPanelData>("guildgroupbuyingpanel");
    const auto offer = make<s_c_groupBuy_base_data>();
    offer->giftList = {gift(1, {0, 0, 0, 0}), gift(2, {0, 0, 0, 0})};
    answer(80, offer);
    frames();
    const auto list = page->awardItem_grid->node()->above<ScrollView>();
    const auto place = [&] { return list->node()->localPosition().y; };
    list->resetPosition();
    const float top = place();
    list->setOffset({0, 1});
    // A precondition of the test: if the list were too short to scroll by 50, the comparisons
    // below would prove nothing.
    ASSERT_GT(place(), top + 50);
    // Midnight makes the page ask by itself, and the next answer belongs to that request. It is
    // used up by it, so the answer after that counts as unasked and goes back to the top.
    passMidnight();
    answer(80, offer);
    frames();
    EXPECT_GT(place(), top + 50) << "the same gift stays where he reads";
    answer(80, offer);  // an answer for which the page hasn't asked
    frames();
    EXPECT_NEAR(place(), top, 0.01f);
    // Scrolled down once more, so that the return to the top can only come from choosing the other
    // tag.
    list->setOffset({0, 1});
    shownRows<GuildGroupBuyingTagItemData>(page->tagItem_grid)[1]->ItemClick();
    frames();
    EXPECT_NEAR(place(), top, 0.01f);
}

TEST_F(GuildOffers, PricesFallWithEachBargainAndNoFurther)
{
    auto& goods = row(JsonDB::guild_assistDBDict, 1);
    goods._old_price = 100;
    goods._bargain_num = 5;
    // Five bargains are possible but only three prices are given. Two bargains cost 80; nine are
    // counted as 5 of 5 and cost 35, the last price in the table.
    goods._bargain_price = {{1, 90}, {2, 80}, {3, 35}};
    const auto page = open<GuildHelpPanelData>("guildhelppanel");
    page->ShopClick();
    // Each call answers with a whole shop of one item and reads the price and the count as one
    // text, such as "80 2/5".
    const auto priceAfter = [&](int32_t bargains, int32_t left = 1) {
        const auto shop = make<s_c_guildAssist_shop_data>();
        shop->itemList.add(make<GuildAssistShopItem>());
        shop->itemList[0]->itemNo = 1;
        shop->itemList[0]->bargainNum = bargains;
        shop->itemList[0]->remainBuyNum = left;
        answer(90, shop);
        return read("newPrice_lbl") + " " + read("num_lbl");
    };
    EXPECT_EQ(priceAfter(0), "100 0/5");
    EXPECT_EQ(priceAfter(2), "80 2/5");
    EXPECT_EQ(priceAfter(9), "35 5/5") << "the table has fewer prices than bargains";
    // 35 of 100 is 3.5 tenths, which is shown rounded up as 4. Since the bargains are complete,
    // there is also nothing left to invite for.
    EXPECT_EQ(read("discound_lbl"), "4折");
    EXPECT_FALSE(shown("invite_btn"));
    // Called for the answer alone: with nothing left to buy, the sold out mark takes the place of
    // the button.
    priceAfter(1, 0);
    EXPECT_FALSE(shown("guildhelppanel/buy_btn"));
    EXPECT_TRUE(shown("none_go"));
}

TEST_F(GuildOffers, AGuildIsInvitedOnceInHalfAMinuteAlsoAfterReopening)
{
    // Opens the page anew, taps once, counts the invitations sent and closes it again. Nothing
    // kept in the page itself lasts from one call to the next, so the waiting time has to be
    // remembered outside it.
    const auto invite = [this] {
        const auto page = open<GuildHelpPanelData>("guildhelppanel");
        page->ShopClick();
        const auto shop = make<s_c_guildAssist_shop_data>();
        shop->itemList.add(make<GuildAssistShopItem>());
        shop->itemList[0]->itemNo = 1;
        shop->itemList[0]->remainBuyNum = 1;
        answer(90, shop);
        requests();
        tap("invite_btn");
        frames();
        const auto invitations = requests("GameActivity", 981).size();
        UIManager::Close("guildhelppanel");
        frames();
        return invitations;
    };
    EXPECT_EQ(invite(), 1);
    pass(10);
    EXPECT_EQ(invite(), 0);
    // That makes 31 seconds since the invitation that was sent, but 21 since the one held back. A
    // refused tap must not start the wait again.
    pass(21);
    EXPECT_EQ(invite(), 1);
    // The time of the last invitation is kept as text under this key. One that lies in the future
    // still counts as a wait that isn't over.
    Settings::set("1", Text("2099-01-01 00:00:00"));  // the clock was set back
    EXPECT_EQ(invite(), 0);
    pass(31);
    allowError("no date");
    // Text that can't be read as a time must not block invitations for good. Reading it reports an
    // error, which is why that error is allowed beforehand.
    Settings::set("1", Text("no date"));
    EXPECT_EQ(invite(), 1);
}

TEST_F(GuildOffers, HelpsAreCountedAndEndWithTheDay)
{
    const auto page = open<GuildHelpPanelData>("guildhelppanel", 201342);
    const ValueList notices = hear("SHOW_SMALL_TIPS");
    const auto tell = [this](int32_t left) {
        const auto calls = make<s_c_guildAssist_bargain_list>();
        calls->remainBargainNum = left;
        calls->bargainList.add(make<AssistData>());
        // The call's ID differs from its item number, so the request checked below shows which of
        // the two is sent.
        calls->bargainList[0]->id = 7;
        calls->bargainList[0]->itemNo = 1;
        calls->records.add(Text("砍了一刀"));
        answer(92, calls);
    };
    tell(1);
    requests();
    tap("guildhelppanel/帮他砍价");
    frames();
    EXPECT_EQ(sent<c_s_guildAssist_bargain>("GameActivity", 983)->id, 7);
    // The list that follows a bargain also carries the helps left. At 0 the button stays there to
    // be tapped but sends nothing.
    tell(0);
    EXPECT_TRUE(shown("砍价成功"));
    tap("guildhelppanel/帮他砍价");
    frames();
    EXPECT_TRUE(requests("GameActivity", 983).empty());
}

TEST_F(GuildOffers, APrivilegeWithoutItemsIsClaimedOnceByItself)
{
    // With no items to show there is nothing to tap for, so the page sends the claim as soon as
    // the answer says that it is open.
    row(JsonDB::guildPrivilegeDBDict, 1)._guildAwards.clear();
    open<GuildPrivilegePanelData>("guildprivilegepanel");
    const auto panel = make<S_C_GuildPrivilegePanel>();
    panel->list.add(make<GuildPrivilegeNode>());
    panel->list[0]->nTaskId = 1;
    panel->list[0]->nCloseCountdown = -1;
    panel->list[0]->nGuildAwardState = 1;
    requests();
    answer(85, panel);
    frames();
    EXPECT_EQ(sent<C_S_GetGuildPrivilegeAward>("GameActivity", 976)->nType, 1);
    const auto refusal = make<S_C_GetGuildPrivilegeAwardResult>();
    refusal->nTaskId = 1;
    refusal->nType = 1;
    // State 1 still means claimable. If the page claimed again on this answer, request and refusal
    // would follow each other without end.
    refusal->nAwardState = 1;
    answer(86, refusal);
    frames();
    EXPECT_TRUE(requests("GameActivity", 976).empty());
}

TEST_F(GuildOffers, PrivilegesCountDownTogetherWhicheverIsShown)
{
    // More awards than are in view.
    while (row(JsonDB::guildPrivilegeDBDict, 1)._guildAwards.size() < 12)
        row(JsonDB::guildPrivilegeDBDict, 1)._guildAwards.add({1170, 1});
    const auto page = open<GuildPrivilegePanelData>("guildprivilegepanel");
    const auto panel = make<S_C_GuildPrivilegePanel>();
    for (const int32_t id : {1, 2}) {
        panel->list.add(make<GuildPrivilegeNode>());
        panel->list.back()->nTaskId = id;
        // The privileges open in 30 and 60 seconds. After 20 seconds they must show 10 and 40,
        // although only one of them has been on show, so both have to count down all the time.
        panel->list.back()->nOpenCountdown = 30 * id;
    }
    answer(85, panel);
    pass(20);
    const auto tags = shownRows<GuildPrivilegeTagItemData>(page->tag_grid);
    tags[1]->ItemClick();
    EXPECT_NE(read("time_lbl").find(":40"), Text::npos);
    tags[0]->ItemClick();
    EXPECT_NE(read("time_lbl").find(":10"), Text::npos);
    requests();
    // 31 seconds have passed in all: the first countdown of 30 has run out and makes the page ask
    // once, while the second still has 29 to go.
    pass(11);
    EXPECT_EQ(requests("GameActivity", 975).size(), 1) << "the first one opens";

    const Ref<ScrollView> awards = page->guildAwards->award_sv;
    const auto place = [&] { return awards->node()->localPosition().x; };
    const float start = place();
    awards->moveBy({-60, 0});
    // The page's request 975 from above is still unanswered, so this answer keeps the place. The
    // next one finds no request waiting and moves the awards back to their start.
    answer(85, panel);
    EXPECT_NEAR(place(), start - 60, 0.1) << "the page has asked by itself";
    answer(85, panel);
    EXPECT_NEAR(place(), start, 0.1);
}

TEST_F(GuildOffers, TheRebateKeepsItsStateAndItsDays)
{
    const auto page = open<GuildRebatePanelData>("guildrebatepanel");
    const auto state = make<S_C_GetGuildConsumeRebatePanel>();
    state->nDays = 2;
    state->nPersonTotalRebate = 50;
    state->nPersonRebateState = 1;
    state->nPersonDayTotalRebate = {20, 30};  // fewer than the seven days of the page
    answer(95, state);
    EXPECT_EQ(captions(page->item_tf, &guildRebateItemData::num_lbl),
              (Lines{"20", "30", "0", "0", "0", "0", "0"}));
    requests();
    // The second tap comes before any answer, so it must not send a second claim. State 2 in the
    // result then keeps the button from claiming at all.
    tap("guildrebatepanel/get_btn");
    tap("guildrebatepanel/get_btn");
    frames();
    EXPECT_EQ(requests("GameActivity", 989).size(), 1);
    const auto result = make<S_C_GuildRebateGetPersonAwards>();
    result->nState = 2;
    answer(99, result);
    tap("guildrebatepanel/get_btn");
    frames();
    EXPECT_TRUE(requests("GameActivity", 989).empty());
}

TEST_F(GuildOffers, ARankingTakesOnlyItsOwnNewsAndReplacesThem)
{
    open<GuildRebatePanelData>("guildrebatepanel");
    const auto panel =
        open<guildRebateRankPanelData>("guildrebaterankpanel", ValueMap{{"Type", 1}});
    const auto guilds = make<S_C_GetGuildRebateGuildRank>();
    for (int32_t i = 0; i < 4; ++i)
        guilds->list.add(make<GuildRebateStringStruct>());
    // The same ranking arrives twice and must still give 4 rows, not 8. Message 96 is about daily
    // rebates and must leave this ranking as it is.
    answer(97, guilds);
    answer(97, guilds);
    EXPECT_EQ(captions(panel->rank_grid, &guildRebateRankItemData::rank_lbl).size(), 4);
    answer(96, make<S_C_GetDailyRebate>());
    EXPECT_EQ(captions(panel->rank_grid, &guildRebateRankItemData::rank_lbl).size(), 4);
}

TEST_F(GuildOffers, GiftsGoToWhoHasSpentMostFirst)
{
    const auto page = open<guildAllotPanelData>("guildallotpanel");
    const auto gifts = make<S_C_GetGuildRebateAllocationPanel>();
    gifts->nRemainGiftNum = 1;
    // Shares are in hundredths of a percent: 1234 reads 12.3% and 500 reads 5%. Between the equal
    // shares the earlier joining time goes first, and as the ID repeats that time, the one gift
    // must go to role 10.
    for (const auto& [share, joined] : {std::pair(500, 1), {1234, 20}, {1234, 10}}) {
        gifts->list.add(make<GuildRebateAllocationNode>());
        gifts->list.back()->sRoleId = std::to_string(joined);
        gifts->list.back()->nContribution = share;
        gifts->list.back()->nJoinGuildTime = joined;
    }
    answer(98, gifts);
    EXPECT_EQ(captions(page->item_grid, &guildAllotItemData::contribution_lbl),
              (Lines{"12.3%", "12.3%", "5%"}));
    requests();
    tap("guildallotpanel/allot_btn");
    tap("一键分配");
    frames();
    EXPECT_EQ(sent<C_S_GuildRebateAllocationGift>("GameActivity", 990)->sRoleId, "10");
}

TEST_F(GuildOffers, ExpertsListFirstWhatCanBeClaimed)
{
    const auto page = open<GuildExpertPanelData>("guildexpertpanel");
    const auto state = make<s_c_guildMan_base_data>();
    // Expected is 2 with state 1, then 1 and 3 with state 0 by their IDs, then 4 with state 2. The
    // order as sent is none of these.
    for (const auto& [id, taskState] : {std::pair(4, 2), {3, 0}, {2, 1}, {1, 0}}) {
        state->taskList.add(make<GuildManNode>());
        state->taskList.back()->id = id;
        state->taskList.back()->state = taskState;
        state->taskList.back()->desc = std::to_string(id);
        state->taskList.back()->totalNum = 5;
        state->taskList.back()->finishNum = 3;
        state->taskList.back()->link = 1133;
    }
    answer(60, state);
    EXPECT_EQ(captions(page->item_grid, &GuildExpertItemData::title_lbl),
              (Lines{"2（3/5）", "1（3/5）", "3（3/5）", "4（3/5）"}));
    requests();
    const auto rows = shownRows<GuildExpertItemData>(page->item_grid);
    // What a click does depends on the state: task 2 can be claimed and sends its ID, while task 4
    // is done and must not add a claim.
    rows[0]->GoClick();
    rows[3]->GoClick();
    frames();
    EXPECT_EQ(sent<c_s_guildMan_get_award>("GameActivity", 950)->id, 2);

    state->taskList.clear();
    state->taskList.add(make<GuildManNode>());
    state->taskList[0]->link = 1133;
    answer(60, state);
    EXPECT_EQ(shownRows(page->item_grid).size(), 1);
    // The row object from the longer list is used again for the new task. As that one can't be
    // claimed yet, the click follows the link and closes the page.
    rows[0]->GoClick();
    pass(0.5);
    EXPECT_FALSE(shown("guildexpertpanel"));
    EXPECT_TRUE(shown("unionlistpanel") || shown("uniondonate"));
}

struct CheeringExpert : Playing {};

TEST_F(CheeringExpert, WinsTheGrandPrizeWithTheLastOfHisTasks)
{
    constexpr int32_t powder = 5004;
    const auto held = [&] { return session().role->state<sandbox::Belongings>().count(powder); };
    session().role->state<sandbox::ExpertServer::Deeds>().kills = 10;
    session().role->state<sandbox::Relations>().kinds[sandbox::PeopleServer::Mage] =
        sandbox::Relations::Friend;
    const int64_t before = held();
    std::vector<int64_t> won;
    // The third request repeats the second. The sums show that task 11 alone brings no powder,
    // task 12 completes the set and brings 5, and asking again adds nothing.
    for (const int32_t task : {11, 12, 12}) {
        const auto wish = make<c_s_teamMan_get_award>();
        wish->id = task;
        Global::SendLuaMsg("GameActivity", 948, wish);
        frames();
        won.push_back(held() - before);
    }
    EXPECT_THAT(won, testing::ElementsAre(0, 5, 5));
}

TEST_F(GuildOffers, TheCheersOwnButtonLeavesItsPanelOpen)
{
    const auto page = open<CheerExpertPanelData>("cheerexpertpanel");
    const auto state = make<s_c_teamMan_base_data>();
    state->taskList.add(make<TeamManNode>());
    state->taskList[0]->link = FunctionId::friends;
    answer(59, state);
    // In contrast to the experts' page, following the link from here must not close the panel.
    page->GoClick();
    pass(1);
    EXPECT_TRUE(shown("friendpanel"));
    EXPECT_TRUE(shown("cheerexpertpanel"));
}

TEST_F(GuildOffers, TheCheersTasksBeginAtTheirTopAndItsPrizesStay)
{
    const auto page = open<CheerExpertPanelData>("cheerexpertpanel");
    const auto state = make<s_c_teamMan_base_data>();
    for (int32_t id = 1; id <= 8; ++id) {
        state->taskList.add(make<TeamManNode>());
        state->taskList.back()->id = id;
    }
    state->disAwards.add(make<CommonSpace::ItemNode>());
    state->disAwards[0]->nItemID = 4001;
    answer(59, state);
    frames();
    const auto list = page->item_grid->node()->above<ScrollView>();
    const auto place = [&] { return list->node()->localPosition().y; };
    const float top = place();
    list->setOffset({0, 1});
    ASSERT_GT(place(), top + 50);
    passMidnight();
    answer(59, state);
    EXPECT_GT(place(), top + 50) << "the page has asked by itself";
    // A later answer without prizes must not empty the prizes already shown, though it does send
    // the tasks back to their top.
    state->disAwards.clear();
    answer(59, state);
    EXPECT_NEAR(place(), top, 0.01f);
    EXPECT_EQ(shownRows(page->reward_grid).size(), 1);
}

}
