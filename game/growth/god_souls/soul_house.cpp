/*
 * Shows the worn souls, the bag and the depot, and turns taps, double taps and drags into requests
 * to the server. No gesture moves a soul by itself: the server's messages fill three maps keyed by
 * position, and refresh() then redraws every cell from them. A full message clears the maps first,
 * while an answer only passes its changed places through change() and take(). Whether the depot
 * panel is open decides what a gesture on a bag soul means, so refresh() has to run after the
 * panel is switched. Drops count only once the first full message has come.
 */
#include "growth/god_souls/soul_house.h"

#include "config/json_db.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/time/new_day.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "guides/guide_manager_logic.h"
#include "guides/guide_to.h"
#include "messages/godhoodsystem.h"
#include "protocol/inter_protocol.h"
#include "settings/functions/system_open_util.h"
#include "tables/godhood_consumeDB.h"
#include "tables/itemdefDB.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/interface_root.h"
#include "ui/rows/pub_power.h"

#include <fmt/format.h>

namespace {

constexpr int32_t cellsOfPage = 16, wearRequest = 301, takeOffRequest = 302, moveRequest = 500;
// These name the target of a move, while the argument before them names the area the soul comes
// from.
constexpr int32_t intoDepot = 1, intoBag = 2;

// The texts for a drop on a bag cell or on a worn slot. They differ from those of the depot only
// in the third one.
constexpr godSouls::Refusals inBag{"TIP_SHEHUNPANEL_CANNOTBESWALLOWED",
                                   "TIP_SHEHUNPANEL_CANNOTUPLEVEL",
                                   "TIP_SHEHUNPANEL_CANNOTUPLEVEL2"};
constexpr godSouls::Refusals inDepot{"TIP_SHEHUNPANEL_CANNOTBESWALLOWED",
                                     "TIP_SHEHUNPANEL_CANNOTUPLEVEL",
                                     "TIP_SHEHUNPANEL_CANNOTUPLEVEL"};

Ref<itemdefDB> soulRow(const godSouls::Soul& soul)
{
    return JsonDB::itemdefDBDict.get(soul->itemid);
}

// Compares the place with two opposite corners, so it holds for an upright rectangle whose corner
// 0 has the smaller x and y. A place exactly on the edge counts as inside.
bool isOver(const Ref<Sprite>& ground, Vec3 place)
{
    const auto corners = ground->worldCorners();
    return place.x >= corners[0].x && place.x <= corners[2].x && place.y >= corners[0].y &&
           place.y <= corners[2].y;
}

}

void SheHunData::onCreate()
{
    listen(godSouls::window, 2, &SheHunData::showAll);
    listen(godSouls::window, 3, &SheHunData::answered);
    listen(InterMsg::InterProtocol::cNotifyLevelChange, &SheHunData::levelChanged);
    label_tips->setText(Global::GetTip("TIP_SHEHUNPANEL_TIP"));
    power_ = InterfaceRoot::current()->AddPubPower(powerParent_tf, 0);
    // Without this row the sizes from the header stay in force, 20 for the bag and 30 for the
    // depot.
    if (const auto row = JsonDB::godhood_consumeDBDict.get(1)) {
        bagSize_ = row->_bagnum;
        depotSize_ = row->_housenum;
    }
}

void SheHunData::onStart()
{
    Global::LoadEffect("shenwenbeijing_effect", bgEffect_spr);
    // Draws the cells before the first message has come, because offerGuide() looks for the first
    // cell of the bag.
    refresh();
    offerGuide();
    requestEachDay(this, [] { godSouls::send(300); });
}

// A new level may open more slots.
void SheHunData::levelChanged()
{
    repeatRequest(this);
}

// The guide of this page has the player wear his first soul, and then leave.
void SheHunData::offerGuide()
{
    if (!isLedHere({}, GuideIdentify::GuidePanelAstrology))
        return;
    const auto cells = shownRows<SoulCell>(bag_grid);
    const Ref<SoulCell> first = cells.empty() ? nullptr : cells[0];
    guideTo(GuideIdentify::GuideAstrologyInItem, first ? first->mBg : nullptr,
            {first, &SoulCell::ClickIcon}, After::Pause);
}

