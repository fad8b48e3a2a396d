/*
 * Opens single cells and whole panels of the offers and fills them with made-up data. A cell gets
 * its data straight through InitData or SetInfo, while the panel of red packets gets a message as
 * if a server had replied. Where a sample needs a character or items, enterOffers runs first.
 */
#include "sandbox/activities/welfare/offer_samples.h"

#include "activities/welfare/offers/red_packets.h"
#include "activities/welfare/offers/rush_purchase.h"
#include "activities/welfare/offers/token_ladder.h"
#include "config/json_db.h"
#include "core/global.h"
#include "messages/DaiBiFuLi.h"
#include "messages/GameActivity.h"
#include "messages/SevenDayPacket.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "sandbox/samples/windows.h"
#include "ui/panels/ui_manager.h"

namespace {

void enterOffers()
{
    WindowSamples::enterAs(80);
    Sample::learnItems();
    // Writes to the main character without a check, so enterAs has to come before.
    Global::mInterClient->mMainCharacter->mJob = 100;
    Global::mInterClient->mMainCharacter->mGender = 200;
}

void tellLadder()
{
    const auto ladder = make<DaiBiFuLi::S_C_PanelData>();
    for (const auto& [id, level, _] : JsonDB::DaiBiFuLiDBDict) {
        const auto awards = make<DaiBiFuLi::AwardsData>();
        awards->nId = id;
        // Gives ids below 3 the state 2, ids 3 to 5 the state 1, and the rest 0, so the list mixes
        // three states. Row 4, which tokenlevel shows, gets 1.
        awards->nFreeState = id < 3 ? 2 : id < 6;
        ladder->list.add(awards);
    }
    ModelManager::Get<LogicLibrary::TokenFuLiLogic>()->Result_ShopPanelData(ladder);
}

// For number 1 this gives item 8011 at 30 instead of 100, with 1 of 3 left. The remainder keeps
// the count left below nBuyTimes.
Ref<GameActivity::NotifyGoodCount> sampleGood(int32_t number)
{
    const auto good = make<GameActivity::NotifyGoodCount>();
    good->nID = number;
    good->nItemID = 8010 + number;
    good->nPrice = 30 * number;
    good->nOriPrice = 100 * number;
    good->nLeftCount = number % 3;
    good->nBuyTimes = 3;
    good->nRealItemId = good->nOriItemId = 19008;
    return good;
}

}

void OfferSamples::tokenlevel()
{
    enterOffers();
    tellLadder();
    open<TokenFuLiItemData>("tokenlevel")->InitData(JsonDB::Get_DaiBiFuLiDB(4));
}

void OfferSamples::tokenaward()
{
    enterOffers();
    open<TokenFulAwardItemData>("tokenaward")->InitData({8011, 2}, 0);
}

void OfferSamples::qitianhongbao()
{
    enterOffers();
    UIManager::Open("qitianhongbao");
    const auto info = make<SevenDayPacket::PanelInfo>();
    // The -1 marks a day without a packet. The others add up to the 230 below, which must be
    // changed along with them.
    info->tabDiamond = {20, 40, -1, 60, 30, 30, 50};
    info->nSumDiamond = 230;
    info->strDes = "七日后一并领取。";
    info->nButton = make<SevenDayPacket::ButtonState>();
    // The same value as PacketButton::Claim in the server.
    info->nButton->nState = 2;
    tellReply(75, 1, info);
}

void OfferSamples::daypacket()
{
    open<SevenDayPacketItem>("daypacket")->SetInfo(40, 0);
}

void OfferSamples::rushgood()
{
    enterOffers();
    open<xsqgItemData>("rushgood")->InitData(sampleGood(1));
}

void OfferSamples::fifteendaynotice()
{
    enterOffers();
    UIManager::Open("fifteendaynotice", 5);
}
