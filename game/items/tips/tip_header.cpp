/*
 * Fills the head of an item tip: name, picture, type, needed level, power, remaining time and the
 * mark of a worn piece. The setters are independent of each other and take the label or sprite to
 * fill, so they can serve different tips. Most texts come from the item's definition; the item
 * itself, which may be null, adds what belongs to one copy, such as its upgrades. Colours tell
 * whether the hero meets a requirement, judged by the hero's state at the time of the call.
 */
#include "config/json_db.h"
#include "core/global.h"
#include "core/text/time_format.h"
#include "engine/widgets/label.h"
#include "equipment/spirit/spirit_equip_panel_logic.h"
#include "items/cells/item_face.h"
#include "items/equip_util.h"
#include "items/tips/mat_item_tip_logic.h"
#include "items/tips/tip_lines.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "tables/GodPowerEquipConfigDB.h"
#include "tables/itemdefDB.h"
#include "ui/assets/ui_texture_manager.h"
#include "ui/color_format_helper.h"
#include "ui/kit/common_picture.h"

#include <fmt/format.h>

using namespace InterMsg;
using LogicLibrary::SpiritEquipPanelLogic;

namespace {

// The growth systems, by whose levels their equipment can be worn. Soul rings share their ids with
// mounts, and shields with wings, so their pieces find the rows of mounts and wings first.
constexpr struct WearingSystem {
    bool (*wears)(int32_t typeId);
    // The key under which the hero's level in this system is stored in mPlayerSystemLevelDic.
    int32_t id;
    const char* levelKey;
} wearingSystems[] = {
    // clang-format off
    {InterItemDef::IsHorseEquip,   200, "M_I_T_L_10864"},
    {InterItemDef::IsWingEquip,    100, "M_I_T_L_10866"},
    {InterItemDef::IsFazhenEquip,  300, "M_I_T_L_10868"},
    {InterItemDef::IsHunHuanEquip, 410, "M_I_T_L_10868"},
    {InterItemDef::IsHuDunEquip,   411, "M_I_T_L_10868"},
    {InterItemDef::IsTraceEquip,   401, "M_I_T_L_10870"},
    {InterItemDef::IsJadeEquip,    407, "M_I_T_L_10872"},
    {InterItemDef::IsCloakEquip,   408, "M_I_T_L_10874"},
    {InterItemDef::IsTrumpEquip,   409, "M_I_T_L_10876"},
    // clang-format on
};

// A needed job of 0 stands for every job.
bool fitsHerosJob(const itemdefDB& row)
{
    return row._need_job == 0 || row._need_job == tipLines::hero().mJob;
}

// "Sword" at level 3 becomes "Sword+3"; a level of 0 or less leaves the name bare.
Text withLevel(const Text& name, int32_t level)
{
    return level > 0 ? fmt::format("{}+{}", name, level) : name;
}

// Each kind of item keeps its level in a different field, so the kind is settled first: pets, then
// spirit equipment, then all others.
Text heldName(const itemdefDB& row, const InterItem& item)
{
    if (InterItemDef::IsPetEquip(row._item_id))
        return withLevel(row._name, item.mPetUpgradeCount);
    if (InterItemDef::IsSpiritEquip(row._item_id)) {
        // An unpurified spirit piece shows neither quality nor level.
        if (item.mPurifyLevel < 1)
            return row._name;
        const Text quality = SpiritEquipPanelLogic::GetSpiritEquipQualityStr(row._quality);
        return withLevel("【" + quality + "】" + row._name, item.mPurifyLevel);
    }
    Text suit;
    // The suit's prefix exists for the flags 1 and 2; other flags leave the name without one.
    if (InterItemDef::IsFourSystemEquip(row._item_id) && isWithin(item.mSuitFlag, 1, 2))
        suit = Global::GetTip(item.mSuitFlag == 2 ? "M_I_T_L_10861" : "M_I_T_L_10860");
    return withLevel(suit + row._name, item.mUpgradeCount);
}

// Needs an item, while the gems may be null. A power of 1200 with gems worth 300 is shown as 1500.
// A negative power is replaced by a text, and for spirit equipment the power is calculated instead
// of read.
Text powerOf(const Ref<InterItem>& item, const Ref<EquipGemInfo>& gems)
{
    if (InterItemDef::IsSpiritEquip(item->mTypeID))
        return std::to_string(
            ModelManager::Get<SpiritEquipPanelLogic>()->GetSpiritEquipPower(item, false));
    if (item->mComat_effectiveness < 0)
        return Global::GetTip("M_I_T_L_10887", "8C7053");
    return fmt::format("{}{}[-]", tipLines::valueColor,
                       item->mComat_effectiveness + (gems ? gems->mAllce : 0));
}

}

