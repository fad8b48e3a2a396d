#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "growth/beauties/beauty.h"

namespace engine {
class Grid;
class ScrollView;
class TextureWidget;
}
namespace BeautySystem {
struct S_C_OpenBeautyPanel;
struct S_C_reqBeautyMsg;
}
class AttributeRow;
class BeautyShuXingZongPanel;
class UI3DModel;

// A beauty in the list.
class BeautyItemData : public Component {
public:
    void show(const BeautyInfo& beauty, bool isChosen);
    void ClickItem();

    Ref<Sprite> roleTx_spr;
    Ref<TextureWidget> roleTex_tex;
    Ref<Label> roleName_lbl, levelNum_lbl;
    Ref<Node> unLock_go, select_go, redPoint_spr;
    Callback<int32_t> choose;

private:
    int32_t id = 0;
};

// The window where the player wins beauties, and sees what each of them gives him.
class BeautyPanelData : public CustomBehavior {
public:
    void JihuoBtnClick();  // unlocks the chosen beauty
    void PeiYangClick();   // opens the dialog for presents
    void ChenYuanClick();  // opens the dialog with her fates
    void ClickSkill();
    void ZonglanClick();  // shows what all beauties give together
    void RankClick();
    void WenHaoClick();
    void CloseClick();

    void Receive_BeautyDatas(const Ref<BeautySystem::S_C_OpenBeautyPanel>& list);

    Ref<ScrollView> itemsv_sv;
    Ref<Grid> itemGrid_grid;
    Ref<BeautyItemData> BeautyItem_pre;

    Ref<Sprite> mModTran;
    Ref<Label> name_lbl, roleBrief_lbl, power_lbl;
    Ref<Grid> attr_grid;
    Ref<AttributeRow> attribute_pref;
    Ref<TextureWidget> skillIcon_tex;
    Ref<Label> skillName_lbl, skillLv_lbl;
    Ref<Label> chenYuan_lbl;  // the names of her fates; those that she has met are green
    Ref<Node> FateRedPoint_spr;

    Ref<Node> jiHuo_go;  // shown until the chosen beauty is won
    Ref<Label> lockCondition_lbl;
    Ref<Sprite> jihuoBtn_btn;
    Ref<Node> JiHuoPoint_spr;
    Ref<Node> type_go;  // shown once she is won
    Ref<Label> zhongLvNum_lbl, jinduNum_lbl;
    Ref<Sprite> jindu_spr;
    Ref<Node> peiYang_btn, PeiYangRedPoint_spr, yiManJi_go;

    Ref<BeautyShuXingZongPanel> ShuXingZong;

protected:
    void onCreate() override;
    void onStart() override;

private:
    void Receive_AddIntimacy(const Ref<BeautySystem::S_C_reqBeautyMsg>& result);
    void Ask();
    void itemsChanged();
    void choose(int32_t id);
    void refresh();
    void showChosenRow();
    void showChosen();
    void showModel(int32_t model);
    void showFates();
    void showUnlocking();
    BeautyInfo chosen() const;

    List<BeautyInfo> beautyInfos;
    int32_t chosenId = 0;
    DeedSlot unlocking;
    RefreshSlot redraw{this, &BeautyPanelData::refresh};
    Ref<UI3DModel> ui3DModel;
    int32_t shownModel = 0;
};
