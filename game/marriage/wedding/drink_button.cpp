/*
 * Keeps the wait between two drinks and sends the hero to a randomly chosen place when clicked.
 * The ranking event sets the kind of wedding and the time of the next drink. The shade and the
 * click both read the time left from that one value.
 */
#include "marriage/wedding/drink_button.h"

#include "config/json_db.h"
#include "core/ask_game.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "engine/base/clock.h"
#include "messages/WeddingParty.h"
#include "tables/mondefDB.h"
#include "tables/wedding_partyDB.h"

#include <fmt/format.h>

void DrinkButton::onCreate()
{
    cdTime_spr->setFillAmount(0);
    listen(refreshed, &DrinkButton::OnRefreshDrink);
}

void DrinkButton::OnRefreshDrink(const Ref<WeddingParty::S_C_LeftRankPanel>& ranking)
{
    weddingKind = ranking->nWeddingType;
    if (ranking->nPlantGap < 1)
        return;
    // The longest gap seen counts as the full wait. After a 30, a later message with 12 leaves the
    // gap at 30, so the shade covers 12 / 30 = 0.4.
    gap = std::max<int32_t>(gap, ranking->nPlantGap);
    nextDrink = Clock::realTime() + ranking->nPlantGap;
}

float DrinkButton::secondsLeft() const
{
    return float(std::max(nextDrink - Clock::realTime(), 0.));
}

void DrinkButton::onFrame()
{
    cdTime_spr->setFillAmount(secondsLeft() / float(gap));
}

void DrinkButton::DrinkClick()
{
    if (const float seconds = secondsLeft(); seconds > 0)
        return Global::Alert("TIP_WEDDING_DRINK_TIME", true, fmt::format("{:.1f}", seconds));
    const Ref<wedding_partyDB> party = JsonDB::Get_wedding_partyDB(1);
    if (!party || !isWithin(weddingKind, 1, party->_collect_item_id.size()) ||
        party->_collect_item_pos.empty())
        return;
    // Kinds count from 1 and the list from 0, so kind 2 reads entry 1.
    const int32_t table = StringExpand::BQToInt(party->_collect_item_id[weddingKind - 1]);
    const auto& place = party->_collect_item_pos[Random::index(party->_collect_item_pos.size())];
    if (JsonDB::Get_mondefDB(table))
        Game::runLink(fmt::format("event:local_goto_{}_{}_{}_{}", party->_scene_id, place._value_y,
                                  place._value_z, table));
}
