#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"

namespace amulet {
struct C_S_BuyAchievePoint;
struct S_C_Amuletpreview;
}
class AttributeRow;
class UI3DModel;
struct achieve_amuletDB;
struct buy_achieve_pointDB;

// A row of the dialog where the player buys achievement points.
class TalismanBuyItemData : public Component {
public:
    using Offer = Ref<buy_achieve_pointDB>;

    void Init(const Offer& offer);
    void InitDefault();  // shows the offer
    void ClickBuy();
    // For scripts: shows the picture of another currency beside the price, instead of diamonds.
    void SetDeleSprite(const Text& money);

    Ref<Sprite> money;
    Ref<Node> item_tf;
    Ref<Label> name_lbl, price_lbl;
    Callback<Offer> chosen;

private:
    Offer mDB;
};

// A level of the amulet, for scripts that show a list of levels.
class TalismanItemData : public Component {
public:
    enum State { Worn = 1, Wearable };

    void SetInfo(const Ref<achieve_amuletDB>& level);
    void SetState(int32_t state);
    void LoadIcon(const Text& name);
    void ClickItem();

    Ref<achieve_amuletDB> mDB;
    Ref<Sprite> frame_spr, state_spr;
    Ref<TextureWidget> icon_tex;
    Ref<Label> name_lbl, state_lbl;
};

// The page of the amulet. The player looks through its levels, and sees how many achievement
// points he has and needs for the next one.
class TalismanPanelData : public CustomBehavior {
public:
    void ClickBtnUpLevel();
    void ClickBtnGetAchieve();  // shows where achievement points come from
    void ClickBuyToken();
    void ClickCloseBuyPanel();
    void ClickLeftItem();
    void ClickRightItem();

    Ref<Label> talismanName_lbl, points_lbl, maxLevel_lbl;
    Ref<Sprite> progress_spr, model_spr;
    Ref<Grid> now_grid, browsed_grid;
    Ref<AttributeRow> attribute_pref;
    Ref<Node> tips_tf;  // stands in place of the attributes until he has an amulet
    Ref<Node> left_btn, right_btn, upLevel_btn, upLevelRedPoint_go;

    Ref<Node> buyPanel;
    Ref<Grid> BuyItemParent;
    Ref<TalismanBuyItemData> buyItem_pref;

protected:
    void onCreate() override;

private:
    using Level = Ref<achieve_amuletDB>;

    void Recieve_TalismanPanelData(const Ref<amulet::S_C_Amuletpreview>& state);
    void Recieve_ClickBuy(const Ref<buy_achieve_pointDB>& offer);
    void takePoints(const ValueMap& change);
    void SendMsg(int32_t id, const Ref<amulet::C_S_BuyAchievePoint>& purchase = {});
    static List<Level> levels();
    void browse(int32_t index);
    void FreshPanle();
    void showProgress(const Level& next);
    void LoadModel(int32_t model);

    int32_t curLevel = 0, haveAchievePoint = 0, browsedIndex = 0, shownModel = 0;
    Ref<UI3DModel> ui3DModel;
    DeedSlot raising, buying;
};
