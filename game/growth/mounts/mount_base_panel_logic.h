#pragma once

#include "core/model_manager.h"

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

// The player's mount as the server told it last. All pages of the mount ask through this, and hear
// the answers from it when it has taken them over.
class MountBasePanelLogic : public ModelBase {
public:
    static constexpr const char* ProtoName = "mount";

    // Events, with the server's messages.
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

    // Events among the pages, with the row that was tapped.
    static constexpr const char* MountBlood_SelectItem = "MountBlood_SelectItem";
    static constexpr const char* MountWash_Locktem = "MountWash_Locktem";
    static constexpr const char* MountSkill_ClickBookItem = "MountSkill_ClickBookItem";
    static constexpr const char* MountBase_ClickUseItem = "MountBase_ClickUseItem";

    static constexpr const char* SkillBookPupUp = "skillbookpanel";

    // mount_requests.cpp
    void Send_UpBtn(int32_t id, int32_t count) const;
    void Send_AllUse() const;
    void Send_AdvanceOpenPanel() const;
    void Send_AdvanceUpBtn(int32_t type) const;  // 1 buys missing material, here and below
    void Send_SkillLearnBtn(int32_t id) const;   // the book's, or 0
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
    void UpdateMountData();  // tells again what came last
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
    void MyDebugInfo(const Text& content) const;  // with the calls that led there

    Ref<Mount::S_C_MountData> mountInfo;             // the own one; none before it has come
    Ref<Mount::S_C_MountData> otherPlayerMountInfo;  // the last one of another player
    List<Ref<Mount::BloodlineNode>> bloodNodeList = nullptr;

    // The other player whose details are being looked at.
    uint32_t TempId = 0;
    Ref<InterMsg::InterGhost> otherPlayerIg;

    static inline bool IsShowSkillTip = true;  // before a skill is learned without a book

private:
    // What a result leaves out stays as it was.
    void takeOver(const List<Ref<Mount::attrKeyValue>>& attributes, int64_t power) const;
    void replaceBloodline(const Ref<Mount::BloodlineNode>& bloodline) const;

    Ref<Mount::S_C_MountData> mountInfoCache;  // the last one of all
};

}

using LogicLibrary::MountBasePanelLogic;
