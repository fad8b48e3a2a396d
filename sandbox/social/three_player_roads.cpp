/*
 * Plays three stories for three players by tapping through the client and waiting for what the
 * screen should show. One player runs lead; the other two run accompany and are told apart by
 * isThird. At meet all three wait for one another, so each routine of a story has to pass the same
 * number of meets in the same order: five for the team, five for the friends, two for the wedding.
 * Only lead calls the server's parts, to set a scene or cut a line; the others go by what their
 * own client shows.
 */
#include "sandbox/social/three_player_roads.h"

#include "core/global.h"
#include "engine/base/clock.h"
#include "protocol/records/ghost.h"
#include "sandbox/boot/login_server.h"
#include "sandbox/economy/auction/auction_server.h"
#include "sandbox/guild/guild_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/marriage/marriage_server.h"
#include "sandbox/marriage/wedding/wedding_party_server.h"
#include "sandbox/social/people_server.h"
#include "sandbox/social/team/team_server.h"
#include "sandbox/social/team_dungeon/team_dungeon_server.h"
#include "sandbox/tour/finger.h"
#include "sandbox/world.h"
#include "settings/functions/system_open_util.h"
#include "social/team/own_team.h"
#include "world/map/current_map.h"

using namespace sandbox;

static const Text founder = LoginServer::veteranName, heir = LoginServer::companionName,
                  applicant = LoginServer::thirdName;

// Rows in the client's lists are named by role id, so callers put this before a button's name. The
// player has to be in sight at the time of the call.
Text ThreePlayerRoad::idOf(const Text& name) const
{
    return std::to_string(playerInSight(name)->roleID);
}

// Closes the session on the server's side. The player's own routine then dismisses the message
// about it and logs in again with start and arrive.
void ThreePlayerRoad::breakLineOf(const Text& name) const
{
    for (Session* one : world().game->players())
        if (one->role->name == name)
            one->close();
}

// The founder's part. Members move up when one leaves: with founder, heir and applicant in rows 0,
// 1 and 2, his departure makes the heir 0 and the applicant 1, and he comes back as 2.
Routine ThreeInTeamRoad::lead()
{
    constexpr int32_t sword = 20304;
    co_await tap("SpriteTeam");
    co_await tap("miniteam/bgObj");
    co_await tap("创建队伍");
    co_await tap("Place1/Invite");
    co_await tap(idOf(heir) + "/0_ButtonBG");
    co_await tap("teaminvitorpanel/closeSpr");
    co_await meet();  // The founder and the applicant have invited the heir.
    co_await see("Place1/NameLabel", heir);
    co_await tap("申请列表");
    co_await tap(idOf(applicant) + "/Pass");
    co_await tap("teamreqlist/closeSpr");
    co_await see("Place2/NameLabel", applicant);
    co_await picture("three");

    // The offer has to wait until the applicant is in the team, since it goes only to present
    // members. The founder passes and the others take the dice, so the roll can end before its
    // time is up.
    part<TeamDungeonServer>().offerLoot(player(), sword);
    co_await tap("teampickitem/Pass");
    co_await meet();  // All three have chosen what to do about the loot.
    co_await tap("mteampanel/Leave");
    co_await tap("确定");
    co_await see("miniteam/TipLabel");
    co_await meet();  // The heir leads the team now.

    breakLineOf(applicant);
    co_await meet();  // The applicant has come back.
    co_await tap("mTeamIcon");
    co_await tap("6_Operation");
    co_await see("Row2/NameLabel", founder);
    co_await picture("member");
    co_await meet();  // The founder has joined the team again.
    co_await see("miniteam/TipLabel");
}

