/*
 * Shows what a break to the next grade needs and sends the request for it. GrowthBreak holds the
 * common path: show() or a change in the bag leads to ShowBreakCondition, and a click leads to
 * request() or to the trial. WingBreak replaces the source of the layers. TraceBreak has no layers
 * to win and hands both display and click to its page, using showItem() and useItems() for its
 * items.
 */
#include "growth/systems/growth_break.h"

#include "core/global.h"
#include "engine/widgets/label.h"
#include "growth/stages/player_system_def.h"
#include "growth/systems/growth_pages.h"
#include "growth/systems/growth_system_logic.h"
#include "items/cells/item_cells.h"
#include "messages/funcsystem.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/item_def.h"
#include "settings/functions/system_open_util.h"
#include "tables/itemdefDB.h"
#include "ui/color_format_helper.h"
#include "ui/kit/questions.h"

#include <fmt/format.h>

using InterMsg::InterItemDef;
using LogicLibrary::FaZhenSystemLogic;
using LogicLibrary::TraceSystemLogic;
using LogicLibrary::WingSystemLogic;

// breakThrough asks for one break, breakWithAll for the use of all the items held.
static constexpr int32_t breakThrough = 107, breakWithAll = 109;

void GrowthBreak::onCreate()
{
    listen(InterMsg::InterProtocol::cNotifyItemChange, &GrowthBreak::showAgain);
}

void GrowthBreak::show(bool isDue)
{
    // The node must be switched first, because showAgain does nothing while it is inactive.
    node()->setActive(isDue);
    showAgain();
}

void GrowthBreak::showAgain()
{
    // Item changes also arrive while no break is due or before the page has a stage, and the
    // functions below read def unchecked.
    if (node()->active() && page().def)
        ShowBreakCondition();
}

void GrowthBreak::ShowBreakCondition()
{
    const Trial trial = this->trial();
    const int32_t held = progress(), needed = trial.layers;
    // 3 of 5 layers appear in red, 5 of 5 in green. The "[-]" added below ends the colour.
    const NewPanelColor color =
        held < needed ? NewPanelColor::red_light_4 : NewPanelColor::green_lihgt_6;
    breakCondition_label->setText(
        ColorFormatHelper::NewGetPanelColorStr(color, true) +
        Global::GetTip(trial.words, needed, fmt::format("{}/{}", held, needed)) + "[-]");
    const DBVector2 item = breakItem();
    // An item id of 0 means that the break costs nothing to show, so the cell is hidden.
    breakItem_transform->setActive(item._key > 0);
    if (item._key > 0)
        showCost(breakItem_transform, item._key, item._value);
}

GrowthBreak::Trial GrowthBreak::trial() const
{
    return {"ID_FAZHEN_BREAK_INFO", 1171,
            ModelManager::Get<FaZhenSystemLogic>()->GetBreakLayerNum(page().def->id)};
}

bool GrowthBreak::hasLayers() const
{
    // Only the failure for missing layers counts here. Another failure, such as too few items,
    // still lets the request go out.
    return ModelManager::Get<FaZhenSystemLogic>()->CheckCanBreak(progress(), page().def->id) !=
           FaZhenSystemLogic::EBreakFailType::DupNumFail;
}

static DBVector2 itemOf(Vec2 pair)
{
    return {int32_t(pair.x), int32_t(pair.y)};
}

DBVector2 GrowthBreak::breakItem() const
{
    return itemOf(ModelManager::Get<FaZhenSystemLogic>()->GetBreakItem(page().def->id));
}

int32_t GrowthBreak::progress() const
{
    const List<int32_t>& told = page().state->upgradeLvParam;
    // Until the server has told a progress, it counts as 0.
    return told.empty() ? 0 : told[0];
}

// If the player hasn't won enough layers, the trial opens instead. Whether he has enough items is
// left to the server.
void GrowthBreak::OnBreakClick()
{
    if (!hasLayers())
        return SystemOpenUtil::OpenPanel(trial().function);
    request(breakThrough);
}

void GrowthBreak::request(int32_t msgid)
{
    // The slot is shared with the page's single step and its star items, so a break is held back
    // by the same ask() as they are. The "0" is the same text that the page sends when money may
    // not be used.
    if (page().advance.ask())
        page().SendMsg(msgid, "0");
}

GrowthBreak::Trial WingBreak::trial() const
{
    return {"ID_WING_BREAK_INFO", 1169,
            ModelManager::Get<WingSystemLogic>()->GetBreakLayerNum(page().def->id)};
}

bool WingBreak::hasLayers() const
{
    return ModelManager::Get<WingSystemLogic>()->CheckCanBreak(progress(), page().def->id);
}

void TraceBreak::ShowBreakCondition()
{
    // The page decides what to show.
    node()->above<TraceSystemData>()->ShowBreakItem();
}

void TraceBreak::showItem()
{
    const DBVector2 item = breakItem();
    const Ref<InterItemDef> definition = InterClient::mItemDesp2.get(item._key);
    // Here the item's definition decides, not its id: an item unknown to the client hides the cell
    // and empties the label.
    breakItem_transform->setActive(bool(definition));
    breakCondition_label->setText(definition ? definition->DB->_name : "");
    if (definition)
        showCost(breakItem_transform, item._key, item._value);
}

DBVector2 TraceBreak::breakItem() const
{
    return itemOf(ModelManager::Get<TraceSystemLogic>()->GetBreakItem(page().def->id));
}

void TraceBreak::OnBreakClick()
{
    node()->above<TraceSystemData>()->OnBreakClick();
}

void TraceBreak::useItems()
{
    constexpr int32_t many = 50;
    // 49 items send a single break at once; from 50 on the player is asked whether to use them
    // all.
    if (InterItemDef::GetItemNumInBag(breakItem()._key) < many)
        return request(breakThrough);
    askDaily("TraceSystemBreakTip",
             [this]() -> std::optional<Question> {
                 // The state is checked again when the question is built, since the break may be
                 // done by then.
                 if (!page().isBreakDue())
                     return {};
                 // Read anew, so the question names the number held at that moment and not the one
                 // compared with 50 above.
                 const int32_t item = breakItem()._key, held = InterItemDef::GetItemNumInBag(item);
                 const Ref<InterItemDef> definition = InterClient::mItemDesp2.get(item);
                 return Question{definition ? Global::GetTip("TIP_TRACE_ONEKEYBREAK", held,
                                                             definition->DB->_name)
                                            : Text(),
                                 {item, held}};
             },
             {Ref(this), [this] { request(breakWithAll); }});
}
