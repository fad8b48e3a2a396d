/*
 * Fills a row with one person of a relationship list and turns taps on it into requests, cards or
 * chats. SetData has to come first with a person, because the tap handlers read the facade and the
 * record that it stores. Both remove buttons lead to one request, told apart by the stored
 * relation type.
 */
#include "marriage/couple/marry_fan_item_data.h"

#include "core/global.h"
#include "main_screen/controller/friend_requests.h"
#include "marriage/proposal/propose.h"
#include "messages/CommonSpace.h"
#include "messages/MarrySystem.h"
#include "social/player_card/person.h"

void MarryFanItemData::SetData(int32_t type, const Ref<MarrySystem::Relationship_Data>& person)
{
    enum Step : int32_t { Befriend, Propose, Contact };  // other states show no button
    enum Relation : int32_t { Followed = 1, Follower };
    if (!person)
        return;
    relationType = type;
    relationship_Data = person;
    // The row can be filled again with somebody else, so an earlier removal must not hold back the
    // next one.
    removing.answered();
    // An empty facade stands in for a missing one, so the lines below and the tap handlers have an
    // object to read.
    facade = person->PlayerInfo ? person->PlayerInfo : make<CommonSpace::PlayerFacadeInfo>();
    node()->setName(facade->strRoleName);
    showPerson({icon_spr, iconQuality_spr, name_lbl, level_lbl}, Person::of(*facade));
    intimacy_lbl->setText(std::to_string(person->nIntimacy));
    status_lbl->setText(
        Global::GetTip(person->ullMateRoleId != 0 ? "M_F_I_D_11528" : "M_F_I_D_11529"));
    online_go->setActive(!person->sOnlineState || !person->sOnlineState->bOnline);
    // State 1, for example, shows the propose button alone, and state 3 shows none.
    addFriend_btn->setActive(person->nButtonState == Befriend);
    propose_btn->setActive(person->nButtonState == Propose);
    contact_btn->setActive(person->nButtonState == Contact);
    removeConcern_btn->setActive(type == Followed);
    removeFan_btn->setActive(type == Follower);
}

void MarryFanItemData::IconClick()
{
    Person::of(*facade).openCard();
}

void MarryFanItemData::FlowerClick()
{
    Person::of(*facade).openFlowerGiving();
}

void MarryFanItemData::AddFriendClick()
{
    ModelManager::Get<FriendRequests>()->send(Person::of(*facade).role);
}

void MarryFanItemData::ProposeClick()
{
    proposeIfFree(*facade);
}

void MarryFanItemData::ContactClick()
{
    Person::of(*facade).openPrivateChat();
}

void MarryFanItemData::RemoveConcernClick()
{
    remove();
}

void MarryFanItemData::RemoveFanClick()
{
    remove();
}

void MarryFanItemData::remove()
{
    if (!removing.ask())
        return;
    const auto request = make<MarrySystem::C_S_Rem_Relationship>();
    request->nRelationType = relationType;
    request->strTargetRoleId = std::to_string(relationship_Data->ullRoleId);
    Global::SendLuaMsg("marrySystem", 110, request);
}
