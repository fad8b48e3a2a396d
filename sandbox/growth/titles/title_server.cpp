/*
 * Keeps the titles of each role and answers the requests of the title window. A title's state
 * isn't stored but worked out from its table row and the role's Titles, that is, from what is
 * owned, returned and worn. A request checks this state, changes Titles, and then tells the client
 * about the title and, where they are affected, the attribute totals. A change to the title over a
 * player's head also goes to those around him. Each tick takes back titles whose time is up.
 */
#include "sandbox/growth/titles/title_server.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/text/parse.h"
#include "engine/base/clock.h"
#include "growth/titles/title.h"
#include "messages/TitleSystem.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/world/map_server.h"
#include "tables/itemdefDB.h"
#include "tables/titleDB.h"
#include "ui/kit/attribute_sum.h"

namespace sandbox {

namespace {

constexpr int32_t titleWindow = 22;

// Tells whether the role meets the row's condition. A title of type 1 with parameter 50 is won at
// level 50, not at 49. Rows of other types can't be won here, only awarded.
bool isWon(const Role& role, const titleDB& row)
{
    enum { ByLevel = 1, ByPower };
    if (role.state<Titles>().returned.contains(row._t_id))
        return false;
    return row._t_type == ByLevel   ? role.level >= row._t_param1
           : row._t_type == ByPower ? CharacterServer::fightPower(role) >= row._t_param1
                                    : false;
}

TitleDate::State stateOf(const Role& role, const titleDB& row)
{
    const Titles& titles = role.state<Titles>();
    // Ownership is looked up first, so an owned title stays owned even if the role's power later
    // falls below the condition.
    if (!titles.owned.contains(row._t_id))
        return isWon(role, row) ? TitleDate::Ready : TitleDate::Missing;
    return titles.worn == row._t_id ? TitleDate::Worn : TitleDate::Owned;
}

const Text& nameOf(const Titles::Own& own, const titleDB& row)
{
    return own.name.empty() ? row._t_title : own.name;
}

Ref<TitleSystem::titleInfo> infoOf(const Role& role, const titleDB& row)
{
    const auto info = make<TitleSystem::titleInfo>();
    info->id = row._t_id;
    info->state = stateOf(role, row);
    info->labelType = row._t_label_type;
    // Only titles in the owned map may pass, as at throws for a missing key. So Owned and Worn
    // must rank above Missing and Ready in the enum.
    if (info->state >= TitleDate::Owned) {
        const Titles::Own& own = role.state<Titles>().owned.at(row._t_id);
        info->customName = own.name;
        // Sends the seconds left: with ends at 1000 and the clock at 940, that is 60. An ends of
        // 0, for a title without a limit, gives a negative difference and is sent as 0.
        info->ostime = int32_t(std::max<int64_t>(own.ends - Clock::unixSeconds(), 0));
    }
    return info;
}

}

void TitleServer::onOpen()
{
    using Self = TitleServer;
    answer("title", 100, &Self::list);
    answer("title", 101, &Self::activate);
    answer("title", 102, &Self::wear);
    answer("title", 103, &Self::name);
    answer("title", 104, &Self::check);
}

void TitleServer::onEnter(Session& session)
{
    tellTotals(session);
    session.sendMessages(describe(*session.role));
}

void TitleServer::onTick(double)
{
    for (Session* session : server().players())
        takeBack(*session);
}

// Takes back a title whose time is up. Another one follows in the next frame.
void TitleServer::takeBack(Session& session)
{
    Titles& titles = session.role->state<Titles>();
    const auto lent = std::ranges::find_if(titles.owned, [](const auto& own) {
        // The test for 0 spares titles without a limit, which would otherwise count as long past.
        return own.second.ends != 0 && own.second.ends <= Clock::unixSeconds();
    });
    if (lent == titles.owned.end())
        return;
    // The id is copied because erase makes the iterator invalid.
    const int32_t title = lent->first;
    titles.owned.erase(lent);
    // This must come before tell, or stateOf could find the condition still met and report the
    // title as Ready again.
    titles.returned.insert(title);
    if (titles.worn == title) {
        titles.worn = 0;
        showAll(session);
    }
    tell(session, title);
    tellTotals(session);
}

bool TitleServer::hasWork(const Role& role)
{
    return std::ranges::any_of(JsonDB::titleDBDict.values().view(), [&](const auto& row) {
        return stateOf(role, *row) == TitleDate::Ready;
    });
}

Bytes TitleServer::describe(const Role& role)
{
    constexpr int16_t none = 0;
    const Titles& titles = role.state<Titles>();
    const Ref<titleDB> row = JsonDB::titleDBDict.get(titles.worn);
    // The name is looked up only if the worn id has a row. A worn title is also an owned one,
    // since wear demands it and takeBack clears worn, so at finds the entry.
    return message(Id::cNotifyTitleUsed, role.object(), int16_t(titles.worn), none, none,
                   row ? nameOf(titles.owned.at(titles.worn), *row) : Text(), Text(), Text());
}

void TitleServer::list(Session& session)
{
    const auto states = make<TitleSystem::titlestate>();
    for (const auto& [id, row, _] : JsonDB::titleDBDict)
        states->statelist.add(infoOf(*session.role, *row));
    session.replyToWindow(titleWindow, 0, states);
    tellMarks(session);
}

void TitleServer::activate(Session& session, const Text& title)
{
    const Ref<titleDB> row = JsonDB::titleDBDict.get(BQUtil::ParseInt(title));
    // A repeated request finds the title Owned and changes nothing, so its term can't be restarted
    // this way.
    if (!row || stateOf(*session.role, *row) != TitleDate::Ready)
        return;
    award(session, *row);
    tell(session, row->_t_id);
    list(session);  // The title's power may have won the player others.
}

void TitleServer::award(Session& session, const titleDB& row)
{
    award(*session.role, row);
    tellTotals(session);
}

void TitleServer::award(const Role& role, const titleDB& row)
{
    // The entry is created if it is missing, and a name already given to it is kept. A _t_time of
    // 3600 ends the title an hour from now; 0 or less sets no end.
    role.state<Titles>().owned[row._t_id].ends =
        row._t_time > 0 ? Clock::unixSeconds() + row._t_time : 0;
}

void TitleServer::wear(Session& session, const Text& title)
{
    Titles& titles = session.role->state<Titles>();
    const Ref<titleDB> row = JsonDB::titleDBDict.get(BQUtil::ParseInt(title));
    // A title that is already worn has the state Worn and stops here, so the previous id below is
    // always another one.
    if (!row || stateOf(*session.role, *row) != TitleDate::Owned)
        return;
    const int32_t before = std::exchange(titles.worn, row->_t_id);
    // Both messages follow the exchange, so the old title is reported as Owned and the new one as
    // Worn.
    if (before != 0)
        tell(session, before);
    tell(session, row->_t_id);
    showAll(session);
}

// Gives the player a custom title, or a new name for one that he has. The title's item is used up.
// The player uses it from the bag, or names the title in the panel.
void TitleServer::name(Session& session, const TitleSystem::C_S_ActCustomTitle& wish)
{
    const Belongings& belongings = session.role->state<Belongings>();
    // A title id of 0 means that the item was used from the bag. Otherwise used stays null and the
    // id alone picks the row.
    const Belongings::Item used = wish.nTitleId == 0 ? belongings.at(wish.nItemPosition) : nullptr;
    for (const auto& [id, row, _] : JsonDB::titleDBDict) {
        const List<DBVector2> need = TableText::pairs(row->_act_item);
        // Rows without an item can't be customised, and skipping them first keeps need[0] within
        // the list.
        if (need.empty() || (id != wish.nTitleId && !(used && used->typeId == need[0]._key)))
            continue;
        Titles& titles = session.role->state<Titles>();
        const Text& name = wish.sCustomName;
        const bool isOwned = titles.owned.contains(id);
        // An owned title needs a name that differs from the one shown, be it the player's or the
        // table's. This is checked before anything is paid.
        if (isOwned && (name.empty() || name == nameOf(titles.owned[id], *row)))
            return session.refuse("请输入新的称号");
        if (!take(session, need[0]._key, need[0]._value))
            return session.refuse("没有定制称号的道具");
        // A new name for an owned title doesn't restart its term. A title gained without a name
        // shows the one from the table.
        if (!isOwned)
            award(session, *row);
        if (!name.empty())
            titles.owned[id].name = name;
        tell(session, id);
        if (titles.worn == id)
            showAll(session);
        return;
    }
}

void TitleServer::check(Session& session, const TitleSystem::C_S_CheckTitleIsAct& question)
{
    const Ref<titleDB> row = JsonDB::titleDBDict.get(question.nTitleId);
    if (!row)
        return;
    const auto info = infoOf(*session.role, *row);
    const auto answer = make<TitleSystem::S_C_TitleIsAct>();
    answer->nTitleId = info->id;
    answer->nState = info->state;
    answer->customName = info->customName;
    session.replyToWindow(titleWindow, 3, answer);
}

// The title must have a row in the table, as the result of the lookup is dereferenced.
void TitleServer::tell(Session& session, int32_t title)
{
    session.replyToWindow(titleWindow, 1, infoOf(*session.role, *JsonDB::titleDBDict.get(title)));
}

void TitleServer::tellMarks(Session& session)
{
    constexpr int32_t tabs = 4;
    const auto marks = make<TitleSystem::labelRedPoint>();
    for (int32_t tab = 1; tab <= tabs; ++tab) {
        // Each tab gets an entry, even if none of its titles is Ready.
        marks->labelRedPointList.add(make<TitleSystem::labelRedPointInfo>());
        marks->labelRedPointList.back()->id = tab;
        for (const auto& [id, row, _] : JsonDB::titleDBDict)
            if (row->_t_label_type == tab && stateOf(*session.role, *row) == TitleDate::Ready)
                ++marks->labelRedPointList.back()->num;
    }
    session.replyToWindow(titleWindow, 2, marks);
}

void TitleServer::tellTotals(Session& session)
{
    const Titles& titles = session.role->state<Titles>();
    AttributeSum all;
    for (const auto& [id, own] : titles.owned)
        all.add(JsonDB::titleDBDict.get(id)->_attribute);
    const int64_t power = all.fightPower();

    InterMsg::ByteArray totals;
    // The message is written field by field: id, number of titles, power, number of attributes,
    // then a code and a value for each. The casts fix the width of the fields, so order and types
    // must stay as the client reads them.
    totals.write(int16_t(Id::cNotifyTitleSysAttributeChange), int32_t(titles.owned.size()), power,
                 int32_t(all.byCode().size()));
    for (const auto& [code, value, _] : all.byCode())
        totals.write(code, value);
    session.sendMessages(finish(totals));
    // The new power is stored in any case, but the role's attributes are sent again only if it
    // changed.
    if (std::exchange(session.role->state<FeaturePowers>().byFeature["titles"], power) != power)
        part<CharacterServer>().tellAttributes(session);
}

void TitleServer::showAll(Session& session)
{
    part<MapServer>().tellAround(session.role->object(), describe(*session.role));
}

}
