#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"

namespace MarrySystem {
struct BookWeddingInfo;
struct S_C_BookWedding;
}
namespace engine {
class ScrollView;
}
struct wedding_bookDB;

// A row of the list of times: a time of the day, and the couple that has booked it.
class MarryWeddingBookItemData : public Component {
public:
    void SetData(const Ref<MarrySystem::BookWeddingInfo>& time);
    void mark(int32_t chosenTime);
    void CheckClick();

    Ref<Label> date_lbl, maleName_lbl, femaleName_lbl;
    Ref<Node> noBooking_go, booking_go, hasBooking_go;
    Ref<Node> select_go;
    Ref<Sprite> bookStatus_spr;
    Callback<Ref<MarrySystem::BookWeddingInfo>> picked;

private:
    Ref<MarrySystem::BookWeddingInfo> bookWeddingInfo;
};

// Where a couple chooses the time of its wedding, today or on one of the next two days.
class MarryWeddingBookPanelData : public CustomBehavior {
public:
    void Init(const Value& grade) override;  // a wedding_bookDB
    void CloseClick();
    void PrePageClick();
    void NextPageClick();
    void ConfirmClick();

    Ref<Node> prePage_btn, nextPage_btn;
    Ref<Label> nullTime_lbl, date_lbl;
    Ref<ScrollView> item_sv;
    Ref<Grid> item_grid;
    Ref<MarryWeddingBookItemData> marryWeddingBookItem_pref;

protected:
    void onCreate() override;

private:
    static constexpr int32_t none = -1, lastDay = 2;

    void turnBy(int32_t days);
    void turnTo(int32_t day);
    void askForTimes();
    void UpdateWeddingData(const Ref<MarrySystem::S_C_BookWedding>& times);
    void OnBookItemSelect(const Ref<MarrySystem::BookWeddingInfo>& time);
    void choose(int32_t time);

    Ref<wedding_bookDB> weddingDB;
    int64_t opened = 0;  // when the panel opened, in seconds since 1970 on the server's clock
    int32_t day = 0;     // the day that is shown; 0 is the day when the panel opened
    Text date;           // the date of the day that is shown
    int32_t chosenTime = none;
    // The day that the player has turned to before the list had come.
    std::optional<int32_t> nextDay;
    AnswerSlot asking, booked;  // the list answers both; until then the page stays at its day
    DeedSlot booking;
};
