/*
 * Drives the boss pages with hand-made server answers and checks the rows drawn, the tips shown
 * and the requests sent. A fixture first writes rows into the emptied boss tables and then opens
 * its page; the test feeds the page a list message and taps. The ids in the message must fit the
 * table rows, because the page joins the two. The base fixture silences the server, so what a page
 * learns comes from the test. The hero's level 250 and VIP 1 decide which bosses are open to him.
 */
#include "actors/events/game_msg_receive.h"
#include "bosses/pages/cross_server_boss_panel.h"
#include "bosses/pages/personal_boss_panel.h"
#include "bosses/pages/resurgence_boss_panel.h"
#include "bosses/pages/supreme_boss_panel.h"
#include "bosses/pages/vip_boss_panel.h"
#include "engine/widgets/label.h"
#include "items/cells/item_cells.h"
#include "messages/BossAttention.h"
#include "messages/Bosswindow.h"
#include "messages/ServerInfoProto.h"
#include "messages/SupremeBoss.h"
#include "messages/copy.h"
#include "tables/bosswindowDB.h"
#include "tables/shop_itemDB.h"
#include "tables/supreme_bossDB.h"
#include "tests/kit/playing.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

#include <fmt/format.h>

namespace {

using testing::ElementsAre;

// Common ground for the page tests below. The limits in the derived fixtures are chosen around the
// hero's values: level 200 is open to him and 300 is not, VIP tier 1 is met and 2 is not.
struct RareBosses : Playing {
    RareBosses()
    {
        silenceServer();
        empty(JsonDB::bosswindowDBDict, JsonDB::supreme_bossDBDict);
        hero().mLevel = 250;
        hero().mVip = 1;
        tip("BOSS_NUM", "{0}/{1}");
    }
    // Writes a row as "*" if it is selected, the boss id, a blank, the label's text while the
    // label is active, and "!" for the red point. "*7003 2/3!" is thus a selected boss with two
    // fights left and a red point.
    static Lines rows(const BossPanelData& page)
    {
        Lines shown;
        for (const auto& row : shownRows<BossPanelItemData>(page.buttonsParent_grid))
            shown.push_back(
                fmt::format("{}{} {}{}", row->select_go->active() ? "*" : "", row->boss()->id,
                            row->fresh_lbl->node()->active() ? row->fresh_lbl->text() : Text(),
                            row->redPoint_go->active() ? "!" : ""));
        return shown;
    }
    // Fills the fields that the pages share and returns the row for further ones. Calling it again
    // for the same id sets the same values and leaves other fields alone, which VipBosses needs
    // for 5002. The _mondefId is ten times the id, and the personal list refers to bosses by it.
    bosswindowDB& boss(int32_t id, int32_t level)
    {
        bosswindowDB& boss = row(JsonDB::bosswindowDBDict, id);
        boss._id = id;
        boss._mondefId = 10 * id;
        boss._level = level;
        boss._boss_icon = -1;
        return boss;
    }
};

struct PersonalBosses : RareBosses {
    PersonalBosses()
    {
        // With the hero at level 250, 7002 at level 400 is out of his reach while the other two
        // are open.
        for (const auto& [id, level] : {std::pair(7001, 100), {7002, 400}, {7003, 200}})
            boss(id, level);
        boss(6999, 1)._mondefId = 70010;  // a boss of the same kind, but of another list
        page = open<PersonalBossPanelData>("personalbosspanel");
    }
    // Answers with the number of fights already used for each id. The limit reads "level;VIP", and
    // both are met when equal, so the default "60;1" lets this hero sweep.
    void tell(std::vector<std::pair<int32_t, int32_t>> used, const Text& limit = "60;1") const
    {
        const auto all = make<Bosswindow::S_C_Private_Boss_List>();
        all->sweepLimit = limit;
        all->sweepParam = Text("1|2");
        for (const auto& [id, count] : used) {
            all->list.add(make<Bosswindow::BossCopyInfo>());
            // This is the boss's _mondefId, 70010 for 7001. The row 6999 has the same number, so a
            // page that searched the table by it alone could pick the wrong boss.
            all->list.back()->nBossID = 10 * id;
            all->list.back()->nCopyTypeID = id - 6888;
            all->list.back()->nEnterCountSum = 3;
            all->list.back()->nEnterCount = count;
        }
        replyToWindow(14, 6, all);
    }

