/*
 * Walks players through the guild windows by tapping, typing and waiting for texts to appear, and
 * takes pictures on the way. Each step waits for the one before, so the order of the lines is the
 * order of play. Some roads first set up guilds directly on the server, to reach a situation that
 * would take long to play. GuildMembersRoad has two players, whose scripts run side by side and
 * are kept in step by calls of meet.
 */
#include "sandbox/guild/guild_roads.h"

#include "protocol/records/character.h"
#include "sandbox/boot/login_server.h"
#include "sandbox/guild/guild_server.h"
#include "sandbox/social/people_server.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"

using namespace sandbox;

Routine GuildFoundingRoad::travel()
{
    co_await enterAsVeteran();
    co_await openFunction("帮会");
    co_await see("unionlistpanel/听雨楼");
    co_await picture("guilds");
    co_await tap("创建帮会");
    co_await type("unioncreatunion/mInput", "谁与争锋?");
    co_await tap("unioncreatunion/Create");
    // The founding window stays open after the refusal, so the next name goes into the same field.
    co_await see("名字里不能有下划线、井号、冒号或问号");
    co_await picture("refused");
    co_await type("unioncreatunion/mInput", "白鹿书院");
    co_await tap("unioncreatunion/Create");

    // The hall opens by itself once the guild is founded.
    co_await see("unionhallpanel/name_lbl", "白鹿书院");
    co_await picture("hall");
    co_await tap("帮会大殿");
    co_await see("unioninfopanel/leaderName_lbl", LoginServer::veteranName);
    co_await tap("修改公告");
    co_await type("unioneditnotice/mInput", "读万卷书，行万里路。");
    co_await picture("notice");
    co_await tap("unioneditnotice/Sure");
    // The beginning of the notice is enough to show that the new text has come back.
    co_await see("notice_lbl", "读万卷书");
    co_await picture("information");

    co_await tap("unioninfopanel/city_btn");
    co_await expect("the territory", [] { return world::mapId() == "ghcj"; });
    co_await seconds(3);
    co_await picture("territory");
    co_await tap("离开");
    co_await expect("the way home", [] { return world::mapId() == "village"; });
}

Routine GuildFromAbroadRoad::travel()
{
    // The lambda is a coroutine that reads its captured this from the lambda object. It must
    // therefore stay a named local that outlives each call.
    const auto found = [this]() -> Routine {
        co_await type("unioncreatunion/mInput", "白鹿书院");
        co_await tap("unioncreatunion/Create");
    };
    co_await enterAsVeteran();
    co_await openRealm();
    co_await tap("interservicepanel/前往仙域");
    // The map is tested first, so that its id is only asked for when there is one.
    co_await expect("the realm", [] { return world::map() && world::mapId() == "kfrw"; });
    co_await realSeconds(2);
    co_await openFunction("帮会");
    co_await tap("创建帮会");
    co_await found();
    co_await see("content_lbl", "此操作需要返回本服");
    co_await picture("asked");
    // Declining leaves the player in the realm, so he opens the window and tries again.
    co_await tap("取消");
    co_await openFunction("帮会");
    co_await tap("创建帮会");
    co_await found();
    co_await tap("确定");
    co_await expect("the way home", [] { return world::map() && world::mapId() == "village"; });
    // Errand 1002 makes the client open this window at home. The founding itself wasn't carried
    // along, so the name is typed again.
    co_await see("unioncreatunion");
    co_await picture("at-home");
    co_await found();
    co_await see("unionhallpanel/name_lbl", "白鹿书院");
}

Routine GuildApplicantsRoad::travel()
{
    const Text novice = std::to_string(PeopleServer::Novice);
    const Text archer = std::to_string(PeopleServer::Archer);
    co_await enterAsVeteran();
    auto& guilds = part<GuildServer>();
    Guild& own = guilds.found(player().role->id, "【1服】白鹿书院");
    // The archer has to leave his guild first, since admit turns down whoever is in one. The
    // dancer remains there, so that guild isn't dissolved.
    guilds.dismiss(*guilds.guildOf(PeopleServer::Archer), PeopleServer::Archer);
    // Calling found directly skips the application that create makes for the novice, so it is made
    // here.
    for (const int64_t role : {PeopleServer::Novice, PeopleServer::Archer})
        guilds.apply(own, role);
    GuildServer::note(own, {GuildEvent::Deposited, LoginServer::veteranName, {}, 5, 4001});

    co_await openFunction("帮会");
    co_await tap("帮会大殿");
    co_await tap("成员");
    co_await tap("申请列表");
    co_await see("unionreqlistpanel/" + novice);
    co_await picture("asking");
    co_await tap("申请设置");
    co_await type("unionreqsetting/mLevel", "60");
    co_await picture("rules");
    co_await tap("unionreqsetting/Sure");
    // Accepting by hand doesn't look at the level just set: admit only asks whether there is a
    // place and whether he is still without a guild.
    co_await tap(archer + "/Pass");
    co_await seeGone("unionreqlistpanel/" + archer);
    co_await tap(novice + "/Refuse");
    co_await seeGone("unionreqlistpanel/" + novice);
    co_await tap("unionreqlistpanel/closeSpr");
    co_await see("unionmemberpanel/" + archer);

    co_await tap("信息");
    co_await tap("帮会日志");
    // This entry was written by admit when the archer was let in.
    co_await see("燕北归加入了帮会");
    co_await picture("log");
    // The box hides entries such as the joining, and the deposit noted above is left for the
    // picture.
    co_await tap("unionevent/Box");
    co_await seeGone("燕北归加入了帮会");
    co_await picture("depot");
}

