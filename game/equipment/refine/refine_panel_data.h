#pragma once

#include "equipment/common/worn_list.h"
#include "equipment/refine/refine_rows.h"
#include "equipment/refine/refining_draw.h"
#include "items/chosen_piece.h"

class PubPowerData;
struct ChangedItem;

// The page on which one attribute of a material, drawn by lot, goes into a slot of a worn piece.
class RefinePanelData : public CustomBehavior {
public:
    void SelectCaiL();  // opens the list of materials
    void CaiLiaoOk();
    void Resurrection();  // takes the marked material
    void CloseSelectPanel();
    void DoRefine();
    void SucSureBtn();  // keeps the new attribute
    void DoBackAttr();  // restores the old attribute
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
    Ref<Node> rightSelect;  // the marker that runs over the material's attributes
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
    void onDestroy() override;

private:
    using Item = Ref<InterMsg::InterItem>;
    using Draw = LogicLibrary::RefiningDraw;
    enum class Marker { Still, Running, Resting };
    static constexpr int32_t rowCount = 6, dialogDepth = 20;

    // refine_panel_data.cpp
    void listWorn();
    void Process_Item_Change(const ChangedItem& change);
    void Select_Equip(const EquipChoice& choice);
    void choosePiece(const Item& piece);
    void GetEquipDate(const Item& piece);  // without a piece, shows an empty position
    void reload();
    void showSlots();
    void SelectItem(const ValueMap& choice);
    void chooseSlot(const Ref<RefineAttrItemData>& slot);
    List<Item> fittingMaterials() const;
    void chooseMaterial();
    void CaiLiaoClick(const Ref<RefineCaiLiaoItemData>& row);
    void markMaterial(const Ref<RefineCaiLiaoItemData>& row);
    void SetCaiLiaoInfo(const Item& material);

    // refine_wash.cpp
    const char* obstacle() const;  // the key of the text that says why no wash is possible, or null
    bool isWashing() const;
    void OnResult(const Ref<Draw::Result>& result);
    void OnReload();
    void stepMarker();
    void placeMarker(int32_t row);
    void conclude();
    void ShowResult();
    void keepNew();

    Item mEquip;
    ChosenPiece tEquip;  // the material
    List<Ref<RefineAttrItemData>> leftAttrItems, rightAttrItems;
    Ref<RefineAttrItemData> mSelectItem;
    // The type of the piece that is shown, and after it its attributes.
    std::vector<int32_t> shownTypeAndSlots;
    Ref<RefineCaiLiaoItemData> curCaiLiaoItem;
    Ref<PubPowerData> mPubPowerData;

    Ref<Draw> draw;
    Text mResultNewAttr;
    Marker marker = Marker::Still;
    int32_t markedRows = 0, mResultIndex = 0;
    int32_t markerSteps = 0;
    float mCountTime = 0;  // seconds since the marker's last step
};
