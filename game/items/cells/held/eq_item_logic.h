#pragma once

#include "items/cells/held/eq_item_data.h"
#include "items/cells/held/swipe.h"

namespace InterMsg {
struct InterItem;
struct InterItemDef;
}
struct ButtonParam;
struct itemdefDB;

namespace LogicLibrary {

// Draws the cell of a held item, and does what its taps and the buttons of its tip ask for.
class EQItemLogic : public ViewLogic<EQItemData> {
public:
    using InterItem = InterMsg::InterItem;
    using InterItemDef = InterMsg::InterItemDef;
    static constexpr int32_t noPosition = std::numeric_limits<int32_t>::max();

    // eq_item_logic.cpp: how the cell looks.
    EQItemLogic();
    void InitDefault();
    void InitPos(int32_t pos, bool isInDecompose);
    void GetItemDate();
    void ShowTag();
    void SetNum();
    void ChangeNumObjPos();
    void LoadDone(const Ref<Object>& texture);
    void OnDestroy();
    bool CheckIsBind() const;
    static bool IsBagPos(int32_t pos);
    static bool IsDepotPos(int32_t pos);
    static bool IsTreasureDepotPos(int32_t pos);

    // eq_item_taps.cpp: taps, swipes, and the buttons of the tip.
    void On_Click();
    Routine WaitCheckIsDoubleClick();
    void Double_Click();
    void On_DragStart();
    void On_DragEnd();
    static bool CouldUseAll(const Ref<InterItemDef>& def);
    static bool CouldUseBatch(const Ref<InterItemDef>& def);
    static bool IsCanSelect_Add(const Ref<InterItem>& item);
    static bool CouldUpStar_Add(const Ref<InterItem>& item, const Ref<InterItemDef>& def);
    static bool hasPrayed(const Ref<InterItem>& item);
    bool ShowTips() const;  // whether the item is valuable: of high quality, strengthened or washed

    // eq_item_actions.cpp: what the buttons do.
    void Use_Click();
    void CheckZhuanYi();
    void ProcessUserParamOpenPanel();
    void BatchUseClick();
    void OneKeyUse_Click();
    void PutToEquip();
    void PutToDepot();
    void Destroy_Click();
    void onConfirmDestroyResult();
    void UpStarBtnClick_Add();
    void ShowGotoItem();
    void GotoAucitonShelvePanel();
    void HeCheng_Click();
    void RecycleClick();
    void BreakDown_Click();

    // eq_item_actions.cpp, too: for buttons that scripts add.
    void Discard_Click();
    void onConfirmDiscardResult();
    void SendDecomposeMsg();
    void Check_Pet();
    void UpGrade_Click();
    void ShengJie_Click();
    void ShengPin_Click();
    void Gem_Click();
    void Show_Click();
    void onConfirmZhuanYi();
    void onCancelZhuanYi();

    bool inDecompose = false;  // the cell stands in the list of items to be decomposed
    int32_t mTypeID = 0, mIconID = 0, mPostion = noPosition;
    Ref<InterItem> mInterItem;
    Ref<InterItemDef> mInterItemDef;
    bool IsDoubleClicked = false;
    int32_t targetpos = noPosition;  // where the piece was worn that the last use has replaced

private:
    using Action = void (EQItemLogic::*)();

    void bind() override;
    const itemdefDB& row() const;
    bool isInStore() const;
    Text tagSprite() const;
    static bool isDecomposing();

    void clickOnce();
    void toggleSelection();
    List<Ref<ButtonParam>> bagButtons();
    bool canBeAuctioned() const;
    bool showsWhatIsHeld() const;
    Callback<> whileUnchanged(Action action);
    void use(int32_t count, int32_t transfersAttributes = 0);
    void wear(int32_t transfersAttributes);
    bool moveToFree(int32_t first, int32_t count);

    Swipe swipe;
};

}
