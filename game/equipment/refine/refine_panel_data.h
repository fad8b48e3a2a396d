#pragma once

#include "core/time/slots.h"
#include "equipment/common/worn_list.h"
#include "equipment/refine/refine_rows.h"

namespace AllTargetSpace {
struct SCMsg_Refine_Wash_Result;
}
class PubPowerData;
struct ChangedItem;

// The page on which one attribute of a material, drawn by lot, goes into a slot of a worn piece.
class RefinePanelData : public CustomBehavior {
public:
    void SelectCaiL();  // opens the list of materials
    void CaiLiaoOk();
    void Resurrection();  // takes the marked one
    void CloseSelectPanel();
    void DoRefine();
    void SucSureBtn();  // keeps the new attribute
    void DoBackAttr();  // restores the old one
    void Equip_Click();
    void GoToClick();
    void ShowExplani();

    Ref<WornList> wornList;
    Ref<Node> powerParent_tf, Go_PubPower;
    Ref<Sprite> mEquipQua, tItemQua;
    Ref<TextureWidget> mEquipICON, tItemICON;
    Ref<Node> mEquipUpgradeObj, mEquipLevelObj, tEquipLevelObj;
    Ref<Label> mEquipUpgradeLabel, mEquipLevelLabel, tEquipLevelLabel;
    Ref<Grid> leftGrid, rightGrid;  // the piece's slots, the material's attributes
    Ref<RefineAttrItemData> attrBlueprint;
    Ref<Node> rightSelect;  // runs over the material's
    Ref<Node> GetClick, openClick;
    Ref<Label> NeedMoney;

    Ref<Node> selectPanel;
    Ref<Label> selectTitle;
    Ref<Grid> caiLiaoGrid;
    Ref<RefineCaiLiaoItemData> caiLiaoItem;

    Ref<Node> resultPanel;
    Ref<Label> resultTitle, mResultLastAttrLab, mResultNewAttrLab, BackMoney;

protected:
    void onCreate() override;
    void onStart() override;
    void onFrame() override;

private:
    using Item = Ref<InterMsg::InterItem>;
    using Result = AllTargetSpace::SCMsg_Refine_Wash_Result;
    enum class Wash { None, Asked, Drawing, Drawn };
    static constexpr int32_t rowCount = 6, dialogDepth = 20;

    // refine_panel_data.cpp
    static Text describe(int32_t attrId, bool isOfMaterial);
    void listWorn();
    void Process_Item_Change(const ChangedItem& change);
    void Select_Equip(const EquipChoice& choice);
    void GetEquipDate(const Item& piece);  // none: an empty position
    void reload();
    void showSlots();
    void SelectItem(const ValueMap& choice);
    void chooseSlot(const Ref<RefineAttrItemData>& slot);
    List<Item> fittingMaterials() const;
    void CaiLiaoClick(const Ref<RefineCaiLiaoItemData>& row);
    void markMaterial(const Ref<RefineCaiLiaoItemData>& row);
    void SetCaiLiaoInfo(const Item& material);

    // refine_wash.cpp
    const char* obstacle() const;  // the key of what stands against a wash, or null
    void OnResult(const Ref<Result>& result);
    void OnReload();
    void stopWaiting();
    void stepMarker();
    void placeMarker(int32_t row);
    void conclude();
    void ShowResult();
    void keepNew();

    Item mEquip, tEquip;  // the piece and the material
    List<Ref<RefineAttrItemData>> leftAttrItems, rightAttrItems;
    Ref<RefineAttrItemData> mSelectItem;
    Ref<RefineCaiLiaoItemData> curCaiLiaoItem;
    Ref<PubPowerData> mPubPowerData;

    // The wash under way, and its slot as it was when the wash was sent.
    Wash wash = Wash::None;
    Text mMainRefintAttrDesp;
    bool isNullAttr = false;
    RoutineSlot patience{this};
    Ref<Result> mRefineResult;
    int32_t markedRows = 0, mResultIndex = 0;
    int32_t markerSteps = 0;
    float mCountTime = 0;  // since the last one
};
