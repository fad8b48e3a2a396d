/*
 * Plays the story in a running client and checks it from both sides: by what the windows show, and
 * by what the server keeps in the role. Each travel() is a coroutine that brings a role into a
 * known state and then waits for its steps in order, so the numbers awaited follow from the steps
 * before them. Where a road changes the role's state directly, the client has to be told as well,
 * or it would go on with what it heard before.
 */
#include "sandbox/tasks/story/story_roads.h"

#include "guides/guide_manager_logic.h"
#include "protocol/records/item.h"
#include "sandbox/dungeons/story_copies/story_copy_server.h"
#include "sandbox/guides/guide_server.h"
#include "sandbox/tasks/story/story_server.h"
#include "sandbox/tasks/task_server.h"
#include "sandbox/world/map_server.h"
#include "tasks/story/story_manager.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"

using InterMsg::InterTask;

namespace sandbox {

Routine CutsceneRoad::travel()
{
    co_await enterAsBeginner();
    // Only the guide state becomes a veteran's. The story state is left alone, because watch()
    // needs cutscene 1 to be unseen: its wait for the end would otherwise hold at once.
    part<GuideServer>().makeVeteran(*player().role);
    ModelManager::Get<LogicLibrary::GuideManagerLogic>()->ReqGuideState();
    part<MapServer>().travel(player(), "field", 24, 24);
    co_await seconds(3);
    part<TaskServer>().set(player(), InterTask::mainTask, {.state = 5});
    co_await see("mContentLab", "落霞狼影");
    co_await seconds(1);
    co_await picture("chapter");
    co_await see("labelContent", "山猪");
    co_await watch();
    co_await skip();
}

// The hero's first task may have led him back to the elder, to whom he then listens before the
// cutscene begins.
Routine CutsceneRoad::watch()
{
    part<TaskServer>().set(player(), InterTask::mainTask, {.state = 6});
    co_await goOnUntil("a cutscene", [] { return StoryManager::_instance()->IsPlayStorying(); });
    co_await see("poetryTrans");
    co_await picture("poem");
    co_await see("labelTalkContent", "追兵");
    co_await seconds(1);
    co_await picture("narration");
    co_await see("picture_tex");
    co_await seconds(0.5);
    co_await picture("boss");
    co_await see("labelTalkContent", "出洞来了");
    co_await picture("guard");
    co_await see("labelTalkContent", "交给我");
    co_await picture("hero");
    // What the screen shows doesn't prove the end. The client has to report it, upon which
    // StoryServer::noteCutscene() adds 1 to this set.
    co_await expect("its end, told to the server", [&] {
        return player().role->state<StoryServer::Story>().cutscenesSeen.contains(1);
    });
    co_await picture("back");
}

// Shows the cutscene again, as to a player who comes back without having seen it, and skips it.
Routine CutsceneRoad::skip()
{
    // The reference stays good after the reset below, which assigns to the same Story, so the
    // later wait reads the emptied set and what is added to it.
    const auto& seen = player().role->state<StoryServer::Story>().cutscenesSeen;
    // This has to come before tellCutscenes(), or the client would be told again that cutscene 1
    // is seen.
    player().role->state<StoryServer::Story>() = {};
    StoryManager::_instance()->Dispose();
    part<StoryServer>().tellCutscenes(player());
    part<TaskServer>().set(player(), InterTask::mainTask, {.state = 6});
    co_await see("poetryTrans");
    co_await tap("storyskippanel(Clone)/bg_btn");
    co_await expect("its early end", [&] { return seen.contains(1); }, 1);
    co_await tap("itemGrid/minitaskitem(Clone)");
    co_await expect(
        "a wolf slain",
        [&] { return player().role->state<Tasks>().held.at(InterTask::mainTask).count > 0; }, 90);
}

Routine StorylineRoad::travel()
{
    // The veteran's sections have 3, 3, 2 and 1 stars, which make the 9 of 9/27.
    co_await enterAsVeteran();
    co_await tap("仙途");
    co_await see("chapterRewardTitle_label", "9/27");
    co_await seconds(2);
    co_await picture("chapter");
    co_await fightSection();
    co_await sweepAndClaim();
    co_await tap("rightArrow_btn");
    co_await see("chapterName_label", "黑风岭");
    co_await seconds(2);
    co_await picture("chapter-ahead");
    co_await tap("storylinepanel(Clone)/close_btn");

    // A meal is only served while the local hour is below the end hour of one in the table, so
    // these steps depend on the clock.
    co_await tap("mealBtn");
    co_await picture("meal");
    co_await tap("btnGet");
    co_await see("已领取");
    co_await tap("storylinestrengthpanel(Clone)/close_btn");
    co_await playCopies();
}

// Three stars for one more section turn 9 into 12, which takes a victory within 30 seconds. The
// challenge spent on it leaves 9.
Routine StorylineRoad::fightSection()
{
    co_await tap("chanllengeBtn");
    co_await see("rewardTitle_label", "首通奖励");
    co_await picture("section");
    co_await tap("challenge_btn");
    co_await fightOn("trial");
    co_await see("chapterRewardTitle_label", "12/27");
    co_await see("leftChallengeTimes_label", "9");
    co_await seconds(3);
}

// Goes on with the 9 challenges left by fightSection(): five sweeps leave 4, and the one bought
// makes 5. The chest depends on the stars alone, which sweeping doesn't change.
Routine StorylineRoad::sweepAndClaim()
{
    co_await tap("落霞渡");
    co_await tap("sweepFiveTimes_btn");
    co_await see("第5次扫荡");
    co_await picture("swept");
    co_await tap("sure_btn");
    co_await see("challengeTimesLeft_label", "4");
    co_await tap("storylinsectiondetailpanel(Clone)/more_btn");
    co_await picture("purchase");
    co_await tap("buy_btn");
    co_await see("challengeTimesLeft_label", "5");
    co_await tap("cancel_btn");
    co_await tap("storylinsectiondetailpanel(Clone)/close_btn");

    co_await tap("img_cglb");
    co_await picture("chest");
    co_await tap("btnGet");
    co_await see("finishTip_go");
}

Routine StorylineRoad::playCopies()
{
    auto& copies = player().role->state<StoryCopyServer::Copies>();
    co_await tap("Fold");  // the fight has folded the icons away
    co_await seconds(1);
    co_await tap("副本");
    co_await tap("剧情副本");
    co_await see("restCount_lbl", "免费");
    co_await picture("copies");
    co_await tap("群狼夜袭");
    co_await see("restCount_lbl", "2次");
    // The free sweep uses up one of the two, so 2次 becomes 1次.
    co_await tap("sweepButton_btn");
    co_await picture("copy-sweep");
    co_await tap("sweepFree_btn");
    co_await see("restCount_lbl", "1次（每日");
    co_await tap("黑风劫道");
    co_await see("restCount_lbl", "免费");
    co_await tap("enterButton_btn");
    co_await fightOn("legend");
    co_await expect("the cleared copy", [&] { return copies[3].bestSeconds > 0; });
}

// The name is taken by value, so that the coroutine's frame keeps its own copy across the waits.
// It is both the map to arrive at and the name of the picture.
Routine StorylineRoad::fightOn(Text map)
{
    co_await expect("the way to " + map, [&] { return world::mapId() == map; });
    co_await seconds(2);
    if (DisplayMap::mAutoFightState != DisplayMap::hooking)
        co_await tap("objHookButton");
    co_await picture(map);
    co_await tap("leaveButton_btn");
    co_await expect("the way back", [] { return world::mapId() == "village"; });
}

Routine JadeRoad::travel()
{
    co_await enterAsVeteran();
    // Leaves only piece 1 of the veteran's four, which is 25 percent. The jade mustn't be whole
    // here, as the letter comes with the request that completes it. The main task has to be far
    // enough for the other pieces to count as found.
    player().role->state<StoryServer::Story>().piecesInlaid = {1};
    // On entering, the client heard of a whole jade, so it has to be told again.
    part<StoryServer>().tellJade(player());
    co_await tap("仙途宝玉");
    co_await tap("gobtn_btn");
    co_await see("piece2");
    co_await picture("half");
    co_await tap("oneKey_btn");
    co_await see("title_lbl", "亲启");
    co_await seconds(0.5);
    co_await picture("letter");
    co_await tap("text_lbl");
    co_await seeGone("text_lbl");
    co_await tap("仙途");
    co_await see("chapterName_label", "落霞原");
}

}
