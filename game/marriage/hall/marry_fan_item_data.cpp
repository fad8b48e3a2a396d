/*
 * Shows one person from the list of those followed or of followers, and offers the actions that
 * fit. The tap handlers read the person from the record that SetData keeps, so it has to run
 * before them. Requests to befriend or remove somebody each have a slot against repeated taps, and
 * filling the row again frees both.
 */
#include "marriage/hall/marry_fan_item_data.h"

#include "core/global.h"
#include "marriage/proposal/propose.h"
#include "messages/CommonSpace.h"
#include "messages/MarrySystem.h"
#include "net/inter_client.h"
#include "social/friends/contacts.h"
#include "social/gifts/flower_accept_panel_data.h"

void MarryFanItemData::SetData(int32_t relation, const Ref<MarrySystem::Relationship_Data>& person)
{
    enum Step : int32_t { Befriend, Propose, Talk };  // others show no button
    relationType = relation;
    relationship_Data = person;
    befriending.answered();
    removing.answered();
    const Person player = Person::of(*person->PlayerInfo);
    node()->setName(player.name);
    showPerson({icon_spr, iconQuality_spr, name_lbl, level_lbl}, player);
    intimacy_lbl->setText(std::to_string(person->nIntimacy));
    status_lbl->setText(Global::GetTip(person->ullMateRoleId ? "M_F_I_D_11528" : "M_F_I_D_11529"));
    // Somebody without an online state is shown as offline.
    online_go->setActive(!person->sOnlineState || !person->sOnlineState->bOnline);
    // The server's state picks one button at most: 0 befriends, 1 proposes, 2 talks.
    addFriend_btn->setActive(person->nButtonState == Befriend);
    propose_btn->setActive(person->nButtonState == Propose);
    contact_btn->setActive(person->nButtonState == Talk);
    removeConcern_btn->setActive(relation == Followed);
    removeFan_btn->setActive(relation == Follower);
    // The grid is arranged last, when it is settled which buttons are visible.
    btn_grid->reposition();
}

void MarryFanItemData::IconClick()
{
    Person::of(*relationship_Data->PlayerInfo).openCard();
}

void MarryFanItemData::FlowerClick()
{
    openFlowerGiving(Person::of(*relationship_Data->PlayerInfo));
}

void MarryFanItemData::AddFriendClick()
{
    // No reply is handled in this class. The next SetData is what frees the slot.
    if (befriending.ask())
        Global::mInterClient->FriendChange(Person::of(*relationship_Data->PlayerInfo).role,
                                           Contacts::friends);
}

void MarryFanItemData::ProposeClick()
{
    proposeIfFree(*relationship_Data->PlayerInfo);
}

void MarryFanItemData::ContactClick()
{
    Person::of(*relationship_Data->PlayerInfo).openPrivateChat();
}

void MarryFanItemData::RemoveClick()
{
    if (!removing.ask())
        return;
    const auto request = make<MarrySystem::C_S_Rem_Relationship>();
    // The same person may be in both lists, so the type says which relation ends: 1 for followed,
    // 2 for follower.
    request->nRelationType = relationType;
    request->strTargetRoleId = std::to_string(relationship_Data->ullRoleId);
    Global::SendLuaMsg("marrySystem", 110, request);
}
