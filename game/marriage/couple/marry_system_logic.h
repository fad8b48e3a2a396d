#pragma once

#include "core/model_manager.h"
#include "core/time/answer_slot.h"

#include <map>

namespace MarriageRing {
struct S_C_Ring_Panel;
struct S_C_Upgrade_Result;
}
namespace MarrySystem {
struct S_C_Attention_Somebody;
struct S_C_BookWedding;
struct S_C_DisMateTitle;
struct S_C_MarriagePanel;
struct S_C_MarriageSeekingPanel;
struct S_C_MarrySeekingResult;
struct S_C_MateRoleID;
struct S_C_Relationship_Panel;
struct S_C_SendPropose;
struct S_C_WeddingCardPanel;
struct SeekingInfo;
}

namespace LogicLibrary {

// Notes on the player's record whom he is married to, and passes on all else that the server tells
// about marriage and its rings.
class MarrySystemLogic : public ModelBase {
public:
    enum MarriageStatus : int32_t { Single = 0, Engaged = 1, Married = 3, Divorced = 4 };

    // clang-format off
    // Events for the server's replies. Their parameter is the message.
    static constexpr const char* UPDATE_MARRIAGE_DATA = "MarrySystemLogic_UPDATE_MARRIAGE_DATA";
    static constexpr const char* UPDATE_HALL_DATA = "MarrySystemLogic_UPDATE_HALL_DATA";
    static constexpr const char* UPDATE_WEDDING_DATA = "MarrySystemLogic_UPDATE_WEDDING_DATA";
    static constexpr const char* UPDATE_WEDDING_NOTIFY_DATA = "MarrySystemLogic_UPDATE_WEDDING_NOTIFY_DATA";
    static constexpr const char* UPDATE_RELATION_DATA = "MarrySystemLogic_UPDATE_RELATION_DATA";
    static constexpr const char* UPDATE_CONCERN_DATA = "MarrySystemLogic_UPDATE_CONCERN_DATA";
    static constexpr const char* SET_MARRIAGE_STATUS = "MarrySystemLogic_SET_MARRIAGE_STATUS";
    static constexpr const char* UPDATE_RING_DATA = "MarrySystemLogic_UPDATE_RING_DATA";
    static constexpr const char* SET_RING_LEVEL_UP_STATUS = "MarrySystemLogic_SET_RING_LEVEL_UP_STATUS";
    static constexpr const char* SET_EDIT_NOTICE_STATUS = "MarrySystemLogic_SET_EDIT_NOTICE_STATUS";
    static constexpr const char* SET_PROPOSE_STATUS = "MarrySystemLogic_SET_PROPOSE_STATUS";
    static constexpr const char* UPDATE_SCENE_MARRIAGE_NAME = "MarrySystemLogic_UPDATE_SCENE_MARRIAGE_NAME";
    // The player's ring is known; the parameter is its item type.
    static constexpr const char* MarrySelectRingPanelData_GetRing = "MarrySelectRingPanelData_GetRing";
    // The player has chosen a ring from the list.
    static constexpr const char* CLICK_RING_ITEM = "MarrySystemLogic_CLICK_RING_ITEM";  // the ring's item type
    // clang-format on

    static constexpr int32_t ringItemIDs[] = {2080, 2081, 2082};

    // Sorts the hall's notices: players who are online first, then who paid more, then the newest.
    static int32_t SortHallFunc(const Ref<MarrySystem::SeekingInfo>& left,
                                const Ref<MarrySystem::SeekingInfo>& right);
    static int32_t ConvertItemID2SoulTypeID(int32_t itemID);  // 0 if the item is no soul
    void C_S_Attention_Somebody(const Text& roleId);          // follows that player

    void UpdateMainCharacterMarriageStatus(const Ref<MarrySystem::S_C_MateRoleID>& status);
    void UpdateMarriageData(const Ref<MarrySystem::S_C_MarriagePanel>& couple);
    void UpdateHallData(const Ref<MarrySystem::S_C_MarriageSeekingPanel>& notices);
    void UpdateWeddingData(const Ref<MarrySystem::S_C_BookWedding>& times);
    void UpdateWeddingNotifyData(const Ref<MarrySystem::S_C_WeddingCardPanel>& card);
    void UpdateRelationData(const Ref<MarrySystem::S_C_Relationship_Panel>& people);
    void OnConcernResult(const Ref<MarrySystem::S_C_Attention_Somebody>& result);
    void UpdateSceneObjectMarriageStatus(const Ref<MarrySystem::S_C_DisMateTitle>& title);
    void OnEditNoticeResult(const Ref<MarrySystem::S_C_MarrySeekingResult>& result);
    void OnProposeResult(const Ref<MarrySystem::S_C_SendPropose>& result);
    void UpdateMarryRingData(const Ref<MarriageRing::S_C_Ring_Panel>& ring);
    void OnRingLevelUpResult(const Ref<MarriageRing::S_C_Upgrade_Result>& result);

    bool isPopWindow = true;  // whether the player is asked before he pays for a ring

private:
    std::map<Text, DeedSlot> following;  // by role id
};

}
