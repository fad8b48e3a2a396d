/*
 * Offers a suit for money and a box with a free reward, and shows the suit on the hero beside a
 * second model for the mount. RefreshPanel stores the whole offer in panelData, and
 * RefreshBtnState later changes one of its two states. Both then call CheckBuyBtnState, which
 * draws the buttons from panelData. The clicks read the same states, so they do nothing before the
 * first offer has come.
 */
#include "activities/welfare/offers/suit_offer.h"

#include "actors/panel_models/ui_3d_model.h"
#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "core/text/time_format.h"
#include "core/time/new_day.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "items/cells/item_cells.h"
#include "messages/CommonSpace.h"
#include "messages/GameActivity2.h"
#include "net/inter_client.h"
#include "tables/fashionsuitDB.h"
#include "tables/fashionsystemDB.h"
#include "ui/kit/award_button.h"
#include "ui/panels/ui_manager.h"

using namespace GameActivity2;

namespace SuitOffer {
// These are the values of nDirectBuyState as the server sends them, so their order must stay. The
// box's state is read through awardOf instead.
enum State { ToBuy, ToClaim, Claimed };
}

void ZzzgPanelData::onCreate()
{
    listen(61, 153, &ZzzgPanelData::RefreshPanel);
    listen(61, 154, &ZzzgPanelData::RefreshBtnState);
    uiRoleModel = UI3DModelMgr::instance()->Pool(playerModel_spr->node());
    uiModel = UI3DModelMgr::instance()->Pool(model_spr->node());
    Ask();
}

void ZzzgPanelData::Ask()
{
    requestEachDay(this, [] { Global::mInterClient->LuaMsg("GameActivity", 1044, ""); });
}

void ZzzgPanelData::RefreshPanel(const Ref<Offer>& offer)
{
    panelData = offer;
    desp_lbl->setText(offer->sDesc);
    // An offer without a countdown also stops the one that an earlier offer may have started.
    if (offer->nCountdown > 0)
        timeLeft.start(offer->nCountdown, time_lbl, {}, [](int32_t left) {
            return Global::GetTip("P&Z_P&13", TimeFormatHelper::ConvertTime(left, false));
        });
    else
        timeLeft.stop();
    showRewards(award_grid, offer->awards, [](ItemParam& icon) { icon.mAlwaysShowNum = true; });
    // The exchange stores the new suit and returns the former one, so the models are loaded again
    // only if the suit has changed.
    if (std::exchange(suitId, offer->nSuitId) != offer->nSuitId)
        ShowModel();
    CheckBuyBtnState();
    buy_btn->setActive(true);
    boxClick_btn->setActive(true);
}

void ZzzgPanelData::RefreshBtnState(const Ref<S_C_ClickButton>& change)
{
    // Other types must stop here: the type picks a slot below, and whatever isn't Suit would be
    // stored as the state of the box.
    if (!panelData || change->nType < Suit || change->nType > Box)
        return;
    claims[change->nType].answered();
    (change->nType == Suit ? panelData->nDirectBuyState : panelData->nFreeRewardState) =
        change->nState;
    CheckBuyBtnState();
}

void ZzzgPanelData::CheckBuyBtnState()
{
    const int32_t state = panelData->nDirectBuyState;
    // The price is read from this offer further down, so the offer has to be set first. Once the
    // suit is bought, id 0 takes its place.
    payment.show(state == SuitOffer::ToBuy ? panelData->nRechargeId : 0);
    if (state != SuitOffer::ToBuy)
        buyBtn_lbl->setText(Global::GetTip(state == SuitOffer::ToClaim ? "C_get_take" : "B_X_I_1"));
    else if (const float price = payment.price(); price > 0)
        buyBtn_lbl->setText(Global::GetTip("P&Z_P&12", price));
    // A state that is neither ToBuy nor ToClaim looks claimed, even an unknown one.
    showClaimed(buy_btn, state != SuitOffer::ToBuy && state != SuitOffer::ToClaim);
    buyBtnRP_go->setActive(state == SuitOffer::ToClaim);

    const Award box = awardOf(panelData->nFreeRewardState);
    boxHasGet_go->setActive(box == Award::Claimed);
    boxRP_go->setActive(box == Award::ToClaim);
    Global::SetGreyRecursively(boxClick_btn, box == Award::Claimed);
}

void ZzzgPanelData::ShowModel()
{
    constexpr int32_t mount = 3, standing = 15;
    const Ref<fashionsuitDB> suit = JsonDB::Get_fashionsuitDB(suitId);
    if (!suit)
        return;
    const auto hero = modelOn(playerModel_spr, UI3DModelMgr::ZzzgPanel);
    wearHeroClothes(*hero);
    const auto ride = modelOn(model_spr, UI3DModelMgr::ZzzgPanel);
    // The hero wears every piece that the table knows. A piece that is a mount also goes to the
    // second model; of several mounts, the last one stays.
    for (const int32_t id : TableText::numbers(suit->_param))
        if (const Ref<fashionsystemDB> piece = JsonDB::Get_fashionsystemDB(id)) {
            wearFashion(*hero, piece->_avata);
            if (Global::GetModelType(piece->_avata) == mount)
                ride->instanceID = piece->_avata;
        }
    // Read after the loop, when the suit's pieces have been put on.
    hero->instanceID = hero->clothID;  // this id finds the hero's place in ui_model_settingDB
    hero->haloID = suit->_halo_avata;
    hero->defaultAni = standing;
    uiRoleModel->LoadClothModel(hero);
    uiModel->LoadOtherModel(ride);
}

void ZzzgPanelData::BuyClick()
{
    if (!panelData)
        return;
    switch (panelData->nDirectBuyState) {
    case SuitOffer::ToBuy: return payment.pay();
    case SuitOffer::ToClaim: return claim(Suit);
    case SuitOffer::Claimed: return Global::Alert("P&Z_P&16", true);
    }
}

void ZzzgPanelData::BoxClick()
{
    // Without an offer the box counts as not yet open, and the tap is ignored.
    const Award box = panelData ? awardOf(panelData->nFreeRewardState) : Award::NotYet;
    if (box == Award::ToClaim)
        claim(Box);
    else if (box == Award::Claimed)
        Global::Alert("P&Z_P&16", true);
}

void ZzzgPanelData::claim(Part part)
{
    // Each part has its own slot, so a claim for the suit that still waits for its answer doesn't
    // hold up the box.
    if (!claims[part].ask())
        return;
    const auto click = make<C_S_ClickButton>();
    click->nType = part;
    Global::SendLuaMsg("GameActivity", 1045, click);
}

void ZzzgPanelData::CloseClick()
{
    UIManager::Close("zzzgpanel");
}
