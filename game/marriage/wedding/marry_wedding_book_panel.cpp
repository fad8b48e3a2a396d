/*
 * Shows the wedding times of one day and books the chosen one. Turning the page clears the rows
 * and asks for the day's list. The reply fills the rows, keeps the choice if that time is still
 * free, and then carries out a turn that had to wait. A booking takes the same way back, as it is
 * followed by a request for the list.
 */
#include "marriage/wedding/marry_wedding_book_panel.h"

#include "core/global.h"
#include "core/helpers/check_func_helper.h"
#include "core/text/date_text.h"
#include "core/text/string_helper.h"
#include "core/time/timers.h"
#include "engine/base/clock.h"
#include "engine/widgets/scroll.h"
#include "marriage/couple/marry_system_logic.h"
#include "messages/MarrySystem.h"
#include "tables/wedding_bookDB.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

using Book = MarryWeddingBookPanelData;
using MarrySystem::BookWeddingInfo;

// The values are compared with nState of the message, so their order has to stay: Free is 0 and
// Booked is 3.
enum WeddingTime : int32_t { Free, NotOffered, Celebrated, Booked };

void MarryWeddingBookItemData::SetData(const Ref<BookWeddingInfo>& time)
{
    bookWeddingInfo = time;
    node()->setName(time->strClock);
    const bool isTaken = time->nState == Celebrated || time->nState == Booked;
    date_lbl->setText(time->strClock);
    noBooking_go->setActive(time->nState == Free);
    booking_go->setActive(isTaken);
    hasBooking_go->setActive(time->nState == Booked);
    bookStatus_spr->setSpriteName(time->nState == Celebrated ? "img_hlz" : "img_yyy");
    if (isTaken) {
        maleName_lbl->setText(StringHelper::GetShortName(time->strHusband));
        femaleName_lbl->setText(StringHelper::GetShortName(time->strWife));
    }
}

void MarryWeddingBookItemData::mark(int32_t chosenTime)
{
    select_go->setActive(bookWeddingInfo->nTimeIndex == chosenTime);
}

void MarryWeddingBookItemData::CheckClick()
{
    picked(bookWeddingInfo);
}

void Book::onCreate()
{
    listen(LogicLibrary::MarrySystemLogic::UPDATE_WEDDING_DATA, &Book::UpdateWeddingData);
    nullTime_lbl->setText(Global::GetTip("TIP_MARRY_WEDDING_BOOK_EXPIRED"));
    // The offset to the server's clock is added, so that a wrong clock on the device doesn't shift
    // the days. It has to be set before turnTo, which derives the date from it.
    opened = Clock::unixSeconds() + TimerManager::mServerTimeDiff;
    turnTo(0);
}

void Book::Init(const Value& grade)
{
    // ConfirmClick takes the price and the kind from this row, so it has to be there before the
    // player confirms.
    weddingDB = grade.to<Ref<wedding_bookDB>>();
}

void Book::turnBy(int32_t days)
{
    // Counts from the turn that is still waiting, so quick clicks add up: from a waiting day 1 the
    // next click leads to day 2, and a further one stays there.
    turnTo(std::clamp(nextDay.value_or(day) + days, 0, lastDay));
}

// The list of times doesn't say for which day it is. So the page turns only once the list that it
// has asked for has come.
void Book::turnTo(int32_t day)
{
    constexpr int32_t secondsOfDay = 24 * 60 * 60;
    // While a booking is awaited, asking isn't tried, so a turn that can't be made doesn't occupy
    // its slot.
    if (booked.isAwaited() || !asking.ask()) {
        nextDay = day;
        return;
    }
    nextDay.reset();
    this->day = day;
    date = dateText(Clock::toLocal(opened + int64_t(day) * secondsOfDay));
    date_lbl->setText(date);
    prePage_btn->setActive(day > 0);
    nextPage_btn->setActive(day < lastDay);

    chosenTime = none;
    // The empty grid is also the sign by which UpdateWeddingData knows the reply for a new day.
    showRows(item_grid, marryWeddingBookItem_pref, 0);
    nullTime_lbl->node()->setActive(false);
    askForTimes();
}

void Book::askForTimes()
{
    const auto request = make<MarrySystem::C_S_BookWedding>();
    request->strDate = date;
    Global::SendLuaMsg("marrySystem", 105, request);
}

void Book::UpdateWeddingData(const Ref<MarrySystem::S_C_BookWedding>& times)
{
    // Works on a copy, so that the message keeps its full list.
    const List<Ref<BookWeddingInfo>> offered = times->listInfo.clone();
    offered.removeIf([](const auto& time) { return time->nState == NotOffered; });
    // Has to come before asking.answered(), which would end the very wait that is tested here.
    if (!asking.isAwaited())  // while a new day is awaited, the list doesn't answer the booking
        booking.answered();
    asking.answered();
    booked.answered();
    // Has to be read before showRows fills the grid. A mere refresh keeps the scroll position.
    const bool isNewDay = shownRows(item_grid).empty();
    showRows(item_grid, marryWeddingBookItem_pref, offered,
             [this](MarryWeddingBookItemData& row, const Ref<BookWeddingInfo>& time) {
                 row.SetData(time);
                 row.picked = {this, &Book::OnBookItemSelect};
             });
    if (isNewDay)
        item_sv->resetPosition();
    nullTime_lbl->node()->setActive(offered.empty());
    const bool isStillFree = std::ranges::any_of(offered.view(), [this](const auto& time) {
        return time->nTimeIndex == chosenTime && time->nState == Free;
    });
    // A time that has been taken meanwhile, also by this very booking, is no longer chosen.
    choose(isStillFree ? chosenTime : none);
    // Comes last: both slots are answered by now, and turnTo clears the rows again.
    if (const auto wanted = std::exchange(nextDay, std::nullopt))
        turnTo(*wanted);
}

void Book::OnBookItemSelect(const Ref<BookWeddingInfo>& time)
{
    if (time->nState == Free)
        choose(time->nTimeIndex == chosenTime ? none : time->nTimeIndex);
}

void Book::choose(int32_t time)
{
    chosenTime = time;
    for (const auto& row : shownRows<MarryWeddingBookItemData>(item_grid))
        row->mark(time);
}

void Book::ConfirmClick()
{
    if (chosenTime == none)
        return Global::Alert("ALERT_MARRY_BOOK_NEED_SELECT", true);
    const auto& [money, price] = weddingDB->_book_wedding_need;
    // The money is checked first, so that a booking that can't be paid doesn't occupy the slot.
    if (!CheckFuncHelper::CheckBagNumOrCurrencyIsEnough(money, price, true, true) || !booking.ask())
        return;
    booked.ask();
    const auto request = make<MarrySystem::C_S_ClickBook>();
    request->nWeddingType = weddingDB->_id;
    request->strDate = date;
    request->nTimeIndex = chosenTime;
    Global::SendLuaMsg("marrySystem", 106, request);
    askForTimes();  // the server answers a booking only with the list
}

// clang-format off
void Book::PrePageClick() { turnBy(-1); }
void Book::NextPageClick() { turnBy(1); }
void Book::CloseClick() { UIManager::Close("marryweddingbookpanel"); }
// clang-format on
