/*
 * Checks the pages that list bosses by layer, for world, power, mount and secret bosses, and the
 * windows that hold them as tabs. BossPages fills the tables with bosses whose demands rise from
 * layer to layer; a test opens a page, answers in the server's place, and compares the layers and
 * rows shown with short texts such as "*2" or "12 followed". A tap on the go button should then
 * send a request or, where the hero falls short, send none. Requests are taken away as they are
 * read, so a later check for an empty list concerns the taps made since the last reading.
 */
#include "actors/events/game_msg_receive.h"
#include "bosses/pages/boss_window.h"
#include "bosses/pages/mount_boss_panel.h"
#include "bosses/pages/power_boss_panel.h"
#include "bosses/pages/secret_boss_panel.h"
#include "bosses/pages/world_boss_panel.h"
#include "engine/platform/device.h"
#include "engine/widgets/label.h"
#include "messages/BossAttention.h"
#include "messages/Bosswindow.h"
#include "messages/GodPowerEquip.h"
#include "messages/MountBoss.h"
#include "messages/PowerBoss.h"
#include "messages/SecretBoss.h"
#include "messages/WorldBoss.h"
#include "settings/functions/system_open_util.h"
#include "tables/MountBossDB.h"
#include "tables/SecretBossDB.h"
#include "tables/WorldBossDB.h"
#include "tables/mapinfoDB.h"
#include "tables/powerbossDB.h"
#include "tables/system_openDB.h"
#include "tests/kit/playing.h"
#include "tests/kit/power.h"
#include "ui/kit/show_rows.h"

#include <fmt/format.h>

namespace {

using testing::ElementsAre;
using testing::HasSubstr;

// Monster ids, which are not the row ids 11 to 41 of the boss tables. Entering a world boss sends
// the monster, while flyBossId keeps the row, so the tests need both.
constexpr int32_t boar = 2501, toadstool = 2502, wolf = 2503, golem = 2504, guard = 2505;

// One boss in a made-up list, by row id. With the defaults, {41} alone means a boss that is alive
// and has no time to wait.
struct Told {
    int32_t id, seconds = 0, state = FieldBoss::Alive;
};

// Five bosses of each kind in four layers, whose maps ask for the levels 100, 200 and so on.
struct BossPages : Playing {
    // At level 250 the hero may enter layers 1 and 2, which ask for 100 and 200, but not layer 3,
    // which asks for 300. The mount boss table is only emptied here; the constructor of
    // MountBosses runs afterwards and fills it, using the same layer maps.
    BossPages()
    {
        silenceServer();
        empty(JsonDB::WorldBossDBDict, JsonDB::SecretBossDBDict, JsonDB::powerbossDBDict,
              JsonDB::MountBossDBDict);
        for (const auto& [id, layer, monster] : {std::tuple(11, 1, boar),
                                                 {12, 1, toadstool},
                                                 {21, 2, wolf},
                                                 {31, 3, golem},
                                                 {41, 4, guard}}) {
            const Text map = fmt::format("layer{}", layer);
            row(JsonDB::mapinfoDBDict, map)._need_level = 100 * layer;
            describe(row(JsonDB::WorldBossDBDict, id), id, layer, map)._boss_id = monster;
            describe(row(JsonDB::SecretBossDBDict, id), id, layer, map)._bossname = monster;
            powerbossDB& power = describe(row(JsonDB::powerbossDBDict, id), id, layer, map);
            power._boss_id = monster;
            // Power bosses have a limit of their own, 1000 for layer 1 up to 4000 for layer 4,
            // besides the level of the map.
            power._power_limit = 1000 * layer;
        }
        hero().mLevel = 250;
    }

    // Fills the columns that the three tables have in common. It returns the row so that the
    // caller can add the monster, whose column is _bossname for secret bosses and _boss_id for the
    // others.
    template<class Row>
    static Row& describe(Row& row, int32_t id, int32_t layer, const Text& map)
    {
        row._id = id;
        row._level = layer;
        row._mapid = map;
        row._pos = map + "_5_6";
        row._boss_icon = -1;
        row._boss_ii = 40 + id;
        return row;
    }

