#pragma once

#include "core/model_manager.h"
#include "core/time/answer_slot.h"

namespace Shenqi {
struct hjwq;
struct InscriptionStruct;
struct new_item;
struct S_C_BoxPanel;
struct S_C_InlayInscriptionResult;
struct S_C_InscriptionData;
struct S_C_StrongData;
struct StrongStruct;
}
namespace InterMsg {
struct InterItem;
}
struct EquipDate;

namespace LogicLibrary {

// Receives the server's replies about artifacts, and keeps what the worn god soldiers have gained.
// It also knows the type ids: ten types of god soldiers begin at 500000, ten of holy devices at
// 600000, and each type has an id for every level.
class ArtifactSystemLogic : public ModelBase {
public:
    static constexpr const char* server = "GodEquip";  // the server's name for artifacts

    static constexpr const char* ArtifactBuildLog_Data =
        "ArtifactSystemLogic_ArtifactBuildLog_Data";
    static constexpr const char* GetNewArtifact_Data = "ArtifactSystemLogic_GetNewArtifact_Data";
    static constexpr const char* GodSoldierStrong_Data =
        "ArtifactSystemLogic_GodSoldierStrong_Data";
    static constexpr const char* Inscription_Data = "ArtifactSystemLogic_Inscription_Data";
    static constexpr const char* InlayInscriptionResult =
        "ArtifactSystemLogic_InlayInscriptionResult";
    static constexpr const char* TreasureBoxPanel_Data =
        "ArtifactSystemLogic_TreasureBoxPanel_Data";

    void UpdateArtifactBuildLogData(const Ref<Shenqi::hjwq>& log);
    void UpdateGetNewArtifactData(const Ref<Shenqi::new_item>& made);
    void UpdateGodSoldierStrongData(const Ref<Shenqi::S_C_StrongData>& changed);
    void UpdateInscriptionStrongData(const Ref<Shenqi::S_C_InscriptionData>& all);
    void UpdateInlayInscriptionResult(const Ref<Shenqi::S_C_InlayInscriptionResult>& result);
    void UpdateTreasureBoxPanelData(const Ref<Shenqi::S_C_BoxPanel>& boxes);

    static int32_t GetHundredsNum(int32_t num);  // an artifact's type, 0 to 9
    static bool IsGodSoldier(int32_t itemID);
    static bool IsHolyDevice(int32_t itemID);
    static int32_t GetArtifactItemID(int32_t itemType, int32_t level);
    static int32_t GetHolyDeviceItemID(int32_t itemType, int32_t level);
    static List<int32_t> GetGodSoldierPos();  // where each type is worn
    static List<int32_t> GetHolyPos();

    static Ref<InterMsg::InterItem> CheckhasItem(int32_t pos);
    // Counts the artifacts of the type `typeId` that can be used up to raise the one at `selfPos`.
    static int32_t GetEquipNum(int32_t selfPos, int32_t typeId);
    static bool canUpLevel(const EquipDate& date);
    static bool ComparePower(const EquipDate& date);  // the artifact is better than the worn one

    // Only one request of each kind is sent at a time. `making` is for building, raising and
    // recasting artifacts, `strengthening` for god soldiers, `inscribing` for their inscriptions,
    // and `changingBoxes` for treasure boxes.
    DeedSlot making, strengthening, inscribing, changingBoxes;

    // The keys are the positions where the god soldiers are worn.
    Map<int32_t, Ref<Shenqi::StrongStruct>> godSoldierStrongStructDic;
    Map<int32_t, Ref<Shenqi::InscriptionStruct>> godSoldierInscriptionStructDic;
};

}
