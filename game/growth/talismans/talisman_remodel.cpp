/*
 * Shows which chain a talisman wants and what remodelling costs, and asks for the remodelling. The
 * window keeps the position and no talisman: refresh reads it again on opening, when the item
 * there changes and when the answer arrives. The request uses the same message as the fusion, told
 * apart by nType.
 */
#include "growth/talismans/talisman_remodel.h"

#include "config/table_text.h"
#include "core/global.h"
#include "core/text/number_in.h"
#include "engine/widgets/label.h"
#include "growth/talismans/refining_logic.h"
#include "growth/talismans/talisman.h"
#include "growth/talismans/talisman_cells.h"
#include "growth/wings/wing_cost.h"
#include "messages/Wing.h"
#include "net/changed_item.h"
#include "protocol/inter_protocol.h"
#include "tables/GossipArrayDB.h"
#include "tables/SpiritSymbolDB.h"
#include "ui/panels/ui_manager.h"

using Logic = WingLianLingPanelLogic;

void WingLingFuGzPanelData::onCreate()
{
    listen(Logic::RefreshWingGzPanel, &WingLingFuGzPanelData::OperateBackRefresh);
    listen(InterMsg::InterProtocol::cNotifyItemChange, &WingLingFuGzPanelData::itemChanged);
}

void WingLingFuGzPanelData::Init(const Value& param)
{
    mPosition = numberIn(param);
    refresh();
}

void WingLingFuGzPanelData::itemChanged(const ChangedItem& change)
{
    if (change.position == mPosition)
        refresh();
}

void WingLingFuGzPanelData::refresh()
{
    const Logic::Talisman talisman = Logic::GetLianLingItemData(mPosition);
    // The talisman may have left this position, and then there is nothing to remodel.
    if (!talisman)
        return ClosePanel();
    item1->InitShow(talisman, false);
    const Ref<GossipArrayDB> gua = Logic::GetGossipArrayDB(talisman->pairedGua);
    // Both conditions change together, because GuaIsActive needs the wanted type in the paired
    // trigram. If a talisman of another type hangs there, both lines show as not met.
    const bool isMet = Logic::GuaIsActive(talisman);
    activeCondition1_lbl->setText(Global::GetTip(
        isMet ? "WingLianLing_Tip_27" : "WingLianLing_Tip_26", gua ? gua->_name : ""));
    activeCondition2_lbl->setText(
        Global::GetTip(isMet ? "WingLianLing_Tip_28" : "WingLianLing_Tip_23",
                       Logic::typeName(talisman->wantedType)));
    guaIcon_spr->setSpriteName(Logic::guaSprite(talisman->pairedGua, 1));

    const Ref<SpiritSymbolDB> kind = talisman->kind();
    if (!kind)
        return;
    material->show(kind->_costInfo1);
    // The pairs share one set of widgets, so with several pairs the last one stays visible.
    for (const DBVector2& money : TableText::pairs(kind->_costInfo3))
        Global::SetPrice(std::to_string(money._key), std::to_string(money._value), costIcon2_spr,
                         costIcon2_tex, costNum2_lbl);
}

void WingLingFuGzPanelData::GaiZaoClick()
{
    constexpr int32_t remodel = 2;
    const auto wish = make<Wing::C_S_SpiritSymbolFusionTransform>();
    wish->nType = remodel;
    wish->nTargetPos = mPosition;
    // Remodelling takes no second talisman and no marks, so these fields are 0, which the fusion
    // window also uses for an attribute that isn't marked.
    wish->nAssistPos = wish->nAssistSelectAttr = wish->nLockAttr = 0;
    wish->bSelectAutoBuy = material->buysMissing();
    ModelManager::Get<Logic>()->transform(wish);
}

void WingLingFuGzPanelData::OperateBackRefresh(const Ref<Wing::S_C_SpiritSymbolFusionTransform>&)
{
    // A mere item change refreshes silently; the answer to the request also brings the alert.
    refresh();
    Global::Alert("WingLingFuGz_Tips1", true);
}

void WingLingFuGzPanelData::HelpClick()
{
    Global::OpenCloseSound();
    Global::ShowHelp(248);
}

void WingLingFuGzPanelData::ClosePanel()
{
    UIManager::Close("winglingfugzpanel");
}
