/*
 * Draws one mine with its yield, owner, countdown and pets, and turns clicks into requests.
 * InitData stores the mine, tab, rate and table row before it draws, since the other methods read
 * them, while UpdateMineAward replaces the mine and redraws only the amounts. The tab, the mine's
 * state and isRunning decide what a click means. Nothing is sent from here: a wish goes out
 * through asked or swapped, which the page sets before it calls InitData.
 */
#include "growth/pets/mines/slave_mine_item_data.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "core/text/time_format.h"
#include "engine/base/clock.h"
#include "engine/widgets/list.h"
#include "growth/pets/mines/slave_mine.h"
#include "growth/pets/mines/slave_mine_player_data.h"
#include "messages/SlaveMine.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "tables/SlaveMine_configDB.h"
#include "ui/kit/common_picture.h"
#include "ui/kit/show_rows.h"

using slaveMine::inUnits;
using slaveMine::yieldOf;

void SlaveMineItemData::onCreate()
{
    constexpr int32_t pets = 4;
    places = showRows(place_grid, player_pref, pets);
}

void SlaveMineItemData::InitData(const Mine& mine, Tab tab, int32_t rate, int32_t secondsLeft)
{
    this->mine = mine;
    this->tab = tab;
    mineRate = rate;
    // The row can be null. The mine then has no name, a capacity of 0 and no talking pets.
    row = JsonDB::SlaveMine_configDBDict.get(mine->nMineKey);
    name_lbl->setText(row ? row->_t_MineName : Text());
    if (row)
        showItemPicture(picture_tex, row->_t_DisplayIcon);
    plunder_btn->node()->setActive(tab == Plundering);
    glow.show("effect_btnfinishtask", plunder_btn, tab == Plundering);
    showYield();
    showOwner();
    // This must come before showPlaces, which reads isRunning to decide whether the empty places
    // can be joined.
    startCountdown(secondsLeft);
    showPlaces();
    chatting.stop();
    // ShowChatText reads the row and picks one of the pets at random, so it needs both a row and
    // at least one pet.
    if (mine->nState == slaveMine::Digging && row && !mine->nSlaveID.empty())
        chatting.start(ShowChatText());
}

bool SlaveMineItemData::shows(const Mine& other) const
{
    // The first test covers a cell that has never been filled. nTime is left out, because the
    // countdown goes on by itself and a new value alone is no reason to draw the mine again.
    return mine && mine->nMineID == other->nMineID && mine->nState == other->nState &&
           std::ranges::equal(mine->nSlaveID.view(), other->nSlaveID.view()) &&
           std::ranges::equal(mine->nDigSpeed.view(), other->nDigSpeed.view()) &&
           std::ranges::equal(mine->strPlayerName.view(), other->strPlayerName.view());
}

void SlaveMineItemData::UpdateMineAward(const Mine& told)
{
    mine = told;
    showYield();
    for (int32_t i = 0; i < std::min(places.size(), mine->strCurAwards.size()); ++i)
        places[i]->UpdateGetMoney(yieldOf(mine->strCurAwards[i]).count, mine->nRedPoint == 1);
}

void SlaveMineItemData::showYield()
{
    const slaveMine::Yield dug = yieldOf(mine->strAwards);
    yield_spr->node()->setActive(tab != Plundering);
    yield_spr->setSpriteName(Global::GetMoneyTypeSpriteName(dug.item));
    // Multiplied in 64 bits, since a count of 300000000 at a rate of 10 would not fit into 32.
    const int64_t capacity = row ? int64_t(yieldOf(row->_t_OpenCount).count) * mineRate : 0;
    yield_lbl->setText(inUnits(dug.count) + "/" + inUnits(capacity));
}

void SlaveMineItemData::showOwner()
{
    owner_spr->node()->setActive(tab == Own);
    // The first player in the list counts as the owner of the mine.
    owner_spr->setSpriteName(isOwn(0) ? "img_lvsebiao3" : "img_hongsebiao4");
    owner_lbl->setText(Global::GetTip(isOwn(0) ? "Self_tip" : "S_M_I_P_8"));
}

bool SlaveMineItemData::isOwn(int32_t place) const
{
    return place < mine->strPlayerName.size() &&
           mine->strPlayerName[place] == Global::mInterClient->mMainCharacter->mName;
}

