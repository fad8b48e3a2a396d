/*
 * Fills the cells and the skill dialog of the treasure box page, and sends the requests that put
 * god equipment into a hole or take it out. InitData stores what a cell needs for its clicks, so
 * it has to run before them. Choosing a box or a skill goes out through the choose callback, while
 * loading and unloading send messages from here. Neither request changes what a cell shows; that
 * takes another InitData with new data.
 */
#include "growth/artifacts/boxes/treasure_box_parts.h"

#include "combat/skills/skill_util.h"
#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "core/text/format_text.h"
#include "engine/widgets/label.h"
#include "growth/artifacts/artifact.h"
#include "growth/artifacts/artifact_system_logic.h"
#include "items/tips/item_tip.h"
#include "messages/Shenqi.h"
#include "net/item_row.h"
#include "protocol/records/item.h"
#include "tables/GodEquipBoxDataDB.h"
#include "tables/GodEquipBoxSkillDB.h"
#include "tables/bufftriggerDB.h"
#include "tables/itemdefDB.h"
#include "tables/skilldefDB.h"
#include "ui/kit/common_picture.h"
#include "ui/kit/questions.h"
#include "world/scene/display_ground.h"

#include <fmt/format.h>

using LogicLibrary::ArtifactSystemLogic;

void TreasureBoxItemData::InitData(const treasureBoxes::Box& box)
{
    // Kept because CheckRedPoint() and SelectClick() take no arguments and read the box from here.
    box_ = box;
    const Ref<GodEquipBoxDataDB> row = JsonDB::GodEquipBoxDataDBDict.get(box->nBoxID);
    name_lbl->setText(row ? row->_boxName : "");
    // Without a row the name is emptied, but the picture stays as it was.
    if (row)
        showItemPicture(icon_tex, row->_smallIcon);
    level_lbl->setText(treasureBoxes::levelWords(box));
    // Level 0 stands for a box that hasn't been activated yet.
    unActive_go->setActive(box->nBoxLevel == 0);
    CheckRedPoint();
}

// Can be called alone to bring the mark up to date, once InitData has stored a box.
void TreasureBoxItemData::CheckRedPoint()
{
    redpoint_go->setActive(treasureBoxes::hasSomethingToDo(box_));
}

void TreasureBoxItemData::SelectClick()
{
    Global::OpenCloseSound();
    choose(box_->nBoxID);
}

void TreasureBoxPosItemData::InitData(const treasureBoxes::Hole& hole, int32_t box, int32_t piece,
                                      int32_t neededLevel)
{
    hole_ = hole;
    box_ = box;
    piece_ = piece;
    // nBagPos tells the state of the hole: 0 is locked, a negative number is open but empty, and a
    // positive one is the position of the piece inside. BgClick() tells the same three cases
    // apart.
    const bool isLocked = hole->nBagPos == 0, canLoad = treasureBoxes::canLoad(hole, piece);
    lock_lbl->setText(isLocked ? Global::GetTip("P&T_B_P_I&1", neededLevel) : "");
    better_btn->setActive(canLoad);
    // The button takes the place of the icon when the fitting piece can be put in, so the two
    // aren't shown together.
    icon_tex->node()->setActive(!isLocked && !canLoad);
    // Cleared first, since a locked hole or a piece without a row skips the block below, and a
    // reused cell would keep the phase of its last piece.
    phase_lbl->setText("");
    if (const Ref<itemdefDB> row = itemRow(piece); row && !isLocked) {
        SetGodEquipIcon(piece);
        phase_lbl->setText(Global::GetTip("P&T_B_P_I&2", row->_phase));
    }
    // In an open but empty hole the icon is only a hint at what fits, so it is grey.
    Global::SetGrey(icon_tex, hole->nBagPos < 0);
}

void TreasureBoxPosItemData::SetGodEquipIcon(int32_t piece)
{
    if (const Ref<itemdefDB> row = itemRow(piece))
        showItemPicture(icon_tex, *row);
}