// Since the slots are emptied first, change() finds no earlier state for them. A soul that was
// worn all along therefore isn't taken for a newly worn one, and no effect plays for it.
void SheHunData::showAll(const Ref<godhoodsystem::panelInfo_shehun>& all)
{
    bag_.clear();
    slots_.clear();
    depot_.clear();
    isReady_ = true;
    change(all);
}

void SheHunData::answered(const Ref<godhoodsystem::panelInfo_shehun>& changes)
{
    moving_.answered();
    change(changes);
}

void SheHunData::change(const Ref<godhoodsystem::panelInfo_shehun>& changes)
{
    // A message without this field leaves the shown power as it is.
    if (changes->ceSpecified())
        power_->SetPower(changes->ce, false);
    Soul arrived;
    for (const Soul& place : changes->info) {
        // The old state has to be read before take() overwrites it. Only a slot that was known and
        // empty and is now filled counts as an arrival. A soul that replaces another one in its
        // slot doesn't. If several arrive in one message, the last gets the effect.
        const auto before = slots_.find(place->pos);
        if (place->type == godSouls::Worn && godSouls::isFilled(place) && before != slots_.end() &&
            !godSouls::isFilled(before->second))
            arrived = place;
        take(place);
    }
    refresh();
    // A message that only empties places stays silent.
    if (std::ranges::any_of(changes->info.view(), godSouls::isFilled))
        MsgDispatch::SendMsg(LocalMsgType::PLAY_SOUND, "dressequip", true);
    // Positions count from 1 and the list from 0, so a soul at position 3 belongs to entry 2. A
    // position without a cell on the page ends the method here.
    if (!arrived || arrived->pos < 1 || arrived->pos > mWearGodHoodList.size())
        return;
    worn_.play("starup_effect", mWearGodHoodList[arrived->pos - 1]->mBg);
    const auto guide = ModelManager::Get<LogicLibrary::GuideManagerLogic>();
    if (!guide->CheckIsGuideInPanel(GuideIdentify::GuideAstrologyInTipTakeOn))
        return;
    guideToClose(GuideIdentify::GuideAstrologyInTipTakeOn, GuideIdentify::GuideAstrologyInClose);
    guide->DoNextGuideStep();
}

void SheHunData::take(const Soul& place)
{
    // Other areas have to be dropped here, as areaOf() would file them under the depot.
    if (place->type < godSouls::Bag || place->type > godSouls::Depot)
        return;
    // An empty slot keeps its entry, because fits() and tap() read from it whether the slot is
    // locked. In the bag and the depot an empty place is erased, so there the maps hold souls
    // only, and an empty `bag_` means that there is nothing to devour.
    if (place->type == godSouls::Worn || godSouls::isFilled(place))
        areaOf(place)[place->pos] = place;
    else
        areaOf(place).erase(place->pos);
}

std::map<int32_t, SheHunData::Soul>& SheHunData::areaOf(const Soul& place)
{
    return place->type == godSouls::Worn ? slots_ : place->type == godSouls::Bag ? bag_ : depot_;
}