Routine ThreeInTeamRoad::accompany()
{
    if (isThird()) {
        co_await joinLast();
        co_return;
    }
    co_await meet();
    co_await tap("SpriteTeam");
    co_await tap("mTeamIcon");
    co_await see("teaminvitorlist/" + founder);
    co_await see("teaminvitorlist/" + applicant);
    co_await picture("two-invitations");
    // Both invitations have the same button, so the row is picked by the founder's team id, read
    // from his figure.
    const Text team = std::to_string(playerInSight(founder)->mGroupID);
    co_await tap("teaminvitorlist/" + team + "/6_Operation");
    co_await see("Row0/NameLabel", founder);
    co_await tap("teampickitem/Dice");
    co_await tap("SpriteTeam");
    co_await meet();

    co_await expect("the lead", [] { return OwnTeam::self()->type == OwnTeam::leader; });
    co_await see("mteampanel/申请列表");
    co_await picture("leads");
    co_await meet();
    co_await expect("his absence", [] { return OwnTeam::at(1)->status == OwnTeam::offline; });
    co_await picture("offline");
    co_await expect("his return", [] { return OwnTeam::at(1)->status != OwnTeam::offline; });
    co_await tap("Place2/Invite");
    co_await tap(idOf(founder) + "/0_ButtonBG");
    co_await tap("teaminvitorpanel/closeSpr");
    co_await meet();
    co_await see("Place2/NameLabel", founder);
    co_await meet();
    co_await tap("队长指令");
    co_await tap("解散队伍");
    co_await tap("确定");
    co_await see("miniteam/TipLabel");
}

// The applicant first leads a team of his own, to give the heir a second invitation. He leaves it
// after she has chosen, so that both invitations stand while she looks at them, and he becomes the
// third member rather than the second.
Routine ThreeInTeamRoad::joinLast()
{
    co_await tap("SpriteTeam");
    co_await tap("miniteam/bgObj");
    co_await tap("创建队伍");
    co_await tap("Place1/Invite");
    co_await tap(idOf(heir) + "/0_ButtonBG");
    co_await see(idOf(heir) + "/1_ButtonFont", "已邀请");
    co_await tap("teaminvitorpanel/closeSpr");
    co_await meet();
    co_await expect("her choice", [this] { return playerInSight(heir)->mGroupID > 0; });
    co_await tap("mteampanel/Leave");
    co_await tap("确定");
    co_await tap("miniteam/bgObj");
    co_await see("teamlistitem/" + founder);
    co_await picture("teams");
    co_await tap("teamlistitem/btnBG_spr");
    co_await see("Place2/NameLabel", applicant);
    co_await tap("teampickitem/Dice");
    co_await meet();
    co_await meet();

    co_await see("content_lbl", Global::GetTip("UIM_R_10520"));
    co_await tap("MButton_btn");
    co_await start();
    co_await arrive();
    co_await see("Row0/NameLabel", heir);
    co_await picture("back");
    co_await meet();
    co_await meet();
    co_await see("miniteam/TipLabel");
}

// Sets up guild and team directly on the server. The heir is admitted at once, the applicant only
// after the second meet, so the first words reach him in the world and nearby channels but not in
// the other two.
Routine ThreeFriendsRoad::lead()
{
    Guild& guild = part<GuildServer>().found(player().role->id, "【1服】白鹿书院");
    Team& team = part<TeamServer>().found(player().role->id, 1);
    const auto admit = [&](const Text& name) {
        const int64_t role = playerInSight(name)->roleID;
        part<GuildServer>().admit(guild, role);
        part<TeamServer>().admit(team, role);
    };
    admit(heir);
    co_await tap("ChatButton");
    co_await speak("只有我们俩");
    co_await meet();
    co_await meet();  // The other two have looked into their channels.
    admit(applicant);
    co_await speak("欢迎");
    co_await tap("chatpanel/slideOut");
    co_await meet();

    constexpr int32_t fineSword = 20405;
    const Belongings& own = player().role->state<Belongings>();
    const int64_t purse = own.count(ItemType::diamonds);
    part<AuctionServer>().goods().add({.seller = player().role->id,
                                       .type = fineSword,
                                       .price = 333,
                                       .stateEnds = Clock::unixSeconds() + 3600});
    co_await meet();
    // Both buyers go for one sword at 333, and exactly one sale has to reach the purse: 1000
    // diamonds become 1333, not 1666.
    co_await expect("the money", [&] { return own.count(ItemType::diamonds) == purse + 333; });
    co_await hunt();
}

Routine ThreeFriendsRoad::accompany()
{
    co_await meet();
    co_await tap("ChatButton");
    co_await see("chatitem/只有我们俩");
    co_await picture("heard");
    for (const char* const tab : {"帮会", "队伍"}) {
        co_await tap(Text("chatpanel/") + tab);
        // A missing line would pass the check at once, even if it were only late, so there is a
        // second of waiting first. What is shown has to differ from isThird: true for the heir,
        // false for the applicant.
        co_await seconds(1);
        co_await expect("only what is meant for him",
                        [this] { return bool(Finger::shown("chatitem/只有我们俩")) != isThird(); });
    }
    co_await meet();
    co_await see("chatitem/欢迎");
    co_await tap("chatpanel/slideOut");
    co_await meet();
    co_await meet();
    co_await race();
    co_await tap("bqmenu/closeBtn");
    co_await hunt();
}

