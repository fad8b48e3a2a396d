/*
 * Runs a ladder of level rewards with free and privileged columns. The model's Result_ methods
 * store what the server tells and then send an event; the panel listens for both events and
 * redraws its rows from the model and the table. A row's look and the effect of a press both come
 * from buttonOf, which picks by the privilege and the row's state. Claims go out per level through
 * a slot, which the answer for that level erases. Row 1 of the table also carries what holds for
 * the whole ladder.
 */
#include "activities/welfare/offers/token_ladder.h"

#include "actors/panel_models/ui_3d_model.h"
#include "config/json_db.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "core/time/new_day.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "engine/widgets/widget.h"
#include "guides/guide_to.h"
#include "messages/DaiBiFuLi.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "tables/DaiBiFuLiDB.h"
#include "ui/kit/award_button.h"
#include "ui/kit/long_rows.h"
#include "ui/kit/questions.h"
#include "ui/kit/row_places.h"
#include "ui/panels/ui_manager.h"

using LogicLibrary::TokenFuLiLogic;

namespace TokenLadder {

// These values are compared with the states the server sends and index the button tables below, so
// neither order nor numbers may change.
enum State { Locked, ToClaim, Claimed };
// Besides steering ClickGetBtn, Claims is what turns on the red dot and what showFirstToClaim
// looks for.
enum class Press { Refuses, Claims, OffersPrivilege };

struct Button {
    const char* caption;
    Award look;
    Press press;
    // Only entries that refuse need this tip; ClickGetBtn doesn't read it for the others.
    const char* refusal = "";
};

// The button of a level. Without the privilege it follows the state of the free rewards (`usual`),
// and with it that of the other rewards (`privileged`).
static constexpr Button usual[] = {
    {"C_get_take_nomoney", Award::NotYet, Press::Refuses, "P_I_P_8"},
    {"C_get_take_nomoney", Award::ToClaim, Press::Claims},
    {"TeQian_GetName", Award::ToClaim, Press::OffersPrivilege},
};
// Both tables need one entry per State, in its order. Here Claimed is the end and gives just a
// tip, while in the table above it leads on to the offer of the privilege.
static constexpr Button privileged[] = {
    {"E_P_OneKey_Get", Award::NotYet, Press::Refuses, "P_I_P_8"},
    {"E_P_OneKey_Get", Award::ToClaim, Press::Claims},
    {"HDRP_6", Award::Claimed, Press::Refuses, "TIP_VIPLEGEND_TIP2"},
};

static const Button& buttonOf(int32_t level)
{
    const auto ladder = ModelManager::Get<TokenFuLiLogic>();
    const bool isPrivileged = ladder->buyAwardFlag;
    // A row with free state 2 and privileged state 1 thus offers the privilege to a player without
    // it, and a claim to one who has it.
    const int32_t state = isPrivileged ? ladder->privilegeState(level) : ladder->freeState(level);
    // A number outside 0 to 2 is treated as Locked, so a state of 3 gives entry 0 instead of
    // reading past the table.
    const bool isKnown = state >= Locked && state <= Claimed;
    return (isPrivileged ? privileged : usual)[isKnown ? state : Locked];
}

// Returns the row with what holds for the whole ladder.
static Ref<DaiBiFuLiDB> firstRow()
{
    return JsonDB::Get_DaiBiFuLiDB(1);
}

}

void TokenFuLiLogic::Send_OpenShopPanel()
{
    Global::mInterClient->LuaMsg("DaiBiFuLi", 100, "");
}

void TokenFuLiLogic::Result_ShopPanelData(const Ref<DaiBiFuLi::S_C_PanelData>& ladder)
{
    for (const Ref<DaiBiFuLi::AwardsData>& row : ladder->list)
        AwardsData_Dic.set(row->nId, row);
    // The rows and this flag must be stored before the event goes out, because PanelData takes no
    // message and reads both from the model.
    buyAwardFlag = ladder->nBuyFlag != 0;
    MsgDispatch::SendMsg(TokenFuLi_OpenPanel_Data, ladder);
}

void TokenFuLiLogic::Result_GetAwards(const Ref<DaiBiFuLi::S_C_GetAwardsSucc>& claimed)
{
    // GetAwards reads awardsData without a check, so an answer without it must not be sent on.
    if (!claimed->awardsData)
        return;
    AwardsData_Dic.set(claimed->awardsData->nId, claimed->awardsData);
    MsgDispatch::SendMsg(TokenFuLi_GetAward_Data, claimed);
}

int32_t TokenFuLiLogic::freeState(int32_t row) const
{
    const auto awards = AwardsData_Dic.get(row);
    // A table row that the server hasn't told of counts as locked, so the whole ladder can be
    // drawn from the table.
    return awards ? awards->nFreeState : TokenLadder::Locked;
}

int32_t TokenFuLiLogic::privilegeState(int32_t row) const
{
    const auto awards = AwardsData_Dic.get(row);
    return awards ? awards->nExtraState : TokenLadder::Locked;
}

