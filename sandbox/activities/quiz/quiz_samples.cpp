/*
 * Shows the panels and rows of the quiz as they look in the middle of it. Small helpers build the
 * messages that QuizServer would send: a question, the gifts, a choice and a judgement. The panels
 * get them in the order in which a player would cause them, and so end up with a wrong answer
 * chosen and judged.
 */
#include "sandbox/activities/quiz/quiz_samples.h"

#include "activities/quiz/answer_panel_data.h"
#include "activities/quiz/quiz_logic.h"
#include "activities/quiz/quiz_map_panel.h"
#include "core/global.h"
#include "messages/QuanMinDaTiSpace.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "sandbox/samples/windows.h"

using namespace QuanMinDaTiSpace;

static Ref<LeftDisplay> question(int32_t id)
{
    const auto question = make<LeftDisplay>();
    question->nQuestionId = id;
    question->nCountDown = 12;
    // The second question with three left makes five in all, as the server's number and remainder
    // add up to the total.
    question->nQuestionIndex = 2;
    question->nSurplusQuestion = 3;
    return question;
}

static Ref<GiftInfo> gifts()
{
    const auto gifts = make<GiftInfo>();
    // Two right answers reach the first goal of 2, but not the second of 4. That is why only the
    // first gift has its state set.
    gifts->nNeedRightOfKing = 2;
    gifts->nNeedRightOfGod = 4;
    gifts->nStateOfKing = 1;
    gifts->nAlreadyRight = make<RightNum>();
    gifts->nAlreadyRight->nRight = 2;
    gifts->nKingItem = 8002;
    gifts->nGodItem = 4002;
    return gifts;
}

static Ref<dischoose> choice(int32_t answer)
{
    const auto choice = make<dischoose>();
    choice->nChoose = answer;
    return choice;
}

static Ref<DisResult> wrong()
{
    const auto result = make<DisResult>();
    // QuizServer sends 1 for a right answer and 2 for a wrong one.
    result->nChooseResult = 2;
    return result;
}

void QuizSamples::answerpanel()
{
    WindowSamples::enterAs(80);
    learnItems();
    openPanel("answerpanel");
    soon([] {
        const auto quiz = ModelManager::Get<LogicLibrary::QuanMinDaTiLogic>();
        quiz->ShowLeftQuestion(question(1));
        quiz->UpdateGift(gifts());
        quiz->UpdateChoose(choice(1));
        quiz->UpdateQuestionResult(wrong());
        const List<ValueMap> ranking;
        // The list grows with each name, so the points fall from 40 for the first to 36 for the
        // last.
        for (const char* name : {"叶孤舟", "苏晚晴", "燕北归", "柳如烟", "石中玉"})
            ranking.add({{"DDPage", 0}, {"DDName", Text(name)}, {"DDParam", 40 - ranking.size()}});
        // QuizServer ranks the week's best under the same number. It is set before the ranking is
        // sent, which doesn't name its chart itself.
        Global::mInterClient->mChartType = 116;
        MsgDispatch::SendMsg(InterMsg::InterProtocol::cResGetChartInfo, ranking, true);
    });
}

void QuizSamples::answerselectitem()
{
    const auto row = open<AnswerSelectItemData>("answerselectitem");
    row->SetData(1, "白居易");
    row->SetSelect(true);
    row->SetResult(true, 2, true);
}

void QuizSamples::answerrankitem()
{
    open<AnswerRankItemData>("answerrankitem")->SetData({"叶孤舟", "38", 2});
}

void QuizSamples::quanmindatipanel()
{
    WindowSamples::enterAs(80);
    learnItems();
    const auto panel = open<QuanMinDaTiData>("quanmindatipanel");
    panel->Init(question(101));
    panel->UpdateGift(gifts());
    // QuizServer sends a choice as message 8 and a judgement as message 2, which match the numbers
    // of these handlers.
    panel->HandleTalk8(choice(1));
    panel->HandleTalk2(wrong());
}
