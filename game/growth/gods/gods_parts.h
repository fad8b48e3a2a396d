#pragma once

#include "core/custom_behavior.h"
#include "growth/gods/gods_system_panel_logic.h"

namespace engine {
class Grid;
class Label;
class Sprite;
class TextureWidget;
}

struct skilldefDB;

// A god in a list. His portrait is grey until he is won.
class GodsSystemMainLeftItemView : public BQBaseData {
public:
    using God = LogicLibrary::GodsSystemPanelLogic::God;

    void InitShowInfo(const God& god);
    void ClickGodsItemEvent();

    Ref<Sprite> headIcon_spr, starLvIcon_spr;
    Ref<TextureWidget> headIcon_tex;
    Ref<Label> name_lbl, starNum_lbl;
    Ref<Node> battleIcon_spr, select_spr, redPoint_spr;
    Callback<int32_t> choose;

private:
    int32_t god_ = 0;
};

// A skill of a god with its level. A tap opens its tip, which says how it can grow.
class GodsSystemMainSkillItemView : public BQBaseData {
public:
    using God = LogicLibrary::GodsSystemPanelLogic::God;

    struct Skill {
        int32_t id = 0, level = 0;
        Ref<skilldefDB> row() const;
        Text name() const;
    };
    static void showAll(const God& god, const Ref<GodsSystemMainSkillItemView>& blueprint,
                        const Ref<Grid>& active, const Ref<Grid>& passive);
    // The skills at this level of a god, the main one first.
    static List<Skill> raisedBy(const GodsSystem_levelDB& level);

    void InitInfoShow(int32_t skill, int32_t level, const God& god);
    void SkillBgClick();

    Ref<Sprite> skillIcon_spr;
    Ref<TextureWidget> skillIcon_tex;
    Ref<Label> skillLv_lbl;

private:
    static List<Skill> activeOf(const God& god);
    static List<Skill> passiveOf(const God& god);

    God god_;
    Skill skill_;
};
