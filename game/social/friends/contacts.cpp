/*
 * Looks up and updates the contacts of the main character: relations in mFriends and chat partners
 * in mListPrivate. The records are loose maps whose keys differ by source, so the readers try one
 * key after another. meet and markRead rely on the maps sharing their data with the character, as
 * they write through what relations() and partners() return.
 */
#include "social/friends/contacts.h"

#include "core/events/event_ids.h"
#include "core/global.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "settings/functions/system_open_util.h"
#include "social/player_card/ranked_player_card.h"

namespace Contacts {

// A missing id gives 0, which meet() takes as no one.
int64_t roleOf(const ValueMap& contact)
{
    return contact.get("ullRoleID").to<std::optional<int64_t>>().value_or(0);
}

std::optional<int32_t> number(const ValueMap& contact, const char* key)
{
    return contact.get(key).to<std::optional<int32_t>>();
}

Text iconOf(const ValueMap& contact)
{
    // "headIconID" wins over "head_icon", and without either the icon is 0. Without gender or job
    // no name can be made, so the result is empty.
    const int32_t icon =
        number(contact, "headIconID").value_or(number(contact, "head_icon").value_or(0));
    const std::optional<int32_t> sex = number(contact, "gender"), job = number(contact, "job");
    return icon >= 0 && sex && job ? Global::GetPlayerHeadIconName(icon, *sex, *job) : "";
}

// The records of relations have the frame as "frameID", those of other players as "head_bg_id".
int32_t frameOf(const ValueMap& contact)
{
    return number(contact, "frameID").value_or(number(contact, "head_bg_id").value_or(0));
}

Map<int64_t, ValueMap> relations()
{
    return Global::mInterClient->mMainCharacter->mFriends;
}

Map<int64_t, ValueMap> partners()
{
    return Global::mInterClient->mMainCharacter->mListPrivate;
}

// If a role is in both maps, its relation record wins.
ValueMap of(int64_t role)
{
    return relations().get(role, partners().get(role));
}

ValueMap named(const Value& name)
{
    for (const Map<int64_t, ValueMap>& known : {relations(), partners()})
        for (const auto& [role, contact, removed] : known)
            if (contact.get("name") == name)
                return contact;
    return {};
}

// A partner who is already known keeps his record, and with it his "isNew" mark.
void meet(const ValueMap& contact)
{
    if (const int64_t role = roleOf(contact); role != 0 && !partners().has(role))
        partners().set(role, contact);
}

void markRead(int64_t role)
{
    const ValueMap partner = partners().get(role);
    if (partner.get("isNew") != Value(true))
        return;
    // The mark is cleared before the message goes out, so that listeners already find it read. If
    // nothing was new, no message is sent.
    partner.set("isNew", false);
    MsgDispatch::SendMsg(LocalMsgType::PRIVATEMESSAGE);
}

void showDetails(int64_t role, const Text& name, int32_t relation)
{
    const auto player = make<Ranking3DDetailData::OpenParam>();
    player->roleid = role;
    player->playerName = name;
    player->rank = -1;
    player->Roletype = relation;
    SystemOpenUtil::OpenPanel(FunctionId::playerDetails, player);
}

}
