/*
 * Shows the present stage of the wing and sends the requests that raise it. ReceivePanelDataInfo
 * looks up the present and the next row in the table, and the show methods draw from these two
 * fields. Clicks go through WingCultivate or WingTuPo, which check the cost, to request, which
 * chooses what is sent. The growth bar is part of the state: IsNeedTuPo reads its fill, so
 * showGrowth must run before anything that asks whether a break-through is due.
 */
#include "growth/wings/wing_panel_data.h"

#include "actors/panel_models/ui_3d_model_mgr.h"
#include "config/json_db.h"
#include "core/global.h"
#include "core/text/number_in.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "growth/mounts/attribute_add_item_used_panel_data.h"
#include "growth/wings/wing_cost.h"
#include "growth/wings/wing_panel_logic.h"
#include "growth/wings/wing_step.h"
#include "messages/Wing.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "settings/functions/function_id.h"
#include "settings/functions/open_feature.h"
#include "tables/WingDB.h"
#include "ui/kit/attribute_lines.h"
#include "ui/kit/finished.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/interface_root.h"
#include "ui/rows/pub_power.h"

#include <fmt/format.h>

void WingPanelData::onCreate()
{
    using Self = WingPanelData;
    listen(WinPanelLogic::WinPanel_BackInfo, &Self::ReceivePanelDataInfo);
    listen("AttributeAddItemUsedPanel_CloseClick", &Self::CloseAttrItemUsedPanel);
    // The break-through button depends on the player's level, so a new level asks for the data
    // again, and the answer redraws the button.
    listen(InterMsg::InterProtocol::cNotifyLevelChange, &Self::askForWings);
    mPubPowerData = InterfaceRoot::current()->AddPubPower(power_tf, 0);
    showAuto(false);
}

void WingPanelData::Init(const Value& param)
{
    // A param that isn't a number keeps the default page.
    paneltypeID = numberIn(param, paneltypeID);
}

void WingPanelData::onStart()
{
    panelLogic()->curClickType = WinPanelLogic::None;
    huanhua_btn->setActive(isOfWing());
    askForWings();
}

void WingPanelData::askForWings()
{
    if (isOfWing())
        panelLogic()->SendMsg(WinPanelLogic::OpenPanel);
}

// If the server tells an unknown stage of the wing, only its growth and fight power are shown anew.
void WingPanelData::ReceivePanelDataInfo(const Ref<Wing::S_C_OpenPanel>& info)
{
    // Messages without gradeResult merely refresh the page. One with it answers a click, and
    // automatic cultivation ends unless the result has both bSuccess and bContinue.
    if (info->gradeResult) {
        answer.answered();
        if (!info->gradeResult->bSuccess || !info->gradeResult->bContinue)
            cultivations.stop();
    }
    mPubPowerData->SetPower(info->nCe, false);
    curWingDbL = JsonDB::WingDBDict.get(info->nAttriId);
    nextWingDbR = curWingDbL ? JsonDB::WingDBDict.get(curWingDbL->_next_id) : nullptr;
    // Sets the fill that showWhatIsNext later reads through IsNeedTuPo.
    showGrowth(info->curGrowthValue);
    if (!curWingDbL)
        return;
    hideTick_go->setActive(info->bSelectHide == 1);
    current->show(*curWingDbL, isOfWing() ? UI3DModelMgr::WingSystem : UI3DModelMgr::JadeSystem);
    showAttributes();
    showStars();
    showWhatIsNext();
}

void WingPanelData::showGrowth(int32_t value)
{
    const int32_t needed = curWingDbL ? curWingDbL->_need_value : 0;
    // A growth of 30 with 120 needed fills a quarter of the bar. A row that needs nothing has no
    // ratio: it counts as full if a next row follows, so that a break-through can be due at once,
    // and as empty otherwise.
    const float whole = nextWingDbR ? 1 : 0;
    curExp_spr->setFillAmount(needed > 0 ? float(value) / float(needed) : whole);
    curExp_lbl->setText(nextWingDbR ? fmt::format("{}/{}", value, needed) : "");
}

