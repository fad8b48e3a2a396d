/*
 * Shows a quiz from the wait before it to its end: the question with its answers, the gifts, the
 * ranking. Events named by QuanMinDaTiLogic each redraw their own part, while the panel itself
 * sends the player's choice and asks for the ranking. Some parts share state: the question leaves
 * rightId for the result that follows, and giftInfo and alreadyRightNum meet in FreshGiftNum. Of
 * beforeBegin_go and title_go one is shown at a time, the first for the wait and the end, the
 * second for a question.
 */
#include "activities/quiz/answer_panel_data.h"

#include "activities/quiz/quiz_end.h"
#include "activities/quiz/quiz_logic.h"
#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "core/text/string_helper.h"
#include "core/text/time_format.h"
#include "items/cells/item_cells.h"
#include "messages/QuanMinDaTiSpace.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "protocol/records/item_def.h"
#include "pvp/match/event_rules.h"
#include "settings/functions/system_open_util.h"
#include "tables/answer_configDB.h"
#include "tables/question_databaseDB.h"
#include "tables/question_sunday_awardDB.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/interface_root.h"
#include "ui/tips/small_tips.h"

using namespace QuanMinDaTiSpace;
using Logic = LogicLibrary::QuanMinDaTiLogic;

static constexpr const char* serverSystem = "AnswerQuestion";
static constexpr int32_t pointsOfWeek = 116;  // the number of the ranking

static Text minutes(int32_t seconds)
{
    return TimeFormatHelper::Second2Display(seconds, false, true, true);
}

void AnswerPanelData::onCreate()
{
    listen(Logic::QuanMinDaTiData_ShowLeftQuestion, &AnswerPanelData::ShowLeftQuestion);
    listen(Logic::QuanMinDaTiData_UpdateChoose, &AnswerPanelData::UpdateChoose);
    listen(Logic::QuanMinDaTiData_UpdateQuestionResult, &AnswerPanelData::UpdateQuestionResult);
    listen(Logic::QuanMinDaTiData_UpdateGift, &AnswerPanelData::UpdateGift);
    listen(Logic::QuanMinDaTiData_UpdateRightNum, &AnswerPanelData::UpdateRightNum);
    listen(Logic::QuanMinDaTiData_UpdateRank, &AnswerPanelData::UpdateRank);
    listen(Logic::QuanMinDaTiData_UpdateAwardInfo, &AnswerPanelData::UpdateAwardInfo);
    listen(InterMsg::InterProtocol::cResGetChartInfo, &AnswerPanelData::OnGetChartInfo);
}

void AnswerPanelData::onStart()
{
    // Sent only now, when onCreate has set the listeners for what comes back.
    Global::SendLuaMsg(serverSystem, 100);
    SetNormalAward();
    UpdateRank();
}

void AnswerPanelData::onDestroy()
{
    Global::SendLuaMsg(serverSystem, 500);
}

// Shows a question, or the time until the quiz begins. A question that the tables don't know gets
// no answers to choose from.
void AnswerPanelData::ShowLeftQuestion(const Ref<LeftDisplay>& question)
{
    if (question->readyCountDown >= 1)
        return awaitBeginning(question->readyCountDown);
    beforeBegin_go->setActive(false);
    title_go->setActive(true);
    // exchange() stores the new id and returns the old one. A new question gets a fresh slot, so
    // that a choice still unanswered on the former one can't block it. If the same question is
    // sent again, the slot is kept, and a pending choice isn't sent twice.
    if (std::exchange(shownQuestion, question->nQuestionId) != question->nQuestionId)
        answering = {};
    const Ref<question_databaseDB> row = JsonDB::question_databaseDBDict.get(question->nQuestionId);
    if (!row) {
        // The countdown must stop before its label is cleared, or its next tick would fill the
        // label again.
        questionTime.stop();
        time_lbl->setText("");
        titleDesc_lbl->setText("");
        return showAnswers({});
    }
    // Kept for UpdateQuestionResult, whose message is read only for whether the player was right.
    rightId = row->_right_point;
    // The total is this question's number plus those still to come: number 3 with 7 left gives 3
    // and 10.
    titleDesc_lbl->setText(Global::GetTip("Asw_P_D_2", question->nQuestionIndex,
                                          question->nQuestionIndex + question->nSurplusQuestion) +
                           " " + row->_question_des);
    showAnswers({row->_result_A, row->_result_B, row->_result_C, row->_result_D});
    questionTime.start(question->nCountDown, time_lbl, {}, minutes);
}

