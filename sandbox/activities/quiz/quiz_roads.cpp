/*
 * Plays the quiz once in its panel and once on its map, against the running QuizServer. The roads
 * ask the server for the right answer, so they needn't know which questions the table holds. They
 * do so only after a question has appeared, since the server has no answer to tell before the
 * first one.
 */
#include "sandbox/activities/quiz/quiz_roads.h"

#include "sandbox/activities/quiz/quiz_server.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"

using sandbox::QuizServer;

Routine QuizRoad::travel()
{
    constexpr int32_t answers = 4, questions = 5;
    co_await enterAsVeteran();
    co_await tap("iconsmanager/玩法");
    co_await picture("games");
    co_await tap("iconsmanager/全民答题");
    co_await see("beforeBegin_go/tips_lbl", "即将开始");
    co_await picture("waiting");

    co_await see("titleDesc_lbl", "第1/5题");
    co_await see("myRank_lbl", "未上榜");
    // Takes the answer after the right one, with 4 wrapping round to 1: 2 % 4 + 1 = 3, and 4 % 4 +
    // 1 = 1. So it is wrong for each right answer from 1 to 4.
    const int32_t wrong = part<QuizServer>().rightAnswer(player()) % answers + 1;
    co_await tap("answerItem_grid/" + std::to_string(wrong) + "/bg_spr");
    co_await see("answerItem_grid/" + std::to_string(wrong) + "/rightState_spr");
    co_await picture("wrong-answer");

    co_await tap("排名奖励");
    co_await seconds(1);
    co_await picture("rewards-of-ranks");
    co_await tap("rankawardpanel/close_btn");
    for (int32_t number = 2; number <= questions; ++number) {
        // Until the next question is asked, rightAnswer still speaks of the last one, so the new
        // title must be seen first.
        co_await see("titleDesc_lbl", "第" + std::to_string(number) + "/5题");
        const Text right = std::to_string(part<QuizServer>().rightAnswer(player()));
        co_await tap("answerItem_grid/" + right + "/bg_spr");
        co_await see("answerItem_grid/" + right + "/rightState_spr");
    }
    co_await see("rightItem_tf/got");
    co_await see("myRank_lbl", "我的排名");
    co_await picture("gifts");
    co_await see("activityrewardpanel");
    co_await seconds(1);
    co_await picture("end");
    // Nothing is tapped here, as the panel has to go away by itself.
    co_await seeGone("activityrewardpanel");
    co_await picture("over");
    co_await tap("answerpanel/close_btn");
    co_await seeGone("answerpanel");
}

Routine MapQuizRoad::travel()
{
    const std::function isThere = [] { return world::mapId() == "dati"; };
    co_await enterAsVeteran();
    co_await tap("iconsmanager/日常");
    co_await tap("限时活动");
    co_await tap("13/goIn_btn");
    co_await expect("the map of the quiz", isThere);
    co_await see("content_lbl");
    co_await see("begin_go");
    co_await picture("question");
    // Questions on the map have two answers, of which 1 is A.
    const bool isA = part<QuizServer>().rightAnswer(player()) == 1;
    co_await tap(isA ? "a_go/go_btn" : "b_go/go_btn");
    co_await see(isA ? "a_go/select" : "b_go/select");
    co_await see("true_go");
    co_await picture("right-answer");
    // The hero stays in his ring. So this needs a later question whose right answer is the other
    // one.
    co_await see("false_go");
    co_await picture("wrong-answer");
    co_await expect(
        "the end", [] { return UIManager::IsPanelDisplay("activityrewardpanel"); }, 120);
    co_await seconds(1);
    co_await picture("end");
    co_await expect("the way home", [] { return world::mapId() == "village"; });
}
