/*
 * Shows both cards as the server describes them and handles the one button of each, which pays
 * while nState is 0 and claims after that. YueKaData asks for the cards when it is created;
 * takeCards() hands them to the two widgets, and takeCard() later refreshes a single one by its
 * id. The full list must come first, because until then both widgets have the id 0 and match no
 * real card.
 */
#include "economy/cards/month_cards.h"

#include "config/json_db.h"
#include "core/global.h"
#include "core/text/number_in.h"
#include "core/time/new_day.h"
#include "engine/widgets/label.h"
#include "messages/RechargePanelNamespace.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "settings/functions/system_open_util.h"
#include "tables/yuekaDB.h"
#include "ui/kit/award_button.h"
#include "ui/kit/common_picture.h"
#include "ui/panels/ui_manager.h"

void MonthCard::show(const Card& card, const char* daysKey)
{
    card_ = card;
    time_lbl->setText(card->leftTime < 1 ? Global::GetTip("Y_K_L_10705")
                                         : Global::GetTip(daysKey, int32_t(card->leftTime)));
    // The slot isn't given back while the award is still to be claimed, so a refresh that arrives
    // before the claim has gone through doesn't open the way for a second request.
    if (awardOf(card->nState) != Award::ToClaim)
        claiming.answered();
    const Ref<yuekaDB> row = JsonDB::Get_yuekaDB(card->nID);
    if (!row)
        return;
    showCommonPicture(icon_tex, row->_jpg1);
    desp_lbl->setText(row->_desp1);
    tip_lbl->setText(row->_tip);
    const bool isOwned = card->nState != 0;
    offer.show(isOwned ? 0 : card->nID, price_lbl);
    price_lbl->node()->setActive(!isOwned);
    showClaimed(button_btn, awardOf(card->nState) == Award::Claimed);
    button_lbl->setText(Global::GetTip(!isOwned                                  ? "Buy_tip"
                                       : awardOf(card->nState) == Award::Claimed ? "B_X_I_1"
                                                                                 : "B_P_Get"));
}

int32_t MonthCard::id() const
{
    return card_ ? int32_t(card_->nID) : 0;
}

void MonthCard::Click()
{
    if (!card_)
        return;
    if (card_->nState == 0)
        return offer.pay();
    if (claiming.ask())
        Global::mInterClient->LuaMsg("vip", 400, std::to_string(id()));
}

void YueKaData::onCreate()
{
    using Id = InterMsg::InterProtocol;
    listen(65, 2, &YueKaData::takeCards);
    listen(65, 3, &YueKaData::takeCard);
    listen(65, 4, &YueKaData::Ask);
    listen(Id::cNotifyWindowIcon, &YueKaData::cNotifyWindowIcon);
    Ask();
}

void YueKaData::Init(const Value& param)
{
    mID = numberIn(param, mID);
}

void YueKaData::Ask()
{
    requestEachDay(this, [] { Global::mInterClient->LuaMsg("vip", 300, ""); });
}

void YueKaData::takeCards(const Ref<RechargePanelNamespace::NotifyYuekaInfo>& cards)
{
    const List<MonthCard::Card> both = cards->listYuKa;
    if (both.size() < 2)
        return;
    // The order in the message doesn't matter: with the ids 7 and 3, isInOrder is false, so yueka1
    // gets both[1] with id 3 and yueka2 gets the card with id 7.
    const bool isInOrder = both[0]->nID < both[1]->nID;
    yueka1->show(both[isInOrder ? 0 : 1], "Y_K_L_10704");
    yueka2->show(both[isInOrder ? 1 : 0], "Y_K_L_10707");
}

void YueKaData::takeCard(const MonthCard::Card& card)
{
    if (card->nID == yueka1->id())
        yueka1->show(card, "Y_K_L_10704");
    else if (card->nID == yueka2->id())
        yueka2->show(card, "Y_K_L_10707");
}

void YueKaData::cNotifyWindowIcon()
{
    // A change of the icons may mean that the function of this panel has closed, and then the
    // panel must not stay open. The check relies on the id that Init() took.
    if (!SystemOpenUtil::CheckUIDOpen(std::to_string(mID)))
        Close_Click();
}

void YueKaData::Close_Click()
{
    UIManager::Close("yuekapanel");
}
