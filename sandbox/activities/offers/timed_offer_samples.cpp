#include "sandbox/activities/offers/timed_offer_samples.h"

#include "activities/offers/crack_tool.h"
#include "activities/offers/under_one_fashion.h"
#include "activities/offline/offline_data.h"
#include "config/json_db.h"
#include "messages/CrackTool.h"
#include "messages/GameActivity2.h"
#include "messages/Misc.h"
#include "protocol/records/character.h"
#include "sandbox/samples/windows.h"
#include "tables/CrackToolDB.h"
#include "world/map/current_map.h"

static void enter()
{
    WindowSamples::enterAs(80);
    Sample::learnItems();
}

static Ref<GameActivity2::UnderOneFashion> collected(int32_t piece, int32_t state)
{
    const auto told = make<GameActivity2::UnderOneFashion>();
    told->nFashionId = piece;
    told->nState = state;
    told->nFuncId = 1343;
    told->sDesc = "参与寻宝";
    return told;
}

void TimedOfferSamples::flyuproadpanel()
{
    enter();
    world::self()->mJob = 100;
    world::self()->mGender = 200;
    openPanel("flyuproadpanel");
    const auto state = make<Misc::s_c_flyUpRoad_data>();
    state->finishList.add(80);
    tellReply(2009, 22, state);
}

void TimedOfferSamples::cracktoolpanel()
{
    enter();
    openPanel("cracktoolpanel");
    const auto state = make<CrackTool::S_C_OpenPanel>();
    state->nNum = 3;
    tellReply(2037, 1, state);
}

void TimedOfferSamples::cracktoolitem()
{
    open<CrackToolItemData>("cracktoolitem")->InitData(JsonDB::CrackToolDBDict.get(1));
}

void TimedOfferSamples::underonefashionpanel()
{
    enter();
    openPanel("underonefashionpanel");
    const auto state = make<GameActivity2::S_C_UnderOnePanel>();
    state->nTitleId = 1020;
    state->nRemainTime = 7200;
    state->list.add(collected(1002, 1));
    state->list.add(collected(3003, 0));
    tellReply(61, 157, state);
}

void TimedOfferSamples::underonefashionitem()
{
    enter();
    open<UnderOneFashionData>("underonefashionitem")->InitData(collected(1002, 1));
}

void TimedOfferSamples::offlinepanel()
{
    enter();
    const auto page = open<OfflineData>("offlinepanel");
    page->HandleContent(
        *OfflineContent::parse("27000#1800;50#200;1200,0,150,200,0#2400,20,50,300,1;D"));
}

void TimedOfferSamples::fracturecave()
{
    enter();
    openPanel("fracturecave");
}
