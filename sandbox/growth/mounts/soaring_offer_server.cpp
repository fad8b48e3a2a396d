/*
 * Keeps two counters per role, packages bought and packages claimed, whose difference is what
 * still waits for the player. A payment of the right grade raises the first, a claim raises the
 * second and gives the goods, and the panel is worked out from both.
 */
#include "sandbox/growth/mounts/soaring_offer_server.h"

#include "config/table_text.h"
#include "messages/CommonSpace.h"
#include "messages/GameActivity2.h"

namespace sandbox {

namespace {

constexpr int32_t offerGrade = 61, mostTimes = 3;
constexpr const char* offerGoods = "8201;180|8213;10|8223;5";

struct SoaringOffer {
    int32_t bought = 0, claimed = 0;
};

}

void SoaringOfferServer::onOpen()
{
    answer("GameActivity", 1050, &SoaringOfferServer::show);
    answer("GameActivity", 1051, &SoaringOfferServer::claim);
}

void SoaringOfferServer::onPayment(Session& session, int32_t grade)
{
    if (grade == offerGrade)
        ++session.role->state<SoaringOffer>().bought;
}

void SoaringOfferServer::show(Session& session)
{
    enum { ToBuy, ToClaim, Claimed };
    const SoaringOffer& own = session.role->state<SoaringOffer>();
    const auto offer = make<GameActivity2::S_C_MountSoaringPanel>();
    offer->sActName = "坐骑飞升礼";
    offer->sDesc = "助坐骑一步登天的珍稀材料";
    // onPayment counts without a limit, so a fourth purchase gives 0 here and not -1.
    offer->nRemaidBuyTimes = std::max(mostTimes - own.bought, 0);
    offer->nRechargeType = offerGrade;
    offer->nPrice = 68;
    offer->nOriPrice = 198;
    // A waiting package comes first: 1 bought and 0 claimed gives ToClaim, 1 and 1 gives ToBuy, 3
    // and 3 gives Claimed.
    offer->nReceiveState = own.bought > own.claimed ? ToClaim
                           : own.bought < mostTimes ? ToBuy
                                                    : Claimed;
    offer->awards = listOf(TableText::pairs(offerGoods), &CommonSpace::ItemNode::nItemID,
                           &CommonSpace::ItemNode::nCount);
    session.replyToWindow(61, 159, offer);
}

void SoaringOfferServer::claim(Session& session)
{
    SoaringOffer& own = session.role->state<SoaringOffer>();
    if (own.claimed < own.bought) {
        // One request hands out one package, so two waiting packages take two requests.
        ++own.claimed;
        give(session, offerGoods);
    }
    show(session);
}

}
