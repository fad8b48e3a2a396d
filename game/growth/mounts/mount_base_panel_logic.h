#pragma once

#include "core/model_manager.h"
#include "core/time/answer_slot.h"

namespace InterMsg {
struct InterGhost;
}
namespace Mount {
struct attrKeyValue;
struct BloodlineNode;
struct S_C_AttrElixirPanel;
struct S_C_BloodlineBreakResult;
struct S_C_BloodlinePanel;
struct S_C_CancelWashingMarrowResult;
struct S_C_CultivateResult;
struct S_C_ExtraConversionRate;
struct S_C_LearnSkillResutl;
struct S_C_MountData;
struct S_C_MountRenameResult;
struct S_C_SaveWashingMarrowResult;
struct S_C_SetMainBloodlineResult;
struct S_C_SmeltResult;
struct S_C_UpdateTotalCE;
struct S_C_UpGradePanel;
struct S_C_UpLevelResult;
struct S_C_WashingMarrow;
struct S_C_WashingMarrowPanel;
}

namespace LogicLibrary {

// Keeps the player's mount as the server told it last. All pages of the mount send their requests
// through this class, and hear of an answer after it has been taken over here.
class MountBasePanelLogic : public ModelBase {
public:
    static constexpr const char* ProtoName = "mount";

    // Events that carry the server's messages.
    static constexpr const char* MOUNST_INFO = "Mount_UpdateInfo";
    static constexpr const char* MOUNST_OTHER = "Mount_Other";
    static constexpr const char* MOUNST_NAME_INFO = "Mount_ResultNameInfo";
    static constexpr const char* MountBase_UpResult = "MountBase_UpResult";
    static constexpr const char* MountAdvance_OpenInfo = "MountAdvancePanel_OpneInfo";
    static constexpr const char* MountAdvance_UpResult = "MountAdvancePanel_UpResult";
    static constexpr const char* MountSkillBook_LearmResult = "MountSkillBook_LearmResult";
    static constexpr const char* MountBlood_OpenInfo = "MountBlood_OpenInfo";
    static constexpr const char* MountBlood_UpResult = "MountBlood_UpResult";
    static constexpr const char* MountBlood_BreakResult = "MountBlood_BreakResult";
    static constexpr const char* MountBlood_SetMainResult = "MountBlood_SetMainResult";
    static constexpr const char* MountWash_OpenInfo = "MountWash_OpenInfo";
    static constexpr const char* MountWash_WashResult = "MountWash_WashResult";
    static constexpr const char* MountWash_SaveResult = "MountWash_SaveResult";
    static constexpr const char* MountWash_CancelSave = "MountWash_CancelSave";
    static constexpr const char* S_C_UpdateAttrElixirPanel = "Mount_UpdateAttrElixirPanel";
    static constexpr const char* S_C_UpdateTotalCE = "Mount_UpdateTotalCE";

    // Events between the pages. They carry the row that was tapped.
    static constexpr const char* MountBlood_SelectItem = "MountBlood_SelectItem";
    static constexpr const char* MountWash_Locktem = "MountWash_Locktem";
    static constexpr const char* MountSkill_ClickBookItem = "MountSkill_ClickBookItem";
    static constexpr const char* MountBase_ClickUseItem = "MountBase_ClickUseItem";

    static constexpr const char* SkillBookPupUp = "skillbookpanel";

    // mount_requests.cpp: the requests to the server.
    void Send_UpBtn(int32_t id, int32_t count) const;
    void Send_AllUse() const;
    void Send_AdvanceOpenPanel() const;
    // Type 1, or nAutoBuy 1 below, buys missing material.
    void Send_AdvanceUpBtn(int32_t type) const;
    void Send_SkillLearnBtn(int32_t id) const;  // the item type of the book, or 0 for none
    void Send_BloodOpenPanel() const;
    void Send_BloodUpBtn(int32_t nAttrType, int32_t nAutoBuy, int32_t nItemId) const;
    void Send_BloodBreakBtn(int32_t nAttrType, int32_t nAutoBuy) const;
    void Send_BloodSetMainBtn(int32_t nAttrType) const;
    void Send_WashOpenPanel() const;
    void Send_WashBtn(int32_t nItemId, const List<int32_t>& nLockId, int32_t nAutoBuy) const;
    void Send_WashSaveBtn() const;
    void Send_CancelWashSave() const;
    void SendChangeName(const Text& sName) const;

    void UpdateMountData(const Ref<Mount::S_C_MountData>& mount);
    void UpdateMountData();  // takes over the mount that came last
    void UpResultInfo(const Ref<Mount::S_C_UpLevelResult>& result);
    void Update_AdvanceOpenInfo(const Ref<Mount::S_C_UpGradePanel>& info);
    void Result_AdvanceUpInfo(const Ref<Mount::S_C_CultivateResult>& result);
    void Result_SkillLearnInfo(const Ref<Mount::S_C_LearnSkillResutl>& result);
    void Update_BloodOpenInfo(const Ref<Mount::S_C_BloodlinePanel>& info);
    void Result_BloodUpInfo(const Ref<Mount::S_C_SmeltResult>& result);
    void Result_BloodBreakInfo(const Ref<Mount::S_C_BloodlineBreakResult>& result);
    void Result_BloodSetMainInfo(const Ref<Mount::S_C_SetMainBloodlineResult>& result);
    void Update_WashOpenInfo(const Ref<Mount::S_C_WashingMarrowPanel>& info);
    void Result_WashInfo(const Ref<Mount::S_C_WashingMarrow>& result);
    void Result_WashSaveInfo(const Ref<Mount::S_C_SaveWashingMarrowResult>& result);
    void ResultNameInfo(const Ref<Mount::S_C_MountRenameResult>& result);
    void ResultCancelSave(const Ref<Mount::S_C_CancelWashingMarrowResult>& result);
    void Result_ExtraRate(const Ref<Mount::S_C_ExtraConversionRate>& result);
    void UpdateAttrElixirPanel(const Ref<Mount::S_C_AttrElixirPanel>& info);
    void UpdateMountTotalPower(const Ref<Mount::S_C_UpdateTotalCE>& power);

    void MyDebugLog(const Text& content) const;
    void MyDebugInfo(const Text& content) const;  // with the call stack

    Ref<Mount::S_C_MountData> mountInfo;             // the player's own; none until it has come
    Ref<Mount::S_C_MountData> otherPlayerMountInfo;  // another player's mount, the last that came
    List<Ref<Mount::BloodlineNode>> bloodNodeList = nullptr;

    // The other player whose details the player is looking at.
    uint32_t TempId = 0;
    Ref<InterMsg::InterGhost> otherPlayerIg;

    DeedSlot learning;  // a skill; the answer may come after the page was closed

    // Whether to ask before a skill is learnt without a book.
    static inline bool IsShowSkillTip = true;

private:
    // Takes over what a result tells. Attributes or a fight power that it leaves out stay as they
    // are.
    void takeOver(const List<Ref<Mount::attrKeyValue>>& attributes, int64_t power) const;
    void replaceBloodline(const Ref<Mount::BloodlineNode>& bloodline) const;

    Ref<Mount::S_C_MountData> mountInfoCache;  // the mount that came last, no matter whose
};

}

using LogicLibrary::MountBasePanelLogic;