    // Answers as the server would, with the bosses in the order given. The fatigue text travels in
    // the same message, so lists that don't care about it carry "3/5".
    void tell(std::vector<Told> bosses, const Text& fatigue = "3/5") const
    {
        const auto news = make<WorldBoss::Msg_S2C_WorldBoss_Notify_WorldBossInfo>();
        for (const Told& told : bosses) {
            const auto boss = make<WorldBoss::sWorldBossInfo>();
            boss->nWorldBossID = told.id;
            boss->nReliveTime = told.seconds;
            boss->nIsRefresh = told.state;
            news->WorldBossInfo.add(boss);
        }
        news->wearyValue = fatigue;
        replyToWindow(2024, 1, news);
    }
    // The order is jumbled, so a page that didn't sort would not show 11 before 12 or layer 1
    // before layer 2.
    void tellOfAll() const { tell({{41}, {12}, {31}, {11}, {21}}); }

    // Writes down the layer tabs from first to last, with a star before the one whose background
    // is the chosen sprite.
    static Lines layers(const BossPanelData& page)
    {
        Lines shown;
        for (const auto& layer : shownRows<BossLayerItemData>(page.layerItemsParent_grid))
            shown.push_back((layer->bg_spr->spriteName().ends_with("_chosen") ? "*" : "") +
                            std::to_string(layer->layer()));
        return shown;
    }
    // Writes down the rows of the open layer by table id, with a star for the selected boss and
    // "followed" after those with an attention mark.
    static Lines bosses(const BossPanelData& page)
    {
        Lines shown;
        for (const auto& row : shownRows<BossPanelItemData>(page.buttonsParent_grid))
            shown.push_back((row->select_go->active() ? "*" : "") +
                            std::to_string(row->boss()->id) +
                            (row->attention_go->active() ? " followed" : ""));
        return shown;
    }
    // Looks the rows up afresh on every call, so the answer fits the layer open at that moment.
    // The index isn't checked and must lie within the rows shown.
    static Ref<BossPanelItemData> bossRow(const BossPanelData& page, int32_t index)
    {
        return shownRows<BossPanelItemData>(page.buttonsParent_grid)[index];
    }
};

TEST_F(BossPages, ListTheLayersThatAreOpenAndTheNextOne)
{
    // The asked layer counts from zero, so 2 means the third tab, and -1 leaves the choice to the
    // page. At 250 layers 1 and 2 are open and 3 is added as the next one; at 99 nothing is open,
    // and layer 1 is itself the next one.
    const struct {
        int32_t level, asked;
        Lines layers;
    } cases[] = {
        {99, -1, {"*1"}},
        {100, -1, {"*1", "2"}},
        {250, -1, {"1", "*2", "3"}},
        {900, -1, {"1", "2", "*3", "4"}},
        {250, 0, {"*1", "2", "3"}},
        {250, 2, {"1", "2", "*3"}},
        {250, 7, {"1", "*2", "3"}},  // there is no such layer
    };
    for (const auto& one : cases) {
        hero().mLevel = one.level;
        const auto page = open<WorldBossPanelData>("worldbosspanel");
        // The wish is stated before the list arrives, as the layers to choose from are known only
        // with the list.
        page->SetLayer(one.asked);
        tellOfAll();
        EXPECT_EQ(layers(*page), one.layers) << one.level << " asked for " << one.asked;
        // The old page must be gone before the next round opens its own, and a frame passes for
        // that.
        destroy(page->node());
        frames();
    }
}

TEST_F(BossPages, LeadToTheBossWhomTheyShow)
{
    const auto page = open<WorldBossPanelData>("worldbosspanel");
    // Without this the page would choose layer 2 for a hero of level 250, and the rows of layer 1
    // wouldn't be shown.
    page->SetLayer(0);
    tellOfAll();
    EXPECT_THAT(bosses(*page), ElementsAre("*11", "12"));
    tap(bossRow(*page, 1)->node());
    EXPECT_THAT(bosses(*page), ElementsAre("11", "*12"));
    tap("btn_Operate_go");
    // The field is called nWorldBossID but carries the monster, here 2502, and not row 12.
    EXPECT_EQ(sent<WorldBoss::Msg_C2S_WorldBoss_Notify_EnterScene>("WorldBoss", 101)->nWorldBossID,
              toadstool);
    EXPECT_EQ(Global::mGameMsgReceive->flyBossId, 12);

    tellOfAll();  // the open layer and the chosen boss stay
    EXPECT_THAT(bosses(*page), ElementsAre("11", "*12"));
    tap("二层");
    EXPECT_THAT(bosses(*page), ElementsAre("*21"));
    tap("btn_Operate_go");
    EXPECT_EQ(sent<WorldBoss::Msg_C2S_WorldBoss_Notify_EnterScene>("WorldBoss", 101)->nWorldBossID,
              wolf);
    EXPECT_EQ(Global::mGameMsgReceive->flyBossId, 21);

    tap("三层");  // the third layer is too high for him
    tap("btn_Operate_go");
    // Layer 3 can be looked at but not entered: its map asks for 300. Both earlier requests have
    // been read, so one sent by this tap would stand out.
    EXPECT_TRUE(requests("WorldBoss", 101).empty());
}

TEST_F(BossPages, KeepTheirLayersInPlace)
{
    std::vector<Told> oneInEach;
    for (int32_t layer = 1; layer <= 16; ++layer) {  // more layers than fit
        const int32_t id = 10 * layer + 1;
        // The sixteen layers share the map of layer 1, which asks for level 100, so the hero's
        // level closes none of them. Rows 11, 21, 31 and 41 of the fixture are overwritten on the
        // way.
        describe(row(JsonDB::WorldBossDBDict, id), id, layer, "layer1")._boss_id = boar;
        oneInEach.push_back({id});
    }
    const auto page = open<WorldBossPanelData>("worldbosspanel");
    page->SetLayer(0);
    tell(oneInEach);
    frames();
    const auto firstTab = shownRows<BossLayerItemData>(page->layerItemsParent_grid)[0]->node();
    // Taken after a frame, once the tabs have been laid out; a place measured earlier might change
    // without any tap.
    const Vec3 place = firstTab->position();
    tap("三层");
    // Thirty frames leave time for a scroll to show itself, if the tap were to start one.
    frames(30);
    EXPECT_EQ(firstTab->position(), place);
}

TEST_F(BossPages, CountDownToTheReturnOfTheFallen)
{
    // The placeholder stands inside a colour tag. The expected text is plain "there", as read()
    // gives the words without the markup, unlike text() in the fatigue test.
    tip("C_S_B_P_I_D_11590", "[{0}]there[-]");
    const auto page = open<WorldBossPanelData>("worldbosspanel");
    page->SetLayer(0);
    const auto state = [&] { return read(bossRow(*page, 0)->fresh_lbl->node()); };
    // Hours appear only when there are some: 125 seconds are 2 minutes and 5 seconds, "02:05",
    // while 3725 are an hour more, "01:02:05". At zero or below the boss counts as returned and
    // the tip's words replace the clock.
    for (const auto& [seconds, text] : {std::pair(125, "02:05"),
                                        {3725, "01:02:05"},
                                        {36000, "10:00:00"},
                                        {0, "there"},
                                        {-5, "there"}}) {
        // Switching the page off and on makes it start over, so each list meets a page that has
        // just been shown.
        page->node()->setActive(false);
        page->node()->setActive(true);
        tell({{11, seconds, FieldBoss::Fallen}});
        EXPECT_EQ(state(), text) << seconds;
    }

    page->node()->setActive(false);
    page->node()->setActive(true);
    tell({{11, 125, FieldBoss::Fallen}, {21, 90, FieldBoss::Fallen}});
    EXPECT_FALSE(bossRow(*page, 0)->redPoint_go->active());
    // 65 of the 125 seconds pass, which leaves 60, "01:00".
    pass(65);
    EXPECT_EQ(state(), "01:00");
    tap("二层");
    // Boss 21 had 90 seconds, and 65 of them went by while the other layer was open, which leaves
    // 25. A clock started only when its row is shown would still say "01:30".
    EXPECT_EQ(state(), "00:25");  // its time has run since the list came
    pass(30);
    EXPECT_EQ(state(), "there");

    page->node()->setActive(false);
    page->node()->setActive(true);
    tell({{21, 0, FieldBoss::Untold}, {11}});
    // Neither boss is reported as fallen now, so the label has to be hidden and not just left with
    // its old words.
    EXPECT_FALSE(bossRow(*page, 0)->fresh_lbl->node()->active());
}

TEST_F(BossPages, FollowBossesOfTheirOwnKind)
{
    const auto page = open<WorldBossPanelData>("worldbosspanel");
    page->SetLayer(0);
    tellOfAll();
    // The arrival of the list makes the page ask which bosses the player follows; type 1 stands
    // for world bosses.
    EXPECT_EQ(sent<BossAttention::Msg_C_S_Boss_Attention_State_Req>("bossAttention", 1)->nType, 1);

    const auto states = make<BossAttention::Msg_S_C_Boss_Attention_State_Res>();
    // An answer for another type must leave the rows alone, even though it names a monster of this
    // page. The same answer sent with type 1 marks row 12.
    states->nType = 5;
    states->list.add(make<BossAttention::BossAttentionState>());
    states->list.back()->nBossID = toadstool;
    states->list.back()->nState = 1;
    replyToWindow(2020, 1, states);
    EXPECT_THAT(bosses(*page), ElementsAre("*11", "12"));
    states->nType = 1;
    replyToWindow(2020, 1, states);
    EXPECT_THAT(bosses(*page), ElementsAre("*11", "12 followed"));

    // The second tap comes before the server has answered. The boss isn't followed yet as far as
    // the page knows, so the wish must still be 1, to follow, and not 2, to stop.
    tap("attentionBg_btn");
    tap("attentionBg_btn");
    const auto wish = sent<BossAttention::Msg_C_S_Boss_Attention_Action_Req>("bossAttention", 2);
    EXPECT_EQ(fmt::format("{} {} {}", wish->nType, wish->nBossID, wish->nOperate), "1 2501 1");
    const auto result = make<BossAttention::Msg_S_C_Boss_Attention_Action_Res>();
    result->nType = 1;
    result->data = make<BossAttention::BossAttentionState>();
    result->data->nBossID = boar;
    result->data->nState = 1;
    replyToWindow(2020, 2, result);
    EXPECT_THAT(bosses(*page), ElementsAre("*11 followed", "12 followed"));
    EXPECT_TRUE(page->attentionState_go->active());
    // Closes the dialog that the successful answer has brought up, so that the tabs can be tapped.
    tap("知道了");
    tap("二层");
    tap("一层");
    EXPECT_THAT(bosses(*page), ElementsAre("*11 followed", "12 followed"));
    // Boss 11 is followed by now, so the same action asks for the opposite, operation 2.
    page->AttentionBgClick();
    EXPECT_EQ(sent<BossAttention::Msg_C_S_Boss_Attention_Action_Req>("bossAttention", 2)->nOperate,
              2);
}

TEST_F(BossPages, TellHowTiredThePlayerIs)
{
    const auto page = open<WorldBossPanelData>("worldbosspanel");
    tell({{11}}, "3/5");
    EXPECT_EQ(page->fatigue_lbl->text(), "[0EFF43]3[-]/5");
    const auto news = make<Bosswindow::Msg_S2C_WorldBoss_PanelListInfo>();
    // Once the list has set the first text, later values come in a message of their own. A count
    // of zero gets another colour than 3 did, and a text without a count is shown as 0 of 5.
    for (const auto& [told, shown] :
         {std::pair("0/5", "[CB0A05]0[-]/5"), {"tired", "[CB0A05]0[-]/5"}}) {
        news->nWearyValue = told;
        replyToWindow(14, 7, news);
        EXPECT_EQ(page->fatigue_lbl->text(), shown);
    }
}

TEST_F(BossPages, OfPowerBossesAskForFightPower)
{
    const auto page = open<PowerBossPanelData>("powerbosspanel");
    const auto news = make<PowerBoss::Msg_S2C_PowerBoss_Notify_PowerBossInfo>();
    for (const int32_t id : {11, 21, 31, 41}) {
        news->PowerBossInfo.add(make<PowerBoss::sPowerBossInfo>());
        news->PowerBossInfo.back()->nPowerBossID = id;
    }
    // 2000 just meets the limit of layer 2, so layers 1 and 2 are open and layer 3 is listed as
    // the next one.
    hero().mAllce = 2000;
    replyToWindow(2023, 1, news);
    EXPECT_THAT(layers(*page), ElementsAre("1", "*2", "3"));
    tap("三层");
    tap("btn_Operate_go");
    EXPECT_TRUE(requests("PowerBoss", 101).empty());
    // No new list is sent: the rise in power alone has to open layer 3, add layer 4 and let the
    // next tap through.
    reachPower(hero(), 3000);
    EXPECT_THAT(layers(*page), ElementsAre("1", "2", "*3", "4"));
    tap("btn_Operate_go");
    EXPECT_EQ(sent<PowerBoss::Msg_C2S_PowerBoss_Notify_EnterScene>("PowerBoss", 101)->nPowerBossID,
              golem);
}

// Adds mount bosses on top of the tables of BossPages. The tens of an id give its layer, so 21
// lies in layer 2, on map layer2, and asks for a god power of 200. The page is opened last, when
// the rows are in place.
struct MountBosses : BossPages {
    MountBosses()
    {
        for (const int32_t id : {11, 12, 21, 31}) {
            MountBossDB& boss = row(JsonDB::MountBossDBDict, id);
            boss._id = id;
            boss._layer = id / 10;
            boss._map_id = fmt::format("layer{}", id / 10);
            boss._boss_id = boar;
            boss._pos = boss._map_id + "_5_6";
            boss._needGodPowerValue = 100 * boss._layer;
        }
        page = open<MountBossPanelData>("mountbosspanel");
    }
    // The type says which mirage the list belongs to; it has to match the one asked for last with
    // SendPanelMsg, or the page ignores the list.
    void tellOf(int32_t type, const List<int32_t>& ids) const
    {
        const auto news = make<MountBoss::Msg_S2C_MountBoss_Notify_MountBossInfo>();
        news->type = type;
        for (const int32_t id : ids) {
            news->MountBossInfoList.add(make<MountBoss::sMountBossInfo>());
            news->MountBossInfoList.back()->nMountBossID = id;
        }
        replyToWindow(2016, 1, news);
    }

