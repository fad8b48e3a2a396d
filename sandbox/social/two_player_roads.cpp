/*
 * Plays three stories for two players, a friendship, a team and a talk in four channels, by
 * tapping through their clients. He runs lead and she runs accompany; meet holds each until the
 * other has come as far, so both routines of a story pass the same number of meets. Between meets
 * they wait for what the other's deeds bring to their own screen. In the team and the talk he also
 * calls the server's parts to set the scene, with a wound, a vote, loot, memberships and the
 * contents of his bag.
 */
#include "sandbox/social/two_player_roads.h"

#include "actors/hero/player3d_main.h"
#include "config/json_db.h"
#include "core/global.h"
#include "protocol/records/character.h"
#include "protocol/records/chat.h"
#include "sandbox/boot/login_server.h"
#include "sandbox/combat/health_server.h"
#include "sandbox/guild/guild_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/social/people_server.h"
#include "sandbox/social/team/team_server.h"
#include "sandbox/social/team_dungeon/team_dungeon_server.h"
#include "sandbox/tour/finger.h"
#include "sandbox/world.h"
#include "sandbox/world/map_server.h"
#include "social/chat_panel/chat_item_data.h"
#include "social/chat_panel/chat_panel_data.h"
#include "social/chat_panel/chat_panel_logic.h"
#include "social/team/own_team.h"
#include "tables/itemdefDB.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"
#include "world/map/guild_util.h"

using namespace sandbox;

static const Text he = LoginServer::veteranName, she = LoginServer::companionName;

Routine TwoFriendsRoad::lead()
{
    co_await openFunction("好友");
    co_await tap("AddFriend_Button");
    co_await type("mFind_input", she);
    co_await tap("查找");
    co_await see("recommendfrienditem/" + she);
    co_await tap("recommendfrienditem/添加");
    co_await tap("addfriendpanel/closeSpr");
    co_await meet();

    co_await see("frienditem/" + she);
    co_await type("friendpanel/mInput", "今晚一起去狼王的洞穴？");
    co_await tap("friendpanel/发送");
    co_await see("friendchatitem/好，我在村口等你");
    co_await picture("talk");
    // She blocks him only after this meet, so the talk can still be pictured. Her entry then
    // leaves his list though he does nothing himself.
    co_await meet();

    co_await seeGone("frienditem/" + she);
    co_await picture("forsaken");
}

Routine TwoFriendsRoad::accompany()
{
    co_await meet();
    co_await tap("FriendIcon");
    co_await see("friendapplyitem/" + he);
    co_await picture("request");
    co_await tap("friendapplyitem/同意");
    co_await tap("friendapplypanel/closeSpr");

    co_await tap("mPrivateMessageIcon");
    co_await see("friendchatitem/mMsg", "今晚一起去狼王的洞穴？");
    co_await type("friendpanel/mInput", "好，我在村口等你");
    co_await tap("friendpanel/发送");
    co_await meet();

    co_await tap("frienditem/mTouXiangBg");
    co_await see("friendattributepanel/mName", he);
    co_await picture("card");
    co_await tap("Block");
    co_await tap("确定");
    co_await tap("好友");
    co_await tap("Relations/Blacklist");
    co_await see("frienditem/" + he);
}

Routine TwoInTeamRoad::lead()
{
    constexpr int32_t sword = 20304;
    // The list needs a name of its own, because ranges::find returns no usable iterator for a
    // temporary vector. She has to be online, since the result is read at once.
    const std::vector<const Role*> people = part<PeopleServer>().online();
    const Text companion = std::to_string((*std::ranges::find(people, she, &Role::name))->id);
    co_await tap("SpriteTeam");
    co_await tap("miniteam/bgObj");
    co_await tap("创建队伍");
    co_await tap("Place1/Invite");
    co_await tap(companion + "/0_ButtonBG");
    co_await tap("teaminvitorpanel/closeSpr");
    co_await see("Place1/NameLabel", she);
    co_await tap("队伍设置");
    co_await type("teamsetpanel/mLevel", "80");
    co_await tap("teamsetpanel/Sure");
    co_await see("levelLimit_lbl", "80");
    co_await meet();

    co_await tap("队长指令");
    co_await tap("召唤跟随");
    co_await expect("her following", [] { return OwnTeam::at(1)->status == OwnTeam::following; });
    co_await picture("team");
    co_await tap("closeBtn");
    // Only he is given a goal. She has to come within 4 of x 24 by following him, so an x of 21
    // would do and 20 would not.
    DisplayMap::mTarget->AutoGotoLogic(24, 36, 0);
    // The wound is for her to see: she waits until his health in her team list is below its
    // maximum.
    part<HealthServer>().hurt(player(), 12000, "狼王");
    part<HealthServer>().tell(player());
    co_await meet();

    // Without a callback an agreed vote just closes the window, which he waits for below, and
    // without entries each voter reads 2/2.
    part<TeamDungeonServer>().callVote(player(), "狼王洞穴");
    co_await tap("Button2BG");
    co_await seeGone("teaminfbtip/Title");
    const auto swords = [&] { return player().role->state<Belongings>().count(sword); };
    const int64_t swordsBefore = swords();
    part<TeamDungeonServer>().offerLoot(player(), sword);
    co_await tap("teampickitem/Dice");
    co_await meet();

    // matesOf leaves him out, so only her session is closed. She stays a member: her figure goes,
    // while her entry is marked offline.
    for (Session* mate : part<TeamServer>().matesOf(player()))
        mate->close();
    co_await expect("her absence", [this] {
        return !otherPlayer() && OwnTeam::at(1)->status == OwnTeam::offline;
    });
    co_await picture("alone");
    // She has made no choice and stays awaited while she is away, so the roll ends only when the
    // server's 17 seconds are over. He wins as the first who wanted the sword.
    co_await expect("the sword, without her choice", [&] { return swords() == swordsBefore + 1; });
    co_await expect("her return", [this] { return bool(otherFigure()); });
    co_await picture("together");
    co_await meet();

    co_await seeGone("Row1/mObj");
}