void TokenFulAwardItemData::InitData(const Rewards::Entry& award, int32_t state)
{
    showItem(item_tf, award.typeId, award.count,
             [](ItemParam& icon) { icon.mAlwaysShowNum = true; });
    // State 1, to claim, matches neither test, so both marks are hidden.
    lock_go->setActive(state == TokenLadder::Locked);
    yilingqu_go->setActive(state == TokenLadder::Claimed);
}

void TokenFuLiItemData::InitData(const Ref<DaiBiFuLiDB>& level)
{
    // The reward lists go back to their start only when this row takes on another level. A redraw
    // of the same level, as after a claim, keeps them where the player scrolled them.
    if (std::exchange(level_, level) != level) {
        returnToStart(freeAwardGrid_grid);
        returnToStart(awardGrid_grid);
    }
    node()->setName(std::to_string(level->_id));
    const auto ladder = ModelManager::Get<TokenFuLiLogic>();
    itemTitle_lbl->setText(Global::GetTotalLevelString(level->_needLevel, true));
    showAwards(freeAwardGrid_grid, level->_freeAwards, ladder->freeState(level->_id));
    showAwards(awardGrid_grid, level->_buyAwards, ladder->privilegeState(level->_id));

    const TokenLadder::Button& button = TokenLadder::buttonOf(level->_id);
    btnName_lbl->setText(Global::GetTip(button.caption));
    showAward({btnBg_spr}, button.look);
    // The offer of the privilege shares the look of a ready claim, so the dot must go by the press
    // and not by the look.
    redPoint_spr->setActive(button.press == TokenLadder::Press::Claims);
}

void TokenFuLiItemData::showAwards(const Ref<Grid>& grid, const Text& awards, int32_t state) const
{
    const std::vector<Rewards::Entry> entries = Rewards(awards).entries;
    // One index serves both lists below, so showRows must not give more cells than there are
    // entries.
    const auto cells = showRows(grid, award_pref, int32_t(entries.size()));
    for (int32_t at = 0; at < cells.size(); ++at)
        cells[at]->InitData(entries[size_t(at)], state);
}

void TokenFuLiItemData::ClickGetBtn()
{
    // The button is looked up again at the press, so it follows the model's present state and not
    // what was last drawn. InitData must have set the level by then.
    const TokenLadder::Button& button = TokenLadder::buttonOf(level_->_id);
    const auto panel = node()->above<TokenFuLiPanelData>();
    switch (button.press) {
    case TokenLadder::Press::Refuses: return Global::Alert(button.refusal, true);
    case TokenLadder::Press::Claims: return panel->claim(level_->_id);
    case TokenLadder::Press::OffersPrivilege: return panel->offerPrivilege();
    }
}

void TokenFuLiPanelData::onCreate()
{
    listen(TokenFuLiLogic::TokenFuLi_OpenPanel_Data, &TokenFuLiPanelData::PanelData);
    listen(TokenFuLiLogic::TokenFuLi_GetAward_Data, &TokenFuLiPanelData::GetAwards);
    // Only the server tells the states of the rows, so a new level means asking again.
    listen(InterMsg::InterProtocol::cNotifyLevelChange, &TokenFuLiPanelData::askAgain);
    ui3DModel = UI3DModelMgr::instance()->Pool(model_spr->node());
    ui3DModel->SetRotateStatus(true);
}

void TokenFuLiPanelData::onStart()
{
    // LoadModel reads row 1 without a check, so it may only be called inside this test.
    if (const Ref<DaiBiFuLiDB> common = TokenLadder::firstRow()) {
        name_lbl->setText(common->_Token_fashion_name);
        LoadModel();
    }
    Ask();
}

void TokenFuLiPanelData::Ask()
{
    // PaidOffer also holds this method as its callback. The request is tied to the panel, which
    // lets askAgain repeat it by naming just the panel.
    requestEachDay(this, [] { ModelManager::Get<TokenFuLiLogic>()->Send_OpenShopPanel(); });
}

void TokenFuLiPanelData::askAgain()
{
    repeatRequest(this);
}

void TokenFuLiPanelData::PanelData()
{
    const bool isBought = ModelManager::Get<TokenFuLiLogic>()->buyAwardFlag;
    if (const Ref<DaiBiFuLiDB> common = TokenLadder::firstRow())
        privilege.show(isBought ? 0 : common->_rechargeType);
    showClaimed(privilege_btn, isBought);
    showLadder();
    // A refresh that hasAskedByItself reports redraws the rows but doesn't move the list under the
    // player.
    if (!hasAskedByItself(this))
        showFirstToClaim();
    // This comes last because firstRowFrom searches the rows that stand below the panel, and those
    // depend on showLadder and the scrolling.
    InitGuide();
}

