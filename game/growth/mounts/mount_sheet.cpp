/*
 * Fills a sheet with a mount's power, level, bloodline, attributes, stars and skills. show redraws
 * all of it from one S_C_MountData, while SetPower can also update the power by itself. offerSkill
 * marks a slot and has to come after show, which clears these marks. Values belonging to an
 * attribute are joined from several lists by their key.
 */
#include "growth/mounts/mount_sheet.h"

#include "config/json_db.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "growth/mounts/mount_rules.h"
#include "growth/mounts/training/mount_skill_item_data.h"
#include "items/cells/item_cells.h"
#include "messages/Mount.h"
#include "tables/MountAdvancedCfgDB.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/interface_root.h"
#include "ui/rows/pub_power.h"

namespace {

using Values = List<Ref<Mount::attrKeyValue>>;

// Whether an attribute is the speed. Older servers use another number for it.
bool isSpeed(int32_t attribute)
{
    constexpr int32_t formerSpeed = 1006;
    return attribute == AttriType::TYPE_P_WSPD || attribute == formerSpeed;
}

// A linear search in which the first match counts. An absent key reads as 0, so a missing growth
// value is shown as 0 and a missing extra rate is not shown.
int64_t valueOf(const Values& values, int32_t attribute)
{
    for (const Ref<Mount::attrKeyValue>& entry : values)
        if (entry->nKey == attribute)
            return entry->nValue;
    return 0;
}

Text conversionText(const Mount::S_C_MountData& mount, int32_t attribute)
{
    const int64_t extra = valueOf(mount.extraConversionRateList, attribute);
    return "[CC8D63FF]" + mountRules::rateText(valueOf(mount.conversionRateList, attribute)) +
           "[-]" + (extra > 0 ? "[64CC72FF] +" + mountRules::rateText(extra) + "[-]" : "");
}

// last is an index and not a count: 2 lights three stars, and -1 lights none.
void light(const List<Ref<Sprite>>& stars, int32_t last)
{
    for (int32_t i = 0; i < stars.size(); ++i)
        stars[i]->setSpriteName(i <= last ? "img_hsexx" : "img_heisexx1");
}

}

void showRateStars(const List<Ref<Sprite>>& stars, const Values& rates)
{
    int64_t sum = 0;
    for (const Ref<Mount::attrKeyValue>& rate : rates)
        sum += rate->nValue;
    // The sum of all rates picks the stars, and the result is used directly as the index of the
    // last lit one.
    light(stars, Global::SetMountRateStar(sum));
}

void MountSheet::show(const Mount::S_C_MountData& mount, bool isOwn)
{
    SetPower(mount.nCE);
    lv_lbl->setText(std::to_string(mount.nLevel));
    blood_lbl->setText(mountRules::bloodlineName(mount.mainBlooblineInfo));
    showAttributes(mount);
    showStars(mount);
    const auto slots = showRows(skill_tf, MountSkillItem_pref, skillSlots);
    for (int32_t i = 0; i < slots.size(); ++i) {
        // Slots beyond the skill list are shown as free: their item is hidden and they get a null
        // skill.
        const bool isFree = i >= mount.skillList.size();
        slots[i]->SetAddGo(false);
        if (isFree)
            hideItem(slots[i]->item_tf);
        slots[i]->SetInfo(isFree ? nullptr : mount.skillList[i], i, isOwn);
    }
}

void MountSheet::SetPower(int64_t power)
{
    // The power display is created at the first call and reused from then on.
    if (!mPubPowerData)
        mPubPowerData = InterfaceRoot::current()->AddPubPower(power_tf, power);
    mPubPowerData->SetPower(power, false);
}

void MountSheet::offerSkill(int32_t slot)
{
    const auto slots = shownRows<MountSkillItemData>(skill_tf);
    // A slot past the last row is ignored.
    if (slot < slots.size())
        slots[slot]->SetAddGo(true);
}

void MountSheet::showAttributes(const Mount::S_C_MountData& mount)
{
    const Values shown;
    // The speed goes to its own label and gets no row; either of its numbers is formatted as
    // TYPE_P_WSPD. Without conversion rates the other attributes are left out, so the grid has no
    // rows.
    for (const Ref<Mount::attrKeyValue>& attribute : mount.attrList)
        if (isSpeed(attribute->nKey))
            speed_lbl->setText(
                Global::GetAttributeNum(AttriType::TYPE_P_WSPD, float(attribute->nValue)));
        else if (!mount.conversionRateList.empty())
            shown.add(attribute);
    // shown is a separate list, so sorting it by key leaves the order in the mount's attrList
    // alone.
    std::ranges::stable_sort(shown.view(), {}, &Mount::attrKeyValue::nKey);
    showRows(attribute_grid, attribute_pref, shown,
             [&](MountAttributeRow& row, const Ref<Mount::attrKeyValue>& attribute) {
                 const int32_t type = attribute->nKey;
                 row.type_lbl->setText(Global::GetDBAttriTypeName(type));
                 row.attriNum_lbl->setText(Global::GetAttributeNum(type, float(attribute->nValue)));
                 row.up_lbl->setText(std::to_string(valueOf(mount.growthValList, type)));
                 row.rateNum_lbl->setText(conversionText(mount, type));
             });
}

void MountSheet::showStars(const Mount::S_C_MountData& mount)
{
    constexpr int32_t withoutGrade = 2;
    const Ref<MountAdvancedCfgDB> grade = mountRules::gradeRow(mount.nGrade);
    // The row of stars is as long as the highest star count of any grade. If that is 5, icons 0 to
    // 4 stay and later ones are hidden.
    int32_t most = 0;
    for (const auto& [id, row, _] : JsonDB::MountAdvancedCfgDBDict)
        most = std::max(most, row->_starNum);
    for (int32_t i = 0; i < growUpStar_tf.size(); ++i)
        growUpStar_tf[i]->node()->setActive(i < most);
    // Runs after the icons were switched on or off, so that the grid is laid out for those that
    // remain.
    growth_grid->reposition();
    // The count becomes an index: a grade with 3 stars lights 0 to 2. Without a grade row, 2 - 1
    // lights the first two.
    light(growUpStar_tf, (grade ? grade->_starNum : withoutGrade) - 1);
    showRateStars(rateStar_tf, mount.conversionRateList);
}
