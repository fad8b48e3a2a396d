#include "sandbox/social/gifts/flower_server.h"

#include "config/json_db.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "engine/base/clock.h"
#include "messages/CommonSpace.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/growth/titles/title_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/main_screen/notice_server.h"
#include "sandbox/marriage/marriage_server.h"
#include "sandbox/marriage/wedding/wedding_party_server.h"
#include "sandbox/server/calendar_server.h"
#include "sandbox/social/friends/friend_server.h"
#include "sandbox/social/people_server.h"
#include "tables/floral_attri_csv_jsonDB.h"
#include "tables/flower_systemDB.h"
#include "tables/titleDB.h"
#include "ui/kit/attribute_lines.h"

namespace sandbox {

namespace {

constexpr int32_t flowerWindow = 99;
// The first two are limits for keep. rose is a type of flower, as giveFrom expects, and not the id
// of an item.
constexpr int32_t eventsKept = 8, giftsKept = 30, rose = 1;

// Level and portrait stay as they were when the gift was made; only the name is looked up again
// later, by nameGiver. Nine flowers add "x9" to the flower's name, and a single one adds nothing.
Ref<FlowerSystem::RecodeInfo> record(const Role& other, const flower_systemDB& flower,
                                     int32_t count)
{
    const auto player = PeopleServer::facadeOf(other);
    const auto gift = make<FlowerSystem::RecodeInfo>();
    gift->strFlowerName = flower._name + (count > 1 ? "x" + std::to_string(count) : "");
    gift->strRoleId = player->strRoleID;
    gift->strPlayerName = player->strRoleName;
    gift->nLevel = player->nLevel;
    gift->nHeadId = player->nHeadId;
    gift->nHeadBgId = player->nHeadBgId;
    gift->nSex = player->nGender;
    gift->nJob = player->nJob;
    return gift;
}

// Puts the newest first and drops the oldest. One removal is enough because each call adds one: a
// full list of 8 grows to 9, and index 8 goes. type_identity_t keeps the second parameter out of
// the deduction, which is what allows callers to pass a braced list.
template<class Gift>
void keep(const List<Gift>& list, const std::type_identity_t<Gift>& gift, int32_t most)
{
    list.insert(0, gift);
    if (list.size() > most)
        list.removeAt(most);
}

}

void FlowerServer::onOpen()
{
    answer("flower", 100, &FlowerServer::tellEvents, Request::Form::Blank);
    answer("flower", 101, &FlowerServer::tellLanguage, Request::Form::Blank);
    answer("flower", 102, &FlowerServer::tellReceived, Request::Form::Blank);
    answer("flower", 103, &FlowerServer::giveOf);
    answer("flower", 104, &FlowerServer::activate);
    answer("flower", 106, &FlowerServer::tellValue, Request::Form::Blank);
    // Only the week's charm starts again; sumCharm goes on growing.
    part<CalendarServer>().atStart(eachWeek, [this](Session& session) {
        session.role->state<Flowers>().weekCharm = 0;
        tellNews(session);
    });
}

void FlowerServer::onEnter(Session& session)
{
    tellNews(session);
}

// Sends the charm, and the notice of a gift if one waits. The exchange empties news as it reads
// it, so a notice is shown once. One that came while the player was away stays there until onEnter
// calls this.
void FlowerServer::tellNews(Session& session)
{
    Flowers& own = session.role->state<Flowers>();
    session.reply(Id::cNotifyCharmChange, own.sumCharm, own.weekCharm);
    if (const auto news = std::exchange(own.news, nullptr))
        session.replyToWindow(flowerWindow, 4, news);
}

// Replaces the entry instead of adding to it, so it can be called again after each change of
// phrase. Without a row for the phrase the power is 0.
static void enterFlowerPower(const Role& role)
{
    const auto phrase = JsonDB::floral_attri_csv_jsonDBDict.get(role.state<Flowers>().phrase);
    role.state<FeaturePowers>().byFeature["flowers"] =
        phrase ? Attributes(phrase->_attri).fightPower() : 0;
}

void FlowerServer::makeVeteran(Role& role)
{
    Flowers& own = role.state<Flowers>();
    own.sumCharm = 2600;
    own.weekCharm = 520;
    own.floralValue = 600;
    own.phrase = 1;
    // Reads the phrase from the state, so it must come after the phrase is set.
    enterFlowerPower(role);
    const PeopleServer& people = part<PeopleServer>();
    const int64_t now = Clock::unixSeconds();
    // Added in the order that keep would leave, the newest first: three hours ago, then two days
    // ago.
    own.received.add({record(*people.find(PeopleServer::Mage), *JsonDB::Get_flower_systemDB(1), 9),
                      now - 3 * 3600});
    own.received.add(
        {record(*people.find(PeopleServer::Novice), *JsonDB::Get_flower_systemDB(2), 1),
         now - 2 * 86400});
    // Gives 30 of the flower with id 1 and a single one of each other kind.
    for (const Ref<flower_systemDB>& flower : JsonDB::flower_systemDBDict.values())
        role.state<Belongings>().stack(flower->_item_id, flower->_id == 1 ? 30 : 1);
}

// Finds the name by the kept id, so a record shows the name the giver has now. It writes into the
// record that is stored, and the giver must be known to PeopleServer.
void FlowerServer::nameGiver(FlowerSystem::RecodeInfo& gift) const
{
    gift.strPlayerName = part<PeopleServer>().find(BQUtil::ParseInt64(gift.strRoleId))->name;
}

void FlowerServer::tellEvents(Session& session)
{
    // giveFrom adds to the list through atHome too. Reading events_ of this object instead could
    // show another list.
    for (const auto& gift : atHome<FlowerServer>().events_)
        nameGiver(*gift);
    const auto events = make<FlowerSystem::S_C_SendFlowerPanel>();
    events->listSendInfo = atHome<FlowerServer>().events_;
    session.replyToWindow(flowerWindow, 1, events);
}

void FlowerServer::tellLanguage(Session& session)
{
    const Flowers& own = session.role->state<Flowers>();
    const auto language = make<FlowerSystem::S_C_FlowerLanguagePanel>();
    language->nFloralValue = own.floralValue;
    language->nAchieveId = own.phrase;
    session.replyToWindow(flowerWindow, 2, language);
}

void FlowerServer::tellReceived(Session& session)
{
    const auto gifts = make<FlowerSystem::S_C_ReceiveFlowerPanel>();
    for (const auto& [gift, time] : session.role->state<Flowers>().received) {
        nameGiver(*gift);
        // The client gets the age in seconds and not the moment, so it is worked out anew for each
        // request: three hours give 10800.
        gift->nTime = int32_t(Clock::unixSeconds() - time);
        gifts->listReceInfo.add(gift);
    }
    session.replyToWindow(flowerWindow, 3, gifts);
}

void FlowerServer::tellValue(Session& session)
{
    const auto value = make<FlowerSystem::S_C_Send_Flower_Val>();
    value->nFlowerVal = session.role->state<Flowers>().floralValue;
    session.replyToWindow(flowerWindow, 6, value);
}

// A player who has none of these flowers can buy a single one as he gives it.
void FlowerServer::giveOf(Session& session, const FlowerSystem::C_S_ClickGiveButton& gift)
{
    const Role* receiver = part<PeopleServer>().find(BQUtil::ParseInt64(gift.strTargetRoleId));
    const auto flower = JsonDB::flower_systemDBDict.get(gift.nFlowerType);
    // All of this is checked before anything is taken, so a gift that can't be made costs nothing.
    if (!flower || !receiver || receiver->id == session.role->id || gift.nNum < 1)
        return NoticeServer::notice(session, "鲜花没有送出");
    // The flowers he has are tried first, and the price only if that fails, so he never pays both
    // ways. For more than one flower there is no second try.
    const bool isPaid =
        take(session, flower->_item_id, gift.nNum) ||
        (gift.nNum == 1 && take(session, flower->_price._key, flower->_price._value));
    if (!isPaid)
        return NoticeServer::notice(session, "鲜花和钻石都不足");
    giveFrom(*session.role, *receiver, gift.nFlowerType, gift.nNum);
    part<WeddingPartyServer>().hearFlowers(session, *receiver, flower->_item_id, gift.nNum);
    if (PeopleServer::isStandIn(receiver->id))
        giveFrom(*receiver, *session.role, rose, 1);
    const auto told = make<FlowerSystem::S_C_GivePlayerInfo>();
    told->facadeInfo = PeopleServer::facadeOf(*receiver);
    session.replyToWindow(flowerWindow, 5, told);
    tellEvents(session);
}

// Expects a type that is in the table and a count above zero, as giveOf has checked. If a flower's
// charm value were 5, three of them would add 15 to the receiver's sumCharm and weekCharm and to
// the giver's given.
void FlowerServer::giveFrom(const Role& giver, const Role& receiver, int32_t type, int32_t count)
{
    const flower_systemDB& flower = *JsonDB::Get_flower_systemDB(type);
    Flowers& his = receiver.state<Flowers>();
    his.sumCharm += flower._charm_value * count;
    his.weekCharm += flower._charm_value * count;
    giver.state<Flowers>().given += flower._charm_value * count;
    his.floralValue += flower._floral_value * count;
    keep(his.received, {record(giver, flower, count), Clock::unixSeconds()}, giftsKept);
    // Makes a second record, so the two lists don't share one object.
    keep(atHome<FlowerServer>().events_, record(giver, flower, count), eventsKept);
    if (giver.state<Marriage>().mate == receiver.id)
        part<MarriageServer>().addLove(giver, flower._intimacy * count);
    // The giver's view decides whether intimacy grows. The receiver's new total is then copied to
    // the giver, which keeps both sides equal, and tellNews comes last because it sends these
    // numbers.
    if (giver.state<Relations>().to(receiver.id) == Relations::Friend) {
        his.intimacy[giver.id] += flower._intimacy * count;
        giver.state<Flowers>().intimacy[receiver.id] = his.intimacy[giver.id];
        part<FriendServer>().tellNews(giver, receiver);
    }
    // Stored before the session is looked for, so a receiver who is away finds it when he enters.
    // A later gift replaces a notice that is still waiting.
    his.news = make<FlowerSystem::S_C_InformReceIcon>();
    his.news->PlayerInfo = PeopleServer::facadeOf(giver);
    his.news->nItemId = flower._item_id;
    if (Session* session = part<PeopleServer>().sessionAnywhere(receiver.id))
        tellNews(*session);
    constexpr int32_t rain = 2000;
    // Flowers without a named effect skip this. The others show it to all whom players() lists,
    // not just to the two concerned.
    if (!flower._effect_type.empty())
        for (Session* other : server().players())
            other->reply(Id::cNotifyAlert, rain, 0, flower._effect_type);
}

void FlowerServer::activate(Session& session, const FlowerSystem::C_S_Activate_Floral& wish)
{
    Flowers& own = session.role->state<Flowers>();
    const auto phrase = JsonDB::floral_attri_csv_jsonDBDict.get(wish.nAchieveId);
    // The floral value is a threshold and isn't spent. The phrase can only rise: from 1 a player
    // may go straight to 3 if his value is enough, but not to 1 again or back.
    if (!phrase || own.floralValue < phrase->_need_floral || phrase->_id <= own.phrase)
        NoticeServer::notice(session, "花语值不足");
    else {
        own.phrase = phrase->_id;
        // Goes over all phrases up to the new one, so the titles of those he has skipped are
        // awarded too.
        for (const auto& [id, reached, _] : JsonDB::floral_attri_csv_jsonDBDict)
            if (id <= own.phrase && reached->_titleID > 0)
                part<TitleServer>().award(session, *JsonDB::Get_titleDB(reached->_titleID));
        enterFlowerPower(*session.role);
        part<CharacterServer>().tellAttributes(session);
    }
    // Sent after a refusal as well, which gives the client the phrase that really holds.
    tellLanguage(session);
}

}
