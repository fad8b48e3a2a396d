/*
 * Offers the talismans of the bag, strongest first, and hands the chosen position to a callback.
 * The static open packs the excluded position and the callback into one object, which Init
 * unpacks. Then refresh builds the rows, and does so again when an item changes. A click on a
 * row's button closes the picker before the callback runs.
 */
#include "growth/talismans/talisman_picker.h"

#include "core/global.h"
#include "engine/widgets/list.h"
#include "growth/talismans/refining_logic.h"
#include "growth/talismans/talisman.h"
#include "protocol/inter_protocol.h"
#include "ui/kit/long_rows.h"
#include "ui/panels/interface_root.h"
#include "ui/panels/ui_manager.h"

static constexpr const char* pickerName = "winglingfuselectpanel";

void WingSelectLingFuItemData::SelectClick()
{
    choose();
}

void WingLingFuSelectPanelData::open(int32_t selectPos, const Callback<int32_t>& chosen)
{
    const auto options = make<WingLianLingSelectPanelData>();
    options->selectPos = selectPos;
    options->chosen = chosen;
    UIManager::Open(pickerName, options, 1000);
}

void WingLingFuSelectPanelData::onCreate()
{
    listen(InterMsg::InterProtocol::cNotifyItemChange, &WingLingFuSelectPanelData::refresh);
    InterfaceRoot::current()->AddNotEnoughTips(Global::GetTip("WingLianLing_Tip_12"), none_tf);
}

void WingLingFuSelectPanelData::Init(const Value& param)
{
    options = param.to<Ref<WingLianLingSelectPanelData>>();
    refresh();
}

void WingLingFuSelectPanelData::refresh()
{
    // Listening starts in onCreate, so an item change can arrive before Init has set the options.
    if (!options)
        return;
    const List<WingLianLingPanelLogic::Talisman> offered = WingLianLingPanelLogic::bagTalismans();
    offered.removeIf(
        [&](const Ref<LianLingItemData>& held) { return held->mPosition == options->selectPos; });
    none_tf->setActive(offered.empty());
    showLongRows(
        selectItem_grid, selectItem, offered,
        [options = options](WingSelectLingFuItemData& row, const Ref<LianLingItemData>& talisman) {
            row.InitShow(talisman, false);
            // The row holds its own reference to the options, so chosen doesn't depend on the
            // window that has just been closed. It gets a position rather than the talisman, which
            // the receiver can read afresh.
            row.choose = [options, position = talisman->mPosition] {
                UIManager::Close(pickerName);
                options->chosen(position);
            };
        });
}

void WingLingFuSelectPanelData::MaskCloseClick()
{
    UIManager::Close(pickerName);
}
