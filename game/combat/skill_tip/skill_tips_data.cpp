/*
 * Holds two separate tips. SkillTipsData unpacks a map of loosely typed values, lets an item row
 * override the caller's texts and moves its bubble beside the slot that was clicked.
 * CommonSkillDescPanelData takes a typed param, looks up the row of a skill or buff at one level
 * and shows its name, description and icon. Both close by panel name.
 */
#include "combat/skill_tip/skill_tips_data.h"

#include "combat/skills/skill_util.h"
#include "config/json_db.h"
#include "core/global.h"
#include "core/text/format_text.h"
#include "core/text/parse.h"
#include "core/text/string_helper.h"
#include "tables/bufftriggerDB.h"
#include "tables/itemdefDB.h"
#include "tables/skilldefDB.h"
#include "ui/color_format_helper.h"
#include "ui/kit/common_picture.h"
#include "ui/panels/ui_manager.h"
#include "world/scene/display_ground.h"

// Returns where the bubble goes for a kind of slot layout, or nothing if the type or slot is
// unknown, in which case the caller leaves the bubble where it is.
static std::optional<Vec3> placeBesideSlot(int32_t type, int32_t slot)
{
    enum { Single, Zigzag, Row };
    constexpr Vec3 zigzag[] = {
        {-28, -245, 0}, {53, -148, 0}, {130, -245, 0}, {214, -148, 0}, {293, -245, 0}};
    constexpr Vec3 staggered[] = {
        {-90, -105, 0}, {0, -10, 0}, {80, -105, 0}, {160, -10, 0}, {240, -105, 0}};
    constexpr int32_t lastInRow = 99, firstStaggered = 101, slots = 5;

    if (type == Single)
        return Vec3{288, 12, 0};
    // The bound check keeps the index inside the table: slots 0 to 4 have a place, and others fall
    // through to the empty result.
    if (type == Zigzag && slot >= 0 && slot < slots)
        return zigzag[slot];
    if (type != Row)
        return {};
    // Slot 0 and below go to x -90, slot 1 to 0, slot 2 to 80 and slot 3 to 160.
    if (slot <= lastInRow)
        return Vec3{slot < 1 ? -90 : 80.f * float(slot - 1), -105, 0};
    // Slots 101 to 105 take entries 0 to 4 of the staggered table. Slot 100 and those from 106 on
    // have no place.
    if (slot >= firstStaggered && slot < firstStaggered + slots)
        return staggered[slot - firstStaggered];
    return {};
}

void SkillTipsData::Init(const Value& param)
{
    const auto tip = param.to<ValueMap>();
    // Going through text accepts a number as well as a string that holds one. The keys read this
    // way are required, while those read by `words` may be missing and then give an empty text.
    const auto number = [&](const char* key) { return BQUtil::ParseInt(textOf(tip.at(key))); };
    const auto words = [&](const char* key) { return tip.has(key) ? textOf(tip.at(key)) : Text(); };
    mObj_go->setActive(true);
    SetPanel(number("SkillID"), number("SkillLv"), tip.get("SkillValue"), number("SkillType"),
             number("SkillCount"), words("SkillName"), words("SkillDesc"));
}

void SkillTipsData::SetPanel(int32_t _skillId, int32_t _lv, const Value& _value, int32_t _skillType,
                             int32_t _skillCount, const Text& _skillName, const Text& _skillDesc)
{
    const Ref<itemdefDB> item = JsonDB::itemdefDBDict.get(_skillId);
    const Text description = item ? item->_desp : _skillDesc;
    // A level of 0 is replaced by the level the item needs: an item for level 30 shows 30. Without
    // an item it stays 0.
    const int32_t level = _lv == 0 && item ? item->_need_level : _lv;
    // Without an item the skill's id itself serves as the picture's id.
    showItemPicture(skillIcon_tex, std::to_string(item ? item->_icon_id : _skillId));
    skillName_lbl->setText(item ? item->_name : _skillName);
    skillLv_lbl->setText(Global::GetTip("MountSystem_Tip_21", level));
    // The values are put into the description only if the caller sent some; otherwise it is shown
    // as it stands.
    skillDes_lbl->setText(_value ? StringHelper::ReplaceDesc(description, _value.to<List<Text>>())
                                 : description);
    if (const std::optional<Vec3> place = placeBesideSlot(_skillType, _skillCount))
        mObj_go->setLocalPosition(*place);
}

void SkillTipsData::MaskCloseClick()
{
    UIManager::Close(panelName);
}

void CommonSkillDescPanelData::Init(const Value& param)
{
    const auto tip = param.to<Ref<CommonSkillTipsData>>();
    const int32_t id = tip->skillTypeID;
    if (tip->skillType == CommonSkillType::Buff) {
        // If there is no row for this id and level, show() isn't called and the widgets keep what
        // they had.
        if (const Ref<bufftriggerDB> buff = DisplayGround::GetBufftriggerDB(id, tip->skillLevel))
            show(buff->_name, Global::GetBuffDesc(id, buff->_desc), buff->_icon);
    } else if (tip->skillType == CommonSkillType::Skill) {
        if (const Ref<skilldefDB> skill = SkillUtil::GetDefByIDAndLevel(id, tip->skillLevel))
            show(skill->_t_name, Global::GetSkillDesc(id, skill->_t_dec), skill->_t_icon);
    }
}

void CommonSkillDescPanelData::CloseClick()
{
    UIManager::Close("commonskilldescpanel");
}

void CommonSkillDescPanelData::show(const Text& name, const Text& description, const Text& icon)
{
    constexpr int32_t qualityOfNames = 5;
    // The colour code goes in front of the name, because it colours the text after it. Names get
    // the colour of quality 5, whatever the skill.
    skillName_lbl->setText(ColorFormatHelper::GetHexColorByQuality(qualityOfNames) + name);
    skillDes_lbl->setText(ColorFormatHelper::GetDefaultColorHex() + description);
    skillIcon_spr->setSpriteName(icon);
}