    Ref<MountBossPanelData> page;
};

TEST_F(MountBosses, ShareAPageThatShowsTheMirageAskedFor)
{
    // The first number is the mirage and the second the layer, counted from zero, with -1 for none
    // in particular.
    page->SendPanelMsg(2, -1);
    EXPECT_EQ(sent<MountBoss::Msg_C2S_Get_Base_Info>("MountBoss", 100)->type, 2);
    tellOf(2, {31, 21, 12, 11});
    EXPECT_THAT(layers(*page), ElementsAre("1", "*2", "3"));
    tellOf(1, {11});  // the list of another mirage comes late
    // Had the late list been taken, a single layer would be left.
    EXPECT_EQ(layers(*page).size(), 3);

    page->SendPanelMsg(3, 0);
    tellOf(3, {11, 21});
    EXPECT_THAT(layers(*page), ElementsAre("*1", "2"));
    page->SendPanelMsg(4, -1);
    tellOf(4, {11, 21});
    // The highest layer is chosen, as both are open.
    EXPECT_THAT(layers(*page), ElementsAre("1", "*2"));

    page->SendPanelMsg(5, -1);
    tellOf(5, {});
    EXPECT_TRUE(layers(*page).empty() && bosses(*page).empty());
    // With no boss to choose, a tap must do nothing, not even fail.
    tap("btn_Operate_go");
    EXPECT_TRUE(requests("MountBoss", 101).empty());
}

TEST_F(MountBosses, OfGodPowersAskForSuchPower)
{
    const auto state = make<GodPowerEquip::S_C_EnterGameSendData>();
    // One point short of layer 2. His level of 250 would be enough for that layer's map, so it is
    // the god power that keeps it closed.
    state->nGodPowerValue = 199;
    replyToWindow(1010, 1, state);
    page->SendPanelMsg(8, -1);
    tellOf(8, {11, 21, 31});
    EXPECT_THAT(layers(*page), ElementsAre("*1", "2"));
    tap("二层");
    tap("btn_Operate_go");
    EXPECT_TRUE(requests("MountBoss", 101).empty());
    // The limit itself is enough, and the page has to notice the new value without another list.
    state->nGodPowerValue = 200;
    replyToWindow(1010, 1, state);
    tap("btn_Operate_go");
    EXPECT_EQ(sent<MountBoss::Msg_C2S_MountBoss_Notify_EnterScene>("MountBoss", 101)->nMountBossID,
              21);
    EXPECT_EQ(Global::mGameMsgReceive->flyBossId, 21);
}

TEST_F(MountBosses, EnergyForGodPowersIsBoughtOnceForEachAnswer)
{
    const auto state = make<GodPowerEquip::S_C_EnterGameSendData>();
    state->nRemainBuyEnergyCnt = 4;
    replyToWindow(1010, 1, state);
    page->SendPanelMsg(8, -1);
    tellOf(8, {11});
    const auto tellEnergy = [&](int32_t energy, int32_t purchases, int32_t price) {
        const auto news = make<GodPowerEquip::S_C_RefreshEnergyData>();
        news->nEnergy = energy;
        news->nRemainBuyEnergyCnt = purchases;
        news->nBuyEnergyPrice = price;
        replyToWindow(1010, 6, news);
    };
    // Goes through the purchase up to the confirmation and returns how many requests went out
    // since the last reading. The frames let the dialog open and close.
    const auto buy = [&] {
        tap("addEnergy_btn");
        frames();
        tap("确定");
        frames();
        return requests("GodPowerEquip", 105).size();
    };
    tellEnergy(70, 3, 50);
    EXPECT_THAT(read("energyNum_lbl"), HasSubstr("70"));
    tap("addEnergy_btn");
    frames();
    EXPECT_THAT(read("content_lbl"), HasSubstr("花费50钻石"));
    tap("取消");
    EXPECT_EQ(buy(), 1);
    // Energy has changed but three purchases are still left, so this can't be the answer to the
    // purchase, and a second one must wait. When the count falls to 2 the first is settled and
    // buying works again.
    tellEnergy(69, 3, 50);  // after a fight
    EXPECT_EQ(buy(), 0);
    tellEnergy(79, 2, 50);
    EXPECT_EQ(buy(), 1);
}

struct SecretBosses : BossPages {
    SecretBosses()
    {
        page = open<SecretBossPanelData>("secretbosspanel");
        page->SetLayer(0);
        tips({"TIP_BOSSWINDOW_SECRETBOSSLOWTIP1", "TIP_BOSSWINDOW_SECRETBOSSLOWTIP2",
              "TIP_BOSSWINDOW_SECRETBOSSENTERTIPTEXT7", "TIP_BOSSWINDOW_SECRETBOSSTIP7"});
        setting("ENTER_SECRET_BOSS_COST", "7");
    }