namespace LogicLibrary {

void MatItemTipLogic::SetTitle(const Ref<Label>& label, const Def& def, const Item& item)
{
    if (!label || !def)
        return;
    label->setText(item ? heldName(*def->DB, *item) : def->DB->_name);
    label->setColor(EquipUtil::GetLabelColor(def->DB->_quality, false));
}

// Without a definition the sprite stays as it was; the same holds for InitQuaSpr.
void MatItemTipLogic::SetQua(const Ref<Sprite>& sprite, const Def& def)
{
    if (def)
        EquipUtil::AddItemEffect(sprite, def->DB->_quality);
}

void MatItemTipLogic::InitQuaSpr(const Ref<Sprite>& sprite, const Def& def)
{
    if (def)
        InitQuaSprite(sprite, def->DB->_quality);
}

void MatItemTipLogic::InitQuaSprite(const Ref<Sprite>& sprite, int32_t quality)
{
    constexpr const char* banners[] = {"lvse", "lanse", "zise", "chengse"};
    // Qualities 1 to 4 pick the banners at index 0 to 3. Any other quality, 0 included, gets the
    // last banner's name.
    if (sprite)
        sprite->setSpriteName(isWithin(quality, 1, 4) ? banners[quality - 1] : "hongse");
}

void MatItemTipLogic::SetICON(const Ref<TextureWidget>& texture, const Def& def)
{
    if (!texture || !def)
        return;
    // An item without an icon clears the texture, so the picture of an earlier item doesn't
    // remain.
    if (def->DB->_icon_id == 0)
        UITextureManager::Instance().ClearTexture(texture);
    else
        showItemPicture(texture, *def->DB);
}

void MatItemTipLogic::SetItemType(const Ref<Label>& label, int32_t typeId, const Def& def)
{
    if (!label || !def)
        return;
    const itemdefDB& row = *def->DB;
    // The first matching branch decides. The last one alone judges the hero's job, with green or
    // red; the others use fixed or quality colours.
    if (tipLines::isMaterial(typeId))
        label->setText(defaultColor + Global::GetTip("M_I_T_L_10862", "d57222", row._type_desp));
    else if (InterItemDef::IsGodHood(typeId))
        label->setText(defaultColor + Global::GetTip("M_I_T_L_10840") +
                       ColorFormatHelper::GetHexColorByQuality(row._quality) +
                       SpiritEquipPanelLogic::GetSpiritEquipQualityStr(row._quality));
    else if (InterItemDef::IsPetEquip(typeId) || InterItemDef::IsFourSystemEquip(typeId) ||
             InterItemDef::IsSpiritEquip(typeId))
        label->setText(defaultColor +
                       Global::GetTip("M_I_T_L_10863", "[D57222FF]", row._type_desp));
    else
        label->setText((fitsHerosJob(row) ? green : red) + row._type_desp + "[-]");
}

void MatItemTipLogic::SetUseLevel(const Ref<Label>& label, const Def& def, const Item&)
{
    if (label && def)
        label->setText(defaultColor + neededLevel(def));
}

// Goes from special cases to the general one: god hoods have a fixed text, items without a needed
// parameter go by character level, growth equipment by its system's level, and other equipment by
// rebirths. _need_param therefore means a system level or a rebirth count, depending on the type.
// The definition must not be null.
Text MatItemTipLogic::neededLevel(const Def& def) const
{
    const itemdefDB& row = *def->DB;
    const InterCharacter& hero = tipLines::hero();
    const int32_t type = row._item_id;
    // Green takes both the level and the job: a hero of level 90 sees level 80 in red if the job
    // doesn't fit.
    const auto colorFor = [&](bool isReached) {
        return isReached && fitsHerosJob(row) ? green : red;
    };
    if (tipLines::isGodHood(type))
        return Global::GetTip("M_I_T_L_10841", green);

    // Things that aren't equipment, and god hood materials, are judged by character level even if
    // they have a needed parameter.
    if (row._need_param < 1 || !InterItemDef::IsEquip(type) ||
        InterItemDef::IsGodHoodMaterial(type)) {
        if (InterItemDef::IsPetEquip(type))
            return Global::GetTip("M_I_T_L_10880", row._need_level);
        const Text color = colorFor(hero.mLevel >= row._need_level);
        if (row._need_level <= 1)
            return Global::GetTip("M_I_T_L_10882", color);
        return Global::GetTip("M_I_T_L_10881", color,
                              Global::GetTotalLevelString(row._need_level, true));
    }
    for (const WearingSystem& system : wearingSystems)
        if (system.wears(type)) {
            // The job doesn't count here, unlike in the other coloured cases.
            const bool isReached = hero.mPlayerSystemLevelDic.get(system.id) >= row._need_param;
            return Global::GetTip(system.levelKey, defaultColor, isReached ? green : red,
                                  row._need_param);
        }
    return Global::GetTip("M_I_T_L_10878", colorFor(hero.mRebornLevel >= row._need_param),
                          row._need_param);
}

void MatItemTipLogic::SetBasicCom(const Ref<Label>& label, const Def& def, const Item&)
{
    if (!label || !def)
        return;
    const int32_t type = def->DB->_item_id;
    // Pets get an empty text, not an untouched label, so no earlier power stays visible.
    if (InterItemDef::IsPetEquip(type))
        return label->setText({});
    // This power comes from the definition, so it is the same for each copy of the item.
    // SetMultCom shows the power of a single copy.
    const int64_t power =
        InterItemDef::IsSpiritEquip(type)
            ? ModelManager::Get<SpiritEquipPanelLogic>()->GetSpiritEquipBasicCom(def)
            : def->DB->_combat_effectiveness;
    const char* title = InterItemDef::Isshenqi(type) ? "M_I_T_L_10886" : "M_I_T_L_10883";
    label->setText(fmt::format("{}{}:  {}{}[-]", defaultColor, Global::GetTip(title),
                               tipLines::valueColor, power));
}

void MatItemTipLogic::SetMultCom(const Ref<Label>& label, const GemInfo& geminfo, const Def& def,
                                 const Item& item)
{
    if (!label || !def)
        return;
    // Emptied first, because several paths below end without writing a text.
    label->setText({});
    const int32_t type = def->DB->_item_id;
    if (InterItemDef::IsGodPowerEquip(type)) {
        if (const auto config = JsonDB::Get_GodPowerEquipConfigDB(type))
            label->setText(defaultColor + Global::GetTip("M_I_T_L_10935", config->_godPowerVal));
        return;
    }
    // A piece from a chat link comes without its power.
    const bool isKnown =
        item && (item->mComat_effectiveness != 0 || InterItemDef::IsSpiritEquip(type));
    if (isKnown && tipLines::relicOf(type) == tipLines::Relic::None &&
        !InterItemDef::IsPetEquip(type))
        label->setText(defaultColor +
                       Global::GetTip("M_I_T_L_10888", "d57222", powerOf(item, geminfo)));
}

void MatItemTipLogic::SetRemainTime(const Ref<Label>& label, const Item& item)
{
    if (!label)
        return;
    // No item, or a remaining time of 0 or less, empties the label.
    const bool runsOut = item && item->mRemainTime > 0;
    label->setText(runsOut ? Global::GetTip("Remaintime_tip",
                                            TimeFormatHelper::BuildTimeString2(item->mRemainTime))
                           : Text());
}

// Shows the mark of a worn piece. A preview of what a worn piece can become has the same position,
// but isn't worn.
void MatItemTipLogic::SetDressTip(const Ref<Node>& mark, const Item& item)
{
    const bool isInPlace = item && IsPosInRole(item->mPosition);
    // The comparison with the held piece is made while srcID is negative; otherwise the position
    // alone decides. If type 1001 is worn and the tip shows 1002 at the same position, the mark is
    // hidden. An empty slot doesn't hide it.
    const Item worn = isInPlace && srcID < 0 ? itemFace::heldAt(item->mPosition) : nullptr;
    if (mark)
        mark->setActive(isInPlace && (!worn || worn->mTypeID == item->mTypeID));
}

}
