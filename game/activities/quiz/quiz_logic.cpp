/*
 * Forwards quiz messages to the event bus, each under its own name from the header. The methods
 * keep nothing and don't look into the objects, so a listener gets the same Ref that came in and
 * has to store it itself if it needs it later.
 */
#include "activities/quiz/quiz_logic.h"

#include "core/events/event_bus.h"
#include "messages/QuanMinDaTiSpace.h"

namespace LogicLibrary {

using namespace QuanMinDaTiSpace;

void QuanMinDaTiLogic::ShowLeftQuestion(const Ref<LeftDisplay>& question)
{
    MsgDispatch::SendMsg(QuanMinDaTiData_ShowLeftQuestion, question);
}

void QuanMinDaTiLogic::UpdateChoose(const Ref<dischoose>& choice)
{
    MsgDispatch::SendMsg(QuanMinDaTiData_UpdateChoose, choice);
}

void QuanMinDaTiLogic::UpdateQuestionResult(const Ref<DisResult>& result)
{
    MsgDispatch::SendMsg(QuanMinDaTiData_UpdateQuestionResult, result);
}

void QuanMinDaTiLogic::UpdateQuestionAnswer(const Ref<DisRight>& answer)
{
    MsgDispatch::SendMsg(QuanMinDaTiData_UpdateQuestionAnswer, answer);
}

void QuanMinDaTiLogic::UpdateRightNum(const Ref<RightNum>& rights)
{
    MsgDispatch::SendMsg(QuanMinDaTiData_UpdateRightNum, rights);
}

void QuanMinDaTiLogic::UpdateGift(const Ref<GiftInfo>& gifts)
{
    MsgDispatch::SendMsg(QuanMinDaTiData_UpdateGift, gifts);
}

// The argument goes along although its name says unused. AnswerPanelData::UpdateRank takes none,
// so there the call itself is the news.
void QuanMinDaTiLogic::UpdateRank(const Ref<dischoose>& unused)
{
    MsgDispatch::SendMsg(QuanMinDaTiData_UpdateRank, unused);
}

void QuanMinDaTiLogic::UpdateAwardInfo(const Ref<AwardInfo>& awards)
{
    MsgDispatch::SendMsg(QuanMinDaTiData_UpdateAwardInfo, awards);
}

}
