/*
 * Turns one threshold category into a label and a drop-down list of values. setUp reads the range
 * from the global configuration and has to come before open, which makes one row per value. A tap
 * on a row posts the row itself, and the page that listens stores the value and calls show, which
 * writes the label and closes the list. The selector doesn't keep the chosen value.
 */
#include "equipment/decompose/threshold_selector.h"

#include "config/table_text.h"
#include "core/events/event_bus.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "engine/widgets/label.h"
#include "engine/widgets/panel.h"
#include "engine/widgets/scroll.h"
#include "ui/color_format_helper.h"
#include "ui/kit/show_rows.h"

// Values of these categories are qualities, so they are shown as colour names instead of numbers.
static bool boundsQuality(EquipShopCategory category)
{
    return category == EquipShopCategory::Quality || category == EquipShopCategory::PetMaterial;
}

// Returns the lowest and the highest value of a category. The setting has "low;high" for each
// category, with "|" between them.
static std::pair<int32_t, int32_t> rangeOf(EquipShopCategory category)
{
    const List<Text> ranges = TableText::entries(Global::GetGlobalConfig("BAG_DESTROY_SETTING"));
    // Categories count from 1 and the entries from 0, so Phase reads the first entry.
    const int32_t index = int32_t(category) - 1;
    const List<Text> ends = TableText::entries(index < ranges.size() ? ranges[index] : "", ';');
    // Without both ends the range is 0 to 0, which leaves the single value 0 in the list.
    if (ends.size() < 2)
        return {};
    return {StringExpand::BQToInt(ends[0]), StringExpand::BQToInt(ends[1])};
}

int32_t settingKeyOf(EquipShopCategory category)
{
    // Key 1 belongs to the automatic switch, so Phase, number 1, gets key 2.
    return int32_t(category) + 1;
}

void ThresholdSelector::setUp(EquipShopCategory ofCategory, bool offersNone)
{
    category = ofCategory;
    const auto [low, high] = rangeOf(category);
    values = {};
    // Values below -1 are cut off. A range of 0 to 3 gives 3, 2, 1, 0, and then -1 if offersNone
    // is true. If the range itself reaches -1, that row isn't added twice.
    for (int32_t value = high; value >= std::max(low, noThreshold); --value)
        values.add(value);
    if (offersNone && !values.contains(noThreshold))
        values.add(noThreshold);
}

void ThresholdSelector::show(int32_t value)
{
    const bool isNone = value == noThreshold;
    if (boundsQuality(category))
        value_lbl->setText(
            isNone
                ? Global::GetTip("A_B_P_L_10567")
                : Global::GetTip("E_S_D_11312", ColorFormatHelper::GetColorNameByQuality(value)));
    else if (category == EquipShopCategory::Star)
        value_lbl->setText(isNone ? Global::GetTip("E_S_D_11313")
                                  : Global::GetTip("E_S_D_11314", value));
    else
        value_lbl->setText(isNone ? Global::GetTip("E_S_D_11310")
                                  : Global::GetTip("E_S_D_11311", value));
    close();
}

void ThresholdSelector::open()
{
    selector_go->setActive(true);
    arrow_spr->setFlip(Flip::Vertical);
    showRows(
        item_grid, equipShopSettingItem_blueprint, values,
        [this](EquipShopSettingItemData& row, int32_t value) { row.SetData(category, value); });
    item_sv->resetPosition();
    fitPaper();
}

// Fits the paper of the list to its rows. A short list ends with its last row, and a long one
// scrolls. The list opens upwards where the screen has no room below.
void ThresholdSelector::fitPaper()
{
    constexpr int32_t border = 20, longest = 250, gap = 21;
    // With cells 51 high, 3 rows need 20 + 153 = 173, while 5 rows would need 275 and are held to
    // 250.
    const int32_t height =
        std::min(longest, border + int32_t(item_grid->cellHeight) * values.size());
    const auto paper = selector_go->find("paper")->component<Widget>();
    paper->setSize(paper->width(), height);
    // Keeps the paper's top edge at the top of a box 250 high around the list's centre. A paper of
    // 173 moves up by 38.5.
    paper->node()->setLocalPosition({0, float(longest - height) / 2, 0});

    const Ref<Root> screen = node()->above<Root>();
    const float middle = screen->node()->toLocal(node()->position()).y;
    // The screen's origin is its middle, so its lower edge is at minus half its height. At a
    // height of 640, a selector at y = -150 with a paper of 173 would reach -344, below -320, so
    // the list opens upwards.
    const bool hasRoom = middle - gap - float(height) > float(-screen->activeHeight()) / 2;
    // This is the paper's top edge relative to the selector. Opening upwards, a paper of 173 has
    // its top at 194 and its bottom at 21, just the gap above.
    const float top = float(hasRoom ? -gap : gap + height);
    selector_go->setLocalPosition({0, top - float(longest) / 2, 0});
}

void ThresholdSelector::close()
{
    selector_go->setActive(false);
    arrow_spr->setFlip(Flip::None);
}

void EquipShopSettingItemData::SetData(EquipShopCategory ofCategory, int32_t value)
{
    // The row keeps category and level because the listener of its tap reads them from the row.
    category = ofCategory;
    level = value;
    if (level == noThreshold)
        name_lbl->setText(Global::GetTip("E_B_S_D_1"));
    else if (boundsQuality(category))
        name_lbl->setText(
            Global::GetTip("E_B_S_D_3", ColorFormatHelper::GetHexColorByQuality(level) +
                                            ColorFormatHelper::GetColorNameByQuality(level)));
    else if (category == EquipShopCategory::Star)
        name_lbl->setText(Global::GetTip("E_B_S_D_4", level));
    else
        name_lbl->setText(Global::GetTip("E_B_S_D_2", level));
}

void EquipShopSettingItemData::SetBgSize(bool isRecycle)
{
    // For false the row keeps the size it has.
    if (isRecycle)
        bg_btn->setSize(160, 51);
}

void EquipShopSettingItemData::Reset()
{
    name_lbl->setText({});
}

void EquipShopSettingItemData::BgClick()
{
    MsgDispatch::SendMsg("EquipShopLogic_CLICK_SELECT_ITEM", Ref(this));
}
