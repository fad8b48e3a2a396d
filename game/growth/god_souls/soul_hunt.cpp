/*
 * Runs the hunting ground, where souls are found, merged and picked up. `ground_` mirrors what the
 * server reports: showGround() replaces it, change() edits it, and refresh() draws it into a fixed
 * number of cells. Hunts and merges wait on `asking_`, while each single pick-up waits on its own
 * entry in `picking_`. The answers don't say what caused them, so `picksUp_` is set with the
 * request and later tells change() whether vanished souls should fly to the bag.
 */
#include "growth/god_souls/soul_hunt.h"

#include "config/json_db.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "items/cells/item_cells.h"
#include "items/item_name.h"
#include "messages/godhoodsystem.h"
#include "net/changed_item.h"
#include "net/inter_client.h"
#include "net/window_reply.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "protocol/records/item_def.h"
#include "tables/godhood_consumeDB.h"
#include "tables/godhood_fourDB.h"
#include "tables/itemdefDB.h"
#include "ui/kit/common_picture.h"
#include "ui/kit/show_rows.h"

void LieHunData::onCreate()
{
    listen(godSouls::window, 1, &LieHunData::showGround);
    listen(godSouls::window, 3, &LieHunData::change);
    listen(InterMsg::InterProtocol::cResCommonLuaMsg, &LieHunData::endHunt);
    listen(InterMsg::InterProtocol::cNotifyItemChange, &LieHunData::itemsChanged);
    tips_lbl->setText(Global::GetTip("TIP_LIEHUNPANEL_TIP1"));
    tip2_lbl->setText(Global::GetTip("TIP_LIEHUNPANEL_TIP2"));
    if (const auto promised = JsonDB::godhood_fourDBDict.get(1))
        mBtnTipsLab->setText(Global::GetTip("L_H_L_10808") + itemName(promised->_item_id));
    if (const auto crystal = JsonDB::itemdefDBDict.get(godSouls::crystal))
        showItemPicture(mMingfuIcon, *crystal);
    if (const auto row = JsonDB::godhood_consumeDBDict.get(1)) {
        room_ = row->_maxnum;
        // The row holds the price of one hunt in a series, so 5 there means 50 for all ten. The
        // label and the check for diamonds both use the total.
        priceOfTen_ = row->_ten_consume * 10;
    }
}

void LieHunData::onStart()
{
    // Shows the empty cells until the ground arrives. Hunts are refused until then, because
    // `isReady_` is still false.
    refresh();
    godSouls::send(100);
}

// The player comes back to the page. The routine that would remove the mask has ended meanwhile, so
// the mask is removed here.
void LieHunData::OnStart()
{
    mMaskCol->setActive(false);
    refresh();
}

void LieHunData::showGround(const Ref<godhoodsystem::panelInfo_liehun>& ground)
{
    price_ = ground->consumegold;
    crystals_ = ground->consumecrystal;
    ground_ = List<Soul>();
    for (const Soul& soul : ground->info)
        if (godSouls::isFilled(soul))
            ground_.add(soul);
    isReady_ = true;
    refresh();
}

// New souls appear one after another. Souls that were picked up fly into the bag before the others
// close up. If another change comes meanwhile, the rest is shown at once.
void LieHunData::change(const Ref<godhoodsystem::panelInfo_shehun>& changes)
{
    asking_.answered();
    hunting_.stop();
    mMaskCol->setActive(false);
    // The cells still show the souls from before the last pick-up. They have to match `ground_`
    // again before carryAway() searches them.
    if (closingUp_.running())
        refresh();
    std::vector<Soul> gone;
    const List<Soul> found;
    for (const Soul& changed : changes->info) {
        // The same message also reports the bag, the worn slots and the depot, which the other
        // page handles.
        if (changed->type != godSouls::Ground)
            continue;
        // Any news about a position ends the wait for its pick-up, whether or not the soul has
        // left.
        picking_.erase(changed->pos);
        const auto known = std::ranges::find_if(
            ground_.view(), [&](const Soul& soul) { return godSouls::isSame(soul, changed); });
        // A known soul that is still filled is updated in its cell, a known one that is now empty
        // has gone, and an unknown filled one is new.
        if (known != ground_.view().end() && godSouls::isFilled(changed))
            *known = changed;
        else if (known != ground_.view().end()) {
            // Keeps the old entry, because the change describes an empty place and carryAway()
            // needs the sort of the soul that was there.
            gone.push_back(*known);
            ground_.removeAt(int(known - ground_.view().begin()));
        } else if (godSouls::isFilled(changed))
            found.add(changed);
    }
    // Counted after the removals and before the additions, this is the index of the first new
    // soul. With 6 souls, 1 gone and 3 found, it is 5, and reveal() uncovers cells 5 to 7.
    const int32_t before = ground_.size();
    ground_.addAll(found);
    // While souls fly, the redraw waits for the slowest of them, as it would reuse their cells. If
    // nothing flies, the ground is redrawn at once.
    if (const double flight = picksUp_ && found.empty() ? carryAway(gone) : 0; flight > 0)
        return closingUp_.after(flight, {this, &LieHunData::refresh});
    refresh();
    if (found.empty())
        return;
    // Has to follow refresh(), which stops a running reveal and fills the cells that this one
    // hides.
    revealing_.start(reveal(before));
    MsgDispatch::SendMsg(LocalMsgType::PLAY_SOUND, "dressequip", true);
}

