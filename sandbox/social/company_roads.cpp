/*
 * Walks a player through the windows for friends and teams by tapping, typing and waiting for what
 * should appear. What other people do is caused by direct calls to the server's parts. The steps
 * of a travel run in order and build on each other: block needs the friend whom search added, and
 * lead needs the members whom gatherTeam brought in.
 */
#include "sandbox/social/company_roads.h"

#include "sandbox/actors/character_server.h"
#include "sandbox/combat/health_server.h"
#include "sandbox/social/friends/friend_server.h"
#include "sandbox/social/people_server.h"
#include "sandbox/social/team/team_server.h"
#include "sandbox/social/team_dungeon/team_dungeon_server.h"
#include "social/team/own_team.h"

using namespace sandbox;

Routine FriendsRoad::travel()
{
    co_await enterAsVeteran();
    co_await search();
    co_await agree();
    co_await talk();
    co_await block();
}

Routine FriendsRoad::search()
{
    co_await openFunction("好友");
    co_await picture("alone");
    co_await tap("AddFriend_Button");
    co_await see("addfriendpanel/叶孤舟");
    co_await picture("recommended");
    // Just a part of the name 苏晚晴, so a search by fragment has to find her.
    co_await type("mFind_input", "晚晴");
    co_await tap("查找");
    // Waits until the recommended player has left the list. Otherwise the button that adds
    // everyone could still act on the recommendations instead of the search result.
    co_await seeGone("addfriendpanel/叶孤舟");
    co_await tap("一键添加");
    co_await see("frienditem/苏晚晴");
    co_await tap("closeBtn");
}

Routine FriendsRoad::agree()
{
    // Two requests, so that one can be accepted by its own button and the other by the button for
    // all of them.
    part<FriendServer>().askFriendship(PeopleServer::Archer, player().role->id);
    part<FriendServer>().askFriendship(PeopleServer::Novice, player().role->id);
    co_await tap("FriendIcon");
    co_await picture("requests");
    co_await tap("friendapplyitem/同意");
    co_await tap("全部同意");
    co_await openFunction("好友");
    co_await see("frienditem/燕北归");
    co_await see("frienditem/小荷");
}

Routine FriendsRoad::talk()
{
    co_await type("friendpanel/mInput", "一起去狼王的洞穴吗？");
    co_await tap("mBiaoqing_KuangCol");
    co_await tap("face3");
    co_await picture("emoticons");
    co_await tap("mSmilepanel/背包");
    co_await tap("mBagParent/mIconBg");
    co_await picture("items");
    co_await tap("friendpanel/发送");
    // This whisper has the form of a voice line, so it is recognised by its time label rather than
    // by its words.
    part<FriendServer>().whisper(PeopleServer::Mage, player().role->id, "soundKey#6#greeting#");
    co_await see("mSoundTimeLab");
    co_await picture("talk");
    co_await tap("closeBtn");

    // The panel was closed just before, so this line is announced by the icon for private
    // messages. Its sender wasn't befriended on this road, which makes it the talk with a
    // stranger.
    part<FriendServer>().whisper(PeopleServer::Dancer, player().role->id, "少侠请留步！");
    co_await tap("mPrivateMessageIcon");
    co_await see("friendchatitem/mMsg", "少侠请留步");
    co_await picture("stranger");
    co_await tap("closeBtn");
}

Routine FriendsRoad::block()
{
    co_await openFunction("好友");
    co_await tap("frienditem/mTouXiangBg");
    co_await see("mMarryState", "单身");
    co_await picture("card");
    co_await tap("Block");
    co_await tap("确定");
    // Blocking has to move her: she leaves the list of friends and then shows up in the blacklist.
    co_await seeGone("frienditem/苏晚晴");
    co_await tap("Relations/Blacklist");
    co_await see("frienditem/苏晚晴");
    co_await picture("blacklist");
}

Routine TeamRoad::travel()
{
    co_await enterAsVeteran();
    co_await gatherTeam();
    co_await setTarget();
    co_await lead();
    co_await enterDungeon();
    co_await joinOthers();
}

