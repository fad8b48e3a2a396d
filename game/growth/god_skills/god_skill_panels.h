#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"

namespace engine {
class Grid;
class Label;
class Sprite;
class TextureWidget;
}
namespace GodSkill {
struct Msg_S2C_God_Notify_AdvanceNotice;
struct sGodSkillAdvanceNotice;
}
class AttributeRow;
class PubPowerData;
class UI3DModel;
struct ChangedItem;

// A skill, a hole or a look in a list.
class GodSkillItemData : public BQBaseData {
public:
    void show(int32_t id, const Text& icon, const Text& name, const Text& level);
    void mark(bool isChosen, bool isLearnt, bool hasRedPoint);
    void ClickSkillIcon();

    Ref<Sprite> icon_spr;
    Ref<Label> name_lbl, level_lbl;
    Ref<Node> select_go, redPoint_go;
    Callback<int32_t> choose;

private:
    int32_t id_ = 0;
};

// What the three panels of god skills have in common: they are drawn anew after each answer and
// each change of the bag.
class GodSkillPage : public CustomBehavior {
protected:
    void onCreate() override;
    void onStart() override;
    virtual void refresh() {}

private:
    void itemsChanged(const ChangedItem& change);
    void draw() { refresh(); }

    RefreshSlot redraw_{this, &GodSkillPage::draw};
};

// The passive skills, and all that god skills give.
class GodSkillPanelData : public GodSkillPage {
public:
    void Init(const Value& param) override;  // a function or a look to go on to
    void ClickUpSkill();
    void ClickBtnOperate();  // to the holes
    void HuanhuaClick();     // to the looks
    void ClickHelp();
    void CloseClick();

    Ref<Grid> skill_grid, attr_grid;
    Ref<GodSkillItemData> skill_pref;
    Ref<AttributeRow> attr_pref;
    Ref<Sprite> model_spr, up_btn;
    Ref<Label> look_lbl, skillName_lbl, effect_lbl, demand_lbl, upWord_lbl;
    Ref<Node> power_tf, cost_tf, top_go, operateRp_go, lookRp_go;

protected:
    void onCreate() override;
    void refresh() override;

private:
    void choose(int32_t skill);
    void showSkill();
    void showLook();

    int32_t skill_ = 0, shownModel_ = 0;
    Ref<UI3DModel> figure_;
    Ref<PubPowerData> power_;
};

// The holes, whose skills are practised.
class GodSkillUpGradePanelData : public GodSkillPage {
public:
    void UpGradeClick();
    void AutoUpGradeClick();
    void BreakClick();
    void CloseClick();

    Ref<Grid> hole_grid, attr_grid;
    Ref<GodSkillItemData> hole_pref;
    Ref<AttributeRow> attr_pref;
    Ref<Sprite> big_spr, bar_spr;
    Ref<Label> name_lbl, progress_lbl, demand_lbl, autoWord_lbl;
    Ref<Node> cost_tf, practise_btn, auto_btn, break_btn, top_go;

protected:
    void onCreate() override;
    void refresh() override;

private:
    void choose(int32_t hole);
    bool practiseOnce();
    void showAuto(bool isOn);
    void stopAuto();

    int32_t hole_ = 0;
    AutoSlot practisesByItself_{this, &GodSkillUpGradePanelData::practiseOnce, 0.3,
                                &GodSkillUpGradePanelData::showAuto};
};

// The looks of the god skill: raised, and worn on the combat pad.
class GodSkillModelPanelData : public GodSkillPage {
public:
    void Init(const Value& param) override;  // a look
    void LvUpClick();
    void HuanhuaClick();
    void CloseClick();

    Ref<Grid> look_grid, attr_grid, cost_grid;
    Ref<GodSkillItemData> look_pref;
    Ref<AttributeRow> attr_pref;
    Ref<Sprite> model_spr;
    Ref<Label> name_lbl, stage_lbl, effect_lbl, wearWord_lbl, upWord_lbl;
    Ref<Node> wear_btn, up_btn, top_go;

protected:
    void onCreate() override;
    void refresh() override;

private:
    void choose(int32_t look);

    int32_t look_ = 0, shownModel_ = 0;
    Ref<UI3DModel> figure_;
};

// A step on the way to the god skill: a dungeon to clear.
class GodSkillNoticeItemData : public BQBaseData {
public:
    void SetInfo(const Ref<GodSkill::sGodSkillAdvanceNotice>& step);
    bool canEnter() const { return canEnter_; }
    void IconClick();

    Ref<Sprite> picture_spr;
    Ref<Label> name_lbl, state_lbl;
    Ref<Node> finger_go;

private:
    int32_t step_ = 0;
    bool canEnter_ = false;
};

// Announces the steps, and leads into their dungeons.
class GodSkillNoticePanelData : public CustomBehavior {
public:
    void OnStart() override;
    void CloseClick();

    Ref<Grid> step_grid;
    Ref<GodSkillNoticeItemData> step_pref;
    Ref<Sprite> textEffect_spr;

protected:
    void onCreate() override;
    void onStart() override;

private:
    void showSteps(const Ref<GodSkill::Msg_S2C_God_Notify_AdvanceNotice>& steps);
};
