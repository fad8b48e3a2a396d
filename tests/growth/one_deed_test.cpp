/*
 * Checks one rule on five pages of growth: after a tap that pays for a deed, the button sends
 * nothing more until the answer to that very deed arrives. The helpers build the server's
 * messages, and a single table pairs each page and button with its request and three replies. The
 * loop taps after each reply and counts requests, so a new page only needs a new entry.
 */
#include "config/json_db.h"
#include "messages/Immortal.h"
#include "messages/Mount.h"
#include "messages/Wing.h"
#include "messages/spiritPet.h"
#include "tables/immortalDB.h"
#include "tests/growth/growth_pages.h"

namespace {

// Pages of growth on which the player pays for a deed, and what the server tells them.
struct OneDeed : GrowthPages {
    // A message with the window and the talk by which the client tells what it answers.
    struct Told {
        int32_t window, talk;
        Ref<Object> message;
    };

    void say(const Told& told) const { replyToWindow(told.window, told.talk, told.message); }
    // Taps and returns how many such requests went out: 1 if the button acted, 0 if it was held
    // back.
    size_t press(const char* button, const char* system, int32_t request)
    {
        tap(button);
        return requests(system, request).size();
    }

    // News and answer of this page share window and talk. Only the gradeResult inside tells them
    // apart.
    static Ref<Object> wing(bool isResult)
    {
        const auto told = make<Wing::S_C_OpenPanel>();
        told->nAttriId = 102;
        told->curGrowthValue = 30;
        if (isResult) {
            told->gradeResult = make<Wing::clickResult>();
            told->gradeResult->bSuccess = told->gradeResult->bContinue = true;
        }
        return told;
    }
    static Ref<Object> activeRings()
    {
        const auto told = make<spiritPet::S_C_ActiveSpiritPetList>();
        for (const int32_t ring : {1, 2, 3}) {
            told->spiritPetList.add(make<spiritPet::SpiritPetInfo>());
            told->spiritPetList.back()->typeID = ring;
            told->spiritPetList.back()->state = 1;
        }
        return told;
    }
    static Ref<Immortal::sImmortalInfo> openHole()
    {
        const auto told = make<Immortal::sImmortalInfo>();
        told->nImmortalID = told->nFeaturesLevel = told->nCanAchievement = told->nCanUnlock = 1;
        return told;
    }
    static Ref<Object> holes()
    {
        const auto told = make<Immortal::Msg_S2C_Immortal_SendImmortalInfo>();
        told->immortalInfo.add(openHole());
        return told;
    }
    static Ref<Object> hole()
    {
        const auto told = make<Immortal::Msg_S2C_Immortal_SendSingleImmortalInfo>();
        told->immortalInfo = openHole();
        return told;
    }
    // The quality stays 0, where 100 points fill the bloodline, so the page offers to break it.
    static Ref<Mount::BloodlineNode> fullBloodline()
    {
        const auto told = make<Mount::BloodlineNode>();
        told->nAttrType = 1;
        told->nExp = 100;
        return told;
    }
    static Ref<Object> bloodlines()
    {
        const auto told = make<Mount::S_C_BloodlinePanel>();
        told->list.add(fullBloodline());
        return told;
    }
    template<class Result>
    static Ref<Object> bloodline()
    {
        const auto told = make<Result>();
        told->info = fullBloodline();
        return told;
    }
};

}

TEST_F(OneDeed, ADeedIsPaidOnceUntilItsOwnAnswerWhateverElseIsTold)
{
    row(JsonDB::immortalDBDict, 1)._opening = "1;1;0";
    row(JsonDB::immortalDBDict, 1)._toplevel = 4;
    // Here first makes the page ready, news repeats the state without being the answer, and answer
    // is the reply to the deed. They differ by talk on some pages, as 5 and 2 for SpiritPet, and
    // by content on others: the mount's answer has PointsWon and 10 points instead of 0.
    const struct {
        int32_t page;
        const char *button, *system;
        int32_t request;
        Told first, news, answer;
    } deeds[] = {
        {Mount,
         "advance_btn",
         "mount",
         101,
         {2, 0, state(20000100, 0, 30)},
         {2, 0, state(20000100, 0, 30)},
         {2, 0, state(20000100, 10, 30, PointsWon)}},
        {123401,
         "peiyangBtn_btn",
         "wing",
         101,
         {1, 1, wing(false)},
         {1, 1, wing(false)},
         {1, 1, wing(true)}},
        {123503,
         "break_btn",
         "mount",
         306,
         {2012, 15, bloodlines()},
         {2012, 16, bloodline<Mount::S_C_SmeltResult>()},
         {2012, 17, bloodline<Mount::S_C_BloodlineBreakResult>()}},
        {1175,
         "_HuanHuaButton",
         "SpiritPet",
         300,
         {96, 1, activeRings()},
         {96, 5, activeRings()},
         {96, 2, activeRings()}},
        {103402,
         "xianyuanitem/operate_btn",
         "Immortal",
         101,
         {2010, 1, holes()},
         {2010, 1, holes()},
         {2010, 2, hole()}},
    };
    for (const auto& [page, button, system, request, first, news, answer] : deeds) {
        // Names the button in a failure, since all pages run through the same lines.
        SCOPED_TRACE(button);
        openUnanswered(page);
        say(first);
        EXPECT_EQ(press(button, system, request), 1);
        // Neither the time that passes nor the news after it may free the button, so the next
        // press sends nothing.
        pass(3);
        say(news);
        EXPECT_EQ(press(button, system, request), 0);
        pass(0.5);
        say(answer);
        // The answer leaves the deed possible, so the same button must work again. This also shows
        // that the press before was held back and not merely impossible.
        EXPECT_EQ(press(button, system, request), 1);
    }
}