void TreasureBoxPosItemData::BgClick()
{
    if (hole_->nBagPos == 0)
        return Global::Alert("P&T_B_P&10", true);
    if (hole_->nBagPos < 0) {
        if (const Ref<itemdefDB> piece = itemRow(piece_))
            Global::Alert("P&T_B_P&5", true, piece->_name);
        return;
    }
    // The item is looked up at the time of the click. If there is none at that position, no tip
    // opens.
    const Ref<InterMsg::InterItem> loaded = ArtifactSystemLogic::CheckhasItem(hole_->nBagPos);
    if (!loaded)
        return;
    // The action copies the box id and the hole rather than using this cell, which may show
    // another hole by the time the button is pressed. unload() is static for the same reason.
    const List<Ref<ButtonParam>> buttons{
        tipButton("p_10171", [box = box_, hole = hole_] { unload(box, hole); })};
    ItemTip{.item = loaded, .buttons = buttons, .compares = false}.show();
}

void TreasureBoxPosItemData::BetterClick()
{
    // unload() asks the same object, so putting in and taking out share one gate. If it says no,
    // the click does nothing.
    if (!ModelManager::Get<ArtifactSystemLogic>()->changingBoxes.ask())
        return;
    const auto request = make<Shenqi::C_S_LoadGodEquip>();
    request->nBoxID = box_;
    request->nHolePos = hole_->nHolePos;
    // The piece is named by its type id, not by its position in the bag.
    request->nEquipItemID = piece_;
    Global::SendLuaMsg(ArtifactSystemLogic::server, 607, request);
}

void TreasureBoxPosItemData::unload(int32_t box, const treasureBoxes::Hole& hole)
{
    if (!ModelManager::Get<ArtifactSystemLogic>()->changingBoxes.ask())
        return;
    const auto request = make<Shenqi::C_S_UnloadGodEquip>();
    request->nBoxID = box;
    request->nHolePos = hole->nHolePos;
    Global::SendLuaMsg(ArtifactSystemLogic::server, 608, request);
}

namespace {

// What players read about a level of a skill or buff. The name is empty if there is no such level.
struct SkillWords {
    Text name, icon, effect;
    int32_t level = 0;
};

SkillWords wordsOf(const GodEquipBoxSkillDB& row, int32_t level)
{
    // Where _isSkill is 1, _skillId belongs to the skill table, otherwise to the buff table. If
    // the level isn't found there, the words are empty, which is how the dialog notices that a
    // skill has no further level. The level of a buff comes from the row found, and is also
    // written in front of its effect.
    if (row._isSkill == 1) {
        const Ref<skilldefDB> skill = SkillUtil::GetDefByIDAndLevel(row._skillId, level);
        return skill ? SkillWords{skill->_t_name, skill->_t_icon,
                                  Global::GetSkillDesc(row._skillId, skill->_t_dec), level}
                     : SkillWords{};
    }
    const Ref<bufftriggerDB> buff = DisplayGround::GetBufftriggerDB(row._skillId, level);
    return buff ? SkillWords{buff->_name, buff->_icon,
                             fmt::format("[a2460d][Lv.{}][-]{}", buff->_buff_level,
                                         Global::GetBuffDesc(row._skillId, buff->_desc)),
                             buff->_buff_level}
                : SkillWords{};
}

// Returns the effect with dark green numbers. The tables have bright ones, which can't be read on
// paper.
Text effectOf(const SkillWords& words)
{
    // Works on a copy, so the caller's words stay as they are. For example, "[66FF00]15[-]"
    // becomes "[2a7138]15[-]".
    Text effect = words.effect;
    for (const char* bright : {"[66FF00]", "[23F323]"})
        effect = replaceAll(effect, bright, "[2a7138]");
    return effect;
}

}

