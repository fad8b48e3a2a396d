/*
 * Shows one notice of the marriage hall and passes taps on to the player card, flowers, following,
 * friendship or a proposal. The buttons follow the state in the notice, so a changed state appears
 * only when SetData runs again. The tap handlers need a notice that has been set.
 */
#include "marriage/hall/marry_hall_item_data.h"

#include "core/global.h"
#include "main_screen/controller/friend_requests.h"
#include "marriage/couple/marry_system_logic.h"
#include "marriage/proposal/propose.h"
#include "messages/CommonSpace.h"
#include "messages/MarrySystem.h"
#include "social/player_card/person.h"

void MarryHallItemData::SetData(const Ref<MarrySystem::SeekingInfo>& notice)
{
    enum Step : int32_t { Follow, Befriend, Propose };  // other states show no button
    if (!notice)
        return;
    seekingInfo = notice;
    // The notice must have its PlayerInfo. The hall's panel drops those without one before it
    // fills the rows.
    const Person poster = Person::of(*notice->PlayerInfo);
    node()->setName(poster.name);
    showPerson({icon_spr, iconQuality_spr, name_lbl, level_lbl}, poster);
    charm_lbl->setText(Global::GetTip("M_H_I_D_11530", notice->PlayerInfo->nWeekCharm));
    notice_lbl->setText(notice->strNotice);
    online_go->setActive(!notice->sOnlineState || !notice->sOnlineState->bOnline);
    // A poster in state 1, for example, can only be befriended.
    concern_btn->setActive(notice->nIsFriend == Follow);
    addFriend_btn->setActive(notice->nIsFriend == Befriend);
    propose_btn->setActive(notice->nIsFriend == Propose);
}

void MarryHallItemData::IconClick()
{
    const Person poster = Person::of(*seekingInfo->PlayerInfo);
    // The player's own notice is in the hall too, so he may tap himself.
    if (poster.isHero())
        return Global::Alert("M_H_I_D_1", true);
    poster.openCard();
}

void MarryHallItemData::FlowerClick()
{
    const Person poster = Person::of(*seekingInfo->PlayerInfo);
    if (poster.isHero())
        return Global::Alert("ALERT_MARRY_SEND_FLOWER_TO_SELF", true);
    poster.openFlowerGiving();
}

void MarryHallItemData::ConcernClick()
{
    // The hall's panel later finds the notice by this same id when the result arrives.
    ModelManager::Get<LogicLibrary::MarrySystemLogic>()->C_S_Attention_Somebody(
        seekingInfo->PlayerInfo->strRoleID);
}

void MarryHallItemData::AddFriendClick()
{
    ModelManager::Get<FriendRequests>()->send(Person::of(*seekingInfo->PlayerInfo).role);
}

void MarryHallItemData::ProposeClick()
{
    proposeIfFree(*seekingInfo->PlayerInfo);
}