    // Sets the ranks for boss 11 and shows the page anew with that boss alone. Both texts are
    // "tier;level": the lowest rank that may enter, and the rank from which entering costs
    // nothing.
    void offer(const Text& lowest, const Text& free) const
    {
        SecretBossDB& boss = *JsonDB::SecretBossDBDict.at(11);
        boss._low_vip_level = lowest;
        boss._vip_level = free;
        boss._items = 50;
        const auto news = make<SecretBoss::Msg_S2C_SecretBoss_Notify_SecretBossInfo>();
        news->secretBossInfo.add(make<SecretBoss::sSecretBossInfo>());
        news->secretBossInfo.back()->nSecretBossID = 11;
        page->node()->setActive(false);
        page->node()->setActive(true);
        replyToWindow(2007, 1, news);
    }
    // Taps the button. Returns "in" if he is taken to the boss, or else the words of the dialog.
    Text outcome()
    {
        pass(11);
        tap("secretbosspanel/btn_Operate_go");
        frames();
        // The request is looked for first, since there is no dialog to read once he has been let
        // in. Otherwise the dialog is cancelled, which leaves the screen free for the next
        // attempt.
        if (!requests("SecretBoss", 101).empty())
            return "in";
        const Text words = read("commtip/content_lbl");
        tap("取消");
        return words;
    }