void SheHunData::refresh()
{
    // Rounds up: 16 places make one page, 17 or 20 make two.
    const int32_t pages = (bagSize_ - 1) / cellsOfPage + 1;
    mPageLab->setText(fmt::format("{}/{}", page_ + 1, pages));
    // Souls are shown without gaps in the order of their positions, not at them. With souls at
    // positions 3 and 7, the first two cells are filled and the others get null. A cell's index
    // therefore says nothing about a position, which has to come from the soul.
    const auto fill = [this](const Ref<Grid>& grid, const std::map<int32_t, Soul>& held,
                             int32_t first, int32_t count) {
        const List<Soul> all, shown;
        for (const auto& [position, soul] : held)
            all.add(soul);
        for (int32_t i = first; i < first + count; ++i)
            shown.add(i < all.size() ? all[i] : nullptr);
        showRows(grid, mShenHunItemBlueprint, shown, [this](SoulCell& cell, const Soul& soul) {
            cell.tapped = {this, &SheHunData::tap};
            cell.doubleTapped = hasUse(soul) ? Callback<Ref<SoulCell>>{this, &SheHunData::useIt}
                                             : Callback<Ref<SoulCell>>();
            cell.dropped = {this, &SheHunData::drop};
            cell.lifted = {this, &SheHunData::lightFreeSlots};
            cell.show(soul);
            cell.mark(soul && soul->type == godSouls::Bag && isBetter(soul));
        });
    };
    const int32_t first = page_ * cellsOfPage;
    // The last page may be shorter. With 20 places the second page starts at 16 and shows min(16,
    // 4) = 4 cells.
    fill(bag_grid, bag_, first, std::min(cellsOfPage, bagSize_ - first));
    fill(depot_grid, depot_, 0, depotSize_);
    showSlots();
}

// Shows the slots for worn souls. An empty slot is marked while the bag holds a soul that fits, of
// a sort that isn't worn yet.
void SheHunData::showSlots()
{
    for (int32_t i = 0; i < mWearGodHoodList.size(); ++i) {
        const Ref<SoulCell>& slot = mWearGodHoodList[i];
        const auto place = slots_.find(i + 1);
        // A redraw in the middle of a drag also puts out the lights of lightFreeSlots().
        slot->light(false);
        slot->tapped = {this, &SheHunData::tap};
        slot->doubleTapped = {this, &SheHunData::useIt};
        slot->dropped = {this, &SheHunData::drop};
        // Null stands for a slot the server hasn't described yet. An empty slot that is known
        // still shows its entry, from which tap() picks the text for the player.
        slot->show(place == slots_.end() ? nullptr : place->second);
        slot->mark(std::ranges::any_of(bag_, [&](const auto& held) {
            return fits(held.second, i) && !wornLike(held.second);
        }));
    }
}

// Returns whether the slot is open, empty, and meant for souls of this kind.
bool SheHunData::fits(const Soul& soul, int32_t slot) const
{
    constexpr int32_t placesOfFirstKind = 8;
    const auto place = slots_.find(slot + 1);
    // The first eight slots, positions 1 to 8, take souls of kind 1, and those from position 9 on
    // take kind 2. A slot without an entry fits nothing.
    return place != slots_.end() && !godSouls::isFilled(place->second) &&
           !godSouls::isLocked(place->second) &&
           godSouls::kindOf(soul) == (slot < placesOfFirstKind ? 1 : 2);
}

void SheHunData::lightFreeSlots(const Ref<SoulCell>& dragged, bool isDragged)
{
    for (int32_t i = 0; i < mWearGodHoodList.size(); ++i)
        mWearGodHoodList[i]->light(isDragged && fits(dragged->soul(), i));
}

// Souls are of one sort here if their rows share `_sub_type`. A soul without a row matches
// nothing, so a result other than null also proves that both rows exist, which isBetter() relies
// on.
godSouls::Soul SheHunData::wornLike(const Soul& soul) const
{
    for (const auto& [position, worn] : slots_)
        if (godSouls::isFilled(worn) && soulRow(worn) && soulRow(soul) &&
            soulRow(worn)->_sub_type == soulRow(soul)->_sub_type)
            return worn;
    return nullptr;
}

// Returns whether the soul is better than the worn one of its sort. If none is worn, it is enough
// that an open slot of its kind is free.
bool SheHunData::isBetter(const Soul& soul) const
{
    if (godSouls::sortOf(soul) != godSouls::Fighter)
        return false;
    // An equal phase isn't better. Once a soul of the same sort is worn, only this comparison
    // counts, even if another slot is free.
    if (const Soul worn = wornLike(soul))
        return soulRow(worn)->_phase < soulRow(soul)->_phase;
    return std::ranges::any_of(std::views::iota(0, mWearGodHoodList.size()),
                               [&](int32_t slot) { return fits(soul, slot); });
}

