/*
 * Checks what floats over the figures on the map: names, titles, health bars, countdowns and
 * speech bubbles. A test lets the hero meet a figure, finds its plate in SceneUIManager by the id
 * of the figure's node, and changes something through a server reply, a local message, a setting
 * or a table row. Time must pass where the plate follows on a later update. Then the widgets are
 * read for what a player would see. Plates are pooled, so a held plate can come to serve another
 * figure.
 */
#include "actors/actor/player3d.h"
#include "actors/head_ui/scene_head_name_item_data.h"
#include "actors/head_ui/scene_head_talk_item_data.h"
#include "actors/head_ui/scene_ui_manager.h"
#include "config/json_db.h"
#include "core/events/event_ids.h"
#include "engine/render/renderer.h"
#include "engine/scene/camera.h"
#include "engine/widgets/controls.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "messages/GuildWar.h"
#include "messages/MarrySystem.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "protocol/records/map.h"
#include "protocol/records/skill.h"
#include "settings/setting3d_static.h"
#include "tables/mapinfoDB.h"
#include "tables/mondefDB.h"
#include "tables/titleDB.h"
#include "tests/kit/on_the_map.h"
#include "world/camera/camera_manager.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"

namespace {

struct NamePlates : OnTheMap {
    using Plate = Ref<SceneHeadNameItemData>;