    Ref<PersonalBossPanelData> page;
};

TEST_F(PersonalBosses, BeginWithTheFirstWhomThePlayerCanFight)
{
    // 7001 has no fight left and 7002 is above his level, so the selection falls on 7003, with 3 -
    // 1 = 2 fights left. 9999 has no table row and is left out.
    tell({{7001, 3}, {9999, 0}, {7002, 0}, {7003, 1}});
    EXPECT_THAT(rows(*page), ElementsAre("7001 0/3", "7002 3/3", "*7003 2/3!"));
    tap("btn_Operate_go");
    // The server is silent, so this second tap comes while the first request is still unanswered.
    tap("btn_Operate_go");
    // The request carries the nCopyTypeID from the list, 7003 - 6888 = 115, and not the boss id.
    EXPECT_EQ(sent<copy::C_S_Enter_Copy>("copy", 101)->nCopyTypeID, 115);

    tell({{7001, 0}, {7003, 2}});  // the boss whom he has chosen stays chosen
    // 7002 is gone because the rows follow the answer, not the table. 7001 is now the first he can
    // fight, yet the selection doesn't jump to it.
    EXPECT_THAT(rows(*page), ElementsAre("7001 3/3!", "*7003 1/3!"));
}

TEST_F(PersonalBosses, AreSweptByThoseWhoMay)
{
    tips({"TIP_BOSSWINDOW_PERSONE_PLAYERLEVELTIP", "TIP_BOSSWINDOW_PERSONE_VIPLEVELTIP",
          "TIP_BOSSWINDOW_PERSONE_NOT_SWEEP"});
    // Tries a sweep and returns the refusal found on screen, "sweep" if the sweep panel opened, or
    // an empty text if neither happened.
    const auto outcome = [&] {
        page->ClickOneKey();
        frames();
        for (const char* reason :
             {"<TIP_BOSSWINDOW_PERSONE_PLAYERLEVELTIP>", "<TIP_BOSSWINDOW_PERSONE_VIPLEVELTIP>",
              "<TIP_BOSSWINDOW_PERSONE_NOT_SWEEP>"})
            if (shown(reason))
                return Text(reason);
        return Text(shown("pubsweeppanel") ? "sweep" : "");
    };
    // No list has arrived yet, so the click does nothing visible.
    EXPECT_EQ(outcome(), "");
    tell({{7001, 1}}, "251;0");
    EXPECT_EQ(outcome(), "<TIP_BOSSWINDOW_PERSONE_PLAYERLEVELTIP>");
    // Lets the old tip vanish. outcome() looks for the tips in a fixed order and would otherwise
    // return this one again.
    pass(5);
    tell({{7001, 1}}, "250;2");
    EXPECT_EQ(outcome(), "<TIP_BOSSWINDOW_PERSONE_VIPLEVELTIP>");
    pass(5);
    tell({{7001, 3}, {7002, 0}}, "250;1");  // the second boss is too strong for him
    EXPECT_EQ(outcome(), "<TIP_BOSSWINDOW_PERSONE_NOT_SWEEP>");
    pass(5);
    // Level 250 and VIP 1 equal the limit, and 7001 has two fights left, so nothing stands in the
    // way.
    tell({{7001, 1}}, "250;1");
    EXPECT_EQ(outcome(), "sweep");
}

// The _enter_num pairs are "tier;fights", so VIP 1 gets 3. 5001 is free, 5002 costs what _goumai
// lists, and 5003 is above the hero's level.
struct VipBosses : RareBosses {
    VipBosses()
    {
        boss(5001, 100)._enter_num = Text("0;1|1;3|2;5|3;7");
        boss(5002, 100)._enter_num = Text("0;1|1;3|2;5|3;7");
        boss(5002, 100)._goumai = Text("20|40");
        boss(5003, 300);
        tips({"TIP_BOSSWINDOW_VIPNOCALL", "TIP_BOSSWINDOW_SINGLEVIPNOCALL",
              "TIP_VIPBOSS_INSUFFICIENTLEVEL"});
        tip("TIP_BOSSWINDOW_VIPBOSSBUYMSG", "for {0}");
        page = open<VIPBossPanelData>("vipbosspanel");
    }
    // Gives the three bosses the same number of used fights. The calls and their maximum belong to
    // the whole list and form a second limit beside that of the single boss.
    void tell(int32_t fights, int32_t calls = 0, int32_t most = 2) const
    {
        const auto all = make<Bosswindow::S_C_VipBoss_List>();
        all->nCount = calls;
        all->nMaxCount = most;
        for (const int32_t id : {5001, 5002, 5003}) {
            all->list.add(make<Bosswindow::VipBossInfo>());
            all->list.back()->nBossID = id;
            all->list.back()->nCount = fights;
            all->list.back()->bNeedCost = id == 5002;
            all->list.back()->nRedPoint = id != 5002;
        }
        replyToWindow(14, 2, all);
    }

