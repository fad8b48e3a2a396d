/*
 * Draws a system's equipment slots beside the model and asks the server to put on better pieces.
 * Events about items, level or system lead to FourSystemEquipRefresh, which finds the best piece
 * for each position and hands it to the slot's show. A slot sends its clicks back up to
 * GrowthSlots. The system is taken from page() at each call, so the slots follow the tab that the
 * page was opened with.
 */
#include "growth/systems/growth_slots.h"

#include "core/events/event_ids.h"
#include "core/global.h"
#include "engine/widgets/list.h"
#include "equipment/growth/growth_equipment.h"
#include "growth/systems/growth_look.h"
#include "growth/systems/growth_system_data.h"
#include "items/equip_util.h"
#include "net/changed_item.h"
#include "net/inter_client.h"
#include "net/item_row.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/item.h"
#include "settings/functions/system_open_util.h"
#include "tables/itemdefDB.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"
#include "ui/red_points/red_point_tips_data.h"

namespace {

constexpr int32_t modelDepth = 1000;

struct SlotRules {
    int32_t system;
    int32_t function;       // opens the equipment; the slots are hidden while it is closed
    PubItemUIType cells;    // the kind of cell, which decides the buttons of an item's tip
    int32_t firstRedPoint;  // the first of three red points with successive ids
};

// clang-format off
constexpr SlotRules slotRules[] = {
    {100, 1244, PubItemUIType::WingSystem,   1244},
    {200, 1241, PubItemUIType::HorseSystem,  1241},
    {300, 1247, PubItemUIType::FazhenSystem, 1247},
    {401, 1250, PubItemUIType::TraceSystem,  1250},
    {407, 1259, PubItemUIType::Jade,         1259},
    {408, 1262, PubItemUIType::Cloak,        1262},
    {409, 1265, PubItemUIType::Trump,        1265},
    {410, 1247, PubItemUIType::FazhenSystem, 133401},
    {411, 1335, PubItemUIType::Cloak,        133501},
};
// clang-format on

const SlotRules& rulesOf(int32_t system)
{
    // System 400 has no row here and gets the first one, that of 100.
    const auto found = std::ranges::find(slotRules, system, &SlotRules::system);
    return found == std::end(slotRules) ? slotRules[0] : *found;
}

}

void GrowthPageSlot::show(int32_t position, PubItemUIType panel,
                          const Ref<InterMsg::InterItem>& best)
{
    const auto phaseOf = [](const Ref<InterMsg::InterItem>& item) {
        const Ref<itemdefDB> row = itemRow(item);
        return row ? row->_phase : 0;
    };
    Init(position, panel);
    ShowAdd(!mIt && best);
    // An equal phase isn't better: over a worn piece of phase 3, only phase 4 or more lights the
    // mark. An empty slot gets the add sign instead.
    better_go->setActive(mIt && best && phaseOf(best) > phaseOf(mIt));
}

void GrowthPageSlot::WearBest()
{
    // If ask refuses, the click is dropped and nothing is sent.
    if (wearing.ask(mPos))
        node()->above<GrowthSlots>()->DressEquip(mPos);
}

void GrowthPageSlot::FindSource()
{
    // Only an empty slot leads to the sources; over a worn piece the click does nothing here.
    if (!mIt)
        node()->above<GrowthSlots>()->ClickEquipEmpty();
}

void GrowthSlots::onCreate()
{
    using Self = GrowthSlots;
    listen("FourSystemEquip_Refresh", &Self::FourSystemEquipRefresh);
    listen("ShowFourSystemEquipPanel", &Self::ShowFourSystemEquipPanel);
    listen(InterMsg::InterProtocol::cNotifyItemChange, &Self::Process_Item_Change);
    listen(LocalMsgType::PLAYERSYSTEM_CHANGE, &Self::FourSystemEquipRefresh);
    listen(InterMsg::InterProtocol::cNotifyLevelChange, &Self::FourSystemEquipRefresh);
}

void GrowthSlots::Process_Item_Change(const ChangedItem& change)
{
    // Both places count, since a piece that is put on leaves the bag for a worn position.
    if (change.fromServer && (EquipUtil::IsInFourSysEquipBag(change.position) ||
                              EquipUtil::IsDressInFourSystemEquipPos(change.position)))
        refresh.request();
}

void GrowthSlots::FourSystemEquipRefresh()
{
    const SlotRules& rules = rulesOf(page().GetIntType());
    // This also brings the slots back: a level change that opens the function calls this method
    // while the node is hidden.
    node()->setActive(isFunctionOpen(rules.function));
    showRows(slot_grid, slot_pref, *growthEquipment::system(rules.system).positions,
             [&](GrowthPageSlot& slot, int32_t position) {
                 slot.show(position, rules.cells, bestFor(position));
             });
}

// Returns the best piece for the slot. Some systems wear the same pieces, so there is none if the
// best one lies in another system's bag.
Ref<InterMsg::InterItem> GrowthSlots::bestFor(int32_t position) const
{
    const growthEquipment::System& system = growthEquipment::system(page().GetIntType());
    const auto best =
        growthEquipment::bestFor(position, growthEquipment::levelOf(page().GetIntType()));
    return best && system.isInBag(best->mPosition) ? best : nullptr;
}

void GrowthSlots::DressEquip(int32_t position)
{
    // The bag may have changed since the slot was drawn, so the piece is looked up again. The
    // request names the piece's place in the bag, not the slot's position.
    if (const auto best = bestFor(position))
        Global::mInterClient->BagUseItem(best->mPosition, best->mTypeID, 1, page().GetIntType(), 0);
}

void GrowthSlots::ClickEquipEmpty()
{
    Global::OpenSystemEquipSourceUI(growthEquipment::system(page().GetIntType()).source,
                                    modelDepth);
}

void GrowthSlots::ZBClick()
{
    ShowFourSystemEquipPanel({});
}

// Hidden pages in the windows behind hear the event too, and must ignore it.
void GrowthSlots::ShowFourSystemEquipPanel(const Value& place)
{
    if (!node()->activeInTree())
        return;
    // The copy keeps the added keys out of the map that came with the event, which other listeners
    // may hold too.
    const ValueMap options = place ? place.to<ValueMap>().clone() : ValueMap();
    options.set("systemId", page().GetIntType());
    // A preview doesn't count here; the panel gets the model in use.
    options.set("modelId", page().look->curModelId);
    UIManager::Open("foursystemequippanel", options, modelDepth);
}

bool GrowthSlots::hasRedPoint() const
{
    // For system 410 this checks 133401, 133402 and 133403.
    const int32_t first = rulesOf(page().GetIntType()).firstRedPoint;
    return RedPointTipsData::HasRedPoint(first) || RedPointTipsData::HasRedPoint(first + 1) ||
           RedPointTipsData::HasRedPoint(first + 2);
}