    Ref<SecretBossPanelData> page;
};

TEST_F(SecretBosses, AskForAVipRankOrAFee)
{
    // Tier counts before level: against "3;5", tier 3 with level 4 falls short, and so does tier 2
    // even with level 9. Both may still enter for a fee. Below the lowest rank the dialog refuses
    // instead, with one text where a level is asked for, as in "2;3", and another for "2;0".
    const struct {
        const char *lowest, *free;
        int32_t tier, level;
        const char* outcome;
    } cases[] = {
        {"0;0", "0;0", 0, 0, "in"},
        {"2;3", "3;5", 3, 5, "in"},
        {"2;3", "3;5", 3, 4, "<TIP_BOSSWINDOW_SECRETBOSSENTERTIPTEXT7>"},
        {"2;3", "3;5", 2, 9, "<TIP_BOSSWINDOW_SECRETBOSSENTERTIPTEXT7>"},
        {"2;3", "0;0", 2, 2, "<TIP_BOSSWINDOW_SECRETBOSSLOWTIP1>"},
        {"2;0", "0;0", 1, 9, "<TIP_BOSSWINDOW_SECRETBOSSLOWTIP2>"},
        {"", "0;0", 3, 9, "<TIP_BOSSWINDOW_SECRETBOSSLOWTIP2>"},
    };
    for (const auto& one : cases) {
        hero().mVip = one.tier;
        hero().mVipLevel = one.level;
        offer(one.lowest, one.free);
        EXPECT_EQ(outcome(), one.outcome) << one.lowest << " " << one.free << " " << one.tier;
    }
}

TEST_F(SecretBosses, AskForTheFeeUntilThePlayerHasHadEnoughForToday)
{
    constexpr const char* setting = "SecretBossEnterTip";
    // Pays the fee, with or without ticking the box. Counting the request also takes it away, so a
    // later outcome() can't mistake it for its own.
    const auto agree = [&](bool isTicked) {
        pass(11);
        tap("secretbosspanel/btn_Operate_go");
        if (isTicked)
            tap("commtip/box");
        tap("commtip/确定");
        EXPECT_EQ(requests("SecretBoss", 101).size(), 1);
    };
    // Everyone may enter, but without a VIP tier it costs the fee.
    offer("0;0", "1;0");
    agree(true);
    EXPECT_EQ(outcome(), "in");
    const int32_t today = Settings::getInt(setting);
    // The tick is stored as the number of the day. Moving it back by one makes it yesterday's, and
    // the dialog returns.
    Settings::set(setting, today - 1);
    EXPECT_EQ(outcome(), "<TIP_BOSSWINDOW_SECRETBOSSENTERTIPTEXT7>");
    agree(false);
    // Agreeing without the tick removes the stored day altogether.
    EXPECT_FALSE(Settings::has(setting));
}

TEST_F(BossPages, OpenInTheirWindow)
{
    setting("THISSERVERBOSS_PANELPAGE_SET", "1302|99|1103|1104");
    // Page 1104 now asks for level 900, so its tab must be missing for a hero of level 250.
    row(JsonDB::system_openDBDict, 1104)._t_level_active = 900;
    const auto shownPage = [&]() -> Text {
        const auto page = shown<ThisServerBossPanelData>()->panelParent_tf->below<BossPanelData>();
        return page ? page->kind().system : "";
    };
    // Here the layer counts from one: 3 opens the third tab, where SetLayer would take 2.
    SystemOpenUtil::OpenPanel(1103, 3);
    frames();
    EXPECT_EQ(shownPage(), "WorldBoss");
    EXPECT_EQ(requests("WorldBoss", 100).size(), 1);
    tellOfAll();
    const auto page = shown<WorldBossPanelData>();
    EXPECT_THAT(layers(*page), ElementsAre("1", "2", "*3"));

    tap("战力首领");
    EXPECT_EQ(shownPage(), "PowerBoss");
    EXPECT_FALSE(shown("pagetab/秘境首领"));
    tap("世界首领");
    tap("世界首领");
    // Coming back to the page asks for its list once; tapping the tab that is already open must
    // neither ask again nor replace the page.
    EXPECT_EQ(requests("WorldBoss", 100).size(), 1);
    EXPECT_EQ(shown<WorldBossPanelData>(), page);

    tellOfAll();
    // The third layer is open but too high for him, so he has to change to the second before he
    // can go.
    tap("worldbosspanel/二层");
    tap("worldbosspanel/btn_Operate_go");
    frames();
    EXPECT_FALSE(shown<ThisServerBossPanelData>());
    // Page 1236 isn't among those set for this window, which then shows the power bosses.
    SystemOpenUtil::OpenPanel(1236);
    frames();
    EXPECT_EQ(shownPage(), "PowerBoss");
    reply(Id::cNotifyMapLeave);
    EXPECT_FALSE(shown<ThisServerBossPanelData>());
}

TEST_F(BossPages, ShowTheNewsThatTheyHaveAskedForLast)
{
    setting("THISSERVERBOSS_PANELPAGE_SET", "1103|1302");
    SystemOpenUtil::OpenPanel(1103);
    frames();
    tap("战力首领");
    tellOfAll();  // the answer comes late, as he is on another page by now
    tap("世界首领");
    tell({{11}, {21, 50, FieldBoss::Fallen}});
    // Only the second list has boss 21 fallen. Keeping the late first one would leave the row
    // without its 50 seconds.
    EXPECT_EQ(bossRow(*shown<WorldBossPanelData>(), 0)->fresh_lbl->text(), "00:50");
}

TEST_F(BossPages, OfTheMirageOpenInTheirWindow)
{
    setting("CROSSSERVERPAGEBOSS_PANELPAGE_SET", "1105|123800|123801|123807");
    // Reading the request takes it away, so the second call sees what the tab has asked for and
    // not the opening.
    const auto asked = [&] {
        return sent<MountBoss::Msg_C2S_Get_Base_Info>("MountBoss", 100)->type;
    };
    hero().mLevel = 300;
    SystemOpenUtil::OpenPanel(123801, 2);
    frames();
    EXPECT_EQ(asked(), 2);
    const auto page = shown<MountBossPanelData>();
    tap("神力幻境");
    EXPECT_EQ(asked(), 8);
    // The mirages differ in the type they ask for but share one page, which has to survive the
    // change of tab.
    EXPECT_EQ(shown<MountBossPanelData>(), page);
}

}
