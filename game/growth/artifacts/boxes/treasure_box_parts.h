#pragma once

#include "core/custom_behavior.h"
#include "growth/artifacts/boxes/treasure_box.h"

namespace engine {
class Label;
class Sprite;
class TextureWidget;
}

// A box in the list.
class TreasureBoxItemData : public BQBaseData {
public:
    void InitData(const treasureBoxes::Box& box);
    void CheckRedPoint();
    void SelectClick();

    Ref<TextureWidget> icon_tex;
    Ref<Label> name_lbl, level_lbl;
    Ref<Node> unActive_go, select_go, redpoint_go;
    Callback<int32_t> choose;

private:
    treasureBoxes::Box box_;
};

// A hole of the chosen box, which holds one piece of god equipment.
class TreasureBoxPosItemData : public BQBaseData {
public:
    void InitData(const treasureBoxes::Hole& hole, int32_t box, int32_t piece, int32_t neededLevel);
    void SetGodEquipIcon(int32_t piece);
    void BgClick();
    void BetterClick();  // puts the piece in

    Ref<TextureWidget> icon_tex;
    Ref<Node> better_btn;
    Ref<Label> lock_lbl, phase_lbl;

private:
    static void unload(int32_t box, const treasureBoxes::Hole& hole);

    treasureBoxes::Hole hole_;
    int32_t box_ = 0;
    int32_t piece_ = 0;  // the type id of the piece that fits
};

// A skill or buff of the chosen box.
class TreasureBoxSkillItemData : public BQBaseData {
public:
    void InitData(const Ref<Shenqi::SkillStruct>& skill, bool isMain,
                  const Ref<GodEquipBoxSkillDB>& row);
    void ShowSkillClick();

    Ref<Sprite> icon_spr;
    Ref<Label> level_lbl;
    Ref<Node> mainTag_go;
    Callback<Ref<Shenqi::SkillStruct>> choose;

private:
    Ref<Shenqi::SkillStruct> skill_;
};

// A dialog about a skill of a box. It shows what the skill does now, what it will do, and what its
// next level takes.
class TreasureBoxSkillPanelData : public BQBaseData {
public:
    void InitData(int32_t box, const Ref<Shenqi::SkillStruct>& skill,
                  const Ref<GodEquipBoxSkillDB>& row, const Ref<GodEquipBoxSkillDB>& nextRow);
    void CloseClick();

    Ref<Sprite> skillIcon_spr;
    Ref<Label> skillName_lbl, skillLevel_lbl, curSkillDesc_lbl, title_lbl, nextSkillDesc_lbl;
    List<Ref<Label>> conditionLblList;
    Ref<Node> line_tf, maxLevel_go;

private:
    void showConditions(int32_t box, const Text& conditions);
};
