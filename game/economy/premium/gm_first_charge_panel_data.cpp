/*
 * Shows the offers of the first recharge as tabs and tracks which of them are bought. The offers
 * come from a local table, while the purchases and the day's spending come from the server, so a
 * tab can be shown before the first reply. Both paths end in ChangeGetBtnType, which sets the
 * button from the chosen offer and the last known purchases. A tap on the button opens the payment
 * dialog, and the reply to the order updates the stored list.
 */
#include "economy/premium/gm_first_charge_panel_data.h"

#include "actors/panel_models/ui_3d_model.h"
#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "core/time/new_day.h"
#include "economy/premium/gm_panel_logic.h"
#include "economy/premium/token_purse.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "guides/guide_manager_logic.h"
#include "guides/guide_to.h"
#include "items/cells/item_cells.h"
#include "messages/GMFirstRecharge.h"
#include "tables/GMFirstRechgDB.h"
#include "ui/kit/award_button.h"
#include "ui/kit/choice_tabs.h"
#include "ui/panels/ui_manager.h"

using GMFirstRecharge::RechargeInfo;
using LogicLibrary::GMPanelLogic;
using LogicLibrary::GuideManagerLogic;

static bool isBoughtAmong(const List<Ref<RechargeInfo>>& offers, int32_t id)
{
    // An offer that the server didn't list counts as not bought.
    return std::ranges::any_of(offers.view(),
                               [id](const auto& offer) { return offer->nId == id && offer->bBuy; });
}

void GMFirstChargeItemData::InitData(const Text& award)
{
    enum { Type, Count, Unused, Name, all };
    const List<Text> fields = TableText::entries(award, ';');
    // Short entries are padded so that the reads below stay in range: "1170;5" has two fields,
    // grows to four and gets an empty name. Longer entries keep their length.
    fields.resize(std::max(fields.size(), int(all)));
    itemName_lbl->setText(fields[Name]);
    showItem(itemtf_tf, BQUtil::ParseInt(fields[Type]), BQUtil::ParseInt64(fields[Count]));
}

void GMFirstChargeItemData::ChangeBg2Length()
{
    // itemIndex must be a valid position in sprLengths_list, so both have to be set before this
    // call.
    bg1_spr->setHeight(sprLengths_list[itemIndex]);
}

void GMFirstChargePanelData::onCreate()
{
    listen(GMPanelLogic::GMPanel_FirstChargePanel_Data, &GMFirstChargePanelData::InitPanelData);
    listen(GMPanelLogic::GMPanel_FirstChargePanel_Buy,
           &GMFirstChargePanelData::ChangeGetBtnType_Buy);
    listen(GMPanelLogic::GMPanel_GuideTips, &GMFirstChargePanelData::GuideClose);
    // The figure is taken from the pool once; ShowModel loads the model of each chosen offer into
    // it.
    ui3DModel = UI3DModelMgr::instance()->Pool(model_spr->node());
    ui3DModel->SetRotateStatus(true);
}

void GMFirstChargePanelData::onStart()
{
    // The tabs must exist before the first can be chosen. The choice reaches GetAward, which sets
    // the offer that the button and the guide's tap rely on.
    showChoices(tab_grid, tab_pref, JsonDB::GMFirstRechgDBDict.values(), &GMFirstRechgDB::_tab_name,
                this, &GMFirstChargePanelData::GetAward);
    chooseTab(tab_grid, 0);
    requestEachDay(this, [] { ModelManager::Get<GMPanelLogic>()->Send_OpenFirstChargePanel(); });
    InitGuide();
}

void GMFirstChargePanelData::GetAward(const Ref<GMFirstRechgDB>& chosen)
{
    // This comes first because ChangeGetBtnType, called at the end, reads the stored offer.
    offer = chosen;
    showRows(itemGrid_grid, GMFirstChargeItem_pre, TableText::entries(offer->_reward1),
             &GMFirstChargeItemData::InitData);
    showRewards(itemawardGrid_grid, offer->_reward2);
    ShowModel(offer->_model_id);
    ChangeGetBtnType();
}