// Returns whether a double tap does anything with the soul. While the depot is shut, it only puts
// souls on, so the tip of a soul that can't be worn opens at the first tap.
bool SheHunData::hasUse(const Soul& soul) const
{
    return soul && (soul->type == godSouls::Depot || hasDepotOpen() ||
                    godSouls::sortOf(soul) == godSouls::Fighter);
}

bool SheHunData::hasDepotOpen() const
{
    // The panel itself holds this state, and there is no separate flag that could differ from it.
    return mDepotPanel->active();
}

void SheHunData::tap(const Ref<SoulCell>& cell)
{
    const Soul soul = cell->soul();
    if (!godSouls::isFilled(soul)) {
        if (soul && soul->type == godSouls::Worn)
            Global::Alert(godSouls::isLocked(soul) ? "TIP_SHEHUNPANEL_UNLOCKTIP"
                                                   : "TIP_SHEHUNPANEL_CLICKHOLETIP",
                          true);
        return;
    }
    const bool isFighter = godSouls::sortOf(soul) == godSouls::Fighter;
    // The cases follow the order of those in use(), so that the tip offers what use() will do.
    // Change both together.
    const Text key = soul->type == godSouls::Worn    ? "F_I_P_2"
                     : soul->type == godSouls::Depot ? "U_D_O_P_2"
                     : hasDepotOpen()                ? "p_10172"
                     : isFighter                     ? "p_10167"
                                                     : "";
    // The worn soul of the same sort is handed to the tip for comparison, but only where the tip
    // is about wearing a soul.
    const Soul beside =
        soul->type == godSouls::Bag && isFighter && !hasDepotOpen() ? wornLike(soul) : nullptr;
    // Messages may change the maps while the tip is open. The soul is therefore looked up again at
    // its old position, and nothing is sent if it has gone or another has taken its place.
    const auto useIfStillThere = [this, soul] {
        const auto& area = areaOf(soul);
        const auto there = area.find(soul->pos);
        if (there != area.end() && godSouls::isStill(soul, there->second))
            use(soul);
    };
    cell->openTip(key, {this, useIfStillThere}, beside);
}

void SheHunData::useIt(const Ref<SoulCell>& cell)
{
    use(cell->soul());
}

// A soul in the bag goes to the depot while that is open, whatever its sort. With the depot shut,
// only a fighter is worn and other souls stay where they are.
void SheHunData::use(const Soul& soul)
{
    if (soul->type == godSouls::Worn)
        godSouls::act(moving_, takeOffRequest, {soul->pos});
    else if (soul->type == godSouls::Depot)
        godSouls::act(moving_, moveRequest, {soul->pos, godSouls::Depot, intoBag});
    else if (hasDepotOpen())
        godSouls::act(moving_, moveRequest, {soul->pos, godSouls::Bag, intoDepot});
    else if (godSouls::sortOf(soul) == godSouls::Fighter)  // with slot 0 the server chooses it
        godSouls::act(moving_, wearRequest, {godSouls::Bag, soul->pos, 0});
}

void SheHunData::drop(const Ref<SoulCell>& cell, Vec3 place)
{
    const Soul dragged = cell->soul();
    // The dragged cell is left out, as it may lie under the pointer itself and would hide the real
    // target.
    const auto below = [&](const List<Ref<SoulCell>>& cells) -> Ref<SoulCell> {
        for (const Ref<SoulCell>& other : cells)
            if (other != cell && other->isBelow(place))
                return other;
        return nullptr;
    };
    if (!isReady_ || !godSouls::isFilled(dragged))
        return;
    // Cells are tried before the areas behind them. A depot soul dropped on an empty bag cell
    // passes through here and is moved into the bag by the check of the background below.
    if (const auto other = below(shownRows<SoulCell>(bag_grid));
        other && dropOnCell(dragged, other, godSouls::Bag))
        return;
    // The depot's grid is filled even while its panel is hidden, so its cells may count only while
    // it is open. The worn slots count only while it is shut.
    if (hasDepotOpen()) {
        const auto other = below(shownRows<SoulCell>(depot_grid));
        if (other && dropOnCell(dragged, other, godSouls::Depot))
            return;
    } else if (const auto slot = below(mWearGodHoodList)) {
        return dropOnSlot(dragged, slot);
    }
    // The soul has to come from elsewhere, since use() picks the target from the soul's own area.
    // Without that check, a bag soul let go over the bag would be worn or stored.
    if (isOver(mBagBg, place) && dragged->type != godSouls::Bag)
        use(dragged);
    else if (hasDepotOpen() && isOver(mDepotBg, place) && dragged->type == godSouls::Bag)
        use(dragged);
}

