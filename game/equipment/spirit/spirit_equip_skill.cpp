/*
 * Shows a set skill as an item in a list and as a tip panel. InitItem reads the skill's table row,
 * writes the labels and fills the tip object, and SetState then compares the worn qualities with
 * the thresholds kept from that row. ItemClick hands the tip to the panel, whose Init lays it out.
 * InitItem has to come before SetState, because with both thresholds still 0 a skill would count
 * as active.
 */
#include "equipment/spirit/spirit_equip_skill.h"

#include "config/json_db.h"
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "core/text/format_text.h"
#include "tables/buffdef_descDB.h"
#include "tables/bufftriggerDB.h"
#include "tables/spirit_equip_skillDB.h"
#include "ui/color_format_helper.h"
#include "ui/panels/ui_manager.h"
#include "world/scene/display_ground.h"

#include <fmt/format.h>

static constexpr const char* spiritSkillTip = "spiritequipskilltippanel";

void SpiritEquipSkillItemData::InitItem(const Ref<spirit_equip_skillDB>& db)
{
    needNum = db->_num;
    needQuality = db->_quality;
    // The condition text is a template that takes the colour first and the word for the quality
    // second, so the order of this array matters.
    const Value quality[] = {ColorFormatHelper::GetHexColorByQuality(needQuality),
                             GetQualityWorld(needQuality)};
    condition_lbl->setText(formatText(db->_active_desp, quality));
    tip->attrDesp = attributesOf(*db);

    // This row belongs to one level of the buff. Without it the name and icon keep what they held,
    // and the error is logged.
    const auto buff = DisplayGround::GetBufftriggerDB(db->_buff_type_id, db->_buff_level);
    if (buff) {
        tip->skillName = buff->_name;
        tip->iconName = buff->_icon;
        buffName_lbl->setText(buff->_name);
        buffIcon_spr->setSpriteName(buff->_icon);
    } else
        LoggerHelper::Error(fmt::format("buff触发表缺少typeid为{} 等级为{}的配置！！！",
                                        db->_buff_type_id, db->_buff_level));
    // Looked up by type alone. The text of the level's own row is preferred, and this general text
    // serves only when that row is missing.
    if (const auto description = JsonDB::Get_buffdef_descDB(db->_buff_type_id))
        tip->skillDesp = Global::GetTip(
            "S_E_S_I_D_11713",
            ColorFormatHelper::NewGetPanelColorStr(NewPanelColor::orange_light_5),
            buff ? Global::GetBuffDesc(db->_buff_type_id, buff->_desc) : description->_desc);
    else
        LoggerHelper::Error(
            fmt::format("buff界面描述表缺少typeid为{}的配置！！！", db->_buff_type_id));
}

// Quality 2 takes keys[0] and quality 5 takes keys[3]; a value outside 2 to 5 gets the fallback
// text.
Text SpiritEquipSkillItemData::GetQualityWorld(int32_t quality)
{
    constexpr const char* keys[] = {"C_F_H_10523", "C_F_H_10524", "C_F_H_10525", "C_F_H_10526"};
    return Global::GetTip(isWithin(quality, 2, 5) ? keys[quality - 2] : "C_F_H_10522");
}

Text SpiritEquipSkillItemData::attributesOf(const spirit_equip_skillDB& skill)
{
    Text text = fmt::format(
        "{}{}[-]: ", ColorFormatHelper::NewGetPanelColorStr(NewPanelColor::orange_light_5, true),
        Global::GetTip("S_E_S_I_D_11712"));
    for (const DBVector2& attribute : skill._attributecolumn)
        text += fmt::format("\n{} [078707]+{}[-]",
                            Global::GetAttributeNameWithSpace(attribute._key, true),
                            Global::GetAttributeNum(attribute._key, float(attribute._value)));
    return text;
}

// Better pieces count too: with needNum 3 and needQuality 4, the qualities 5, 4, 4, 2 give a count
// of 3, so the skill is active.
void SpiritEquipSkillItemData::SetState(const List<int32_t>& qualityList)
{
    const auto counting = std::ranges::count_if(
        qualityList.view(), [this](int32_t quality) { return quality >= needQuality; });
    tip->isActived = counting >= needNum;
    Global::SetGrey(buffIcon_spr, !tip->isActived);
}

void SpiritEquipSkillItemData::ItemClick()
{
    UIManager::Open(spiritSkillTip, tip);
}

void SpiritEquipSkillTipPanelData::Init(const Value& param)
{
    constexpr int32_t roomAroundText = 226;
    const auto skill = param.to<Ref<SpiritEquipSkillTipParam>>();
    // An empty parameter, or one of another type, leaves the panel as it was.
    if (!skill)
        return;
    skillName_lbl->setText(skill->skillName);
    icon_spr->setSpriteName(skill->iconName);
    tip_lbl->setText(ColorFormatHelper::GetDefaultColorHex() + skill->skillDesp + "\n" +
                     skill->attrDesp);
    // The height is read after the text is set, so the background follows the text: a label 100
    // high gives a background of 326.
    bg_spr->setSize(bg_spr->width(), tip_lbl->height() + roomAroundText);
    state_spr->setSpriteName("img_lvsebiao3");
    state_lbl->setText(Global::GetTip(skill->isActived ? "S_E_S_T_P_1" : "R_P_10"));
    Global::SetGrey(state_spr, state_lbl, !skill->isActived, false, Effect::None);
}

void SpiritEquipSkillTipPanelData::BgClick()
{
    UIManager::Close(spiritSkillTip);
}
