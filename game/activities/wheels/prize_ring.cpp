/*
 * Lays prizes out on a ring of nodes and runs a light round it to the place that was won. use()
 * has to come first, since it hands over the nodes. A roll ends the earlier one, clears the frames
 * and starts the light; the frames of the new win appear when the run ends, just before the
 * caller's callback.
 */
#include "activities/wheels/prize_ring.h"

#include "core/events/event_bus.h"
#include "core/events/event_ids.h"

void PrizeRing::use(const List<Ref<Node>>& places, const List<Ref<Node>>& frames,
                    const Ref<Node>& light)
{
    places_ = places;
    frames_ = frames;
    lightNode_ = light;
    lightNode_->setActive(false);
}

void PrizeRing::show(const Rewards& prizes)
{
    for (int32_t i = 0; i < places_.size(); ++i)
        if (i < int32_t(prizes.entries.size()))
            showItem(places_[i], prizes.entries[size_t(i)].typeId, prizes.entries[size_t(i)].count);
        else
            hideItem(places_[i]);
}

void PrizeRing::roll(const List<int32_t>& won, const Callback<>& end, bool skips)
{
    light_.skip();  // an earlier draw ends first
    markWon({});
    // Places count from 1 and nodes from 0, so a last win of 8 sends the light to node 7. An empty
    // list or a place outside the ring aims at node 0 and has the run skipped.
    const bool hasPlace = !won.empty() && isWithin(won.back(), 1, places_.size());
    light_.run(
        places_, hasPlace ? won.back() - 1 : 0, lightNode_,
        [this, won = won.clone(), end] {
            markWon(won);
            end();
        },
        skips || !hasPlace);
    // A run that is already over by now leaves the light hidden.
    lightNode_->setActive(running());
}

void PrizeRing::markWon(const List<int32_t>& won)
{
    for (int32_t i = 0; i < frames_.size(); ++i)
        frames_[i]->setActive(won.contains(i + 1));
}

void tellPrizes(const Rewards& prizes)
{
    for (const Rewards::Entry& prize : prizes.entries)
        MsgDispatch::SendMsg(LocalMsgType::CLIENT_GET_ITEM_CHATMESSAGE,
                             ValueMap{{"typeId", prize.typeId}, {"num", int32_t(prize.count)}});
}
