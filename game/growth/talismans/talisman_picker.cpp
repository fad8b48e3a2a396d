#include "growth/talismans/talisman_picker.h"

#include "core/global.h"
#include "engine/widgets/list.h"
#include "growth/talismans/talisman.h"
#include "growth/talismans/wing_lian_ling_panel_logic.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "ui/kit/long_rows.h"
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

void WingLingFuSelectPanelData::Init(const Value& param)
{
    const auto options = param.to<Ref<WingLianLingSelectPanelData>>();
    if (!options)
        return;
    const List<WingLianLingPanelLogic::Talisman> offered = WingLianLingPanelLogic::bagTalismans();
    offered.removeIf(
        [&](const Ref<LianLingItemData>& held) { return held->mPosition == options->selectPos; });
    if (offered.empty())
        Global::uiMsgReceive->AddNotEnoughTips(Global::GetTip("WingLianLing_Tip_12"), none_tf);
    showLongRows(selectItem_grid, selectItem, offered,
                 [options](WingSelectLingFuItemData& row, const Ref<LianLingItemData>& talisman) {
                     row.InitShow(talisman, false);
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