void GMFirstChargePanelData::ShowModel(int32_t model)
{
    constexpr int32_t firstRechargePanel = 3027;
    // An offer with a model number of 0 or less has no figure, and hiding the node also removes
    // the one left by the tab before.
    model_spr->node()->setActive(model > 0);
    if (model <= 0)
        return;
    ui3DModel->LoadOtherModel(modelOn(model_spr, firstRechargePanel, model));
}

void GMFirstChargePanelData::InitPanelData(
    const Ref<GMFirstRecharge::S_C_OpenGMFirstRechargePanel>& offers)
{
    panelInfo = offers;
    purse->SetTodayLimit(offers->nMaxCost, offers->nAlreadyCost);
    ChangeGetBtnType();
}

void GMFirstChargePanelData::ChangeGetBtnType()
{
    // A reply from the server may arrive while no tab has been chosen yet.
    if (!offer)
        return;
    // Before the first reply panelInfo is null, and the offer is shown as still to be bought.
    const bool isBought = panelInfo && isBoughtAmong(panelInfo->list, offer->_id);
    showClaimed(getBtn_go, isBought);
    constexpr int32_t tokensForMoney = 100;
    // The table holds the price in tokens, 100 for one unit of money, so a cost of 600 is shown as
    // 6.
    getbtn_lbl->setText(isBought ? Global::GetTip("GMSC_Tips1")
                                 : Global::GetTip("GMSC_Tips2", offer->_cost / tokensForMoney));
}

void GMFirstChargePanelData::ChangeGetBtnType_Buy(
    const Ref<GMFirstRecharge::S_C_BuyRecharge>& bought)
{
    if (!panelInfo || !bought->node)
        return;
    // The cost is added only when the bought flag changes, so a repeated message doesn't count
    // twice. With 100 spent and an offer of 600, the first message gives 700 and a second one
    // leaves it at 700.
    for (const Ref<RechargeInfo>& known : panelInfo->list)
        if (known->nId == bought->node->nId && known->bBuy != bought->node->bBuy) {
            known->bBuy = bought->node->bBuy;
            if (const Ref<GMFirstRechgDB> row = JsonDB::GMFirstRechgDBDict.get(known->nId))
                panelInfo->nAlreadyCost += row->_cost;
        }
    purse->SetTodayLimit(panelInfo->nMaxCost, panelInfo->nAlreadyCost);
    ChangeGetBtnType();
}

void GMFirstChargePanelData::ClickBuyBtn()
{
    // The payment dialog compares this number with its own page numbers, and it must equal the one
    // for the first recharge there.
    constexpr int32_t page = int32_t(GuideIdentify::GuideFirstRechargePanel);
    if (!offer)
        return;
    if (panelInfo && isBoughtAmong(panelInfo->list, offer->_id)) {
        const auto guide = ModelManager::Get<GuideManagerLogic>();
        // The guide's next step lies in the payment dialog, which isn't opened for a bought offer,
        // so the guide is broken off here.
        if (guide->CheckIsGuideInPanel(GuideIdentify::GuideFirstRechargeClick))
            guide->EndGuide(GuideManagerLogic::BrokenOff);
        return Global::Alert("GMSC_Tips3", true);
    }
    UIManager::Open("gmbuyshoptipspanel",
                    ValueMap{{"panelid", page}, {"daibiNum", offer->_cost}, {"buyId", offer->_id}});
}

void GMFirstChargePanelData::SetHaveNum(int32_t tokens)
{
    purse->haveMoney_lbl->setText(std::to_string(tokens));
}

void GMFirstChargePanelData::InitGuide()
{
    if (isLedHere(GuideIdentify::GuideFirstRecharge))
        guideTo(GuideIdentify::GuideFirstRechargeClick, getBtn_go,
                {this, &GMFirstChargePanelData::ClickBuyBtn}, After::Pause);
}

// Runs on the event that the payment dialog sends when its guide has pressed the token button.
void GMFirstChargePanelData::GuideClose()
{
    guideToClose(GuideIdentify::GuideFirstRechargeClose, GuideIdentify::GuideFirstRechargeClose);
}
