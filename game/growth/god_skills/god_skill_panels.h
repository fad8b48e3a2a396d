#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "ui/kit/effect_slot.h"

namespace engine {
class Grid;
class Label;
class Sprite;
class TextureWidget;
}
class AttrButeTipData;
class AttributeRow;
class MatTipGotoItemData;
class PubPowerData;
class UI3DModel;
struct ChangedItem;
struct DBVector2;
struct GodSkill_InfoDB;

namespace LogicLibrary {
class GodSkillPanelLogic;
}

Ref<LogicLibrary::GodSkillPanelLogic> godSkills();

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
// each change of the bag or of a red point.
class GodSkillPage : public CustomBehavior {
public:
    void ClickHelp();

protected:
    void onCreate() override;
    void onStart() override;
    virtual void refresh() {}
    void showFigure(const Ref<Sprite>& centre, int32_t system, int32_t model);
    void learn(int32_t skill);  // its next level; or says what it takes

private:
    void itemsChanged(const ChangedItem& change);
    void redPointsChanged();
    void draw() { refresh(); }

    Ref<UI3DModel> figure_;
    int32_t shownModel_ = 0;
    RefreshSlot redraw_{this, &GodSkillPage::draw};
};

// The passive skills, and all that god skills give.
class GodSkillPanelData : public GodSkillPage {
public:
    void Init(const Value& param) override;  // a function or a look to go on to
    void ClickUpSkill();
    void ClickBtnOperate();  // to the holes
    void HuanhuaClick();     // to the looks
    void CloseClick();

    Ref<Grid> skill_grid, attr_grid, source_grid;
    Ref<GodSkillItemData> skill_pref;
    Ref<AttributeRow> attr_pref;
    Ref<MatTipGotoItemData> source_pref;
    Ref<Sprite> model_spr, up_btn;
    Ref<Label> look_lbl, bonus_lbl, skillName_lbl, effect_lbl, demand_lbl, upWord_lbl;
    Ref<Node> power_tf, cost_tf, upRp_go, top_go, operate_btn, operateRp_go, lookRp_go;

protected:
    void onCreate() override;
    void onStart() override;
    void refresh() override;

private:
    void choose(int32_t skill);
    void showSkill();
    void describeMainSkill(const GodSkill_InfoDB& info);
    void showCosts(const List<DBVector2>& cost);
    void showLook();
    void offerGuide();

    int32_t skill_ = 0;
    Ref<PubPowerData> power_;
};

// The holes, whose skills are practised.
class GodSkillUpGradePanelData : public GodSkillPage {
public:
    void UpGradeClick();
    void AutoUpGradeClick();
    void BreakClick();
    void TargetClick();  // what all holes together give
    void CloseClick();

    Ref<Grid> hole_grid, attr_grid;
    Ref<GodSkillItemData> hole_pref;
    Ref<AttributeRow> attr_pref;
    Ref<TextureWidget> big_tex;
    Ref<Sprite> centre_spr, bar_spr;
    Ref<Label> name_lbl, bonus_lbl, bonusGain_lbl, progress_lbl, demand_lbl, autoWord_lbl;
    Ref<Node> power_tf, cost_tf, practise_btn, auto_btn, break_btn, top_go;
    Ref<Node> target_pref, targetRp_go;

protected:
    void onCreate() override;
    void onStart() override;
    void refresh() override;

private:
    void choose(int32_t hole);
    int32_t holeToBegin() const;  // none before the server has told of any
    void showHole();
    bool hasMaterial() const;  // else he is told where to get it
    bool practiseOnce();
    void showAuto(bool isOn);
    void stopAuto();
    void offerGuide();

    int32_t hole_ = 0, shownLevel_ = 0;
    Ref<PubPowerData> power_;
    Ref<AttrButeTipData> targetTip_;
    EffectSlot glow_{this}, grown_{this};
    AutoSlot practisesByItself_{this, &GodSkillUpGradePanelData::practiseOnce, 0.3,
                                &GodSkillUpGradePanelData::showAuto};
};
