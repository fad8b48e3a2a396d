#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "ui/kit/effect_slot.h"

class UI3DModel;
class VIPTopData;
namespace Vipwindow {
struct S_C_Free_vip_Grade_Info;
struct s_c_vip_grade_award_Info_res;
}
namespace engine {
class Grid;
class ScrollView;
class TextureWidget;
}

// A VIP grade in the list of all grades.
class LegendVIPItemData : public Component {
public:
    void Init(int32_t grade, const Text& description);
    void markChosen(bool isChosen);
    void FreshRedPoint(int32_t awardState);
    void ClickItem();

    Callback<> chosen;
    int32_t grade = 0;

    Ref<Label> level_lbl, desc_lbl;
    Ref<Node> redPoint_go, select_go;
};

// The tab for the VIP grades. Each grade has an award for a player who reaches it, and a gift that
// he can buy.
class LegendPanelData : public CustomBehavior {
public:
    void ClickGetAwardBtn();
    void BuyClick();
    void FreeGetVipClick();

    Ref<VIPTopData> vipTop_pref;
    Ref<Node> vipTop_tf;
    Ref<LegendVIPItemData> item_pref;
    Ref<Grid> item_grid, award_grid, gift_grid;
    Ref<ScrollView> item_sv;
    Ref<Label> grade_lbl, price_lbl, buy_lbl, get_lbl, free_lbl;
    Ref<Sprite> price_spr, effect_spr, model_spr;
    Ref<Node> buy_btn, get_btn, getRedPoint_go, free_btn, model_tf;
    Ref<TextureWidget> left_tex, reward_tex;

protected:
    void onCreate() override;
    void onStart() override;

private:
    struct States {
        int32_t award = 0, gift = 0;
    };

    void UpdateMsg(const Ref<Vipwindow::s_c_vip_grade_award_Info_res>& awards);
    void UpdateFreeVipGradeMsg(const Ref<Vipwindow::S_C_Free_vip_Grade_Info>& loan);
    void choose(int32_t grade);
    void ShowVipLvReward(int32_t grade);
    void showPiece(const Text& piece);
    void SetBtnState();
    void showLoan(int32_t secondsLeft);

    Ref<VIPTopData> mVipTop;
    Ref<UI3DModel> figure;
    int32_t chosenGrade = 0;
    std::map<int32_t, States> states;  // by grade
    int32_t lentGrade = 0;             // 0 for none
    CountdownSlot loanLeft{this};
    EffectSlot glow{this};
    std::map<int32_t, DeedSlot> claims, purchases;  // by grade
};