// Returns false for an empty cell. Then the area around the cell decides what happens.
bool SheHunData::dropOnCell(const Soul& dragged, const Ref<SoulCell>& cell, godSouls::Area area)
{
    if (!godSouls::isFilled(cell->soul()))
        return false;
    godSouls::meet(moving_, dragged, cell->soul(), area == godSouls::Bag ? inBag : inDepot);
    return true;
}

void SheHunData::dropOnSlot(const Soul& dragged, const Ref<SoulCell>& slot)
{
    const Soul place = slot->soul();
    // An unknown or locked slot ignores the drop without a word.
    if (!place || (!godSouls::isFilled(place) && godSouls::isLocked(place)))
        return;
    if (godSouls::isFilled(place))
        return godSouls::meet(moving_, dragged, place, inBag);
    if (godSouls::sortOf(dragged) != godSouls::Fighter)
        return Global::Alert("TIP_SHEHUNPANEL_CANNOTDRESS", true);
    // Unlike use(), this names the slot. A bag soul from position 5 dropped on slot 3 sends the
    // bag, 5, 3 and its `_sub_type`.
    godSouls::act(moving_, wearRequest,
                  {dragged->type, dragged->pos, place->pos, soulRow(dragged)->_sub_type});
}

void SheHunData::ClickTunShiBtn()
{
    Global::OpenCloseSound();
    if (isReady_ && bag_.empty())
        Global::Alert("TIP_SHEHUNPANEL_GOTOGETTIP", true);
    else if (isReady_)
        godSouls::act(moving_, 205, {2});
}

void SheHunData::ClickLieHunBtn()
{
    constexpr int32_t huntingGround = 1140;
    Global::OpenCloseSound();
    SystemOpenUtil::OpenPanel(huntingGround);
}

void SheHunData::OpenDepotPanel()
{
    showDepot(true);
}

void SheHunData::CloseDepotPanel()
{
    showDepot(false);
}

void SheHunData::showDepot(bool isOpen)
{
    mDepotPanel->setActive(isOpen);
    mCloseDepotBtn->setActive(isOpen);
    mLeftPanel->setActive(!isOpen);
    mBagButtons->setActive(!isOpen);
    // Has to come after the panels are switched, because hasUse() reads the panel's state to
    // decide which cells react to a double tap.
    refresh();
}

void SheHunData::PageUp()
{
    turnTo(page_ - 1);
}

void SheHunData::PageDown()
{
    turnTo(page_ + 1);
}

void SheHunData::DragBagStart()
{
    swipe_.begin();
}

void SheHunData::DragBagEnd()
{
    constexpr float least = 100;
    const Text turn = swipe_.end(least);
    if (!turn.empty())
        turnTo(page_ + (turn == "PageDown" ? 1 : -1));
}

void SheHunData::turnTo(int32_t page)
{
    // PageUp(), PageDown() and swipes may ask for a page that doesn't exist. With 20 places the
    // last page is 19 / 16 = 1, so 2 becomes 1 and -1 becomes 0.
    page_ = std::clamp(page, 0, (bagSize_ - 1) / cellsOfPage);
    refresh();
}

void SheHunData::ShowHelpDesp()
{
    Global::ShowHelp(82);
}
