/*
 * Receives what players say and sends it on to those who should hear it. onOpen binds request ids
 * to handlers; a channel handler answers the speaker with his own line, then sends a notice to the
 * hearers through tell, which heeds their blacklists. Lines of the four channels first pass
 * through withDetails, which tells clients about a shown item or pet before the line that links to
 * it goes out. Horns and barrages are checked for payment or waiting time before anyone else hears
 * them.
 */
#include "sandbox/social/chat/chat_server.h"

#include "config/json_db.h"
#include "core/text/format_text.h"
#include "engine/base/clock.h"
#include "messages/CommonSpace.h"
#include "messages/DanMu.h"
#include "messages/Misc.h"
#include "messages/Slave.h"
#include "messages/item.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/actors/looks_server.h"
#include "sandbox/growth/pets/pet_server.h"
#include "sandbox/guild/guild_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/marriage/wedding/wedding_party_server.h"
#include "sandbox/social/friends/friend_server.h"
#include "sandbox/social/team/team_server.h"
#include "sandbox/world/map_server.h"
#include "tables/danmuDB.h"
#include "tables/pet_baseDB.h"
#include "tables/server_hornDB.h"

#include <fmt/format.h>

namespace sandbox {

static constexpr int32_t noTitle = 0;

// Returns the speaker's title in his guild, which only the guild's channel shows.
static int32_t titleIn(int32_t message, const Role& speaker)
{
    // Both ids count, because passOn asks with the id of the echo and spoken with the id of the
    // notice. Testing one of them would show the title to the speaker but not to his mates, or the
    // reverse.
    const bool isForGuild = message == Id::cResGuildChat || message == Id::cNotifyGuildChat;
    return isForGuild ? speaker.state<Membership>().title : noTitle;
}

void ChatServer::onOpen()
{
    answer(Id::cReqNormalChat, &ChatServer::talkNearby);
    answer(Id::cReqGuildChat, &ChatServer::talkToGuild);
    answer(Id::cReqGroupChat, &ChatServer::talkToTeam);
    answer(Id::cReqWorldChat, &ChatServer::talkToWorld);
    answer(Id::C_S_Cross_Server_Horn_Chat, &ChatServer::blowHorn);
    answer(Id::C_S_GM_Chat, &ChatServer::askGameMaster);
    // These requests are bound by a name and a number instead of a single id. The parameters of
    // the handler follow the request: sendBarrage takes the decoded message, the other two just
    // the session.
    answer("DanMu", 100, &ChatServer::sendBarrage);
    answer("DanMu", 102, &ChatServer::openBarrage, Request::Form::Blank);
    answer("misc", 111, &ChatServer::tellPersonalService);
}

void ChatServer::talkNearby(Session& session, const Text& line, int32_t position)
{
    auto& maps = part<MapServer>();
    // The list of players may hold the speaker himself; tell leaves him out, since passOn has
    // already answered him.
    passOn(session, Id::cResNormalChat, Id::cNotifyNoramlChat, withDetails(session, line, position),
           maps.playersOn(maps.landOf(session)));
}

void ChatServer::talkToGuild(Session& session, const Text& line, int32_t position)
{
    passOn(session, Id::cResGuildChat, Id::cNotifyGuildChat, withDetails(session, line, position),
           part<GuildServer>().matesOf(session));
}

void ChatServer::talkToTeam(Session& session, const Text& line, int32_t position)
{
    passOn(session, Id::cResGroupChat, Id::cNotifyGroupChat, withDetails(session, line, position),
           part<TeamServer>().matesOf(session));
}

// Serves the channels whose notice has the layout of spoken. The line must already have gone
// through withDetails, so that clients know the details before they get the link to them.
void ChatServer::passOn(Session& session, int32_t echo, int32_t notice, const Text& line,
                        const std::vector<Session*>& hearers)
{
    session.reply(echo, titleIn(echo, *session.role), line);
    tell(session, spoken(notice, *session.role, line), hearers);
}

// The words are encoded once and shared by all hearers. What counts is the hearer's relation to
// the speaker: someone whom the speaker has blocked still hears him. Hearers other than the
// speaker need a role, as it is read here without a check.
void ChatServer::tell(const Session& speaker, const Bytes& words,
                      const std::vector<Session*>& hearers)
{
    for (Session* hearer : hearers)
        if (hearer != &speaker &&
            hearer->role->state<Relations>().to(speaker.role->id) != Relations::Blacklist)
            hearer->sendMessages(words);
}

// Needs a Role but no session, so a notice can be built for a speaker who isn't connected. The
// name comes right after the id here, while the notice to the world has it after the level, so
// talkToWorld can't use this.
Bytes ChatServer::spoken(int32_t notice, const Role& speaker, const Text& line)
{
    const Looks& looks = speaker.state<Looks>();
    return message(notice, speaker.id, speaker.name, speaker.state<Character>().vipLevel,
                   speaker.job, titleIn(notice, speaker), speaker.level, line,
                   looks.shown(Looks::Frame), looks.shown(Looks::Bubble),
                   looks.shown(Looks::Portrait), speaker.gender);
}

void ChatServer::talkToWorld(Session& session, const Text& said, int32_t position)
{
    const Role& role = *session.role;
    const Looks& looks = role.state<Looks>();
    // Worked out once and used for both echo and notice. A second call would count up another id
    // and send the details again, and the speaker's link would differ from that of the others.
    const Text line = withDetails(session, said, position);
    constexpr int32_t isPlain = 0;
    session.reply(Id::cResWorldChat, noTitle, line, isPlain);
    tell(session,
         message(Id::cNotifyWorldChat, role.object(), role.id, role.state<Character>().vipLevel,
                 role.job, noTitle, role.level, role.name, line, isPlain, looks.shown(Looks::Frame),
                 looks.shown(Looks::Bubble), looks.shown(Looks::Portrait), role.gender),
         server().players());
}

// The end of a link to an item or pet. The client sends "%d" where the key of its details belongs.
static Text linkTo(int32_t type, const Text& key = "%d")
{
    // The type 20304 gives "_20304_%d" without a key and "_20304_7" with the key "7". fmt replaces
    // only braces, so "%d" stays as it is.
    return fmt::format("_{}_{}", type, key);
}

static bool hasLinkTo(const Text& line, int32_t type)
{
    // The underscores on both sides of the type keep numbers apart: neither "_203_%d" nor
    // "_304_%d" is found in "_20304_%d".
    return line.find(linkTo(type)) != Text::npos;
}

static Ref<CommonSpace::ItemDespInfo> describe(const item::SingleItemData& piece, int32_t position)
{
    const auto shown = make<CommonSpace::ItemDespInfo>();
    shown->nItemID = piece.typeId;
    shown->nPos = position;
    // This record and the next are optional. Without one, its fields stay as make left them.
    if (const Ref<item::StrongData> strength = piece.strongData) {
        shown->nUpGrade = strength->upgradeCount;
        shown->nUpPower = strength->strongPower;
        shown->nUpVitality = strength->strongVitality;
        shown->nUpDef = strength->strongDef;
        shown->nUpMagicDef = strength->strongMDef;
    }
    if (const Ref<item::WashPrayData> prayers = piece.wpData) {
        shown->nWashAdd1 = prayers->washPrayAdd1;
        shown->nWashFlag1 = prayers->washPrayflags1;
        shown->nWashAdd2 = prayers->washPrayAdd2;
        shown->nWashFlag2 = prayers->washPrayflags2;
        shown->nWashAdd3 = prayers->washPrayAdd3;
        shown->nWashFlag3 = prayers->washPrayflags3;
        shown->nWashAdd4 = prayers->washPrayAdd4;
        shown->nWashFlag4 = prayers->washPrayflags4;
        shown->nWashAdd5 = prayers->washPrayAdd5;
        shown->nWashFlag5 = prayers->washPrayflags5;
        shown->nWashAdd6 = prayers->washPrayAdd6;
        shown->nWashFlag6 = prayers->washPrayflags6;
    }
    return shown;
}

// Describes the item or pet to which the line has a link. Its position is one in the bag or in the
// list of pets.
static Ref<CommonSpace::ChatItemInfo> detailsOf(const Role& role, const Text& line,
                                                int32_t position)
{
    enum { AnItem = 1, APet = 2 };
    const auto details = make<CommonSpace::ChatItemInfo>();
    // The request doesn't say whether the position is one in the bag or among the pets. The item
    // there is tried first, and counts only if the line links to its type; otherwise the pets get
    // their turn.
    const Belongings::Item item = role.state<Belongings>().at(position);
    if (item && hasLinkTo(line, item->typeId)) {
        details->nType = AnItem;
        details->tabItemInfo = describe(*item, position);
        return details;
    }
    const auto pets = PetServer::describeAll(role);
    for (const Ref<Slave::sSlaveInfo>& pet : pets->slaveList) {
        const Slave::sSlaveExtraData& state = *pet->slaveExtraDataList;
        // A link to a pet carries the id of its egg, not of the pet, so the egg is looked up
        // before comparing.
        const int32_t egg = JsonDB::Get_pet_baseDB(state.nID)->_egg_id;
        // Pets of one kind share an egg, so the link alone can't tell them apart; the position
        // does.
        if (pet->nPosition != position || !hasLinkTo(line, egg))
            continue;
        details->nType = APet;
        details->tabSlave = make<CommonSpace::sSlaveInfo>();
        details->tabSlave->nIndex = position;
        details->tabSlave->strName = state.nName;
        details->tabSlave->nLevel = state.nLevel;
        details->tabSlave->nScore = int32_t(state.nCE);
        details->tabSlave->nIconID = egg;
        return details;
    }
    // Reached when the line has no open link, or when its link doesn't fit what the player has at
    // this position. withDetails then passes the line on unchanged.
    return nullptr;
}

// Tells all clients what the line shows, and puts the id of these details into its link. A link to
// something of another kind stays without one.
Text ChatServer::withDetails(const Session& session, const Text& line, int32_t position)
{
    const Ref<CommonSpace::ChatItemInfo> details = detailsOf(*session.role, line, position);
    if (!details)
        return line;
    // The counter lives on the home server, so that ids from different servers don't collide. It
    // is raised before use, so the first id is 1.
    details->nID = ++atHome<ChatServer>().shown_;
    for (Session* reader : server().everybody())
        reader->replyToWindow(69, 1, details);
    // detailsOf sets just one of the two records. For a pet, nIconID holds the egg, the same
    // number that its link was matched by.
    const int32_t type =
        details->tabItemInfo ? details->tabItemInfo->nItemID : details->tabSlave->nIconID;
    // With the type 20304 and the id 7, "_20304_%d" becomes "_20304_7", wherever it occurs in the
    // line.
    return replaceAll(line, linkTo(type), linkTo(type, std::to_string(details->nID)));
}

void ChatServer::blowHorn(Session& session, const Text& line)
{
    constexpr int32_t isSameServer = 1;
    const Role& role = *session.role;
    const Looks& looks = role.state<Looks>();
    const server_hornDB& rules = *JsonDB::Get_server_hornDB(1);
    // Payment comes before the reply and the notice, so a horn that can't be paid for is heard by
    // nobody.
    if (!take(session, rules._money_type, rules._need_num))
        return session.refuse("钻石不足，喇叭没有发出");
    session.reply(Id::S_C_Cross_Server_Horn_Chat, noTitle, role.server, line);
    tell(session,
         message(Id::S_C_Cross_Server_Horn_Chat_Ntfy, role.server, isSameServer, role.id,
                 role.state<Character>().vipLevel, role.job, noTitle, role.level, role.name, line,
                 looks.shown(Looks::Frame), looks.shown(Looks::Bubble),
                 looks.shown(Looks::Portrait), role.gender),
         server().everybody());
}

// Goes to this session alone; no other player is told.
void ChatServer::speakAsGameMaster(Session& session, const Text& words)
{
    session.reply(Id::S_C_GM_Chat_Ntfy, int32_t(Clock::unixSeconds()), words);
}

// The text is ignored: whatever is asked, the answer is the same.
void ChatServer::askGameMaster(Session& session, const Text&)
{
    speakAsGameMaster(session, "收到，我这就去查，请稍候。");
}

void ChatServer::openBarrage(Session& session)
{
    const auto wait = make<DanMu::S_C_OpenTextArea>();
    // With nextBarrage at 130.0 and the clock at 127.5, 2.5 seconds are left and the cast makes
    // them 2. Once the time has passed the difference is negative, and max turns it into 0, as for
    // a player who hasn't sent one yet.
    wait->nCoolTime =
        int32_t(std::max(session.role->state<Talker>().nextBarrage - Clock::realTime(), 0.0));
    session.replyToWindow(105, 4, wait);
}

void ChatServer::sendBarrage(Session& session, const DanMu::C_S_SendDanMu& barrage)
{
    constexpr int32_t plain = 1, coloured = 2, barrageLevel = 1000;
    const danmuDB& rules = *JsonDB::Get_danmuDB(1);
    // A reference, so that the assignment below changes the role's own state.
    double& next = session.role->state<Talker>().nextBarrage;
    const auto result = make<DanMu::S_C_SendDanMu>();
    // A coloured barrage is paid for and needn't wait; a plain one is free but must wait. Any
    // other type fails. The result is sent before the return, so the client also learns of a
    // failure.
    result->bSuccess = barrage.nDanMuType == coloured
                           ? take(session, rules._color_need._key, rules._color_need._value)
                           : barrage.nDanMuType == plain && Clock::realTime() >= next;
    session.replyToWindow(105, 2, result);
    if (!result->bSuccess)
        return;
    // Only a plain barrage starts the wait. With a gap of 30, one sent at 100 moves next to 130; a
    // coloured one sent at 110 leaves it there.
    if (barrage.nDanMuType != coloured)
        next = Clock::realTime() + rules._normal_gap;
    auto& maps = part<MapServer>();
    const Bytes words =
        message(Id::cNotifyAlert, barrageLevel, barrage.nDanMuType, barrage.strLable);
    // The sender gets his copy here because tell skips the speaker.
    session.sendMessages(words);
    tell(session, words, maps.playersOn(maps.landOf(session)));
    part<WeddingPartyServer>().hearBarrage(session, barrage.nDanMuType == coloured);
}

void ChatServer::tellPersonalService(Session& session)
{
    const auto info = make<Misc::msg_s_c_gm_info_ntfy>();
    info->contactNo = "100200300";
    session.replyToWindow(2009, 14, info);
}

}