// Lets the picked souls fly into the bag, and returns the seconds until all are there. Treasure and
// the remains of souls don't fly.
double LieHunData::carryAway(const std::vector<Soul>& picked)
{
    // Flights run side by side, so the longest counts and not the sum: 0.3 and 0.5 seconds give
    // 0.5. If only treasure was picked up, the result is 0. This works only while the cells still
    // show the ground from before the change.
    float longest = 0;
    for (const Ref<SoulCell>& cell : shownRows<SoulCell>(mItemGrid))
        for (const Soul& soul : picked)
            if (godSouls::isSame(cell->soul(), soul)) {
                const auto sort = godSouls::sortOf(soul);
                if (sort == godSouls::Fighter || sort == godSouls::Food)
                    longest = std::max(longest, cell->flyTo(bag_spr));
                else
                    cell->show(nullptr);
                break;
            }
    return longest;
}

Routine LieHunData::reveal(int32_t first)
{
    const List<Ref<SoulCell>> cells = shownRows<SoulCell>(mItemGrid);
    // All new icons are hidden before the first wait, so that none shows ahead of its turn.
    // refresh() makes at least as many cells as there are souls, so each index has a cell.
    for (int32_t i = first; i < ground_.size(); ++i)
        cells[i]->mIcon->node()->setActive(false);
    for (int32_t i = first; i < ground_.size(); ++i) {
        co_await realSeconds(0.05);
        cells[i]->mIcon->node()->setActive(true);
    }
}

void LieHunData::endHunt(const WindowReply& reply)
{
    constexpr int32_t over = 5;
    // Other windows use this message too, so both ids have to match.
    if (reply.windowid != godSouls::window || reply.talkid != over)
        return;
    asking_.answered();
    hunting_.stop();
    mMaskCol->setActive(false);
}

void LieHunData::itemsChanged(const ChangedItem& change)
{
    if (change.fromServer)
        showPrices();
}

void LieHunData::refresh()
{
    // A redraw shows everything at once. A reveal or a delayed redraw left running would go on
    // working on the new cells.
    revealing_.stop();
    closingUp_.stop();
    // The padding goes into a copy, because hunt() and hasSouls() take the size of `ground_` for
    // the number of souls. With 3 souls and room for 21, the copy gets 18 empty entries.
    const List<Soul> cells = ground_.clone();
    while (cells.size() < room_)
        cells.add(nullptr);
    showRows(mItemGrid, mShenHunItemBlueprint, cells, [this](SoulCell& cell, const Soul& soul) {
        cell.tapped = {this, &LieHunData::tap};
        cell.held = {this, &LieHunData::readTip};
        cell.dropped = {this, &LieHunData::drop};
        cell.show(soul);
    });
    showPrices();
}

void LieHunData::showPrices()
{
    const int32_t held = InterMsg::InterItemDef::GetItemNumInBag(godSouls::crystal);
    mLieHunNeedXianYuLab->setText(std::to_string(price_));
    mTenNeedXianYuLab->setText(std::to_string(priceOfTen_));
    mLieHunNeedMingFuLab->setText(heldAgainstNeeded(held, crystals_));
    const auto row = JsonDB::godhood_consumeDBDict.get(1);
    crystalRp_go->setActive(row && held >= row->_red_crystal);
}

void LieHunData::LieHunByGold()
{
    hunt(101, price_);
}

void LieHunData::LieHunByHunJing()
{
    // This hunt costs crystals, so it passes 0 to get by the check for diamonds.
    hunt(102, 0);
}

// Souls are picked up side by side, but beside nothing else, because all answers look the same. So
// a pick-up asks isActing() first, and everything else asks isPickingUp(). Both tell the player to
// wait, by asking again.
bool LieHunData::isActing()
{
    // isAwaited() comes first, because ask() claims an idle slot, as pickUp() uses it, and a mere
    // question must not do that.
    return asking_.isAwaited() && !asking_.ask();
}