void AnswerPanelData::awaitBeginning(int32_t seconds)
{
    beforeBegin_go->setActive(true);
    title_go->setActive(false);
    // Each tick writes the whole notice anew with the time left.
    waitingTime.start(seconds, [this](int32_t left) {
        showNotice(Global::GetTip("Asw_P_10") + "\n[CB0A05]" +
                   TimeFormatHelper::ConvertTime(left, false));
    });
}

void AnswerPanelData::showAnswers(const List<Text>& answers)
{
    showRows(answerItem_grid, answerSelItem, answers,
             [this](AnswerSelectItemData& row, const Text& answer, int32_t index) {
                 // The name counts from 1, as nChoose does in UpdateChoose, whereas SetData gets
                 // the index from 0.
                 row.node()->setName(std::to_string(index + 1));
                 row.chosen = {this, &AnswerPanelData::choose};
                 row.SetData(index, answer);
                 // A row may have served the former question, so its mark and its result are
                 // wiped.
                 row.SetSelect(false);
                 row.SetResult(false, 0, false);
             });
}

void AnswerPanelData::choose(int32_t answer)
{
    // Allows one choice at a time. UpdateChoose frees the slot, and so does the next question.
    if (!answering.ask())
        return;
    const auto request = make<C_S_Select_Answer>();
    request->select = answer;
    Global::SendLuaMsg(serverSystem, 400, request);
}

void AnswerPanelData::UpdateChoose(const Ref<dischoose>& choice)
{
    // Comes before the check, so that an answer without a choice, 0 or less, also lets the player
    // choose again; the marks then stay as they are.
    answering.answered();
    if (choice->nChoose <= 0)
        return;
    int32_t number = 0;
    // number is raised before it is compared and so counts from 1: an nChoose of 3 marks the third
    // row and unmarks the others.
    for (const auto& row : shownRows<AnswerSelectItemData>(answerItem_grid))
        row->SetSelect(++number == choice->nChoose);
}

void AnswerPanelData::UpdateQuestionResult(const Ref<DisResult>& result)
{
    constexpr int32_t right = 1;
    // All rows get the same values: the id of the right answer, and whether the player's choice
    // was right.
    for (const auto& row : shownRows<AnswerSelectItemData>(answerItem_grid))
        row->SetResult(true, rightId, result->nChooseResult == right);
}

void AnswerPanelData::UpdateGift(const Ref<GiftInfo>& gifts)
{
    constexpr int32_t received = 1;
    giftInfo = gifts;
    // The gifts may come without a count, which then starts from 0 until UpdateRightNum brings
    // one.
    alreadyRightNum = gifts->nAlreadyRight ? gifts->nAlreadyRight->nRight : 0;
    showItem(leftItem_tf, gifts->nKingItem);
    showItem(rightItem_tf, gifts->nGodItem);
    alreadyGetKingGift_go->setActive(gifts->nStateOfKing == received);
    alreadyGetGodGift_go->setActive(gifts->nStateOfGod == received);
    FreshGiftNum();
}

void AnswerPanelData::UpdateRightNum(const Ref<RightNum>& rights)
{
    alreadyRightNum = rights->nRight;
    FreshGiftNum();
}