Routine ThreeFriendsRoad::speak(Text words)
{
    for (const char* const tab : {"世界", "帮会", "队伍", "附近"}) {
        co_await tap(Text("chatpanel/") + tab);
        co_await type("mInputMsg", words);
        co_await tap("chatpanel/send");
        co_await seconds(1);
    }
}

// Both buyers run this after the same meet, when the sword is on sale. The price of 333 picks out
// the founder's offer, and nothing here depends on who gets it.
Routine ThreeFriendsRoad::race()
{
    constexpr int32_t market = 1274;
    SystemOpenUtil::OpenPanel(market);
    co_await see("auctionbuypanel/mItemNameLab");
    co_await type("mSearchInput", "焚天神剑");
    co_await tap("search_btn");
    co_await see("auctionbuypanel/mMaxPriceLab", "333");
    co_await tap("auctionbuypanel/mMaxPriceLab");
    co_await see("mItemMsgPrice", "333");
    co_await tap("mItemMsgPanel/buy_btn");
    co_await picture("race");
}

Routine ThreeFriendsRoad::hunt()
{
    co_await tap("首领");
    co_await see("worldbosspanel/熔岩巨像");
    co_await tap("worldbosspanel/btn_Operate_go");
    co_await see("secretbossleftpanel/熔岩巨像");
    // All three have opened the boss's panel before any of them starts to fight.
    co_await meet();
    co_await seconds(8);  // until all three have walked to the boss
    co_await tap("objHookButton");
    co_await see("secretbossleftpanel/fresh_lbl", "00:0");
    co_await picture("slain");
}

Routine MissedWeddingRoad::lead()
{
    constexpr int32_t ring = 2081;
    // She has to be looked up now, while she is still in sight; her own routine soon takes her to
    // the other server.
    const Role& wife = *part<PeopleServer>().find(playerInSight(heir)->roleID);
    part<MarriageServer>().marry(*player().role, wife, ring);
    auto& party = part<WeddingPartyServer>();
    party.begin({.begins = Clock::unixSeconds(),
                 .kind = 1,
                 .husband = *player().role,
                 .wife = wife,
                 .payer = wife.id});
    co_await meet();  // The wife is on the other server, and the guest has blessed the couple.
    breakLineOf(applicant);
    // goOn is called every two seconds until no wedding is left, and only then comes the last
    // meet. It holds the guest at his cut line and the wife abroad, so both come back after the
    // end.
    while (party.wedding()) {
        party.goOn();
        co_await seconds(2);
    }
    co_await meet();
}

Routine MissedWeddingRoad::accompany()
{
    if (isThird())
        co_await bless();
    else
        co_await stayAbroad();
}

Routine MissedWeddingRoad::bless()
{
    co_await tap("mMarryWeddingNotify");
    co_await tap("前往祝福");
    co_await expect("the party", [] { return world::mapId() == "wedding"; });
    co_await tap("weddingtoppanel/撒花");
    co_await tap("weddingflower/itemClick_btn");
    co_await tap("确定");
    co_await see("weddingleftpanel/" + applicant);
    co_await picture("blessed");
    co_await meet();
    co_await meet();
    co_await tap("MButton_btn");
    co_await start();
    co_await arrive();
    // He is the only one in this story who throws flowers, hence the first place.
    co_await findMail("你排在第1名");
}

Routine MissedWeddingRoad::stayAbroad()
{
    co_await tap("日常");
    co_await see("142/label_Num_lbl", "0/1");
    co_await tap("142/goIn_btn");
    co_await see("interservicepanel/云海仙域");
    co_await tap("interservicepanel/前往仙域");
    // The map is tested before its id, as there may be none during the passage.
    co_await expect("the realm", [] { return world::map() && world::mapId() == "kfrw"; });
    co_await see("返回本服");
    co_await meet();
    co_await meet();
    co_await tap("返回本服");
    co_await expect("the village", [] { return world::map() && world::mapId() == "village"; });
    co_await findMail("新婚快乐");
}

Routine MissedWeddingRoad::findMail(Text words)
{
    co_await tap("mEmailIcon");
    co_await see("emailpanel/mContent", words);
    co_await tap("mRecieveBtn");
    co_await picture("presents");
}
