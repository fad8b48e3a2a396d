#include "activities/welfare/investment/investments.h"

#include "activities/window/activity_page.h"
#include "boot/sdk/game_sdk_manager.h"
#include "config/table_text.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "messages/GameActivity.h"
#include "settings/functions/function_id.h"
#include "settings/functions/system_open_util.h"
#include "ui/assets/ui_texture_manager.h"
#include "ui/kit/questions.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

using namespace GameActivity;

InvestmentGroupData::Goal InvestmentGroupData::purchase() const
{
    Goal last;
    for (const Goal& goal : Info->rewardInfo)
        if (goal->changeInfo && numberOf(goal) == 0)
            last = goal;
    return last;
}

void InvestmentPanelData::Init(const Value& param)
{
    askForGroup("10016");
}

// Without a picture from the server, showPicture takes one that is named by the activity's id.
// Plans don't have that, so theirs stays empty.
void InvestmentPanelData::showPage(bool isAnother)
{
    if (const auto plan = activity(Info->nInfo->nID); plan && plan->btPicSpecified())
        showPicture(desp_tex);
    else
        UITextureManager::Instance().ClearTexture(desp_tex);
    btnName_lbl->setText(Info->nInfo->coinString);
    showSteps();
    if (isAnother || !readsOn)
        awardItem_sv->resetPosition();
}

void InvestmentPanelData::showChange(const NotifyActivityChange& change)
{
    showSteps();
}

// Returns the place of a step in the list: those to claim come first, then those still to come,
// those in an unknown state, and the claimed ones.
static int32_t rankOfStep(int32_t state)
{
    enum { ToCome, ToClaim, Claimed };
    switch (state) {
    case ToClaim: return 0;
    case ToCome: return 1;
    case Claimed: return 3;
    default: return 2;
    }
}

// Sorts and lists the steps. If there are several purchases, the last one in this order counts.
void InvestmentPanelData::showSteps()
{
    std::ranges::sort(Info->rewardInfo.view(), {}, [](const Goal& step) {
        return std::pair(rankOfStep(stateOf(step)), numberOf(step));
    });
    const Goal plan = purchase();
    const bool isForSale = plan && stateOf(plan) == canBeBought;
    investBtn_spr->setActive(isForSale);
    glow.show("effect_firstrecharge_ellipse", effectParent_tf, isForSale);
    const List<Goal> steps = Info->rewardInfo.clone();
    steps.removeIf([](const Goal& goal) { return numberOf(goal) == 0; });
    showRows(awardItem_grid, awardItem_pref, steps, &ActivityGoal::InitSub);
}

void InvestmentPanelData::ClickInvestBtn()
{
    constexpr int32_t monthlyCard = 20096;  // the recharge page sells it
    if (Info && Info->nInfo->nID == monthlyCard)
        SystemOpenUtil::OpenPanel(FunctionId::recharge);
    else if (const Goal plan = Info ? purchase() : nullptr)
        claim(plan);
}

Text InvestmentPanelData::system() const
{
    const Ref<NotifybtInfo> plan = activity(Info->nInfo->nID);
    return plan ? Text(plan->strLua) : ActivityGroupData::system();
}

void InvestmentPanelData::ShowHelp()
{
    constexpr int32_t rules = 10006;
    Global::ShowHelp(rules);
}

void InvestmentPanelData::Close_Click()
{
    UIManager::Close("investmentpanel");
}

void SuperInvestPanelData::Init(const Value& param)
{
    askForGroup("10075");
}

void SuperInvestPanelData::onStart()
{
    glitter.show("gefz_effect", effect_tf);
}

void SuperInvestPanelData::showPage(bool isAnother)
{
    showPicture(tip_tex);
    buyBtn_lbl->setText(Info->nInfo->coinString);
    const Goal plan = purchase();
    showSale(plan ? stateOf(plan) == canBeBought : buy_btn->active());

    const Text id = std::to_string(Info->nInfo->nID);
    Text page;
    for (const Text& entry : TableText::entries(Global::GetGlobalConfig("SUPINVERPANEL_INFO"))) {
        const List<Text> fields = TableText::entries(entry, ';');
        if (fields.size() >= 2 && fields[0] == id)
            page = fields[1];
    }
    openPage(page);
}

// Opens the page of the investment. If it is open already, it only gets the news.
void SuperInvestPanelData::openPage(const Text& name)
{
    if (const auto page = paneParent_tf->below<CustomBehavior>(); page && name == openPage_)
        return page->Init(Info);
    if (const Text former = std::exchange(openPage_, name); !former.empty())
        UIManager::Close(former);
    const auto closeIfLate = [this, name](const Ref<Node>&, const Value&) {
        if (name != openPage_)
            UIManager::Close(name);
    };
    if (!name.empty())
        UIManager::Open(name, Info, 0, paneParent_tf, {this, closeIfLate});
}

// The first step can't be reached before the investment is bought, so its state says whether it is
// still for sale.
void SuperInvestPanelData::showChange(const NotifyActivityChange& change)
{
    constexpr int32_t firstStep = 1, notYet = 0;
    if (change.nSubID == firstStep)
        showSale(change.nState == notYet);
}

// The recharge grade stands in the first entry.
void SuperInvestPanelData::showSale(bool isForSale)
{
    buy_btn->setActive(isForSale);
    const bool hasPrice = isForSale && !Info->rewardInfo.empty();
    offer.show(hasPrice ? BQUtil::ParseInt(Info->rewardInfo[0]->coinType) : 0);
}

void SuperInvestPanelData::BuyClick()
{
    if (!Info || Info->rewardInfo.empty())
        return;
    if (Global::GetGlobalConfig("OpenOtherMoneyFlag") == "1")
        return offer.pay();
    const int32_t price = BQUtil::ParseInt(Info->rewardInfo[0]->coinNum);
    const Ref<NotifybtInfo> investment = activity(Info->nInfo->nID);
    offer.ask(Global::GetTip("TIP_MARRY_BUY_RING_ITEM",
                             GameSdkManager::_instance()->GetAmountShow(price),
                             investment ? Text(investment->btText) : Text()));
}

void SuperInvestPanelData::Close_Click()
{
    if (!openPage_.empty())
        UIManager::Close(openPage_);
    UIManager::Close("superinvestpanel");
}
