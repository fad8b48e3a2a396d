#pragma once

#include "core/custom_behavior.h"
#include "core/time/slots.h"
#include "tables/DBVector2.h"

namespace engine {
class Grid;
class Label;
class Sprite;
}
class AttributeRow;
class UI3DModel;
struct ChangedItem;

namespace LogicLibrary {
class GodSkillPanelLogic;
}

Ref<LogicLibrary::GodSkillPanelLogic> godSkills();

// A skill, a hole or a look in a list.
class GodSkillItemData : public BQBaseData {
public:
    void show(int32_t id, const Text& icon, const Text& name, const Text& level);
    void mark(bool isChosen, bool isLearnt, bool hasRedPoint);
    void SetRedPoint(bool isShown);
    void ClickSkillIcon();

    Ref<Sprite> icon_spr;
    Ref<Label> name_lbl, level_lbl;
    Ref<Node> select_go, redPoint_go;
    Callback<int32_t> choose;

private:
    int32_t id_ = 0;
};

// The base of the three panels of god skills. They are drawn anew after each answer, and after each
// change of the bag or of a red point.
class GodSkillPage : public CustomBehavior {
public:
    void ClickHelp();

protected:
    void onCreate() override;
    void onStart() override;
    virtual void refresh() {}
    void showFigure(const Ref<Sprite>& centre, int32_t system, int32_t model);
    static void showCostOf(const Ref<Node>& holder, const List<DBVector2>& cost);
    static Text percentWords(int32_t hundredths);
    void learn(int32_t skill);  // learns its next level, or says what that takes

private:
    void itemsChanged(const ChangedItem& change);
    void redPointsChanged();
    void draw() { refresh(); }

    Ref<UI3DModel> figure_;
    int32_t shownModel_ = 0;
    RefreshSlot redraw_{this, &GodSkillPage::draw};
};