void TreasureBoxSkillItemData::InitData(const Ref<Shenqi::SkillStruct>& skill, bool isMain,
                                        const Ref<GodEquipBoxSkillDB>& row)
{
    skill_ = skill;
    mainTag_go->setActive(isMain);
    // Takes the icon of the row's level, not of the learned one, so a skill with learned level 0
    // can still show its picture, which is then grey.
    icon_spr->setSpriteName(row ? wordsOf(*row, row->_skillLevel).icon : "");
    Global::SetGrey(icon_spr, skill->nSkillLevel < 1);
    // The level is written only on the main skill, and only once it is learned: 3 gives "Lv.3", 0
    // gives nothing.
    level_lbl->setText(isMain && skill->nSkillLevel > 0 ? "Lv." + std::to_string(skill->nSkillLevel)
                                                        : "");
}

void TreasureBoxSkillItemData::ShowSkillClick()
{
    Global::OpenCloseSound();
    choose(skill_);
}

void TreasureBoxSkillPanelData::InitData(int32_t box, const Ref<Shenqi::SkillStruct>& skill,
                                         const Ref<GodEquipBoxSkillDB>& row,
                                         const Ref<GodEquipBoxSkillDB>& nextRow)
{
    // Returns before the dialog is activated, so without a row it stays as it was, open or closed.
    if (!row)
        return;
    const int32_t learned = skill->nSkillLevel, level = row->_skillLevel;
    node()->setActive(true);
    // The next words are looked up one level above the row's: a row of level 3 asks for level 4,
    // and an empty name means that there is none.
    const SkillWords now = wordsOf(*row, level), next = wordsOf(*row, level + 1);
    skillIcon_spr->setSpriteName(now.icon);
    Global::SetGrey(skillIcon_spr, learned < 1);
    skillName_lbl->setText(now.name);
    skillLevel_lbl->setText("Lv." + std::to_string(now.level));
    curSkillDesc_lbl->setText(effectOf(now));

    // There are three cases. A skill not yet learned shows its conditions but no next effect, even
    // if a higher level exists. A learned one with a further level shows both the next effect and
    // the conditions. A learned one without shows only the top level mark.
    const bool isTop = learned > 0 && next.name.empty();
    const bool hasNext = learned > 0 && !isTop;
    maxLevel_go->setActive(isTop);
    line_tf->setActive(!isTop);
    title_lbl->setText(isTop ? "" : Global::GetTip(hasNext ? "P&T_B_P&9" : "P&T_B_P&8"));
    nextSkillDesc_lbl->setText(hasNext ? effectOf(next) : "");
    showConditions(box, nextRow && !isTop ? nextRow->_condition : "");
}

// Shows what the skill's next level needs. "1;5|2;30" stands for level 5 of the box, and level 30
// of the player.
void TreasureBoxSkillPanelData::showConditions(int32_t box, const Text& conditions)
{
    constexpr int32_t levelOfTheBox = 1;
    const List<DBVector2> wanted = TableText::pairs(conditions);
    const Ref<GodEquipBoxDataDB> row = JsonDB::GodEquipBoxDataDBDict.get(box);
    // Goes over the labels rather than the conditions, so spare labels are emptied and conditions
    // beyond the last label aren't shown. With "1;5|2;30" and three labels, the first tells box
    // level 5, the second player level 30, and the third is empty.
    for (int32_t i = 0; i < conditionLblList.size(); ++i) {
        Text words;
        // Each key other than 1 is read as a player level. A box condition also needs the box's
        // name, so its label stays empty if the box has no row.
        if (i < wanted.size() && wanted[i]._key != levelOfTheBox)
            words = Global::GetTip("P&T_B_P&12", wanted[i]._value);
        else if (i < wanted.size() && row)
            words = Global::GetTip("P&T_B_P&11", row->_boxName, wanted[i]._value);
        conditionLblList[i]->setText(words);
    }
}

void TreasureBoxSkillPanelData::CloseClick()
{
    node()->setActive(false);
}