Routine GuildGivingRoad::travel()
{
    co_await enterAsVeteran();
    Guild& own = part<GuildServer>().found(player().role->id, "【1服】白鹿书院");
    // Level 1 needs 300, so 250 is too little for the first try. Gold then adds 10, diamonds 40
    // and things 15, which makes 260, 300 and 315, and the second try succeeds.
    own.construction = 250;

    co_await openFunction("帮会");
    co_await tap("捐献");
    co_await see("uniondonate/struction_lbl", "250/300");
    co_await picture("donations");
    co_await tap("提升等级");
    co_await see("帮会的建设还不够");
    co_await tap("gold/give_btn");
    co_await see("uniondonate/struction_lbl", "260/300");
    co_await tap("diamonds/give_btn");
    // Giving diamonds has to be confirmed, unlike the other two gifts.
    co_await tap("确定");
    co_await see("uniondonate/struction_lbl", "300/300");
    co_await tap("things/give_btn");
    co_await see("uniondonate/struction_lbl", "315/300");
    co_await tap("提升等级");
    co_await see("uniondonate/level_lbl", "2级");
    co_await picture("risen");
    co_await tap("uniondonate/close_btn");

    co_await tap("福利");
    co_await picture("welfare");
    co_await tap("Pray/go_btn");
    co_await picture("prayers");
    co_await tap("free/pray_btn");
    co_await see("goldLeftTime_lbl", "后可再次祈福");
    co_await tap("bought/pray_btn");
    co_await see("diamondLeftTime_lbl", "今日还可祈福4次");
    co_await picture("prayed");
}

Routine GuildMembersRoad::openMembers()
{
    co_await tap("帮会大殿");
    co_await tap("成员");
    co_await see("unionmemberpanel/" + world::self()->mName);
}

// Founds a guild that doesn't admit players unasked, so that he sees who applies.
Routine GuildMembersRoad::found()
{
    co_await openFunction("帮会");
    co_await tap("创建帮会");
    co_await type("unioncreatunion/mInput", "白鹿书院");
    co_await tap("unioncreatunion/Create");
    co_await openMembers();
    co_await tap("申请列表");
    co_await tap("申请设置");
    co_await tap("unionreqsetting/Box");
    // The list of applicants stays open behind the settings, and lead looks for her there without
    // opening it again.
    co_await tap("unionreqsetting/Sure");
}

// The five meetings here pair with the five in accompany, in the same order: guild founded,
// application seen, elder appointed, member expelled, member back. Whoever adds or removes one
// must do so on both sides, or the later ones pair wrongly.
Routine GuildMembersRoad::lead()
{
    const std::vector<const Role*> people = part<PeopleServer>().online();
    const Text companion = LoginServer::companionName;
    // Rows and their buttons are found by the role's id. The companion must be online by now,
    // since the search result is dereferenced untested.
    const Text her = std::to_string((*std::ranges::find(people, companion, &Role::name))->id);

    co_await found();
    co_await meet();

    co_await see("unionreqlistpanel/" + her);
    co_await picture("she-asks");
    co_await meet();
    co_await tap(her + "/Pass");
    co_await seeGone("unionreqlistpanel/" + her);
    co_await tap("unionreqlistpanel/closeSpr");
    co_await see(her + "/4_Function", "成员");
    co_await picture("she-is-in");
    co_await tap(her + "/manage");
    co_await picture("titles");
    co_await tap("任命长老");
    co_await see(her + "/4_Function", "长老");
    co_await meet();

    co_await tap(her + "/manage");
    co_await tap("逐出帮会");
    co_await tap("确定");
    co_await seeGone(her);
    co_await meet();

    co_await tap("申请列表");
    co_await tap(her + "/Pass");
    co_await tap("unionreqlistpanel/closeSpr");
    co_await see(her + "/4_Function", "成员");
    co_await picture("back");
    co_await meet();

    // He does nothing for this: her leaving makes the server send the guild anew.
    co_await seeGone(her);
    co_await picture("she-has-left");
}

Routine GuildMembersRoad::accompany()
{
    const Text own = std::to_string(world::self()->roleID);
    // The list shows the guild with its server tag, though only the bare name was typed. In area 1
    // the button is under 【1服】白鹿书院.
    const Text joining = "【" + DisplayMap::mGameArea + "服】白鹿书院/0_ButtonBG";
    co_await meet();
    co_await openFunction("帮会");
    co_await picture("guilds");
    co_await tap(joining);
    co_await see("取消申请");
    co_await picture("asked");
    co_await meet();
    co_await see("unionhallpanel/name_lbl", "白鹿书院");
    co_await picture("let-in");
    co_await openMembers();
    co_await see(own + "/4_Function", "长老");
    co_await picture("elder");
    co_await meet();

    co_await see("你被请出了帮会");
    co_await see("unionlistpanel");
    co_await picture("expelled");
    co_await meet();
    // Expulsion leaves no bar behind, so she can apply to the same guild again.
    co_await tap(joining);
    co_await openMembers();
    co_await meet();

    co_await tap("退出帮会");
    // Leaving asks for the exact words, and half of them is refused.
    co_await type("unionquiteunion/mInput", "退出");
    co_await tap("unionquiteunion/Sure");
    co_await see("输入的文字不对");
    co_await type("unionquiteunion/mInput", "退出帮会");
    co_await tap("unionquiteunion/Sure");
    co_await see("unionlistpanel");
}
