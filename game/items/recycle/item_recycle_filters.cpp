/*
 * Lets the player choose which kind of equipment the recycling panel lists and by which thresholds
 * equipment is marked. A threshold is held both in EquipShopLogic and in the stored settings, and
 * keepFilter writes both, so the choice is found again at the next start. The selectors show what
 * EquipShopLogic holds, so keepFilter has to run before showThresholds. A new threshold marks the
 * items anew, while a new kind first rebuilds the cells, which clears the marks.
 */
#include "config/table_text.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "engine/platform/device.h"
#include "engine/widgets/label.h"
#include "equipment/decompose/equip_shop_logic.h"
#include "items/recycle/item_recycle_panel_data.h"
#include "ui/kit/row_places.h"
#include "ui/kit/show_rows.h"

using LogicLibrary::EquipShopLogic;

namespace {

// usual is the threshold for a player who has none stored yet.
struct RecycleFilter {
    EquipShopCategory category;
    const char* storedAs;
    int32_t usual;
};
constexpr RecycleFilter recycleFilters[] = {
    // clang-format off
    {EquipShopCategory::Phase,            "ItemRecyclePanelData_EquipPhase",   3},
    {EquipShopCategory::Quality,          "ItemRecyclePanelData_EquipQuality", 4},
    {EquipShopCategory::Star,             "ItemRecyclePanelData_EquipStar",    1},
    {EquipShopCategory::PhaseSpiritEquip, "ItemRecyclePanelData_PhaseSpirit",  noThreshold},
    {EquipShopCategory::Awakening,        "ItemRecyclePanelData_Awakening",    noThreshold},
    // clang-format on
};

void keepFilter(const Ref<setInfo>& setting)
{
    EquipShopLogic::SetClientRecycleSetting(setting->k, setting);
    // The fallback ~v never equals v, so a setting that was never stored is written: for 3 the
    // fallback is -4. A stored value that is the same already isn't written again.
    for (const RecycleFilter& filter : recycleFilters)
        if (settingKeyOf(filter.category) == setting->k &&
            Settings::getInt(filter.storedAs, ~setting->v) != setting->v)
            Settings::set(filter.storedAs, setting->v);
}

Text bagTypeName(int32_t bagType)
{
    return Global::GetTip("RECYCLE_BAGTYPE" + std::to_string(bagType));
}

}

void ItemRecyclePanelData::InitDefaultSetting()
{
    EquipShopLogic::mType = EquipShopLogic::recycling;
    const auto selectors =
        showRows(selector_grid, selectorBlueprint, int32_t(std::size(recycleFilters)));
    // Row i belongs to recycleFilters[i]. Each selector gets its category here, which
    // showThresholds needs to look up its value.
    for (int32_t i = 0; i < selectors.size(); ++i) {
        const auto& [category, storedAs, usual] = recycleFilters[i];
        selectors[i]->setUp(category, false);
        keepFilter(EquipShopLogic::settingOf(category, Settings::getInt(storedAs, usual)));
    }
    showThresholds();
    bagType_lbl->setText(bagTypeName(bagType));
}

void ItemRecyclePanelData::showThresholds()
{
    for (const Ref<ThresholdSelector>& selector : shownRows<ThresholdSelector>(selector_grid))
        selector->show(
            EquipShopLogic::GetclientRecycleSetting(settingKeyOf(selector->category))->v);
}

// The page for decomposing sends this event too, so only rows of this panel count.
void ItemRecyclePanelData::OnSettingItemSelect(const Value& param)
{
    if (!param.is<Ref<EquipShopSettingItemData>>())
        return;
    const auto row = param.exact<Ref<EquipShopSettingItemData>>();
    if (row->node()->above<ItemRecyclePanelData>() != Ref(this))
        return;
    // mType is static and may have changed since InitDefaultSetting, so it is set again before the
    // settings are looked up.
    EquipShopLogic::mType = EquipShopLogic::recycling;
    // One choice can lead to several settings, which is why all selectors are refreshed
    // afterwards.
    for (const Ref<setInfo>& setting : EquipShopLogic::settingsFor(row->category, row->level))
        keepFilter(setting);
    showThresholds();
    CheckAllItem();
}

// Opens the list of the kinds of equipment. The setting RecycleBagOpen has a name for each kind, or
// "0" for one that isn't offered.
void ItemRecyclePanelData::BagTypeClick()
{
    bagTypeSelector_go->setActive(true);
    bagTypeArrow_spr->setFlip(Flip::Vertical);
    const List<Text> names = TableText::entries(Global::GetGlobalConfig("RecycleBagOpen"));
    List<int32_t> offered;
    // The index is the kind itself, so entries that are left out don't shift the others. The node
    // of an entry carries the kind as its name, and OnSelectBagType reads it back from there.
    for (int32_t kind = 0; kind < names.size(); ++kind)
        if (kind != bagType && names[kind] != "0")
            offered.add(kind);
    showRows(bagTypeItem_grid, bagTypeItem_go, offered, [&](Node& entry, int32_t kind) {
        entry.setName(std::to_string(kind));
        entry.find("btnName")->component<Label>()->setText(names[kind]);
        entry.events().click = {this, &ItemRecyclePanelData::OnSelectBagType};
    });

    // Three entries with a cell height of 40 give 20 + 120 = 140, and the paper goes to y = -70.
    constexpr int32_t border = 20;
    const int32_t height = border + int32_t(bagTypeItem_grid->cellHeight) * offered.size();
    const auto paper = bagTypeSelector_go->find("paper")->component<Widget>();
    paper->setSize(paper->width(), height);
    paper->node()->setLocalPosition({0, float(-height) / 2, 0});
}

void ItemRecyclePanelData::BagTypeMaskClick()
{
    bagTypeSelector_go->setActive(false);
    bagTypeArrow_spr->setFlip(Flip::None);
}

void ItemRecyclePanelData::OnSelectBagType(const Ref<Node>& entry)
{
    BagTypeMaskClick();
    const int32_t chosen = BQUtil::ParseInt(entry->name());
    // The exchange stores the new kind and yields the old one, so the bag is rebuilt only after a
    // real change.
    if (std::exchange(bagType, chosen) != chosen)
        SetShowBag();
}

void ItemRecyclePanelData::SetShowBag()
{
    canSet_go->setActive(bagType == 0);
    bagType_lbl->setText(bagTypeName(bagType));
    RefreshBag();
    returnToStart(mItemTran);
    // Has to follow RefreshBag, which clears all choices. The thresholds apply to kind 0 only.
    if (bagType == 0)
        CheckAllItem();
}
