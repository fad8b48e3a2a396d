#include "config/json_db.h"
#include "guild/hall/union_system_logic.h"
#include "guild/members/function_manage_tip.h"
#include "guild/members/union_member.h"
#include "sandbox/guild/guild_server.h"
#include "sandbox/social/people_server.h"
#include "settings/functions/system_open_util.h"
#include "tests/guild/from_the_top.h"
#include "tests/kit/playing.h"
#include "ui/panels/ui_manager.h"

namespace {

using sandbox::Guild;
using sandbox::GuildServer;
using sandbox::Membership;
using sandbox::PeopleServer;

constexpr const char* own = "【1服】白鹿书院";

// The veteran leads a guild whose other members are stand-ins of the local world.
struct GuildMembers : Playing {
    GuildMembers()
    {
        guild().found(hero().roleID, own);
        for (const int64_t role : {PeopleServer::Dancer, PeopleServer::Mage, PeopleServer::Novice})
            take(role);
        frames();
    }

    GuildServer& guild() { return part<GuildServer>(); }
    Guild& ownGuild() { return *guild().guildOf(hero().roleID); }
    void take(int64_t role, int32_t title = Membership::Member)
    {
        // A role is taken out of its old guild first. This also covers a role who is already in
        // this one: taking the Archer again starts afresh with the title passed here.
        if (Guild* other = guild().guildOf(role))
            guild().dismiss(*other, role);
        guild().admit(ownGuild(), role);
        guild().setTitle(ownGuild(), role, title);
    }
    int32_t titleOf(int64_t role)
    {
        return part<PeopleServer>().find(role)->state<Membership>().title;
    }

