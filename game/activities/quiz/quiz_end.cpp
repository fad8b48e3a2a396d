/*
 * Turns the awards of a finished quiz into the parameters of the settlement panel and opens it. A
 * filled listSAward decides that the week is over; then the ranking text and both award lists are
 * used, otherwise the text from the message and the day's list.
 */
#include "activities/quiz/quiz_end.h"

#include "core/global.h"
#include "messages/QuanMinDaTiSpace.h"
#include "settings/functions/system_open_util.h"

using QuanMinDaTiSpace::AwardInfo;

// Appends the item type and the count of each reward, which is how the settlement panel reads them.
static void append(const List<int32_t>& rewards, const auto& awards)
{
    // An award of 3 pieces of item 501 adds 501, 3. The pairs must stay whole and in this order.
    for (const auto& award : awards) {
        rewards.add(award->nItemId);
        rewards.add(award->nNum);
    }
}

void QuizEnd::show(const AwardInfo& awards, bool isOnMap)
{
    constexpr int32_t secondsShown = 5;
    const bool isWeekOver = !awards.listSAward.empty();
    const Text place = isWeekOver ? Global::GetTip("TIP_QUESTION_WEEK_RANK", awards.nRank)
                                  : Text(awards.strRankCondition);
    const List<int32_t> rewards = isWeekOver ? HandleWeekOver(awards) : HandleDayOver(awards);
    const Text note = rewards.empty() ? Text() : Global::GetTip("TIP_QUESTION_WEEK_AWARD_SEND");
    const ValueMap result{
        {"time", secondsShown}, {"clickLeaveNeedSendMsg", isOnMap}, {"rewards", rewards}};
    // Empty texts are left out, so the panel gets no key for them. The note is empty when there
    // are no rewards.
    if (!place.empty())
        result.set("otherTip", place);
    if (!note.empty())
        result.set("downTip", note);
    SystemOpenUtil::OpenPanel(FunctionId::settlement, result);
}

List<int32_t> QuizEnd::HandleDayOver(const AwardInfo& awards)
{
    const List<int32_t> rewards;
    append(rewards, awards.listDAward);
    return rewards;
}

List<int32_t> QuizEnd::HandleWeekOver(const AwardInfo& awards)
{
    // Starts from the day's rewards, so the last day of a week shows both lists, the day's first.
    const List<int32_t> rewards = HandleDayOver(awards);
    append(rewards, awards.listSAward);
    return rewards;
}