    static Plate plateOf(const Ref<Player3D>& figure)
    {
        return SceneUIManager::sceneObjHeadNames.get(figure->node()->instanceId());
    }
    Plate meetPlayer(uint32_t id, int32_t x = 32, int32_t y = 30)
    {
        return plateOf(meet(id, Ghost::GHOST_TYPE_PLAYER, x, y));
    }
    Plate meetWolf(uint32_t id, int32_t effects = 0)
    {
        return plateOf(meet(id, Ghost::GHOST_TYPE_MONSTER, 32, 31, effects));
    }
    static bool isSeen(const Ref<Component>& widget) { return widget->node()->activeInTree(); }
    // A hidden label answers with a marker, so a comparison fails for a text that is right but not
    // shown.
    static Text says(const Ref<Label>& line) { return isSeen(line) ? line->text() : "(hidden)"; }
    void wear(uint32_t id, int16_t title) const
    {
        reply(Id::cNotifyTitleUsed, id, title, int16_t(0), int16_t(0), Text("侠"), Text(), Text());
    }
};

TEST_F(NamePlates, KeepOverTheHeadAndAreParkedOutOfView)
{
    const Plate plate = meetPlayer(71);
    pass(1);
    // Plate and figure are seen by different cameras, so their world positions can't be compared.
    // Both are projected to the screen and must meet there, 150 + 70 = 220 units above the
    // figure's position.
    const Vec3 head = plate->player->node()->position() + Vec3{0, 150 + 70, 0};
    const Vec3 wanted = CameraManager::MainCamera()->worldToScreen(head);
    const Vec3 pixel = CameraManager::QuillCamera()->worldToScreen(plate->node()->position());
    EXPECT_NEAR(pixel.x, wanted.x, 1);
    EXPECT_NEAR(pixel.y, wanted.y, 1);
    EXPECT_EQ(says(plate->name_lbl), "路人71");
    EXPECT_EQ(says(plateOf(&body())->name_lbl), hero().mName);

    plate->player->SetPositionLogic(30, 58, true);  // behind the camera
    frames();
    EXPECT_NEAR(plate->node()->position().x, 10000, 1);
}

TEST_F(NamePlates, KeepOffOneAnotherWithAllTheirLines)
{
    const Plate nearOne = meetPlayer(71, 32, 30), farOne = meetPlayer(72, 32, 29);
    wear(71, 1001);
    pass(2);
    // The root's offset is added because box() alone would not tell of a plate that was shifted as
    // a whole.
    const auto bottom = [](const Plate& plate) {
        return plate->box().y + plate->root_go->localPosition().y;
    };
    EXPECT_GT(nearOne->box().height, 50);
    EXPECT_GE(bottom(farOne) + 0.01f, bottom(nearOne) + nearOne->box().height);
}

TEST_F(NamePlates, HideTheNamesOfTheFarByTheRangeOfEachMap)
{
    // The range reads as columns|rows, edge included. From 30,30 the first player is 10 columns
    // and 8 rows away and keeps his name; the second is 11 columns away and loses it. From 31,31
    // the first is 9 rows away and the second 10 columns, so they change places.
    row(JsonDB::mapinfoDBDict, "village")._name_range = "10|8";
    const Plate atEdge = meetPlayer(71, 40, 22), beyond = meetPlayer(72, 41, 30);
    pass(0.6);
    EXPECT_TRUE(isSeen(atEdge->name_lbl));
    EXPECT_FALSE(isSeen(beyond->name_lbl));
    body().SetPositionLogic(31, 31, true);
    pass(0.6);
    EXPECT_FALSE(isSeen(atEdge->name_lbl));
    EXPECT_TRUE(isSeen(beyond->name_lbl));

    row(JsonDB::mapinfoDBDict, "field")._name_range = "";
    travel("field", 10, 30);
    const Plate pooled = meetPlayer(73, 28, 30);
    // The hero stands at column 10, so 18 columns lie between them, more than the first map
    // allowed. There is no wait here: a new plate must start out right.
    EXPECT_TRUE(isSeen(pooled->name_lbl));
}

TEST_F(NamePlates, TellByColourHowAPlayerStandsToTheHero)
{
    allowError("缺少地图配置");  // the tables have no row for the test's maps
    const Plate plate = meetPlayer(71);
    Ghost& other = *plate->ig;
    hero().mGuildName = "听雨楼";
    hero().mGuildTitle = other.mGuildTitle = 201;
    hero().mGroupID = 8;

    // The cases fix which rule wins. In mode 101 a value of 99 leaves the plain colour, 100 gives
    // yellow and 200 gives red, even with a state of 1, which at 199 gives grey. A shared group in
    // mode 102 and a shared guild in mode 103 outweigh a value of 250.
    const struct {
        int32_t mode;
        const char* guild;
        bool isMate;
        int32_t pkValue, pkState, war;
        uint32_t color;
    } cases[] = {
        {101, "", false, 99, 0, 0, 0x381414},      {101, "", false, 100, 0, 0, 0xFFFF00},
        {101, "", false, 199, 1, 0, 0x888888},     {101, "", false, 200, 1, 0, 0xFF0000},
        {101, "听雨楼", false, 0, 0, 0, 0x078707}, {102, "", true, 250, 0, 0, 0x078707},
        {102, "", false, 250, 0, 0, 0xFF0000},     {103, "听雨楼", false, 250, 0, 0, 0x0C747E},
        {103, "断刀门", false, 0, 0, 0, 0xFF99FF}, {101, "听雨楼", false, 0, 1, 1, 0x339900},
        {101, "断刀门", false, 0, 0, 1, 0xFF00FF}, {101, "", false, 0, 1, 1, 0x888888},
    };
    for (const auto& one : cases) {
        // All cases share one figure, so every input is set anew. The notice goes last, because
        // the colour has to be worked out from the fields written before it.
        hero().mAttackMode = one.mode;
        other.mGuildName = one.guild;
        other.mGroupID = one.isMate ? 8 : 9;
        client->mWarState = one.war;
        reply(Id::cNotifyPKStateChange, other.mID, one.pkValue, one.pkState);
        EXPECT_EQ(plate->name_lbl->effectColor(), Color::fromHex(one.color)) << &one - cases;
    }

    hero().mAttackMode = 105;
    // The second step changes only the hero's camp, yet the other's plate must turn from red to
    // green.
    for (const auto& [id, camp, color] :
         {std::tuple(71u, 2, 0xFF0000u), {hero().mID, 2, 0x078707u}, {71u, 3, 0xFF0000u}}) {
        reply(Id::cNotifyTeamInfo, id, camp, Text("青龙"));
        EXPECT_EQ(plate->name_lbl->effectColor(), Color::fromHex(color)) << camp;
    }

    // On this map the notice gives the plain colour, although 150 lies in the yellow range of mode
    // 101 and camp 3 has just given red.
    world::map()->mMap_ID = "mwmk";
    reply(Id::cNotifyPKStateChange, other.mID, 150, 0);
    EXPECT_EQ(other.mNameColor, 0x381414);
}

TEST_F(NamePlates, StackAPlayersLinesAndComeCleanFromThePool)
{
    const Plate plate = meetPlayer(71);
    // The prefix in brackets is dropped from the names of guild and mate, while the number at the
    // end stays.
    plate->ig->mGuildName = "【3服】听雨楼(1)";
    plate->ig->mGuildTitle = 204;
    plate->ig->mVipLevel = 2;
    plate->ig->mRealm = 3;
    plate->player->ShowCoupleName = true;
    const auto marriage = make<MarrySystem::S_C_DisMateTitle>();
    marriage->nID = 71;
    marriage->strMateName = "【3服】阿青";
    replyToWindow(102, 9, marriage);
    MsgDispatch::SendMsg(Id::S_C_Ntfy_Realm_Info, 71);
    wear(71, 1001);

    EXPECT_EQ(says(plate->guildName_lbl), "<听雨楼(1)>会长");
    EXPECT_EQ(says(plate->coupleName_lbl), "阿青的伴侣");
    EXPECT_EQ(says(plate->vipLv_lbl), "黄金VIP");
    EXPECT_EQ(says(plate->realm_lbl), "[金丹]");
    EXPECT_EQ(says(plate->titleName_lbl), "侠");
    // Positions are centres, so half a height is added to each lower edge, and lines are 2 units
    // apart. With a name of 20 and lines of 18, the name sits at 6 + 10 = 16, the guild at 8 + 20
    // + 9 = 37 and the title, 34 high, at 12 + 20 + 36 + 17 = 85.
    const int32_t name = plate->name_lbl->height(), line = plate->guildName_lbl->height();
    EXPECT_EQ(plate->name_tb->node()->localPosition().y, 6 + name / 2);
    EXPECT_EQ(plate->otherName_go->localPosition().y, 8 + name + line / 2);
    EXPECT_EQ(plate->title_tex->node()->localPosition().y, 12 + name + 2 * line + 34 / 2);

    Setting3DStatic::hideOtherName = true;
    MsgDispatch::SendMsg(LocalMsgType::SETTING_OTHER_NAME_ACTIVE, {}, true);
    for (const auto& label : {plate->name_lbl, plate->guildName_lbl, plate->realm_lbl})
        EXPECT_FALSE(isSeen(label));
    EXPECT_TRUE(isSeen(plateOf(&body())->name_lbl));

    reply(Id::cNotifyMapBye, 71);
    // Wolves are met until one gets the very same plate object, so the test doesn't depend on the
    // order in which the pool hands plates out.
    for (uint32_t wolf = 100; meetWolf(wolf) != plate; ++wolf)
        ASSERT_LT(wolf, 130) << "the pool hands it out again";
    // The setting still hides the names of others, so the text is read directly and not through
    // says().
    EXPECT_EQ(plate->name_lbl->text(), "Lv9 路人");
    for (const auto& label :
         {plate->name_lbl, plate->coupleName_lbl, plate->vipLv_lbl, plate->titleName_lbl})
        EXPECT_FALSE(isSeen(label));
}

TEST_F(NamePlates, ShowTitlesAsTheSettingsAndTheDistanceAllow)
{
    row(JsonDB::titleDBDict, 1001)._showNameIs = 0;
    const Plate own = plateOf(&body()), other = meetPlayer(71);
    wear(hero().mID, 1001);
    wear(71, 1001);
    // The renderer draws the title with the texture of title_tex, which itself stays hidden.
    EXPECT_EQ(other->title_render->material()->mainTexture(), other->title_tex->mainTexture());
    EXPECT_FALSE(isSeen(other->title_tex));

    for (const auto& [setting, showsOwn, showsOther] :
         {std::tuple(&Setting3DStatic::hideTitle, false, false),
          {&Setting3DStatic::hideSelfTtile, false, true},
          {&Setting3DStatic::hideOtherTitle, true, false}}) {
        *setting = true;
        // The message carries no value, so the flag has to be written before it is sent.
        MsgDispatch::SendMsg(LocalMsgType::SETTING_TITLE_ACTIVE);
        pass(0.6);
        EXPECT_EQ(isSeen(own->title_render), showsOwn);
        EXPECT_EQ(isSeen(other->title_render), showsOther);
        *setting = false;
    }

    // The last round left this title hidden. It is worn again so that the distance, not the old
    // setting, is what hides it below. At 11 columns the name still shows.
    wear(71, 1001);
    other->player->SetPositionLogic(41, 30, true);
    pass(0.6);
    EXPECT_FALSE(isSeen(other->title_render));
    EXPECT_TRUE(isSeen(other->name_lbl));
}

TEST_F(NamePlates, ShowTheTitleOfAStatusInsteadOfTheOwnWhileItLasts)
{
    constexpr int32_t titled = 100023;
    allowError("11401");  // the title of this status has no picture here
    const Plate other = meetPlayer(71);
    wear(71, 1001);
    EXPECT_TRUE(isSeen(other->title_render));
    for (const bool lasts : {true, false}) {
        reply(Id::cNotifyStatusChange, 71, titled, int32_t(lasts), 0, 0, 0, Text(), 0);
        pass(0.6);
        // A title without a picture leaves the renderer unseen, which is how the replacement shows
        // here. Afterwards the own title must return without a new title notice.
        EXPECT_EQ(isSeen(other->title_render), !lasts);
    }
}

TEST_F(NamePlates, ShowAWoundForThreeSecondsAndABossAlways)
{
    const Plate wolf = meetWolf(71), boss = meetWolf(72, 1), friendly = meetPlayer(73);
    EXPECT_FALSE(isSeen(wolf->hpProgress_sd));
    EXPECT_TRUE(isSeen(boss->hpProgress_sd));

    hero().mAttackMode = 101;
    friendly->player->RefreshHpBar(true);
    wolf->player->SetHP(40, 100);
    boss->player->SetHP(70, 100);
    // The checks stand on both sides of three seconds: 2.8, then 2.8 + 0.4 = 3.2.
    pass(2.8);
    EXPECT_TRUE(isSeen(wolf->hpProgress_sd));
    EXPECT_FLOAT_EQ(wolf->hpColor_spr->fillAmount(), 0.4f);
    EXPECT_EQ(wolf->hpColor_spr->spriteName(), "thin_bar_red");
    EXPECT_EQ(friendly->hpColor_spr->spriteName(), "thin_bar_green");
    pass(0.4);
    EXPECT_FALSE(isSeen(wolf->hpProgress_sd));
    EXPECT_TRUE(isSeen(boss->hpProgress_sd));
    EXPECT_TRUE(isSeen(boss->name_lbl));

    // A maximum of zero leaves no share to draw, so even a boss loses the bar.
    boss->player->SetHP(0, 0);
    frames();
    EXPECT_FALSE(isSeen(boss->hpProgress_sd));
}

TEST_F(NamePlates, CountDownToTheReturnOfABoss)
{
    allowError("缺少地图配置");  // the tables have no row for the test's maps
    tip("S_H_N_I_D_11685", "{0}|{1}");
    const Plate boss = meetWolf(72, 1);
    world::map()->mMap_ID = "supremeboss4a";
    reply(Id::cNotifyBossDie, 72, 3, 0);
    EXPECT_TRUE(says(boss->bossDieTime_lbl).starts_with("路人72|3"));
    EXPECT_FALSE(isSeen(boss->name_lbl));
    EXPECT_TRUE(boss->reliveBtn_go->activeInTree());
    EXPECT_NEAR(boss->node()->position().y, 30, 0.01);
    // Four seconds are more than the three announced, yet the line still reads 1: the countdown
    // waits there until the notice with zero clears it.
    pass(4);
    EXPECT_TRUE(says(boss->bossDieTime_lbl).starts_with("路人72|1"));
    reply(Id::cNotifyBossDie, 72, 0, 0);
    EXPECT_FALSE(isSeen(boss->bossDieTime_lbl));
}

TEST_F(NamePlates, GiveABossThatRisesInItsPlaceItsNameBack)
{
    const Plate boss = meetWolf(72, 1);
    const Text name = says(boss->name_lbl);
    reply(Id::cNotifyDie, 72, 0, 99u);
    reply(Id::cNotifyBossDie, 72, 30, 0);
    pass(1);
    EXPECT_FALSE(isSeen(boss->name_lbl));
    EXPECT_TRUE(isSeen(boss->bossDieTime_lbl));
    // No notice with zero comes and most of the 30 seconds are left, so the return itself must end
    // the countdown.
    reply(Id::cNotifyRelive, 72, 0);
    EXPECT_EQ(says(boss->name_lbl), name);
    EXPECT_FALSE(isSeen(boss->bossDieTime_lbl));
}

TEST_F(NamePlates, GiveAThingOfNobodyALineAboveAndBelowItsName)
{
    const Plate thing = plateOf(meet(74, Ghost::GHOST_TYPE_NEUTRAL, 32, 31));
    reply(Id::cNotifyNameAdd, 74, "上", "下");
    EXPECT_EQ(says(thing->name_lbl), "上\n路人\n下");
}

TEST_F(NamePlates, TakeAHeroWhoArrivesBehindHisShield)
{
    // The status is set before the journey, so the new body and its plate are built with it
    // already on.
    hero().mStatus.set(0, make<InterMsg::InterStatus>());
    travel("field", 10, 30);
    EXPECT_EQ(says(plateOf(&body())->name_lbl), hero().mName);
}

TEST_F(NamePlates, NameTheColumnsOfTheGuildWarByTheirOwners)
{
    const Plate column = meetWolf(72);
    DisplayMap::mGuildWarMainCTeam = 2;
    const auto places = make<GuildWar::Msg_S2C_GuildWar_Send_Init>();
    places->posList.add(make<GuildWar::sGuildWarColumnPosInfo>());
    // The monster is linked to its owner in two steps: its cell 32,31 matches the position with
    // nID 3, and that number picks the entry in the column list.
    std::tie(places->posList[0]->nID, places->posList[0]->nPosX, places->posList[0]->nPosY) =
        std::tuple(3, 32, 31);
    const auto war = make<GuildWar::Msg_S2C_GuildWar_Update_War_Info>();
    war->columnlist.add(make<GuildWar::sGuildWarColumnInfo>());
    war->columnlist[0]->nID = 3;
    MsgDispatch::SendMsg("GuildWarPanelLogic_UPDATE_WAR_DATA", war, true);

    for (const auto& [owner, camp, text, color] :
         {std::tuple("", 0, "路人72（无人占领）", 0x078707u),
          {"听雨楼", 2, "路人72\n(听雨楼)", 0x078707u},
          {"断刀门", 1, "路人72\n(断刀门)", 0xFF0000u}}) {
        // The receiver keeps the war object sent above, so these changes reach it without another
        // war message. Camp 2 equals mGuildWarMainCTeam and gives green, camp 1 gives red.
        war->columnlist[0]->strOwner = owner;
        war->columnlist[0]->nOwnerCamp = camp;
        MsgDispatch::SendMsg("GuildWarPanelLogic_UPDATE_MONSTER_DATA", places, true);
        EXPECT_EQ(says(column->name_lbl), text);
        EXPECT_EQ(column->name_lbl->effectColor(), Color::fromHex(color));
    }
    war->columnlist[0]->strOwner = "听雨楼";
    MsgDispatch::SendMsg("GuildWarPanelLogic_UPDATE_WAR_DATA", war, true);
    EXPECT_EQ(says(column->name_lbl), "路人72\n(听雨楼)");
    column->player->SetHP(40, 100);
    frames();
    EXPECT_EQ(says(column->name_lbl), "路人72\n(听雨楼)") << "under a blow";
}

TEST_F(NamePlates, GoBackWhenBoundToNothingAndLeaveTheOthers)
{
    const Plate plate = meetPlayer(71);
    const int32_t others = SceneUIManager::sceneObjHeadNames.size() - 1;
    // The call passes the hero's node id but no figure. The plate must give up its own entry, that
    // of 71, and not the one under the id passed in.
    plate->SetObjectData(uint32_t(body().node()->instanceId()), nullptr, Ghost::GHOST_TYPE_PLAYER);
    EXPECT_EQ(SceneUIManager::sceneObjHeadNames.size(), others);
    EXPECT_TRUE(plateOf(&body()));
}

TEST_F(NamePlates, BubblesSpeakOnlyTheLinesOfTheirPresentOwner)
{
    const Ref<Player3D> silent = meet(71, Ghost::GHOST_TYPE_MONSTER, 32, 31);
    EXPECT_FALSE(SceneUIManager::sceneNpcHeadsTalk.has(silent->node()->instanceId()));
    // The row changes after the first wolf is built, so it gives lines only to figures met from
    // here on.
    row(JsonDB::mondefDBDict, 2001)._t_headtext = {"嗷呜！"};  // no gap between its lines is given
    const Ref<Player3D> loud = meet(72, Ghost::GHOST_TYPE_MONSTER, 32, 32);
    EXPECT_TRUE(SceneUIManager::sceneNpcHeadsTalk.has(loud->node()->instanceId()));

    const Ref<Node> speaker = silent->node();
    SceneUIManager::InitSceneNpcTalk(71, speaker, "狼", {"旧话"}, 100, 1);
    SceneUIManager::InitSceneNpcTalk(71, speaker, "狼", {Text(60, 'w')}, 100, 20);
    // The same bubble serves the later talk of this speaker too, so one reference lasts to the
    // end.
    const auto bubble = SceneUIManager::sceneNpcHeadsTalk.at(speaker->instanceId());
    ASSERT_TRUE(until([&] { return bubble->offset_tf->active(); }, 4.2));
    // Sixty letters fill the label to its widest, 245, and the sprite adds 34 in both directions:
    // 245 + 34 = 279.
    EXPECT_EQ(bubble->bubble_spr->width(), 245 + 34);
    EXPECT_EQ(bubble->bubble_spr->height(), bubble->word_lbl->height() + 34);
    // The bubble must have closed before the watch begins, since until returns at once if it is
    // still open. A timer left from the replaced talk would show within the ten seconds.
    pass(3.1);
    EXPECT_FALSE(until([&] { return bubble->offset_tf->active(); }, 10));

    SceneUIManager::InitSceneNpcTalk(71, speaker, "狼", {"嗷呜！"}, 100, 5);
    ASSERT_TRUE(until([&] { return bubble->offset_tf->active(); }, 4.2));
    // He dies while his bubble is open; it may close in its time, but no further line may follow.
    silent->Die();
    pass(3.1);
    EXPECT_FALSE(until([&] { return bubble->offset_tf->active(); }, 10));
}

}