    Ref<VIPBossPanelData> page;
};

// A free boss is called at once, while one with a price asks first and sends its request after the
// confirmation.
TEST_F(VipBosses, AreCalledForNothingOrForARisingPrice)
{
    tell(0);
    // The two blanks after 5003 are the one from rows() and one that is the label's own text.
    EXPECT_THAT(rows(*page), ElementsAre("*5001 3/3!", "5002 3/3", "5003  !"));
    tap("btn_Operate_go");
    EXPECT_EQ(requests("bosswindow", 200).size(), 1);

    tap(shownRows(page->buttonsParent_grid)[1]);
    // Opens the question, reads the price from it and cancels, so that no request goes out and the
    // next round can ask again.
    const auto price = [&] {
        tap("btn_Operate_go");
        frames();
        const Text words = read("commtip/content_lbl");
        tap("取消");
        return words;
    };
    // The fights already used pick the entry of "20|40": none gives 20, one gives 40, and from
    // then on the last entry stays in force.
    for (const auto& [fights, words] : {std::pair(0, "for 20"), {1, "for 40"}, {2, "for 40"}}) {
        tell(fights);
        EXPECT_EQ(price(), words);
        // substr(4) cuts off "for ", so the label on the page must show the bare number from the
        // question.
        EXPECT_EQ(page->label_VipDeleNum_lbl->text(), Text(words).substr(4));
    }
    tap("btn_Operate_go");
    tap("commtip/确定");
    // requests() hands over what it returns, so the free call above isn't counted again. One
    // request here means that the cancelled questions sent nothing.
    EXPECT_EQ(requests("bosswindow", 200).size(), 1);

    const Ref<Node> price_go = page->label_VipDeleNum_lbl->node()->parent();
    EXPECT_TRUE(price_go->active());
    row(JsonDB::bosswindowDBDict, 5002)._goumai = "";
    tell(0);
    EXPECT_FALSE(price_go->active()) << "there is no price";
}

TEST_F(VipBosses, DontComeToWhomHasNoCallLeft)
{
    // Three used fights exhaust what VIP 1 has for a single boss, although no call of the common
    // two is used.
    tell(3);
    tap(shownRows(page->buttonsParent_grid)[1]);
    tap("btn_Operate_go");
    EXPECT_TRUE(shown("<TIP_BOSSWINDOW_SINGLEVIPNOCALL>"));
    pass(5);
    // Now the boss has its fights back, but both common calls are used up, which gives a different
    // tip.
    tell(0, 2);
    tap("btn_Operate_go");
    EXPECT_TRUE(shown("<TIP_BOSSWINDOW_VIPNOCALL>"));
    pass(5);
    // The common calls are still used up here, so the tip about the level takes precedence over
    // the one about calls.
    tap(shownRows(page->buttonsParent_grid)[2]);
    tap("btn_Operate_go");
    EXPECT_TRUE(shown("<TIP_VIPBOSS_INSUFFICIENTLEVEL>"));
    EXPECT_TRUE(requests("bosswindow", 200).empty());
}

TEST_F(VipBosses, TellWhatEachTierMayCall)
{
    tip("TIP_BOSSWINDOW_VIPBOSSDES", "{0} {1} {2}");
    // The pairs are "tier;calls". Tiers 1 to 3 fill the three places of the tip, and the pair of
    // tier 0 isn't shown.
    boss(5002, 100)._display_pos = "0;0|1;2|2;4|3;6";
    tell(0, 0, 0);
    EXPECT_EQ(page->label_VipCallNum_lbl->text(), "2 4 6");
}

// Sends the state of the bosses as soon as the page is open. State 1 shows the tip text with a red
// point, state 2 the time until the return, 90 seconds as "01:30".
struct CrossServerBosses : RareBosses {
    CrossServerBosses()
    {
        for (const int32_t id : {3010, 3020, 3030})
            boss(id, 100)._pos = Text(fmt::format("kfzc_{}_1", id));
        tip("C_S_B_P_I_D_11590", "there");
        page = open<CrossServerBossPanelData>("crossserverbosspanel");
        const auto all = make<ServerInfoProto::SC_BossStateWindow>();
        // The ids come out of order, and 3099 has no table row. The page must still show 3010,
        // 3020 and 3030 in this order.
        for (const int32_t id : {3030, 3010, 3099, 3020}) {
            all->aPanelInfo.add(make<ServerInfoProto::SC_PanelBossInfo>());
            all->aPanelInfo.back()->iBossIndex = id;
            all->aPanelInfo.back()->iState = id == 3020 ? 2 : 1;
            all->aPanelInfo.back()->iReliveSec = 90;
        }
        replyToWindow(41, 4, all);
    }