void WingPanelData::showAttributes()
{
    const List<AttributeLine> lines =
        attributeLines(curWingDbL->_attributecolumn,
                       nextWingDbR ? nextWingDbR->_attributecolumn : curWingDbL->_attributecolumn);
    showRows(attrItem_grid, wingAttrItem, lines,
             [](WingAttrItemData& row, const AttributeLine& line) {
                 // Code 3 with value 100 and gain 20 gives the texts "3;100" and "3;120". Without
                 // a gain both texts are the same.
                 const int64_t next = line.value + line.gain.value_or(0);
                 row.InitShowInfo(fmt::format("{};{}", line.code, line.value),
                                  fmt::format("{};{}", line.code, next), "", "");
             });
}

// A star that the player has just won by cultivating flashes. Stars that come with a break-through
// don't.
void WingPanelData::showStars()
{
    // Capped by the number of sprites, so that stars[lit - 1] below stays in range.
    const int32_t lit = std::min(curWingDbL->_starNum, stars.size());
    // The highest star number in the whole table decides how many sprites are visible. With 10
    // there and 3 lit, ten are shown and the first three get the lit picture.
    int32_t most = 0;
    for (const auto& [id, row, _] : JsonDB::WingDBDict)
        most = std::max(most, row->_starNum);
    for (int32_t i = 0; i < stars.size(); ++i) {
        stars[i]->node()->setActive(i < most);
        stars[i]->setSpriteName(i < lit ? "img_hsexx" : "img_heisexx1");
    }
    star_grid->reposition();
    // Relies on UpdateWinPanelInfo clearing curClickType after it has sent the event, not before.
    // The comparison with lastShowXxNum keeps a click that merely added growth from flashing a
    // star.
    const bool isWon = panelLogic()->curClickType == WinPanelLogic::Cultivate;
    if (isWon && !firstIntoPanel && lit > 0 && lit != lastShowXxNum)
        starUp.play("chibang_shengxing_effect", stars[lit - 1]);
    firstIntoPanel = false;
    lastShowXxNum = lit;
}

void WingPanelData::showWhatIsNext()
{
    const Ref<WingDB> step = JsonDB::WingDBDict.get(GetNextStepKey(curWingDbL));
    nextStep_go->node()->setActive(bool(step));
    bestStepTip_go->setActive(!step);
    if (step)
        nextStep_go->show(*step, isOfWing() ? UI3DModelMgr::WingSystem : UI3DModelMgr::JadeSystem);

    const bool mustBreak = IsNeedTuPo();
    // At most one of the two costs is visible. Both are hidden if there is no next row and no
    // break-through is due.
    peiYangEmpty_go->node()->setActive(!mustBreak && nextWingDbR);
    tupoEmpty_go->node()->setActive(mustBreak);
    if (mustBreak)
        showBreakThrough();
    else if (nextWingDbR)
        peiYangEmpty_go->show(curWingDbL->_need_item);
    showFinished(top_go, !nextWingDbR);
}

void WingPanelData::showBreakThrough()
{
    const int32_t level = curWingDbL->_break_need_level;
    // Below the needed level the tip takes the place of the button. The cost is shown in both
    // cases.
    const bool isReached = Global::mInterClient->mMainCharacter->mLevel >= level;
    tuPoTips2_lbl->setText(isReached ? "" : Global::GetTip("WingPanel_Tip_1", level));
    tuPoBtn_btn->setActive(isReached);
    tupoEmpty_go->show(curWingDbL->_break_item);
}

bool WingPanelData::IsNeedTuPo() const
{
    // Before the first known stage has come, the row is missing and the answer is false. After
    // that the fill of the last message counts, so 120 of 120 is full.
    return curWingDbL && curWingDbL->_can_break == 1 && curExp_spr->fillAmount() >= 1;
}

int32_t WingPanelData::GetNextStepKey(const Ref<WingDB>& row)
{
    constexpr int32_t rowsOfStep = 100;
    // Taking off the stars leads to the first row of the step, and the next step lies 100 higher.
    // Id 305 with 5 stars gives 300 and then 400. A missing row gives 0.
    return row ? row->_id - row->_starNum + rowsOfStep : 0;
}

int64_t WingPanelData::GetCurrentNextGrowthValue(int32_t key)
{
    int64_t sum = 0;
    // Compares ids instead of following _next_id, so the key needn't be in the table. A key below
    // all ids gives 0.
    for (const auto& [id, row, _] : JsonDB::WingDBDict)
        if (id <= key)
            sum += row->_need_value;
    return sum;
}

