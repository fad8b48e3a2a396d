#pragma once

#include "activities/achievements/target_rows.h"
#include "core/custom_behavior.h"
#include "engine/widgets/scroll.h"
#include "ui/kit/effect_slot.h"

namespace AchieveSystem {
struct S_C_Achievepreview;
struct S_C_Achievesystem;
struct S_C_PageLabelRedPoint;
struct S_C_UpdatePageState;
}
class UI3DModel;
class WordsTipsPanelData;

// The player's goals, page after page. Each goal brings a reward, and so does a page whose goals
// are all fulfilled.
class TargetPanelData : public CustomBehavior {
public:
    void ClickChalleng();
    void BossTargetBtn();
    void ClickClose();
    void claim(int32_t achievement);
    void LoadEffect();

    Ref<Grid> grid_upPanel, grid_leftPanle, rewardParent_grid;
    Ref<ScrollView> pages_sv, goals_sv;
    Ref<ScrollBar> scrollBar_upPanel;  // scrolls the pages
    Ref<TargetSectionItemData> Go_SectionItem;
    Ref<TargetChallengItemData> Go_ChallengItem;

    Ref<Label> desc_lbl, label_tip;
    Ref<TextureWidget> icon_tex;
    Ref<Sprite> model_go, specialEffctParent_tf, effect_spr;
    Ref<Sprite> effectParent_tf;  // for the rays behind the page's picture or model
    Ref<Node> btn_challenge, sprite_btnRedPoint, finish_go, close_btn;
    Ref<Node> tips_tf;
    Ref<WordsTipsPanelData> wordsTipsPanelData_pref;

protected:
    void onCreate() override;

private:
    using Achievement = Ref<AchieveSystem::S_C_AchieveInfo>;

    void SendMsg(int32_t id, int32_t index = 0);  // index: a page or a goal
    void showPages();
    void Recieve_TotalPageData(const Ref<AchieveSystem::S_C_Achievepreview>& pages);
    void Recieve_CurPageData(const Ref<AchieveSystem::S_C_Achievesystem>& page);
    void Recieve_UpCurAchieveData(const Achievement& achievement);
    void Recieve_UpRedPointData(const Ref<AchieveSystem::S_C_PageLabelRedPoint>& pages);
    void Recieve_UpdateCurPageBtnState(const Ref<AchieveSystem::S_C_UpdatePageState>& page);

    void choose(const Ref<achievement_attrDB>& page);
    void ClickSection(const Ref<achievement_attrDB>& page);
    Ref<TargetSectionItemData> tabOf(int32_t page) const;  // none if it isn't listed
    void showLook(const achievement_attrDB& page);
    void takePageState(int32_t page, int32_t state);
    void showPageState(int32_t state);
    void showGoals();
    void guideToFirst();

    bool isFrist = true;   // the first list of pages chooses the one to show
    bool readsOn = false;  // a later list has come, and the goals of the page follow
    bool canReward = false, isReward = false;
    int32_t chosenPage = -1;                     // -1: none yet
    std::map<int32_t, bool> finished, hasPoint;  // by page, as the server told
    List<Achievement> goals;
    std::map<int32_t, DeedSlot> claims, pageClaims;  // by achievement, and by page
    Ref<UI3DModel> ui3DModel;
    EffectSlot pageEffect{this}, buttonGlow{this}, rays{this};
};