void AnswerPanelData::FreshGiftNum()
{
    // A count that comes before the gifts has nothing to be measured against yet; UpdateGift calls
    // this again.
    if (!giftInfo)
        return;
    leftPro_lbl->setText(Global::GetTip("Asw_P_9", alreadyRightNum, giftInfo->nNeedRightOfKing));
    rightPro_lbl->setText(Global::GetTip("Asw_P_9", alreadyRightNum, giftInfo->nNeedRightOfGod));
}

// Shows what a right answer brings at the player's level.
void AnswerPanelData::SetNormalAward()
{
    constexpr int32_t experience = 19001;
    const Ref<answer_configDB> settings = JsonDB::answer_configDBDict.get(1);
    if (!settings)
        return;
    const int32_t level = Global::mInterClient->mMainCharacter->mLevel;
    // The setting holds rewards by level, and only those for the player's level are read. Gold and
    // experience have a label each, and other types are passed over. If a type came twice, the
    // later count would stand.
    for (const auto& [type, count] :
         Rewards(TableText::inRange(settings->_right_award, level)).entries)
        if (type == InterMsg::InterItemDef::ITEM_GOLD_ID)
            money_lbl->setText(std::to_string(count));
        else if (type == experience)
            epx_lbl->setText(std::to_string(count));
}

void AnswerPanelData::UpdateRank()
{
    // The ranking doesn't come back here but through the event that OnGetChartInfo hears.
    Global::mInterClient->GetChartInfo(pointsOfWeek, 0);
}

void AnswerPanelData::OnGetChartInfo(const List<ValueMap>& entries)
{
    constexpr int32_t perPage = 10;
    const InterClient& client = *Global::mInterClient;
    // Other rankings may arrive by the same event, so the type is checked. An empty list leaves
    // the rows and the player's own rank as they were.
    if (!entries || entries.empty() || client.mChartType != pointsOfWeek)
        return;
    // A rank of 0 is no place in the ranking and gets a text without a number.
    myRank_lbl->setText(client.mChartMyRank != 0 ? Global::GetTip("Asw_P_D_1", client.mChartMyRank)
                                                 : Global::GetTip("P_A_I_D_11543"));
    showRows(rank_grid, answerRankItem, entries,
             [](AnswerRankItemData& row, const ValueMap& entry, int32_t index) {
                 // The place goes on from page to page, with pages and indices counted from 0:
                 // index 0 on page 0 is place 1, index 4 on page 2 is place 25.
                 row.SetData({entry.at("DDName").to<Text>(),
                              StringHelper::BuildString(entry.at("DDParam")),
                              perPage * entry.at("DDPage").to<int32_t>() + index + 1});
             });
}

void AnswerPanelData::UpdateAwardInfo(const Ref<AwardInfo>& awards)
{
    QuizEnd::show(*awards, false);
    // A wait still running would replace the closing notice with its countdown at the next tick.
    waitingTime.stop();
    title_go->setActive(false);
    beforeBegin_go->setActive(true);
    showNotice(Global::GetTip("Asw_P_11") + "\n" + Global::GetTip("Asw_P_12"));
}

void AnswerPanelData::showNotice(const Text& text)
{
    // The first notice creates the tip and later ones only change its text; otherwise every tick
    // of the wait would add another.
    if (notEnoughTipsData)
        notEnoughTipsData->SetTips(text);
    else
        notEnoughTipsData = InterfaceRoot::current()
                                ->AddNotEnoughTips(text, beforeBegin_go)
                                ->component<NotEnoughTipsData>();
}

void AnswerPanelData::RankAwardClick()
{
    const List<RankAward> awards;
    // Each table row becomes one award for its band of ranks, in the order in which the dictionary
    // gives the rows; nothing is sorted here.
    for (const auto& row : JsonDB::question_sunday_awardDBDict.values())
        awards.add({rankBand(row->_min_rank, row->_max_rank), row->_award_item_front});
    openRankAwards(awards);
}

void AnswerPanelData::Close()
{
    constexpr int32_t quiz = 1142;
    // Closes the panel by the number of its function, not by a panel name.
    SystemOpenUtil::ClosePanel(quiz);
}
