#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "ui/kit/effect_slot.h"

class UI3DModel;
namespace CareerFirstRecharge {
struct dayAward;
struct itemInfo;
struct s_c_get_base_data;
struct s_c_receiveExtReward;
}
namespace CommonSpace {
struct ItemNode;
}
namespace engine {
class Grid;
class Label;
class ScrollView;
class TextureWidget;
}

// The button that chooses a day.
class schlDayData : public Component {
public:
    void ClickDay();

    Callback<> chosen;
    int32_t day = 0;

    Ref<Sprite> day_btn;
    Ref<Label> day_lbl;
    Ref<Node> redPoint_go;
};

// A reward that hangs on a rope, with a label on it.
class schlRewardItemData : public Component {
public:
    void InitData(const Ref<CommonSpace::ItemNode>& item, const Text& label, int32_t rope);

    Ref<Label> desp_lbl;
    Ref<Node> itemParent_tf;
    Ref<Sprite> rope_spr;
};

// The rewards of the first recharge, which are claimed day by day. A player who recharges in time
// gets an extra award.
class schlpanelData : public CustomBehavior {
public:
    void GetClick();
    void ClickGetExtarAward();
    void CloseClick();
    void CheckClosePanel(int32_t getNum);  // closes the panel once all days are claimed
    void DoUITween();                      // lets the panel grow to its full size

    Ref<ScrollView> upReward_sv, downReward_sv;
    Ref<Grid> day_grid, fashionReward_grid, itemReward_grid, ExtarAward_grid;
    Ref<schlDayData> day_pref;
    Ref<schlRewardItemData> reward_pref;
    Ref<TextureWidget> icon_tex;
    Ref<Sprite> model_spr, btnEffect_spr;
    Ref<Node> get_btn, ExtarAward_go, ExtarAwardBtn;
    Ref<Label> get_lbl;

protected:
    void onCreate() override;
    void onStart() override;

private:
    using Day = Ref<CareerFirstRecharge::dayAward>;

    void Ask();
    void takeDays(const Ref<CareerFirstRecharge::s_c_get_base_data>& data);
    void takeExtraAward(const Ref<CareerFirstRecharge::s_c_receiveExtReward>& result);
    void ClickDay(int32_t day);
    void FreshButton();
    void SetReward(const List<Ref<CareerFirstRecharge::itemInfo>>& items);
    void ShowModelOrPic(const Text& piece);
    void IsShowExtarAward();

    std::map<int32_t, Day> awardDic;
    int32_t chosenDay = 0;
    bool isHasShouChong = false;  // the player has recharged
    Ref<UI3DModel> figure;
    EffectSlot glow{this};
    std::map<int32_t, DeedSlot> claims;  // by day
    DeedSlot claimingExtra;
};
