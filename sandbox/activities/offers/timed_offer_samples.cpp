/*
 * Opens a row of the tool of rewards, filled from the config table, and a row of the fashion
 * event, filled with a made-up message.
 */
#include "sandbox/activities/offers/timed_offer_samples.h"

#include "activities/offers/crack_tool.h"
#include "activities/offers/under_one_fashion.h"
#include "config/json_db.h"
#include "messages/GameActivity2.h"
#include "sandbox/samples/windows.h"

static void enter()
{
    WindowSamples::enterAs(80);
    Sample::learnItems();
}

// Builds what TimedOfferServer::tellFashion sends for one piece. There, state 1 means that the
// player owns it.
static Ref<GameActivity2::UnderOneFashion> collected(int32_t piece, int32_t state)
{
    const auto told = make<GameActivity2::UnderOneFashion>();
    told->nFashionId = piece;
    told->nState = state;
    told->nFuncId = 1343;
    told->sDesc = "参与寻宝";
    return told;
}

void TimedOfferSamples::cracktoolitem()
{
    open<CrackToolItemData>("cracktoolitem")->InitData(JsonDB::CrackToolDBDict.get(1));
}

void TimedOfferSamples::underonefashionitem()
{
    enter();
    open<UnderOneFashionData>("underonefashionitem")->InitData(collected(1002, 1));
}
