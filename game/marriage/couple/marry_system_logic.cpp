/*
 * Takes the server's messages about marriage and rings and sends each on as an event that panels
 * listen to. Two handlers also write to shared records first: the marriage status to the hero's
 * record, the mate's name to the record of a player on the map. Requests to follow somebody start
 * here as well, from a button or from a link in the chat, and a slot for each role id holds back
 * repeats until the result comes.
 */
#include "marriage/couple/marry_system_logic.h"

#include "core/global.h"
#include "core/text/parse.h"
#include "messages/MarriageRing.h"
#include "messages/MarrySystem.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "protocol/records/map.h"
#include "social/player_card/person.h"
#include "tasks/control/link.h"
#include "tasks/xml_data_parse.h"
#include "ui/windows/bq_menu_controller.h"

#include <compare>

using namespace MarrySystem;

namespace LogicLibrary {

int32_t MarrySystemLogic::SortHallFunc(const Ref<SeekingInfo>& left, const Ref<SeekingInfo>& right)
{
    // Tuples compare from left to right, so payment matters only between two players with the same
    // online state, and the time only if the payment is equal too. A notice without an online
    // state counts as offline.
    const auto rank = [](const SeekingInfo& notice) {
        const bool isOnline = notice.sOnlineState && notice.sOnlineState->bOnline;
        return std::tuple(isOnline, notice.nPayFlag, notice.nPostTime);
    };
    // The right side stands first to get a descending order. If left is online and right is not,
    // the right rank is the smaller one and the result is -1, which puts left in front.
    const auto order = rank(*right) <=> rank(*left);
    return order < 0 ? -1 : order > 0;
}

int32_t MarrySystemLogic::ConvertItemID2SoulTypeID(int32_t itemID)
{
    constexpr int32_t attackSoul = 2085, defenceSoul = 2086;
    return itemID == attackSoul ? 1 : itemID == defenceSoul ? 2 : 0;
}

void MarrySystemLogic::C_S_Attention_Somebody(const Text& roleId)
{
    // The first use of an id creates its slot, so waiting for one player doesn't block following
    // another.
    if (!following[roleId].ask())
        return;
    const auto request = make<MarrySystem::C_S_Attention_Somebody>();
    request->strTargetRoleId = roleId;
    Global::SendLuaMsg("marrySystem", 109, request);
}

void MarrySystemLogic::UpdateMainCharacterMarriageStatus(const Ref<S_C_MateRoleID>& status)
{
    InterMsg::InterCharacter& player = *Global::mInterClient->mMainCharacter;
    // The record is written before the events go out, so a listener that reads it finds the new
    // state.
    player.mMarryRoleID = StringExpand::BQToInt64(status->strMateRoleID);
    player.mMarryState = status->nMarryState;
    MsgDispatch::SendMsg(SET_MARRIAGE_STATUS, status);
    // Only couples have the page of the ring.
    MsgDispatch::SendMsg(BqMenuController::functionsChanged);
}

void MarrySystemLogic::UpdateMarriageData(const Ref<S_C_MarriagePanel>& couple)
{
    MsgDispatch::SendMsg(UPDATE_MARRIAGE_DATA, couple);
    MsgDispatch::SendMsg(MarrySelectRingPanelData_GetRing, couple->nWingId);
}

void MarrySystemLogic::UpdateHallData(const Ref<S_C_MarriageSeekingPanel>& notices)
{
    MsgDispatch::SendMsg(UPDATE_HALL_DATA, notices);
}

void MarrySystemLogic::UpdateWeddingData(const Ref<S_C_BookWedding>& times)
{
    MsgDispatch::SendMsg(UPDATE_WEDDING_DATA, times);
}

void MarrySystemLogic::UpdateWeddingNotifyData(const Ref<S_C_WeddingCardPanel>& card)
{
    MsgDispatch::SendMsg(UPDATE_WEDDING_NOTIFY_DATA, card);
}

void MarrySystemLogic::UpdateRelationData(const Ref<S_C_Relationship_Panel>& people)
{
    MsgDispatch::SendMsg(UPDATE_RELATION_DATA, people);
}

void MarrySystemLogic::OnConcernResult(const Ref<S_C_Attention_Somebody>& result)
{
    // The id is turned into text to match the key used when asking. The slot is freed whatever the
    // result says.
    following[std::to_string(result->ullRoleId)].answered();
    MsgDispatch::SendMsg(UPDATE_CONCERN_DATA, result);
}

// A player's spouse may be told before that player is on the map, and the hero's own before he is
// on a map himself. So a missing record is made here.
void MarrySystemLogic::UpdateSceneObjectMarriageStatus(const Ref<S_C_DisMateTitle>& title)
{
    const auto id = uint32_t(title->nID);
    // This is a reference into the map, so the assignment below also stores the new record there.
    Ref<InterMsg::InterGhost>& record = Global::mInterClient->mMap->mGhosts[id];
    if (!record) {
        record = make<InterMsg::InterGhost>();
        record->mID = id;
    }
    record->mCoupleName = title->strMateName;
    MsgDispatch::SendMsg(UPDATE_SCENE_MARRIAGE_NAME, title);
}

void MarrySystemLogic::OnEditNoticeResult(const Ref<S_C_MarrySeekingResult>& result)
{
    MsgDispatch::SendMsg(SET_EDIT_NOTICE_STATUS, result);
}

void MarrySystemLogic::OnProposeResult(const Ref<S_C_SendPropose>& result)
{
    MsgDispatch::SendMsg(SET_PROPOSE_STATUS, result);
}

void MarrySystemLogic::UpdateMarryRingData(const Ref<MarriageRing::S_C_Ring_Panel>& ring)
{
    MsgDispatch::SendMsg(UPDATE_RING_DATA, ring);
}

void MarrySystemLogic::OnRingLevelUpResult(const Ref<MarriageRing::S_C_Upgrade_Result>& result)
{
    MsgDispatch::SendMsg(SET_RING_LEVEL_UP_STATUS, result);
}

}

void XmlDataParse::Link_local_concern(const ParsedLink& link)
{
    // In the link local_concern_42 the part at index 2 is the role id, 42. The hero can tap his
    // own link in the chat, so that case is turned away before a request is made.
    if (Person{.role = BQUtil::ParseInt64(link[2])}.isHero())
        return Global::Alert("ALERT_MARRY_NOT_CONCERN_SELF", true);
    ModelManager::Get<LogicLibrary::MarrySystemLogic>()->C_S_Attention_Somebody(link[2]);
}
