#pragma once

#include "core/time/answer_slot.h"
#include "growth/mounts/mount_page.h"
#include "tables/DBVector2.h"

namespace engine {
class Grid;
class Label;
class Sprite;
class TextureWidget;
}
namespace Mount {
struct S_C_CancelWashingMarrowResult;
struct S_C_SaveWashingMarrowResult;
struct S_C_WashingMarrow;
struct S_C_WashingMarrowPanel;
struct WashingMarrowNode;
}

// A row for an attribute's conversion rate, beside the washed one that could replace it.
class mountBarItemData : public Component {
public:
    using Rate = Ref<Mount::WashingMarrowNode>;

    void SetInfo(const Rate& now, const Rate& next);  // next: none while nothing is washed
    void LockClick();
    void showLock(bool isLocked);

    int32_t type = 0;
    Ref<Sprite> lock_btn, bar_spr, addBar_spr;
    Ref<Label> name_lbl, barNum_lbl;
};

// The page on which conversion rates are washed, that is rolled anew. The player keeps or drops the
// result.
class MountWashPanelData : public MountPage {
public:
    void OnClickUp();
    void OnClickSaveBtn();
    void OnClickCancel();
    void OnClickL();
    void OnClickR();
    void OnClickGou();
    void HelpClick();

    Ref<Label> blood_lbl, power_lbl, addPower_lbl;
    Ref<Node> addPower_go;
    Ref<Sprite> arrowSpr_spr;
    List<Ref<Sprite>> star_tf;
    Ref<Grid> barParent_tf;
    Ref<mountBarItemData> washItemGo;
    Ref<Node> item_tf, l_btn, r_btn, gouSpr_go;
    Ref<Label> price_lbl;
    Ref<Sprite> priceIcon_spr;
    Ref<TextureWidget> priceIcon_tex;
    Ref<Node> up_btn, upRp_go, help_btn, saveGo_go;

protected:
    void onCreate() override;

private:
    using Rates = List<Ref<Mount::WashingMarrowNode>>;

    void UpdateOpenInfo(const Ref<Mount::S_C_WashingMarrowPanel>& info);
    void ResultWashInfo(const Ref<Mount::S_C_WashingMarrow>& result);
    void ResultSaveInfo(const Ref<Mount::S_C_SaveWashingMarrowResult>& result);
    void Result_CancelSave(const Ref<Mount::S_C_CancelWashingMarrowResult>& result);
    void BarItemClickLock(const Ref<mountBarItemData>& bar);

    void showMount();
    void CreatItem(const Rates& next);
    void CanSave(bool canSave);
    void SetPower(int64_t washed);
    void SetUpInfo(int32_t option);
    void SetMoney();
    void CheckRedPoint();

    List<DBVector2> options;  // the materials to choose from, and their counts
    int32_t upItemIndex = 0;
    List<int32_t> lockList;  // the attributes whose rates aren't washed
    Rates myNodeList;
    bool isTold = false;  // the server has told the present rates and any washed ones
    DeedSlot washing, deciding;
};