bool LieHunData::isPickingUp()
{
    return std::ranges::any_of(
        picking_, [](auto& one) { return one.second.isAwaited() && !one.second.ask(); });
}

// Returns true only if the request was sent. One free cell is enough, even for ten hunts: 20 souls
// with room for 21 pass, 21 don't.
bool LieHunData::hunt(int32_t request, int64_t diamonds)
{
    Global::OpenCloseSound();
    if (!isReady_ || hunting_.running() || isPickingUp())
        return false;
    if (Global::mInterClient->mMainCharacter->mDiamond < diamonds) {
        Global::Alert("TIP_LIEHUNPANEL_NOTENOUGHMONEY", true);
        return false;
    }
    if (ground_.size() >= room_) {
        Global::Alert("TIP_LIEHUNPANEL_MAXTIPS", true);
        return false;
    }
    if (!godSouls::act(asking_, request))
        return false;
    // Set only after the request is out. A refused hunt must not change how the answer to an
    // earlier pick-up is shown.
    picksUp_ = false;
    return true;
}

void LieHunData::OneKeyLieHun()
{
    if (!hunt(103, priceOfTen_))
        return;
    mMaskCol->setActive(true);
    // While this routine runs, hunt() refuses further hunts. An answer stops it early through
    // change() or endHunt().
    hunting_.start(freeMask());
}

// Removes the mask after a while, since the server may refuse the hunt with a notice alone.
Routine LieHunData::freeMask()
{
    co_await realSeconds(5);
    mMaskCol->setActive(false);
}

// Before the ground has arrived this returns false without a text, as it isn't known yet whether
// souls are there.
bool LieHunData::hasSouls() const
{
    if (isReady_ && ground_.empty())
        Global::Alert("TIP_LIEHUNPANEL_RIGHTOPERATETIPS", true);
    return !ground_.empty();
}

void LieHunData::OneKeySwallow()
{
    Global::OpenCloseSound();
    // Devoured souls vanish from the ground as well, but they must not fly to the bag.
    if (hasSouls() && !isPickingUp() && godSouls::act(asking_, 205, {1}))
        picksUp_ = false;
}

void LieHunData::OneKeyGet()
{
    Global::OpenCloseSound();
    if (hasSouls() && !isPickingUp() && godSouls::act(asking_, 202))
        picksUp_ = true;
}

void LieHunData::tap(const Ref<SoulCell>& cell)
{
    pickUp(cell->soul());
}

void LieHunData::pickUp(const Soul& soul)
{
    // Each position has a slot of its own, so different souls can be picked up at once, but the
    // same one not twice. ask() stands last, so that the slot is claimed only if the request
    // follows.
    if (!godSouls::isFilled(soul) || isActing() || !picking_[soul->pos].ask())
        return;
    picksUp_ = true;
    godSouls::send(201, {soul->pos});
}

void LieHunData::readTip(const Ref<SoulCell>& cell)
{
    const bool isTreasure = godSouls::sortOf(cell->soul()) == godSouls::Treasure;
    // Holds the soul and not the cell, which may show another soul by the time the player answers
    // the tip.
    const auto pickUpIfStillThere = [this, soul = cell->soul()] {
        for (const Soul& there : ground_)
            if (godSouls::isStill(soul, there))
                return pickUp(soul);
    };
    cell->openTip(isTreasure ? "p_10174" : "p_10175", {this, pickUpIfStillThere});
}

// Treasure is picked up wherever the player drops it, and also when he drops a soul on it.
void LieHunData::drop(const Ref<SoulCell>& cell, Vec3 place)
{
    const Soul dragged = cell->soul();
    if (godSouls::sortOf(dragged) == godSouls::Treasure)
        return pickUp(dragged);
    for (const Ref<SoulCell>& other : shownRows<SoulCell>(mItemGrid)) {
        if (other == cell || !godSouls::isFilled(other->soul()) || !other->isBelow(place))
            continue;
        if (godSouls::sortOf(other->soul()) == godSouls::Treasure)
            return pickUp(other->soul());
        // Merging needs both kinds of waiting to be over, since its answer couldn't be told from
        // that of a pick-up.
        if (isActing() || isPickingUp())
            return;
        picksUp_ = false;
        // Both cases with treasure have returned above, so only the text for two souls of food
        // matters here.
        return godSouls::meet(asking_, dragged, other->soul(),
                              {.treasureDragged = "",
                               .treasureBelow = "",
                               .bothFood = "TIP_LIEHUNPANEL_CANNOTUPLVLTIPS"});
    }
}

void LieHunData::ShowHelpDesp()
{
    Global::ShowHelp(83);
}