void TokenFuLiPanelData::GetAwards(const Ref<DaiBiFuLi::S_C_GetAwardsSucc>& claimed)
{
    // Erasing the slot ends this level's pending claim, and a later one starts with a fresh slot.
    // The model already holds the new state, so a redraw is enough.
    claims.erase(claimed->awardsData->nId);
    showLadder();
}

void TokenFuLiPanelData::showLadder()
{
    showLongRows(itemGrid_grid, item_pref, JsonDB::DaiBiFuLiDBDict.values(),
                 &TokenFuLiItemData::InitData);
}

void TokenFuLiPanelData::showFirstToClaim()
{
    constexpr int32_t rowsInView = 4;
    const List<Ref<DaiBiFuLiDB>> levels = JsonDB::DaiBiFuLiDBDict.values();
    const auto first = std::ranges::find_if(levels.view(), [](const Ref<DaiBiFuLiDB>& level) {
        return TokenLadder::buttonOf(level->_id).press == TokenLadder::Press::Claims;
    });
    const int32_t hidden = levels.size() - rowsInView;
    // With nothing to claim, or when all rows fit in view, the list goes to its start.
    if (first == levels.view().end() || hidden <= 0)
        return itemSV_sv->resetPosition();
    // The offset is the share of the hidden rows to scroll past. With 10 levels 6 are hidden: a
    // first claim at index 3 gives 3 / 6 = 0.5, and one at index 8 gives 8 / 6, which is capped at
    // 1.
    const auto above = float(first - levels.view().begin());
    itemSV_sv->setOffset({0, std::min(above / float(hidden), 1.f)});
}

// Shows the hero in the fashion that the ladder leads to.
void TokenFuLiPanelData::LoadModel()
{
    const auto look = modelOn(model_spr, UI3DModelMgr::FashionSurfaceSystem);
    wearHeroClothes(*look);
    wearFashion(*look, BQUtil::ParseInt(TokenLadder::firstRow()->_Token_model));
    ui3DModel->LoadClothModel(look);
}

void TokenFuLiPanelData::claim(int32_t level)
{
    // Each level has its own slot, made at its first claim, so waiting for one level doesn't hold
    // back another.
    if (!claims[level].ask())
        return;
    const auto request = make<DaiBiFuLi::C_S_GetAwards>();
    request->nId = level;
    Global::SendLuaMsg("DaiBiFuLi", 101, request);
}

void TokenFuLiPanelData::ClickTeQuan()
{
    // Rows reach offerPrivilege only through the table used without the privilege, so the check is
    // needed just for this button.
    if (ModelManager::Get<TokenFuLiLogic>()->buyAwardFlag)
        Global::Alert("DaiBiFuLi_tips2", true);
    else
        offerPrivilege();
}

void TokenFuLiPanelData::offerPrivilege()
{
    if (const Ref<DaiBiFuLiDB> common = TokenLadder::firstRow())
        privilege.ask(Global::GetTip("DaiBiFuLi_tips", int32_t(common->_buyPrice)));
}

void TokenFuLiPanelData::ClickClose()
{
    UIManager::Close("tokenfulipanel");
}

// Two guides lead the player to a reward here, and then to the button that closes the panel.
void TokenFuLiPanelData::InitGuide()
{
    using enum GuideIdentify;
    // If both guides apply, this one wins, and every later choice follows from it.
    const bool isFirst = isLedHere(GuideGetToken, GuideGetTokenPanel);
    if (!isFirst && !isLedHere(GuideChaoJiShiZhuangItemClick))
        return;
    const GuideIdentify taking = isFirst ? GuideGetTokenItemClick : GuideChaoJiShiZhuangGetAward;
    const GuideIdentify leaving = isFirst ? GuideGetTokenClose : GuideChaoJiShiZhuangClose;
    // The second guide passes over row 1 and takes the lowest row from 2 on.
    const Ref<TokenFuLiItemData> row = firstRowFrom(isFirst ? 1 : 2);
    const auto take = [this, row, taking, leaving] {
        // Following the guide runs the same code as a press on the row, so it may also end in a
        // tip or an offer. The step to the close button follows only if the player is still being
        // led.
        row->ClickGetBtn();
        if (isLedHere(taking))
            guideTo(leaving, cols, {this, &TokenFuLiPanelData::ClickClose}, After::Pause);
    };
    guideTo(taking, row ? row->btnBg_spr : nullptr, {this, take}, After::Pause);
}

// Returns the row of the lowest level from `level` on. Rows are reused while the list scrolls, so
// they needn't stand in the order of their levels.
Ref<TokenFuLiItemData> TokenFuLiPanelData::firstRowFrom(int32_t level) const
{
    // With rows 5, 3 and 4 below the panel, a search from 2 gives row 3, and one from 6 gives
    // null.
    Ref<TokenFuLiItemData> first;
    for (const Ref<TokenFuLiItemData>& row : node()->allBelow<TokenFuLiItemData>())
        if (row->level()->_id >= level && (!first || row->level()->_id < first->level()->_id))
            first = row;
    return first;
}