    void openMembers()
    {
        SystemOpenUtil::OpenPanel(1077);
        pass(0.5);
    }
    // An empty row gives "".
    static Lines names() { return readFromTheTop("unionmemberpanel/1_Name"); }
};

TEST_F(GuildMembers, TheServerJudgesTitlesWhateverAClientAsks)
{
    enum { Taken, Given };
    constexpr int32_t Out = Membership::Outsider, None = Membership::None;
    // In each row a hero with the title own asks about an Archer with the title his, who must end
    // with becomes. Taken with Out asks for expulsion: a leader who asks it for a second leader
    // leaves None, while a second leader who asks it for his equal changes nothing.
    const struct {
        int32_t own, his, isGiven, asked, becomes;
    } cases[] = {
        {Membership::Leader, Membership::Member, Given, Membership::SecondLeader,
         Membership::SecondLeader},
        {Membership::Leader, Membership::SecondLeader, Taken, Out, None},
        {Membership::SecondLeader, Membership::Member, Given, Membership::Elder, Membership::Elder},
        {Membership::SecondLeader, Membership::Member, Given, Membership::SecondLeader,
         Membership::Member},
        {Membership::SecondLeader, Membership::SecondLeader, Taken, Out, Membership::SecondLeader},
        {Membership::SecondLeader, Membership::Member, Given, Membership::Leader,
         Membership::Member},
        {Membership::Elder, Membership::Member, Taken, Out, Membership::Member},
        {Membership::Member, Membership::Member, Given, Membership::Leader, Membership::Member},
        {Membership::Leader, Membership::Member, Given, 999, Membership::Member},
        {Membership::Leader, Membership::Member, Given, None, Membership::Member},
    };
    for (const auto& one : cases) {
        take(PeopleServer::Archer, one.his);
        guild().setTitle(ownGuild(), hero().roleID, one.own);
        client->ChangeGuildMemberTitle(own, PeopleServer::Archer, one.isGiven, one.asked);
        frames();
        EXPECT_EQ(titleOf(PeopleServer::Archer), one.becomes)
            << one.own << " asked " << one.asked << " for " << one.his;
    }

    guild().setTitle(ownGuild(), hero().roleID, Membership::Leader);
    // A leader's power ends at his own guild, so naming another one in the request must not expel
    // its Swordsman.
    client->ChangeGuildMemberTitle("【1服】青云门", PeopleServer::Swordsman, Taken, Out);
    frames();
    EXPECT_EQ(guild().guildOf(PeopleServer::Swordsman)->name, "【1服】青云门");

    // Giving away the leadership is an exchange: the Mage becomes leader and the hero drops to
    // second leader.
    client->ChangeGuildMemberTitle(own, PeopleServer::Mage, Given, Membership::Leader);
    frames();
    EXPECT_EQ(titleOf(PeopleServer::Mage), Membership::Leader);
    EXPECT_EQ(hero().mGuildTitle, Membership::SecondLeader);
}

TEST_F(GuildMembers, SortByEachColumnAndStaySoWhenTheServerTellsMore)
{
    openMembers();
    EXPECT_EQ(names(), (Lines{"云游", "柳如烟", "苏晚晴", "小荷"}));  // by title, then by power

    tap("unionmemberpanel/Level");
    EXPECT_EQ(names(), (Lines{"小荷", "苏晚晴", "柳如烟", "云游"}));
    tap("unionmemberpanel/Level");
    EXPECT_EQ(names(), (Lines{"云游", "柳如烟", "苏晚晴", "小荷"}));

    // The newcomer has to be sorted in by the order already chosen, so 燕北归 lands above 小荷 and not
    // at the end.
    take(PeopleServer::Archer);
    frames();
    EXPECT_EQ(names(), (Lines{"云游", "柳如烟", "苏晚晴", "燕北归", "小荷"}));
    EXPECT_EQ(sandbox::Finger::allShown("unionmemberpanel/ground").size(), 1 + 5);
}

TEST_F(GuildMembers, AreManagedByTheRowThatIsTapped)
{
    openMembers();
    const Text novice = std::to_string(PeopleServer::Novice);
    // The first tap on Level puts 小荷 at the top. Rows are named by role ID, so the button is found
    // wherever the row moves.
    tap("unionmemberpanel/Level");
    tap(novice + "/manage");
    pass(0.5);
    EXPECT_EQ(read("uniontitlemanage/TipLabel"), "小荷现任成员");
    EXPECT_FALSE(shown("ChengYuanBtn"));

    tap("任命长老");
    frames();
    EXPECT_EQ(titleOf(PeopleServer::Novice), Membership::Elder);
    EXPECT_FALSE(shown("uniontitlemanage"));
    EXPECT_EQ(read(novice + "/4_Function"), "长老");

    // A second leader can open the leader's row but isn't offered the button that expels.
    guild().setTitle(ownGuild(), hero().roleID, Membership::SecondLeader);
    guild().setTitle(ownGuild(), PeopleServer::Mage, Membership::Leader);
    frames();
    tap(std::to_string(PeopleServer::Mage) + "/manage");
    pass(0.5);
    EXPECT_FALSE(shown("kickOutBtn"));
    tap("uniontitlemanage/closeSpr");

    // Listening starts before the tap, because an elder gets this notice instead of the panel.
    const ValueList notices = hear(LocalMsgType::ADDTASKTIPS);
    guild().setTitle(ownGuild(), hero().roleID, Membership::Elder);
    frames();
    tap(novice + "/manage");
    frames();
    EXPECT_EQ(texts(notices), Lines{"你没有这个权限"});
}

TEST_F(GuildMembers, ShowTheirCardsWithWhatTheyAreToThePlayer)
{
    client->FriendChange(PeopleServer::Mage, 100);
    frames();
    openMembers();
    for (const auto& [role, name, relation] : {std::tuple(PeopleServer::Mage, "苏晚晴", "好友"),
                                               {PeopleServer::Novice, "小荷", "陌生人"}}) {
        tap(std::to_string(role) + "/Pic");
        pass(0.3);
        EXPECT_EQ(read("friendattributepanel/mName"), name);
        EXPECT_EQ(read("friendattributepanel/mRelation"), relation);
        // The mark 【1服】 in front of the guild's name is left out on the card.
        EXPECT_EQ(read("friendattributepanel/mGongHuiName"), "白鹿书院");
        EXPECT_TRUE(shown("mTiChu_Button"));
        MsgDispatch::SendMsg("FriendAttributePanelData_ClosePanel", {}, true);
    }
}

TEST_F(GuildMembers, WhoIsExpelledStandsBeforeTheListOfGuilds)
{
    SystemOpenUtil::OpenPanel(1058);
    pass(0.5);
    openMembers();
    guild().dismiss(ownGuild(), hero().roleID);
    pass(0.5);
    EXPECT_TRUE(shown("unionlistpanel"));
    EXPECT_FALSE(UIManager::IsPanelDisplay("unionhallpanel"));

    constexpr int32_t depot = 1201, welfare = 1078, war = 1017, donation = 1133;
    for (const int32_t function : {depot, welfare, war, donation}) {
        // He has no guild at this point, so ownGuild() would follow a null pointer. The guild is
        // found through the Mage, who is still in it.
        guild().admit(*guild().guildOf(PeopleServer::Mage), hero().roleID);
        pass(0.5);
        // The list of guilds shown in the last round must be gone, or the expectation below could
        // hold without the panel under test.
        UIManager::CloseAll();
        SystemOpenUtil::OpenPanel(function);
        pass(0.5);
        guild().dismiss(ownGuild(), hero().roleID);
        pass(0.5);
        EXPECT_TRUE(shown("unionlistpanel")) << function;
    }
}

TEST_F(GuildMembers, WhoIsExpelledMayStayAmongTheBattles)
{
    SystemOpenUtil::OpenPanel(1203);
    pass(0.5);
    tap("matchpanel/帮会争霸");
    pass(0.5);
    guild().dismiss(ownGuild(), hero().roleID);
    pass(0.5);
    EXPECT_TRUE(shown("matchpanel/参战资格"));
}

TEST_F(GuildMembers, FiveHundredHaveNoMoreRowsThanAreInView)
{
    openMembers();
    const auto page = shown<UnionMemberData>();
    const PeopleList::People members;
    for (int32_t number = 1; number <= 500; ++number) {
        // The number serves as ID and level at once, so the row named 1 is the member of the
        // lowest level. The list goes into the page directly, past the server.
        members.add(make<LogicLibrary::UnionMemberInfo>());
        members.back()->RollID = number;
        members.back()->mLevel = number;
    }
    page->showPeople(members);
    // Rows are made for what is in view, so 500 members must not make 500 nodes, and row 1 has to
    // appear once the list is scrolled to its end.
    EXPECT_LE(page->mGrid->node()->childCount(), 10);
    page->mScroll->setOffset({0, 1});
    EXPECT_TRUE(shown("1"));  // the member of the lowest level stands at the end
}

}