    Ref<CrossServerBossPanelData> page;
};

TEST_F(CrossServerBosses, AreReachedThroughTheFirstServer)
{
    EXPECT_THAT(rows(*page), ElementsAre("*3010 there!", "3020 01:30", "3030 there!"));
    EXPECT_FALSE(page->privilege_btn->active());
    tips({"TIP_BOSSWINDOW_SERVERTIP"});
    // The server list hasn't arrived, so there is nowhere to go and the tap ends in a tip without
    // a request.
    tap("btn_Operate_go");
    EXPECT_TRUE(shown("<TIP_BOSSWINDOW_SERVERTIP>"));
    EXPECT_TRUE(requests("ClientOperThroughServer", 2000).empty());

    const auto servers = make<ServerInfoProto::SC_ServerInfos>();
    for (const int32_t id : {7, 8}) {
        servers->SimpleNodes.add(make<ServerInfoProto::SC_ServerInfoNodeSimple>());
        servers->SimpleNodes.back()->iMasterServerID = 10 * id;
        servers->SimpleNodes.back()->iServerID = id;
    }
    // Two servers are on offer now, and one tap must still send a single request.
    replyToWindow(41, 2, servers);
    tap("btn_Operate_go");
    EXPECT_THAT(requests("ClientOperThroughServer", 2000), testing::SizeIs(1));
}

TEST_F(Playing, EachCrossServerBossIsAnotherWay)
{
    const auto server = make<ServerInfoProto::SC_ServerInfoNodeSimple>();
    // The place name holds the target cell, as in "kfzc_32_16" for 32, 16. The two cells lie about
    // 22 apart, far more than the tolerance of 4, so arriving at one can't pass for the other.
    for (const auto& [place, x, y] : {std::tuple("kfzc_32_16", 32, 16), {"kfzc_16_32", 16, 32}}) {
        crusadeTo(place, {server});
        EXPECT_TRUE(until([&] { return std::hypot(hero().mX - x, hero().mY - y) < 4; })) << place;
    }
}

// Boss 11 is open to everybody and 12 asks for VIP 2, one more than the hero has. The _boss_def_id
// is 100 more than the key, and _relive_item reads "item;count".
struct SupremeBosses : RareBosses {
    SupremeBosses()
    {
        for (const auto& [id, vip] : {std::pair(11, 0), {12, 2}}) {
            supreme_bossDB& boss = row(JsonDB::supreme_bossDBDict, id);
            boss._id = id;
            boss._level = 1;
            boss._boss_def_id = 100 + id;
            boss._vip_level = vip;
            boss._title_id = "1001";
            boss._map_id = "village";
            boss._relive_item = "4001;3";
            boss._boss_icon = -1;
        }
    }
};

TEST_F(SupremeBosses, AskForAVipTier)
{
    tips({"TIP_BOSSWINDOW_SECRETBOSSLOWTIP2"});
    const auto all = make<SupremeBoss::s_c_supremeBoss_bossInfo>();
    for (const int32_t id : {11, 12}) {
        all->bossInfo.add(make<SupremeBoss::SupremeBossInfo>());
        all->bossInfo.back()->key = id;
    }
    // Opens the page afresh, answers it, selects the row and presses the button. The answer must
    // come before the tap, since it brings the rows.
    const auto goTo = [&](int32_t index) {
        const auto page = open<SupremeBossPanelData>("supremebosspanel");
        replyToWindow(2030, 1, all);
        tap(shownRows(page->buttonsParent_grid)[index]);
        page->ClickOperateBtn();
        frames();
    };
    goTo(0);
    EXPECT_EQ(sent<SupremeBoss::c_s_supremeBoss_enter>("SupremeBoss", 101)->key, 11);
    // The chosen boss is also remembered outside the page, under the same key that was sent.
    EXPECT_EQ(Global::mGameMsgReceive->flyBossId, 11);
    goTo(1);
    EXPECT_TRUE(requests("SupremeBoss", 101).empty());
    EXPECT_EQ(read("commtip/content_lbl"), "<TIP_BOSSWINDOW_SECRETBOSSLOWTIP2>");
}

TEST_F(SupremeBosses, ComeBackForAnItemOrItsPrice)
{
    shop_itemDB& goods = row(JsonDB::shop_itemDBDict, 999);
    goods._shopid = 1;
    goods._itemid = 4001;
    goods._price = 20;
    // Returns the item and count on the icon, then pays. The panel is opened with the _boss_def_id
    // 112, which belongs to row 12, and the request must carry that number too.
    const auto cost = [&] {
        UIManager::Open("resurgencebosspanel", 112);
        frames();
        const auto icon = shown<ResurgenceBossPanelData>()->icon_tf->below<PubItemInitData>();
        const Text shownCost =
            fmt::format("{} {}", icon->itemParam->mTypeID, icon->itemParam->mZipNum);
        tap("resurgence_btn");
        frames();
        EXPECT_EQ(sent<SupremeBoss::c_s_supremeBoss_relive>("SupremeBoss", 103)->bossDefId, 112);
        EXPECT_FALSE(shown<ResurgenceBossPanelData>());
        return shownCost;
    };
    EXPECT_EQ(cost(), "4001 3");
    JsonDB::supreme_bossDBDict.at(12)->_relive_item = "4001;5000";  // more of the item than he has
    // The hero lacks the 5000 pieces, so the icon changes to item 19008 and the count to the shop
    // price, 5000 * 20 = 100000.
    EXPECT_EQ(cost(), "19008 100000");
}

}
