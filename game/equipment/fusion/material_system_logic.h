#pragma once

#include "core/model_manager.h"
#include "tables/DBVector2.h"

namespace EquipFusion {
struct S_C_EquipFusionResult;
struct S_C_ReqOrnamentFusion;
}
namespace Fusionsystem {
struct Fusionsystem;
}
namespace InterMsg {
struct InterItem;
}
struct FusionSystemDB;
struct GuardEqpUpGradeDB;
struct ornament_fusionDB;

namespace LogicLibrary {

// Knows which formulas of fusion can be made, and which pieces they may use up. All pages for
// fusion ask it.
class MaterialSystemLogic : public ModelBase {
public:
    using Item = Ref<InterMsg::InterItem>;
    using Materials = List<DBVector2>;  // item type and count

    static constexpr const char* MEDICAL_RESULT = "MaterialSystemLogic_MEDICAL_RESULT";
    static constexpr const char* EQUIP_RESULT = "MaterialSystemLogic_EQUIP_RESULT";
    static constexpr const char* JERELRY_RESULT = "JERELRY_RESULT";
    static constexpr const char* GUARDEQUIP_RESULT = "GUARDEQUIP_RESULT";
    static constexpr const char* CLICK_MAT_ITEM = "MaterialSystemLogic_CLICK_MAT_ITEM";
    static constexpr const char* CLICK_MAT_TYPE_ITEM = "MaterialSystemLogic_CLICK_MAT_TYPE_ITEM";
    static constexpr const char* CLICK_EQUIP_ITEM = "MaterialSystemLogic_CLICK_EQUIP_ITEM";
    static constexpr const char* CLICK_PHASE_ITEM = "MaterialSystemLogic_CLICK_PHASE_ITEM";
    static constexpr const char* CLICK_BAG_ITEM = "MaterialSystemLogic_CLICK_BAG_ITEM";
    static constexpr const char* CLICK_EQUIP_PHASE = "MaterialSystemLogic_CLICK_EQUIP_PHASE";
    static constexpr const char* CLICK_LEWELRY_ITEM = "CLICK_LEWELRY_ITEM";

    // The types of formulas. Those below firstEquipType make materials.
    static constexpr int32_t firstEquipType = 200, petEquipType = 300;

    void Init() override;
    bool IsEquipType(int32_t type);
    static bool holdsAll(const Materials& materials);
    // Returns whether the bag holds all that one of these formulas needs. They are listed by the
    // material that they use.
    static bool canMergeAny(const Map<int32_t, List<Materials>>& byMaterial);

    // Equipment. `chosen` lists positions that are left out.
    bool MaterialSystemLogic_IsCanSelect(const Item& item);
    List<Item> GetEquipBagItemList(int32_t phase, int32_t quality, int32_t star, bool jobLimit,
                                   const List<int32_t>& chosen);
    int32_t CheckBagItemNum(int32_t phase, int32_t quality, int32_t star, bool jobLimit,
                            const List<int32_t>& chosen);
    List<Item> GetPetEquipBagItemList(int32_t phase, int32_t quality, const List<int32_t>& chosen);
    int32_t SortedBagFunc(const Item& left, const Item& right);  // bound ones first
    bool canFuse(const FusionSystemDB& formula, bool isForPets);
    bool canFuseHeroEquip();
    static bool havePetsEquipment();  // whether the function of pets' equipment is open
    bool canFusePetEquip();

    // Jewelry and guard pieces. A step of kind 1 raises the class, one of kind 2 the quality.
    int32_t GetJewelryType(int32_t typeId);
    int32_t GetKey(int32_t typeId, int32_t kind);
    bool CheckBagNum(const Ref<ornament_fusionDB>& step);
    bool CheckBagNum(const Ref<GuardEqpUpGradeDB>& step);
    void CheckJewelryRp();
    void CheckGuardRp();
    void Send_JewelryFusion(int32_t position, int32_t kind);
    void Send_GuardEquip(int32_t position);

    void OnMaterialResult(const Ref<Fusionsystem::Fusionsystem>& result);
    void OnEquipResult(const Ref<EquipFusion::S_C_EquipFusionResult>& result);
    void Result_JewelryFusion(const Ref<EquipFusion::S_C_ReqOrnamentFusion>& result);

    // By material, what the formulas that use it need.
    Map<int32_t, List<Materials>> materialTypeId_NeedNum;
    // The same, by the type of the formulas and then by material.
    Map<int32_t, Map<int32_t, List<Materials>>> mergeType_materialTypeIDNum;
    // The grades of the pieces that a type of formulas uses up, as phase * 100 + quality * 10 +
    // stars.
    Map<int32_t, List<int32_t>> mergeType_Condition;
    // Whether a step is possible, by worn type and then by kind of step.
    Map<int32_t, Map<int32_t, bool>> jewelryRpDic;
    Map<int32_t, bool> jewelrySystemRpDic;  // the same for any worn piece
    // The pieces in the bag that can be used up instead of a worn one, by its type.
    Map<int32_t, List<Item>> bagEquip;
    List<int32_t> EquipPos{-40, -42}, GuardEquipPos{-44, -46};

private:
    List<Item> jewelsLike(const Item& worn);
    void noteStep(int32_t typeId, int32_t kind, bool isPossible);
};

}