void SlaveMineItemData::showPlaces()
{
    const auto at = [](const auto& list, int32_t i) {
        // The lists of a mine may differ in length. A place beyond the end of one gets a default
        // value, and a null award then becomes a yield of zeros.
        return i < list.size() ? list[i] : std::decay_t<decltype(list[i])>();
    };
    for (int32_t i = 0; i < places.size(); ++i) {
        SlaveMinePlayerData& place = *places[i];
        place.joined = {this, &SlaveMineItemData::ClickButton};
        place.received = {Ref(this), [this, i] { collectFrom(i); }};
        place.touched = {Ref(this), [this, i] { touchWorker(i); }};
        place.ticked = {Ref(this), [this] { ShowMineEffect(mine->nMineID); }};
        if (i >= mine->nSlaveID.size()) {
            // Without a pet the place is empty, and it invites the player only on the joining tab
            // while the mine can still be joined.
            place.clear(tab == Joining && isRunning);
            continue;
        }
        SlaveMinePlayerData::Worker worker{.player = at(mine->strPlayerName, i),
                                           .egg = mine->nSlaveID[i]};
        // On the plundering tab these fields keep their defaults, so the place is told only the
        // player and the pet. What a pet has gathered is passed on for the player's own mines
        // alone.
        if (tab != Plundering) {
            worker.score = at(mine->nScore, i);
            worker.state = mine->nState;
            worker.secondsPerTick = at(mine->nDigSpeed, i);
            worker.tick = yieldOf(at(mine->strEachAwards, i));
        }
        if (tab == Own) {
            worker.gathered = yieldOf(at(mine->strCurAwards, i));
            worker.hasRedPoint = mine->nRedPoint == 1;
        }
        place.InitData(worker);
    }
}

void SlaveMineItemData::startCountdown(int32_t secondsLeft)
{
    const bool hasTime = secondsLeft > 0;
    // True for a finished mine on the plundering tab and for an unfinished one on the others. A
    // digging mine is offered for joining (false == false), but not for plundering (true ==
    // false).
    const bool isOffered = (tab == Plundering) == (mine->nState == slaveMine::Finished);
    // Without time left, a mine still counts as running if it is gathering on the joining tab. It
    // then shows no clock, but can be joined.
    isRunning = hasTime ? tab == Own || isOffered : canBeJoinedLater();
    if (isRunning && hasTime)
        return timeLeft.start(secondsLeft, time_lbl, {this, &SlaveMineItemData::timeIsUp},
                              [this](int32_t left) { return timeText(left); });
    timeLeft.stop();
    time_lbl->setText(isRunning || tab == Own ? Text()
                      : tab == Joining        ? Global::GetTip("S_M_I_L_11017")
                                              : Global::GetTip("S_M_I_L_11020"));
}

// Returns the words for the time left, with the hours if there are any.
Text SlaveMineItemData::timeText(int32_t left) const
{
    // 3725 seconds give 1 hour, 2 minutes and 5 seconds. Below 3600 the text without hours is
    // used.
    const int32_t hours = left / 3600;
    const Text minutes = twoDigits(left / 60 % 60), seconds = twoDigits(left % 60);
    const auto text = [&](const char* withHours, const char* without) {
        return hours > 0 ? Global::GetTip(withHours, twoDigits(hours), minutes, seconds)
                         : Global::GetTip(without, minutes, seconds);
    };
    // What falls through both tests shares the last text: digging mines, and finished ones on the
    // plundering tab.
    if (mine->nState == slaveMine::Finished && tab == Own)
        return text("S_M_I_L_11027", "S_M_I_L_11026");
    if (mine->nState == slaveMine::Gathering)
        return text("S_M_I_L_11023", "S_M_I_L_11022");
    return text("S_M_I_L_11025", "S_M_I_L_11024");
}

// When a mine has gathered its pets they begin to dig, and others can still join them.
bool SlaveMineItemData::canBeJoinedLater() const
{
    return tab == Joining && mine->nState == slaveMine::Gathering;
}

void SlaveMineItemData::timeIsUp()
{
    // The end of gathering doesn't close the mine to others. startCountdown(0) leaves isRunning
    // true and only removes the clock.
    if (canBeJoinedLater())
        return startCountdown(0);
    isRunning = false;
    // The next state of the player's own mine is known only to the server, so the page is told to
    // ask for the list.
    if (tab == Own)
        asked(Refresh);
    if (tab == Joining)
        for (const auto& place : places)
            place->StopAllAnim();
}

void SlaveMineItemData::ClickButton()
{
    Global::OpenCloseSound();
    // Once the countdown is over, a click asks for a new list, since the mine can no longer be
    // joined or plundered.
    if (tab != Own)
        asked(!isRunning ? Refresh : tab == Joining ? Join : Plunder);
}

void SlaveMineItemData::touchWorker(int32_t place)
{
    // Only the player's own pet can be swapped, and only while the mine digs.
    if (tab == Own && isOwn(place) && mine->nState == slaveMine::Digging)
        swapped();
}

void SlaveMineItemData::collectFrom(int32_t place)
{
    Global::OpenCloseSound();
    if (tab == Own && isOwn(place) && mine->nState == slaveMine::Finished)
        asked(Collect);
}

void SlaveMineItemData::ShowMineEffect(int32_t) {}

// Lets one of the pets say something now and then.
Routine SlaveMineItemData::ShowChatText()
{
    constexpr float shortest = 6, longest = 9;
    const List<Text> words = TableText::entries(row->_t_talk);
    // Counting the pets once is enough, because a change of pets leads to InitData, which stops
    // this routine and starts it afresh. An empty list of words ends it at once.
    const int32_t pets = std::min(mine->nSlaveID.size(), places.size());
    while (!words.empty()) {
        co_await realSeconds(Random::between(shortest, longest));
        places[Random::index(pets)]->ShowSlaveChat(words[Random::index(words.size())]);
    }
}
