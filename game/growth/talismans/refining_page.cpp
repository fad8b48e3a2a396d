/*
 * Draws the array of trigrams, its bonus and the talismans in the bag from what
 * WingLianLingPanelLogic holds. refresh redraws all of it; it runs at the start, after new panel
 * data or an operation, and by way of redraw when items, money or the level change. The page keeps
 * no refining data of its own. What it asks of the server comes back as an event, which leads to
 * refresh or opens the window of totals.
 */
#include "growth/talismans/refining_page.h"

#include "core/global.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "growth/talismans/talisman.h"
#include "growth/talismans/talisman_cells.h"
#include "growth/talismans/trigram_slot.h"
#include "messages/Wing.h"
#include "protocol/inter_protocol.h"
#include "ui/kit/long_rows.h"
#include "ui/panels/interface_root.h"
#include "ui/panels/ui_manager.h"
#include "ui/rows/pub_power.h"

using Id = InterMsg::InterProtocol;
using Logic = WingLianLingPanelLogic;

void WingLianLingMainPanelData::onCreate()
{
    using Self = WingLianLingMainPanelData;
    listen(Logic::WingLL_PanelInfo, &Self::refresh);
    listen(Logic::operateBack, &Self::refresh);
    listen(1, 6, &Self::RefineSpiritAllAttr);
    listen(Id::cNotifyItemChange, &Self::belongingsChanged);
    listen(Id::cNotifyGameMoneyChange, &Self::belongingsChanged);
    listen(Id::cNotifyLevelChange, &Self::levelChanged);
    // refresh sets the power on this object, so it must exist before onStart draws for the first
    // time.
    mPubPowerData = InterfaceRoot::current()->AddPubPower(power_tf, 0);
    InterfaceRoot::current()->AddNotEnoughTips(Global::GetTip("WingLianLing_Tip_12"), none_tf);
}

void WingLianLingMainPanelData::onStart()
{
    resting.show("lianling_bagua_effect2", middleEffect_spr);
    // Draws what the logic already holds, without waiting for the server. The answer to askPanel
    // then brings a second refresh through WingLL_PanelInfo.
    refresh();
    ModelManager::Get<Logic>()->askPanel();
}

// Doesn't ask the server as levelChanged does, since refresh fetches the bag's talismans anew each
// time.
void WingLianLingMainPanelData::belongingsChanged()
{
    redraw.request();
}

// At the new level more trigrams may be open. The array then adds more to the wing, so the server
// must tell its bonus again.
void WingLianLingMainPanelData::levelChanged()
{
    redraw.request();
    ModelManager::Get<Logic>()->askPanel();
}

void WingLianLingMainPanelData::refresh()
{
    const Ref<Logic> logic = ModelManager::Get<Logic>();
    mPubPowerData->SetPower(logic->nCe, false);
    upLvGwRp_go->setActive(logic->MainGoToGuaUpLvPanelBtnRpState());
    const List<int32_t> trigrams = Logic::guaIds();
    // The shorter list sets the limit: with 8 trigrams and 6 slots, the first 6 in the order of
    // guaIds are drawn.
    for (int32_t i = 0; i < std::min(slots.size(), trigrams.size()); ++i)
        slots[i]->show(trigrams[i]);
    showArray();

    const List<Logic::Talisman> talismans = Logic::bagTalismans();
    // This node holds the tip that onCreate added, so the tip shows just when the bag has no
    // talismans.
    none_tf->setActive(talismans.empty());
    showLongRows(rItem_grid, rItem, talismans,
                 [](WingLianLingRItemData& row, const Logic::Talisman& talisman) {
                     row.InitShow(talisman, true);
                 });
}

void WingLianLingMainPanelData::showArray()
{
    const Ref<Logic> logic = ModelManager::Get<Logic>();
    // The list is empty until the server has told the trigrams, and until then the array counts as
    // not awake.
    const bool isAwake = !logic->guaZhengData.empty() && logic->GuaIsAllGetToOpenCondition();
    active_go->setActive(isAwake);
    awake.show("lianling_bagua_effect1", middleEffect_spr, isAwake);
    // The bonus is in hundredths of a percent, so a wingAttrAdd of 1250 means 12.5 percent.
    if (isAwake)
        lv_lbl->setText(Global::GetTip("WingLianLing_Tip_1", logic->GetGuaLevel(),
                                       Logic::AttrValueGetPercent(logic->wingAttrAdd)));
}

void WingLianLingMainPanelData::UpLvGwClick()
{
    Global::OpenCloseSound();
    UIManager::Open("gwuplvpanel", {}, 1000);
}

// Opens nothing by itself. The window appears when the answer reaches RefineSpiritAllAttr.
void WingLianLingMainPanelData::MiddleClick()
{
    ModelManager::Get<Logic>()->askAttributes();
}

void WingLianLingMainPanelData::RefineSpiritAllAttr(
    const Ref<Wing::S_C_RefineSpiritAllAttr>& totals)
{
    // The message travels as the window's parameter, and WingLianLingTipPanelData::Init unpacks
    // it.
    UIManager::Open("winglianlingtippanel", totals, 1000);
}

void WingLianLingMainPanelData::OneKeyFJClick()
{
    Global::OpenCloseSound();
    UIManager::Open("winglianlingonekeyfjpanel");
}

void WingLianLingMainPanelData::HelpClick()
{
    Global::OpenCloseSound();
    Global::ShowHelp(227);
}