void WingPanelData::PeiyangBtnClick()
{
    Global::OpenCloseSound();
    // While automatic cultivation runs, a single click brings a tip and sends nothing.
    if (cultivations.isOn())
        return Global::Alert("Wing_AutoTip_123401", true);
    WingCultivate();
}

void WingPanelData::AutoBtnClick()
{
    Global::OpenCloseSound();
    cultivations.start();
}

void WingPanelData::QuxiaoBtnClick()
{
    Global::OpenCloseSound();
    cultivations.stop();
}

void WingPanelData::TuPoBtnClick()
{
    Global::OpenCloseSound();
    WingTuPo();
}

// The request is also sent if material is missing, since the server then tells the player so.
bool WingPanelData::WingCultivate()
{
    const WingCost& cost = *peiYangEmpty_go;
    // If 5 pieces are needed and 2 are there, the request goes out with the tick off, and also
    // with the tick on if the shop sells the material. With the tick on and nothing for sale it is
    // refused.
    if (!nextWingDbR || !cost.isKnown() ||
        (!cost.isEnough() && cost.buysMissing() && !cost.isForSale()))
        return false;
    return request();
}

bool WingPanelData::WingTuPo()
{
    const WingCost& cost = *tupoEmpty_go;
    if (!IsNeedTuPo() || !cost.isKnown())
        return false;
    // Stricter than WingCultivate: without enough material, the tick must be set and the shop must
    // sell it. If the tick is off, the player is shown where to get the material instead.
    if (!cost.isEnough() && !(cost.buysMissing() && cost.isForSale())) {
        cultivations.stop();
        if (!cost.buysMissing())
            cost.ShowSource();
        return false;
    }
    return request();
}

// If a break-through is due, it is requested instead. So automatic cultivation goes on with it, if
// the server allows that.
bool WingPanelData::request()
{
    const bool breaks = IsNeedTuPo();
    // The same choice picks the click type and the cost whose tick is sent, so the two must not be
    // decided separately.
    const WingCost& cost = breaks ? *tupoEmpty_go : *peiYangEmpty_go;
    if (answer.ask())
        panelLogic()->SendMsg(WinPanelLogic::ClickButton,
                              breaks ? WinPanelLogic::BreakThrough : WinPanelLogic::Cultivate,
                              int32_t(cost.buysMissing()));
    // Also true if answer held the request back, so that WingCultivate doesn't report a wait as a
    // failure.
    return true;
}

void WingPanelData::showAuto(bool isOn)
{
    autoBtn_btn->setActive(!isOn);
    quxiaoBtn_btn->setActive(isOn);
}

void WingPanelData::HideWingClick()
{
    Global::OpenCloseSound();
    // The tick turns before the server has answered, and the new state is what is sent. The next
    // message with a known stage sets it again from bSelectHide.
    hideTick_go->setActive(!hideTick_go->active());
    panelLogic()->SendMsg(WinPanelLogic::ClickHide, int32_t(hideTick_go->active()));
}

void WingPanelData::HuanhuaClick()
{
    constexpr int32_t ofWings = 300003;
    Global::OpenCloseSound();
    openOrTellLevel(FunctionId::fashion, ofWings);
}

void WingPanelData::ShuxingDanClick()
{
    if (!curWingDbL)
        return;
    AttributeAddItemUsedPanelData::open(attrUsedPanel, elixir_tf, AttributeAddItemUsedPanel_pref);
    attrUsedPanel->InitData(AttributeAddItemUsedPanelData::OfWing, curWingDbL->_stepNum);
}

void WingPanelData::CloseAttrItemUsedPanel()
{
    // The event can come before the elixirs were ever opened, when there is no panel yet. Closing
    // hides the panel and keeps the reference.
    if (attrUsedPanel)
        attrUsedPanel->node()->setActive(false);
}

void WingPanelData::WenhaoClick()
{
    Global::OpenCloseSound();
    Global::ShowHelp(226);
}

Ref<WinPanelLogic> WingPanelData::panelLogic()
{
    return ModelManager::Get<WinPanelLogic>();
}

bool WingPanelData::isOfWing() const
{
    constexpr int32_t shieldPage = 13340201;
    // Every other id counts as the wing.
    return paneltypeID != shieldPage;
}