Routine TeamRoad::gatherTeam()
{
    co_await tap("SpriteTeam");
    co_await picture("no-team");
    co_await tap("miniteam/bgObj");
    co_await see("teamlistitem/柳如烟");
    co_await picture("teams");
    co_await tap("创建队伍");
    co_await tap("Place1/Invite");
    co_await tap("902/0_ButtonBG");
    co_await see("902/1_ButtonFont", "已邀请");
    co_await picture("inviting");
    co_await tap("teaminvitorpanel/closeSpr");

    co_await tap("TalkBtn_spr");
    co_await see("ShenQingTip");
    co_await tap("申请列表");
    // One request is refused and one accepted before the rest are cleared, so each way of dealing
    // with a request is used. Clearing first would leave nothing to decide.
    co_await tap("906/Refuse");
    co_await seeGone("teamreqlist/906");
    co_await picture("requests");
    co_await tap("901/Pass");
    co_await tap("清空列表");
    co_await seeGone("ShenQingTip");
    // Places count from 0, so a name in Place2 means that the team has grown to three.
    co_await see("Place2/NameLabel", "苏晚晴");
}

Routine TeamRoad::setTarget()
{
    co_await tap("队伍设置");
    co_await tap("2组队副本/0_MainBG");
    co_await tap("teamsetpanel/狼王洞穴");
    co_await type("teamsetpanel/mLevel", "80");
    co_await picture("settings");
    co_await tap("teamsetpanel/Sure");
    // Checks that the level typed into the settings has reached the team's own panel.
    co_await see("levelLimit_lbl", "80");
    co_await see("TargetLabel", "组队副本");
}

Routine TeamRoad::lead()
{
    co_await tap("队长指令");
    co_await picture("own-team");
    co_await tap("召唤跟随");
    // Reads the client's record of the team, not a label, to learn that the third member has begun
    // to follow.
    co_await expect("they follow", [] { return OwnTeam::at(2)->status == OwnTeam::following; });
    co_await tap("Place1/Face");
    co_await picture("member");
    co_await tap("teammemberoperate/加为好友");
    co_await see("Place1/NameLabel", "好友");
    co_await tap("closeBtn");

    // The wound is dealt first and then told to the player. The check below compares health with
    // its maximum, so it doesn't depend on the exact numbers.
    part<HealthServer>().hurt(player(), 12000, "狼王");
    part<HealthServer>().tell(player());
    co_await expect("the team knows of his wound",
                    [] { return OwnTeam::self()->curHp < OwnTeam::self()->maxHp; });
    // The expected power is computed from the same role, not written down, so it stays right when
    // the character's values change.
    co_await see("PowerLabel", std::to_string(CharacterServer::fightPower(*player().role)));
    co_await tap("Row1/mObj");
    co_await picture("bar");
    co_await tap("teammemberoperate/Outside");
}

Routine TeamRoad::enterDungeon()
{
    part<TeamDungeonServer>().callVote(player(), "狼王洞穴");
    co_await see("teaminfbtip/Title", "狼王洞穴");
    co_await seconds(5);
    co_await picture("vote");
    co_await tap("Button2BG");
    co_await seeGone("teaminfbtip/Title");

    // Sent by hand to bring up the icon that is tapped next.
    const auto offered = make<Zdfb::IconFlag>();
    offered->nAppear = 1;
    player().replyToWindow(28, 5, offered);
    co_await tap("ZuDuiYaoQing/mLoge");
    // Two offers, so that one can be rolled for and the other passed up. The panel closes once
    // both are decided.
    part<TeamDungeonServer>().offerLoot(player(), 20304);
    part<TeamDungeonServer>().offerLoot(player(), 4001);
    co_await seconds(4);
    co_await picture("loot");
    co_await tap("teampickitem/Dice");
    co_await seconds(0.5);
    co_await tap("teampickitem/Pass");
    co_await seeGone("teampickpanel");

    // Dissolves the team at the end, because joinOthers starts with a player who has none.
    co_await tap("SpriteTeam");
    co_await tap("队长指令");
    co_await tap("解散队伍");
    co_await tap("确定");
    co_await seeGone("mteampanel");
}

Routine TeamRoad::joinOthers()
{
    part<TeamServer>().invite(PeopleServer::Veteran, player().role->id);
    co_await tap("mTeamIcon");
    co_await see("teaminvitorlist/石中玉");
    co_await picture("invited");
    co_await tap("6_Operation");
    co_await see("Row0/NameLabel", "石中玉");
    // The leader who sent the invitation is in Row0 and the player in Row1; his own row offers
    // leaving the team.
    co_await tap("Row1/mObj");
    co_await tap("teammemberoperate/退出队伍");

    co_await tap("miniteam/bgObj");
    co_await tap("teamlistitem/btnBG_spr");
    co_await see("Place0/NameLabel", "柳如烟");
    co_await tap("QianWangButtonBG");
    // The button now offers to stop following, which shows that he follows the leader.
    co_await see("QianWangButtonFont", "取消跟随");
    co_await picture("follows");
    co_await tap("mteampanel/Leave");
    co_await tap("确定");
    co_await see("miniteam/TipLabel");
}
