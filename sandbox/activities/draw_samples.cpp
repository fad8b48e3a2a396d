/*
 * Fills two windows of the draws with made-up data, so that they can be looked at without a
 * server. Each sample builds the message that its window expects and hands it over once the window
 * is open.
 */
#include "sandbox/activities/draw_samples.h"

#include "activities/eggs/egg_break_panel_data.h"
#include "activities/turntable/diamond_turntable.h"
#include "messages/DiamondTurnTable.h"
#include "messages/GameActivity.h"

void DrawSamples::goldenegg()
{
    learnItems();
    const auto egg = make<GameActivity::GoldEggInfo>();
    // EggServer marks a broken egg with state 1 too, and numbers its eggs from 1.
    egg->nIndex = egg->nState = 1;
    egg->award = make<CommonSpace::ItemNode>();
    egg->award->nItemID = 8001;
    egg->award->nCount = 5;
    open<GoldenEgg>("goldenegg")->SetInfo(egg, 2);
}

void DrawSamples::xyzptimesawarditem()
{
    learnItems();
    const auto box = make<DiamondTurnTable::BoxRewardNode>();
    box->nId = 2;
    box->nState = 1;
    open<XyzpTimesAwardItemData>("xyzptimesawarditem")->InitData(box);
}
