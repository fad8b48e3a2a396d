/*
 * Runs a daily quiz in two forms, one in a panel and one on a map, each with its own progress. A
 * running quiz is kept in quizzes_ under the role's id, while the questions asked and answered
 * rightly are in the role's Today, and the points for the week in Score. onTick counts each quiz
 * down, and goOn lets ask and judge take turns until the last question is judged. Answers come
 * from the client in the panel, and from the hero's place on the map. At the week's end, awards
 * are mailed by rank.
 */
#include "sandbox/activities/quiz/quiz_server.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "items/cells/item_cells.h"
#include "messages/CommonSpace.h"
#include "sandbox/dungeons/dungeon_server.h"
#include "sandbox/main_screen/notice_server.h"
#include "sandbox/pvp/rankings/chart_server.h"
#include "sandbox/server/calendar_server.h"
#include "sandbox/social/mail/mail_server.h"
#include "sandbox/world/land.h"
#include "tables/MapDaTiRingDB.h"
#include "tables/answer_configDB.h"
#include "tables/question_databaseDB.h"
#include "tables/question_sunday_awardDB.h"

#include <fmt/format.h>

namespace sandbox {

using namespace QuanMinDaTiSpace;

static constexpr int32_t quizWindow = 68, secondsToWait = 5;
static constexpr const char* quizSystem = "AnswerQuestion";

static const answer_configDB& settings()
{
    return *JsonDB::Get_answer_configDB(1);
}

// Returns the id of the question with this number, from 1, or 0 if there is none. Questions with
// two answers are for the map.
static int32_t questionOf(bool isOnMap, int32_t number)
{
    // The number counts only rows of the wanted kind, as `&&` skips the decrement for the others.
    // For number 2, the first fitting row brings it to 1 and the second to 0, so that the second
    // id is returned.
    for (const auto& [id, row, _] : JsonDB::question_databaseDBDict)
        if (row->_result_C.empty() == isOnMap && --number == 0)
            return id;
    return 0;
}

// Returns a reference into the role's state, so that ask and judge can raise the counts through
// it.
static QuizServer::Progress& progressOf(const Session& session, bool isOnMap)
{
    auto& [inPanel, onMap] = session.role->state<QuizServer::Today>();
    return isOnMap ? onMap : inPanel;
}

static bool isOver(const Session& session, bool isOnMap)
{
    // The number goes up when a question is asked, so this holds already while the last question
    // still runs.
    return progressOf(session, isOnMap).number >= settings()._question_num;
}

void QuizServer::onOpen()
{
    answer(quizSystem, 100, &QuizServer::openPanel);
    answer(quizSystem, 200, &QuizServer::enterMap);
    answer(quizSystem, 400, &QuizServer::choose);
    answer(quizSystem, 500, &QuizServer::closePanel);
    part<CalendarServer>().renew<Today>(eachDay);
    part<CalendarServer>().inWorld(eachWeek, [this] { endWeek(); });
}

void QuizServer::endWeek()
{
    constexpr int32_t thisWeeksBest = 116;
    int32_t place = 0;
    for (const Role* role : part<ChartServer>().ranked(thisWeeksBest)) {
        // Roles without points take up a place too, though they get no mail.
        ++place;
        // Reads the points and clears them for the new week in one step.
        if (std::exchange(role->state<Score>().points, 0) == 0)
            continue;
        MailServer::Mail mail{.title = "全民答题",
                              .content = fmt::format("本周答题，你排在第{}名。", place)};
        // A place outside all bands still brings the mail, but without items.
        for (const Ref<question_sunday_awardDB>& band :
             JsonDB::question_sunday_awardDBDict.values())
            if (isWithin(place, band->_min_rank, band->_max_rank))
                for (const auto& item : DungeonServer::itemsOf(band->_award_item_front))
                    mail.items.push_back({item->nItemID, item->nCount});
        part<MailServer>().send(*role, std::move(mail));
    }
}

void QuizServer::openPanel(Session& session)
{
    // A quiz on the map must not be replaced by one in the panel, as begin would drop it.
    if (const auto quiz = quizzes_.find(session.role->id);
        quiz != quizzes_.end() && quiz->second.isOnMap) {
        tellGifts(session, quiz->second);
        return NoticeServer::notice(session, "请先答完广场上的题目");
    }
    if (isOver(session, false)) {
        tellGifts(session, {});
        // There is nothing to show as a reward here, since leave paid it when the earlier quiz
        // ended.
        return tellEnd(session, "今天的题目已经答完，明天再来", {});
    }
    begin(session, false);
}

void QuizServer::enterMap(Session& session)
{
    if (isOver(session, true))
        return session.refuse("今天的题目已经答完，明天再来");
    if (part<DungeonServer>().isInside(session))
        return session.refuse("请先离开当前的地图");
    // The player must be on the map by the next tick, because onTick ends a map quiz whose player
    // isn't there.
    part<DungeonServer>().enter(session, settings()._sence_id);
    DungeonServer::countDown(session, secondsToWait);
    begin(session, true);
}

void QuizServer::begin(Session& session, bool isOnMap)
{
    // If the player comes from another quiz whose last question he has heard, he is paid for that
    // first.
    leave(session);
    Quiz& quiz = quizzes_[session.role->id] = {.isOnMap = isOnMap, .secondsLeft = secondsToWait};
    // On the map, enterMap has already started the countdown, and the gifts are told with the
    // first question.
    if (isOnMap)
        return;
    tellGifts(session, quiz);
    const auto wait = make<LeftDisplay>();
    wait->readyCountDown = secondsToWait;
    session.replyToWindow(quizWindow, 1, wait);
}

void QuizServer::closePanel(Session& session)
{
    // Closing the panel must not end a quiz on the map.
    if (const auto quiz = quizzes_.find(session.role->id);
        quiz != quizzes_.end() && !quiz->second.isOnMap)
        leave(session);
}

// A player who has heard the last question gets the reward for taking part.
void QuizServer::leave(Session& session)
{
    // The quiz is taken out before the reward is given, so a second call finds nothing and pays
    // nothing. References to the quiz are invalid afterwards.
    if (const auto quiz = quizzes_.extract(session.role->id);
        !quiz.empty() && isOver(session, quiz.mapped().isOnMap))
        give(session, settings()._dis_award);
}

void QuizServer::onLeave(Session& session)
{
    leave(session);
}

void QuizServer::onTick(double seconds)
{
    for (Session* const player : server().players()) {
        const auto found = quizzes_.find(player->role->id);
        if (found == quizzes_.end())
            continue;
        Quiz& quiz = found->second;
        if (quiz.isOnMap && !part<DungeonServer>().isInside(*player, settings()._sence_id)) {
            // This erases the quiz, so `quiz` must not be used after it.
            leave(*player);
            continue;
        }
        // Looks at the hero's place before the time runs down, so that judge goes by where he
        // stands in this very tick.
        if (quiz.isOnMap && quiz.stage == Stage::Asking)
            lookWhereHeStands(*player, quiz);
        if ((quiz.secondsLeft -= seconds) <= 0)
            goOn(*player, quiz);
    }
}

// Runs when the time of a stage is up. With five questions, it asks and judges the first, then the
// second and so on, and ends the quiz after the fifth was judged.
void QuizServer::goOn(Session& session, Quiz& quiz)
{
    // Must come before the check for the end, which is true as soon as the last question is asked.
    // Otherwise that question would not be judged.
    if (quiz.stage == Stage::Asking)
        return judge(session, quiz);
    if (quiz.isOnMap && quiz.answer > 0)
        // Puts out the ring of the last answer, as the player may have left it.
        setAnswer(session, quiz, 0);
    if (!isOver(session, quiz.isOnMap))
        ask(session, quiz);
    else
        end(session);
}

void QuizServer::ask(Session& session, Quiz& quiz)
{
    // The number is raised at once, and not after the answer. A player who leaves in the middle of
    // a question goes on with the next one when he returns that day.
    const int32_t number = ++progressOf(session, quiz.isOnMap).number;
    quiz.stage = Stage::Asking;
    quiz.secondsLeft = settings()._question_time;
    quiz.answer = 0;
    const auto question = make<LeftDisplay>();
    question->nQuestionId = questionOf(quiz.isOnMap, number);
    question->nCountDown = settings()._question_time;
    question->nQuestionIndex = number;
    question->nSurplusQuestion = settings()._question_num - number;
    session.replyToWindow(quizWindow, 1, question);
    // On the map the gifts are told once, after the first question. In the panel, begin has told
    // them already.
    if (quiz.isOnMap && !std::exchange(quiz.hasBegun, true))
        tellGifts(session, quiz);
}

void QuizServer::choose(Session& session, const C_S_Select_Answer& answer)
{
    const auto quiz = quizzes_.find(session.role->id);
    // The player may change his answer as often as he likes while the question runs, as judge
    // looks only at the last one.
    if (quiz != quizzes_.end() && !quiz->second.isOnMap && quiz->second.stage == Stage::Asking &&
        isWithin(answer.select, 1, 4))
        setAnswer(session, quiz->second, answer.select);
}

// Keeps the answer and sends it back, so that the client marks it. 0 stands for no answer and
// takes the mark away.
void QuizServer::setAnswer(Session& session, Quiz& quiz, int32_t answer)
{
    quiz.answer = answer;
    const auto choice = make<dischoose>();
    choice->nChoose = answer;
    session.replyToWindow(quizWindow, 8, choice);
}

void QuizServer::lookWhereHeStands(Session& session, Quiz& quiz)
{
    constexpr int32_t radius = 2;
    // Rings are numbered from 1 in the order of their table, and the number serves as the answer.
    // Outside the rings it stays 0, and where two overlap the later one counts.
    int32_t ring = 0, answer = 0;
    for (const auto& [id, row, _] : JsonDB::MapDaTiRingDBDict) {
        const List<int32_t> cell = TableText::numbers(row->_point, ';');
        ++ring;
        if (cellsBetween(session.role->x, session.role->y, cell[0], cell[1]) <= radius)
            answer = ring;
    }
    // This runs at each tick, so the client is told only when the answer changes.
    if (answer != quiz.answer)
        setAnswer(session, quiz, answer);
}

// Returns 0 if no quiz runs or no question was asked today. Between two questions it still gives
// the answer to the last one, and so it does during the wait of a quiz that goes on later in the
// day.
int32_t QuizServer::rightAnswer(const Session& session) const
{
    const auto quiz = quizzes_.find(session.role->id);
    if (quiz == quizzes_.end())
        return 0;
    const bool isOnMap = quiz->second.isOnMap;
    const int32_t number = progressOf(session, isOnMap).number;
    return number == 0 ? 0
                       : JsonDB::Get_question_databaseDB(questionOf(isOnMap, number))->_right_point;
}

// Tells the player whether he was right. A gift comes with the answer that earns it.
void QuizServer::judge(Session& session, Quiz& quiz)
{
    quiz.stage = Stage::Judged;
    quiz.secondsLeft = settings()._question_cache_time;
    const int32_t right = rightAnswer(session);
    // There is no right answer if a new day has begun meanwhile.
    const bool isRight = right != 0 && quiz.answer == right;
    const auto result = make<DisResult>();
    result->nChooseResult = isRight ? 1 : 2;
    // A player who stands in no ring gets no judgement, and sees only the right answer. In the
    // panel, giving no answer counts as wrong.
    if (quiz.answer > 0 || !quiz.isOnMap)
        session.replyToWindow(quizWindow, 2, result);
    if (!isRight) {
        const auto answer = make<DisRight>();
        answer->nRightAnswer = right;
        session.replyToWindow(quizWindow, 3, answer);
        return;
    }
    // Both forms of the quiz add to the same points of the week, but the right answers for the
    // gifts are counted for each form alone.
    ++session.role->state<Score>().points;
    const int32_t number = ++progressOf(session, quiz.isOnMap).rights;
    give(session, TableText::inRange(settings()._right_award, session.role->level));
    const auto rights = make<RightNum>();
    rights->nRight = number;
    session.replyToWindow(quizWindow, 5, rights);
    // The count goes up by one at a time, so testing for equality gives each gift once. With goals
    // of 2 and 4, the gifts come with the second and the fourth right answer, and not with the
    // third.
    for (const auto& [needed, gift] :
         {std::pair(settings()._need_right_1, settings()._gift_of_king),
          {settings()._need_right_2, settings()._gift_of_god}})
        if (number == needed) {
            give(session, gift);
            tellGifts(session, quiz);
        }
    session.replyToWindow(quizWindow, 9);
}

void QuizServer::tellGifts(Session& session, const Quiz& quiz)
{
    const int32_t rights = progressOf(session, quiz.isOnMap).rights;
    const auto gifts = make<GiftInfo>();
    gifts->nNeedRightOfKing = settings()._need_right_1;
    gifts->nNeedRightOfGod = settings()._need_right_2;
    // Whether a gift was earned isn't stored, but follows from the count of right answers.
    gifts->nStateOfKing = rights >= settings()._need_right_1;
    gifts->nStateOfGod = rights >= settings()._need_right_2;
    gifts->nAlreadyRight = make<RightNum>();
    gifts->nAlreadyRight->nRight = rights;
    // Only the first item of each gift is shown, so a gift must hold at least one.
    gifts->nKingItem = Rewards(settings()._gift_of_king).entries.at(0).typeId;
    gifts->nGodItem = Rewards(settings()._gift_of_god).entries.at(0).typeId;
    session.replyToWindow(quizWindow, 4, gifts);
}

void QuizServer::end(Session& session)
{
    // Pays the reward for taking part, since all questions have been asked. tellEnd after it only
    // shows what was given.
    leave(session);
    tellEnd(session, "周日按本周答对的题数排名发奖", settings()._dis_award);
}

// Gives nothing by itself. The rewards may be empty, as they are when openPanel finds the day's
// questions used up.
void QuizServer::tellEnd(Session& session, const Text& words, const Text& rewards)
{
    const auto awards = make<AwardInfo>();
    awards->listDAward =
        listOf(Rewards(rewards).entries, &EverydayAward::nItemId, &EverydayAward::nNum);
    awards->strRankCondition = words;
    session.replyToWindow(quizWindow, 6, awards);
}

}