Routine TwoInTeamRoad::accompany()
{
    co_await tap("SpriteTeam");
    co_await tap("mTeamIcon");
    co_await see("teaminvitorlist/" + he);
    co_await picture("invitation");
    co_await tap("6_Operation");
    co_await see("Row0/NameLabel", he);
    co_await meet();

    co_await tap("SpriteTeam");
    co_await see("levelLimit_lbl", "80");
    co_await see(he + "召唤你跟随，去吗？");
    co_await picture("call");
    co_await tap("确定");
    co_await see("QianWangButtonFont", "取消跟随");
    co_await tap("closeBtn");
    co_await expect("her way to him", [] { return std::abs(world::self()->mX - 24) < 4; });
    co_await picture("follows");
    co_await meet();

    co_await expect("his wound", [] { return OwnTeam::at(0)->curHp < OwnTeam::at(0)->maxHp; });
    co_await see("teaminfbtip/Title", "狼王洞穴");
    co_await picture("vote");
    co_await tap("Button2BG");
    co_await see("teampickpanel");
    co_await picture("loot");
    co_await meet();

    co_await see("content_lbl", Global::GetTip("UIM_R_10520"));
    co_await picture("cut");
    co_await tap("MButton_btn");
    co_await start();
    co_await arrive();
    co_await expect("her team", [] { return OwnTeam::members().size() == 2; });
    co_await picture("back");
    co_await meet();

    // Row 0 is the leader's and row 1 her own, so she opens the menu on herself.
    co_await tap("Row1/mObj");
    co_await tap("teammemberoperate/退出队伍");
    co_await see("miniteam/TipLabel");
}

// Neighbouring entries differ by 6 in x, while she accepts a distance below 2. After the first
// channel she stands near 35, so the second link really has to take her to 29; with equal places
// the check would pass without a walk.
static constexpr struct {
    const char* tab;
    int32_t x;  // where the speaker stands when he uses this channel
} channels[] = {{"tab1", 35}, {"tab2", 29}, {"tab3", 35}, {"tab4", 29}};

Routine TwoTalkersRoad::lead()
{
    constexpr int32_t sword = 20202;
    auto& belongings = part<BelongingsServer>();
    // Empties the bag, so that the sword is on its first page.
    for (const int32_t type : JsonDB::itemdefDBDict.keys())
        if (const int64_t held = player().role->state<Belongings>().count(type); held > 0)
            belongings.subtract(player(), type, held);
    belongings.add(player(), sword, 1);
    Guild& guild = part<GuildServer>().found(player().role->id, "【1服】白鹿书院");
    auto& teams = part<TeamServer>();
    Team& team = teams.found(player().role->id, 1);
    // He is among the players too and already belongs to both. She waits for exactly two members,
    // so admitting him again must not add an entry.
    for (const Session* mate : world().game->players()) {
        part<GuildServer>().admit(guild, mate->role->id);
        teams.admit(team, mate->role->id);
    }
    co_await tap("ChatButton");
    for (const auto& [tab, x] : channels) {
        part<MapServer>().place(player(), x, 33);
        co_await realSeconds(0.5);
        co_await tap(Text("chatpanel/") + tab);
        co_await type("mInputMsg", "看看我的");
        co_await tap("chatpanel/pick");
        co_await tap("face2/mBiaoQing");
        co_await tap("mSmileContent/bag");
        co_await tap("item20202/mIconBg");
        co_await tap("chatpanel/send");
        co_await tap("chatpanel/place");
        co_await meet();
    }
}

Routine TwoTalkersRoad::accompany()
{
    co_await expect("the guild and the team",
                    [] { return GuildUtil::IsInGuild() && OwnTeam::members().size() == 2; });
    for (const auto& [tab, x] : channels) {
        co_await tap("side/world");
        co_await tap(Text("chatpanel/") + tab);
        co_await tapLink("local_goodsTips");
        co_await see("matitemtip/青锋剑");
        co_await picture(tab);
        co_await tap("matitemtip/close_btn");
        co_await seeGone("matitemtip/青锋剑");
        co_await tapLink("local_GPS");
        // Following the place link closes the chat, which is why each round opens it again.
        co_await seeGone("chatpanel");
        co_await expect("his side", [&] { return std::abs(world::self()->mX - x) < 2; });
        co_await meet();
    }
}

Routine TwoTalkersRoad::tapLink(Text kind)
{
    std::optional<Vec2> place;
    co_await expect("the link " + kind, [&] {
        const Ref<ChatPanelData> panel = findNode("UI")->below<ChatPanelData>();
        const Ref<LogicLibrary::ChatPanelLogic> logic =
            panel ? panel->GetLogic<LogicLibrary::ChatPanelLogic>() : nullptr;
        // Goes from the last row to the first and stops at the first hit, so of several links of
        // this kind the last is taken. With three rows it tries 2, 1 and 0; without a panel there
        // are no rows, and the wait goes on.
        for (int row = logic ? logic->mRows.size() : 0; row-- > 0 && !place;)
            place = Finger::linkIn(logic->mRows[row]->mMsg, kind);
        return place.has_value();
    });
    // The touch begins in one frame and ends in the next, so that the client gets the two phases
    // apart.
    Input::feed(Touch{0, Phase::Began, *place});
    co_await nextFrame();
    Input::feed(Touch{0, Phase::Ended, *place});
    co_await realSeconds(0.3);
}
