/*
 * Shows guild windows with made-up data and without a server. enterGuild writes the player, his
 * guild and its members into the client's own records and then sends the events that would follow
 * a server's answer. The samples build on it or only enter as a character, add what their window
 * needs, and open it. Values are computed from a member's number, so that apart from the times a
 * sample looks the same whenever it is shown.
 */
#include "sandbox/guild/guild_samples.h"

#include "core/events/event_bus.h"
#include "core/global.h"
#include "engine/base/clock.h"
#include "guild/hall/union_system_logic.h"
#include "guild/members/union_member_info.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "protocol/records/social.h"
#include "sandbox/samples/windows.h"
#include "ui/panels/ui_manager.h"

using InterMsg::InterGuild;
using InterMsg::InterProtocol;
using LogicLibrary::UnionSystemLogic;

namespace {

constexpr const char* people[] = {"云游",   "苏晚晴", "燕北归", "柳如烟", "石中玉",
                                  "叶孤舟", "小荷",   "顾长风", "沈青"};

// Places grow with the level: level 4 gives 16 + 4 * 4 = 32. guild_set is 1 for odd levels and 0
// for even ones, so that both kinds occur.
Ref<InterGuild> sampleGuild(const Text& name, int32_t level, int32_t members, int64_t power)
{
    const auto guild = make<InterGuild>();
    guild->mName = name;
    guild->mMasterName = people[size_t(level) % std::size(people)];
    guild->mLevel = level;
    guild->mMemberNumber = members;
    guild->Member_Max = 16 + 4 * level;
    guild->mGuildPower = power;
    guild->guild_set = uint32_t(level % 2);
    return guild;
}

// Number 0 is the leader, with rollid 1. Each further number has a title one lower, down to
// Member. From number 9 on the names repeat with the number appended, as in 云游9, because members
// are stored by name and equal names would replace each other. Levels stay within 60 to 259:
// number 6 gives 60 + 222 % 200 = 82.
ValueMap sampleMember(int32_t number)
{
    constexpr int32_t minute = 60;
    const int32_t job = 100 + number % 4;
    return {
        {"rollid", int64_t(number + 1)},
        {"nick_name", Text(people[size_t(number) % std::size(people)]) +
                          (number < int32_t(std::size(people)) ? "" : std::to_string(number))},
        {"title", std::max(UnionSystemLogic::Leader - number, int32_t(UnionSystemLogic::Member))},
        {"online", int32_t(number % 3 != 2)},
        {"gender", 200 + number % 2},
        {"job", job},
        {"level", 60 + number * 37 % 200},
        {"lasttime", int32_t(Clock::unixSeconds()) - minute * (1 << number % 16)},
        {"vip", 0},
        {"donation", number * 131 % 2000},
        {"rebornlevel", 0},
        {"power", int64_t(20000 + number * 7919 % 90000)},
        {"headIconID", 0},
        {"frameID", 0},
        {"hookStatus", int32_t(number % 4 == 1)}};
}

}

void GuildSamples::enterGuild(int32_t members)
{
    WindowSamples::enterAs(80);
    InterMsg::InterCharacter& self = *Global::mInterClient->mMainCharacter;
    // This matches the rollid of member 0, so the player is the leader in his own list.
    self.roleID = 1;
    self.mGuildName = "【1服】青云门";
    self.mGuildTitle = UnionSystemLogic::Leader;

    const Ref<InterGuild> guild = sampleGuild(self.mGuildName, 4, members, 486200);
    guild->mNotice = "每晚八点，一起讨伐狼王。新来的朋友请先到帮会领地报到。";
    guild->mGuildStruction = 2600;
    guild->mRank = 1;
    guild->mMydonation = 320;
    guild->mRealMembers = Map<Text, ValueMap>();
    for (int32_t number = 0; number < members; ++number) {
        const ValueMap member = sampleMember(number);
        guild->mRealMembers.set(member.at("nick_name").to<Text>(), member);
    }
    guild->mFacades = Map<Text, ValueMap>();
    guild->mFacades.set(
        people[0],
        {{"cloth", 61001}, {"weapon", 51001}, {"wing", 37043}, {"job", 100}, {"gender", 200}});
    // The guild must be complete and listed before the events go out, since the second one carries
    // no data. The samples below also look it up under this name.
    Global::mInterClient->mGuildList.set(guild->mName, guild);
    MsgDispatch::SendMsg(InterProtocol::cResGetGuildInfo, guild);
    MsgDispatch::SendMsg(InterProtocol::cResListGuildMember);
}

void GuildSamples::uniontitlemanage()
{
    using LogicLibrary::UnionMemberInfo;
    enterGuild(9);
    const UnionMemberInfo::People members =
        UnionMemberInfo::of(Global::mInterClient->mGuildList.at("【1服】青云门")->mRealMembers);
    // Needs at least four members, which the nine above provide.
    UIManager::Open("uniontitlemanage", members[3]);
}

void GuildSamples::unionquiteunion()
{
    constexpr int32_t leavesTheGuild = 1;
    WindowSamples::enterAs(80);
    UIManager::Open("unionquiteunion", leavesTheGuild);
}

void GuildSamples::unionreqlistpanel()
{
    enterGuild(9);
    InterGuild& guild = *Global::mInterClient->mGuildList.at("【1服】青云门");
    guild.mEnteringMembers = Map<Text, ValueMap>();
    // Numbers 4 to 6 give 石中玉, 叶孤舟 and 小荷.
    for (int32_t number = 4; number < 7; ++number) {
        const ValueMap person = sampleMember(number);
        guild.mEnteringMembers.set(person.at("nick_name").to<Text>(), person);
    }
    openPanel("unionreqlistpanel");
    // enterGuild sent this event before the panel was open and the applicants were there, so it is
    // sent again.
    MsgDispatch::SendMsg(InterProtocol::cResListGuildMember);
}

void GuildSamples::unionevent()
{
    constexpr int32_t day = 24 * 60 * 60;
    enterGuild(9);
    openPanel("unionevent");
    const Map<int32_t, ValueMap> events;
    const auto add = [&](int32_t type, const char* name, const char* other, int32_t number = 0,
                         int32_t item = 0) {
        // The size before insertion serves as both key and age: the first entry gets key 0 and the
        // present time, the fifth key 4 and a time four days ago. So the newest comes first, as in
        // the server's log.
        events.set(events.size(), {{"nType", type},
                                   {"nTime", int32_t(Clock::unixSeconds()) - day * events.size()},
                                   {"szName1", Text(name)},
                                   {"szName2", Text(other)},
                                   {"nParam1", number},
                                   {"nParam2", item}});
    };
    add(18, "苏晚晴", "", 5, 4001);
    add(4, "云游", "苏晚晴", UnionSystemLogic::Sec_Leader);
    add(5, "燕北归", "", 10);
    add(2, "苏晚晴", "");
    add(1, "云游", "");
    MsgDispatch::SendMsg(InterProtocol::cNotifyGuildEventLog, events);
}
