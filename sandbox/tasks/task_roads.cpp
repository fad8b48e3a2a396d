/*
 * Plays through the tasks in the running client and waits at each point for what the client shows
 * or holds. TasksRoad and the roads derived from it rest on goOnUntil, which glances at a
 * condition and meanwhile lets doWhatIsAsked tap the next thing; hearOut uses it to reach a talk
 * and then taps through the talk. The other roads name their taps one by one, or only wait.
 * Several roads also change the server's state directly, through its parts, to start from a known
 * point.
 */
#include "sandbox/tasks/task_roads.h"

#include "actors/hero/player3d_main.h"
#include "guides/guide_manager_logic.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/combat/monster_server.h"
#include "sandbox/guides/guide_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/tasks/business_server.h"
#include "sandbox/tasks/task_server.h"
#include "sandbox/tour/figure.h"
#include "sandbox/tour/finger.h"
#include "sandbox/world.h"
#include "sandbox/world/guest.h"
#include "sandbox/world/inhabitants.h"
#include "sandbox/world/map_server.h"
#include "tasks/npc_talk/npc_talk_panel.h"
#include "tasks/story/story_manager.h"
#include "tasks/xml_data_parse.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"

#include <fmt/format.h>

namespace sandbox {

namespace {

// A task that the client doesn't hold counts as step 0, so a caller can't tell it from one held at
// step 0. This reads the client's record, not the server's, so it changes only after the server's
// message has arrived.
int32_t stepOfTask(int32_t task)
{
    const auto held = world::self()->mTasks.get(task);
    return held ? held->mState : 0;
}

// The test is "at least", not "equal": a task that runs from step 8 to 9 between two glances still
// satisfies mainTaskAt(8).
std::function<bool()> mainTaskAt(int32_t step)
{
    return [=] { return stepOfTask(InterMsg::InterTask::mainTask) >= step; };
}

std::function<bool()> listShows(Text words)
{
    return [=] { return Finger::read("labelContent").find(words) != Text::npos; };
}

bool isTalking()
{
    return NpcTalkPanel::Instance->objContent->active();
}

bool isWatching()
{
    return StoryManager::_instance()->IsPlayStorying();
}

}

Routine TasksRoad::travel()
{
    co_await enterAsBeginner();
    co_await see("labelContent", "村长");
    co_await picture("first-task");
    co_await hearOut("elder");
    co_await hearOut();
    co_await goOnUntil("the first herb", listShows("(1/2)"));
    co_await picture("gathering");
    co_await hearOut();

    co_await see("mContentLab", "落霞狼影");
    co_await seconds(1);
    co_await picture("chapter");
    co_await goOnUntil("the wolves' cutscene", isWatching);
    co_await see("picture_tex");
    co_await picture("cutscene");
    co_await goOnUntil("a fight",
                       [] { return DisplayMap::mTarget->AttackTarget() && !isWatching(); });
    co_await picture("wolves");
    co_await hearOut("guard");
    co_await expect("the level gate", mainTaskAt(8));
    co_await picture("level-gate");

    // This is the pedlar, whose reward brings the level that the main task asks for.
    co_await hearOut();
    co_await hearOut();
    co_await expect("the forge's turn", mainTaskAt(9));
    co_await expect("level 10", [] { return world::self()->mLevel >= 10; });
    co_await goOnUntil("the forge", [] { return bool(Finger::shown("QHButtonBG")); });
    co_await picture("forge");
    co_await goOnUntil("the smith's turn", mainTaskAt(10));
}

// Takes the main task on from step 26, one step per round: the round for 26 waits for step 27, and
// the last, for 52, waits for 53. The level starts at 42, so whatever is missing up to
// veteranLevel has to come on the way.
Routine LaterTasksRoad::travel()
{
    constexpr int32_t firstStep = 26, firstLevel = 42, lastStep = 52;
    co_await enterAsBeginner();
    part<GuideServer>().makeVeteran(*player().role);
    ModelManager::Get<LogicLibrary::GuideManagerLogic>()->ReqGuideState();
    co_await tap("begin_btn");
    co_await seconds(1);  // The guides must be over before the level rises, or it would start them.
    part<CharacterServer>().setLevel(player(), firstLevel);
    part<TaskServer>().set(player(), InterMsg::InterTask::mainTask, {.state = firstStep});
    for (int32_t step = firstStep; step <= lastStep; ++step) {
        co_await goOnUntil(fmt::format("the end of step {}", step), mainTaskAt(step + 1));
        co_await seconds(1);
        // hearOut begins by waiting for a talk and would fail if none came, so it's called only
        // when one is open.
        if (isTalking())
            co_await hearOut();
        UIManager::CloseAll();
    }
    co_await expect("the last level",
                    [] { return world::self()->mLevel >= CharacterServer::veteranLevel; });
    co_await picture("end");
}

Routine AmbushRoad::travel()
{
    constexpr int32_t kind = 2001, mostBlows = 60;
    constexpr int64_t scratch = 1;
    co_await enterAsBeginner();
    co_await hearOut();
    co_await tap("closeBtn");  // closes the handbook that the elder has given him
    Land& land = part<MapServer>().landOf(player());
    Thing& wolf =
        part<MapServer>().add(land, monsterAt(kind, player().role->x + 2, player().role->y));
    const uint32_t id = wolf.id;
    part<MonsterServer>().hurt(land, wolf, scratch, Fighter(player()));
    co_await expect("a bite", [] { return world::self()->mHp < world::self()->mMaxHp; });
    co_await picture("bitten");

    // A missing record counts as beaten too, since the client may have dropped the wolf before
    // this could see it dead.
    const auto isBeaten = [id] {
        const auto record = world::record(id);
        return !record || record->mDead != 0;
    };
    for (int32_t blow = 0; blow < mostBlows && !isBeaten(); ++blow) {
        co_await tap("NeedHide/Attack");
        co_await seconds(0.3);
        if (blow == 1)
            savePicture("strikes-back");
    }
    // The loop ends by the wolf's death or after 60 blows, which take at least 18 seconds; this
    // check tells the two apart.
    co_await expect("the wolf's end", isBeaten, 1);
    co_await picture("beaten");
    co_await goOnUntil("the next talk", isTalking);
}

// Waits for a talk, then taps through it until it closes. The picture is taken in the second
// round, after one tap, so a talk that closes at the first tap leaves none, and an empty name asks
// for none.
Routine TasksRoad::hearOut(Text pictureName)
{
    co_await goOnUntil("a talk", isTalking);
    for (int32_t line = 0; isTalking(); ++line) {
        co_await seconds(1);
        if (line == 1 && !pictureName.empty())
            co_await picture(pictureName);
        co_await tap("bg_btn");
        co_await seconds(0.3);
    }
}

// Glances every 0.2 seconds, 599 times at most, which is about 120 seconds plus the time of the
// deeds. Every eighth glance does a deed, so the first comes after about 1.4 seconds. The
// condition is tested before each deed, so nothing more is tapped once it holds. The loop itself
// gives up silently, and the expect after it reports an outcome that hasn't come.
Routine TasksRoad::goOnUntil(Text outcome, std::function<bool()> hasCome)
{
    constexpr int32_t longest = 600, glancesPerDeed = 8;
    for (int32_t glance = 1; glance < longest && !hasCome(); ++glance) {
        if (glance % glancesPerDeed == 0)
            co_await doWhatIsAsked();
        co_await seconds(0.2);
    }
    co_await expect(outcome, hasCome, 1);
}

// Does what a player would do next: he taps what a guide points at, closes what it has opened, or
// taps the first task in the list.
Routine TasksRoad::doWhatIsAsked()
{
    const auto guides = ModelManager::Get<LogicLibrary::GuideManagerLogic>();
    Ref<Node> wanted = Finger::reachable("closeBtn");
    // A guide's target goes first, even before an open window's closeBtn. While a guide runs
    // without a tip, only closeBtn can be tapped. The task list comes last, when there is nothing
    // to close, no guide runs and no task is under way.
    if (const Ref<GuideTipParam> tip = guides->allBtnDic.get(guides->guideStep);
        guides->isGuiding && tip)
        wanted = tip->target;
    else if (!wanted && !guides->isGuiding && !DisplayMap::mIsDoingTask())
        wanted = Finger::reachable("itemGrid/minitaskitem(Clone)");
    if (!wanted)
        co_return;
    Finger::touch(wanted, Phase::Began);
    co_await nextFrame();
    Finger::touch(wanted, Phase::Ended);
}

// Only waits where TasksRoad taps: with the guides done, the client has to set out by itself after
// each step. The longer waits have limits of their own, from 120 to 240, because the walking and
// fighting happen within them.
Routine AutoTasksRoad::travel()
{
    co_await enterAsBeginner();
    part<GuideServer>().makeVeteran(*player().role);
    ModelManager::Get<LogicLibrary::GuideManagerLogic>()->ReqGuideState();
    co_await expect("the second chapter", mainTaskAt(5), 240);
    co_await see("mContentLab", "落霞狼影");
    co_await expect("the wolves' cutscene", isWatching, 120);
    co_await expect("the level gate", mainTaskAt(8), 180);
    co_await expect("the forge's turn", mainTaskAt(9), 240);
    co_await seconds(1);
    co_await picture("end");
}

// Taps words that cover their own button.
Routine PeopleRoad::tapWords(Text words)
{
    co_await see(words);
    for (const Phase phase : {Phase::Began, Phase::Ended}) {
        Finger::touch(Finger::shown(words), phase);
        co_await nextFrame();
    }
}

Routine PeopleRoad::travel()
{
    co_await enterAsVeteran();
    part<MapServer>().place(player(), 33, 30);
    co_await tapNpc(Elder);
    co_await see("mShowDesc", "伤人了");
    co_await picture("greeting");
    co_await tap("bg_btn");
    co_await hearThePedlar();
    co_await buyAndSell();
    co_await helpTheSmith();

    Guest guest(*world().game, {.account = "guest", .name = "阿青", .job = 101, .gender = 201});
    part<MapServer>().place(*world().game->players().back(), 27, 25);
    part<MapServer>().place(player(), 28, 26);
    co_await tapNpc(Elder);
    co_await see("mTargetPrefPanel/mNameLab");
    co_await picture("chooser");
    co_await tap("npctargetitem(Clone)");
    co_await expect("the elder's greeting", isTalking);
}

Routine PeopleRoad::hearThePedlar()
{
    part<MapServer>().place(player(), 33, 36);
    // One of his tasks ends at the pedlar, but he hasn't come for it, so the pedlar only greets
    // him.
    co_await tapNpc(Pedlar);
    co_await see("mShowDesc", "不要错过");
    co_await picture("pedlar");
    co_await tap("看看货物");
    co_await see("newdialogcontrollerspecial");
    co_await tap("newdialogcontrollerspecial/close_btn");
    // Moves the task on in the server, so that it no longer ends at the pedlar. Until then his
    // talk is the mere greeting seen above; the next tap on him has to bring the lines about
    // recharging.
    part<TaskServer>().finishStep(player(), 1001);
    co_await tapNpc(Pedlar);
    co_await tapWords("充值活动");
    co_await tap("连续充值");
    co_await see("rechargeactivitypanel/labelText", "连续三日");
    co_await picture("recharge-activities");
    co_await tap("rechargeactivitypanel/close_btn");
}

Routine PeopleRoad::buyAndSell()
{
    co_await tapNpc(Pedlar);
    co_await tap("dialogcheckbox/CheckBox");
    co_await picture("stall");
    co_await tap("newdialogcontrollerspecial/mBg");
    co_await tap("buypanel/add_btn");
    co_await see("buypanel/mTotalPriceLabel", "200");
    co_await picture("potions");
    co_await tap("buypanel/buy_btn");
    co_await seeGone("buypanel");

    co_await tapNpc(Pedlar);
    co_await tapWords("看看货摊");
    co_await tap("portableshop/小飞鞋");
    co_await see("portableshop/mBuyItemTotal", "80");
    co_await picture("all-his-goods");
    co_await tap("portableshop/buy_btn");
    co_await tap("portableshop/出售");
    co_await tap("portableshop/装备");
    co_await see("portableshop/铁剑");
    co_await picture("old-things");
    co_await tap("portableshop/铁剑");
    co_await tap("commtip/确定");
    co_await seeGone("portableshop/铁剑");
    co_await tap("portableshop/close_btn");
}

Routine PeopleRoad::helpTheSmith()
{
    part<MapServer>().place(player(), 25, 30);
    co_await tapNpc(Smith);
    co_await see("ListLabel", "毒液");
    co_await picture("offer");
    co_await tap("mButtonStateImg");
    // From here to the thanks the road taps nothing, so the client has to gather the toadstools
    // and walk back by itself. Step 1 is the gathering and step 2 the return, and each may take up
    // to the limit of 90.
    co_await expect("the smith's task", [] { return stepOfTask(1002) == 1; });
    co_await expect("the toadstools' end", [] { return stepOfTask(1002) == 2; }, 90);
    co_await expect("the smith's thanks", isTalking, 90);
    co_await tap("JumpOverBtnSpr");
    co_await expect("the task's end", [] { return !XmlDataParse::mInstance->mTaskMap.has(1002); });
}

Routine BusinessRoad::travel()
{
    constexpr int32_t shard = 5004;
    co_await enterAsVeteran();
    // Takes exactly as many shards as he holds, so none are left, whatever number he starts with.
    // 5004 is an item here, though a task of the business run has the same number.
    part<BelongingsServer>().subtract(player(), shard,
                                      player().role->state<Belongings>().count(shard));
    co_await seconds(1);
    co_await picture("list");
    co_await tap("本轮已完成0/6");
    co_await see("taskProgress_label", "0/6");
    co_await picture("tasks");
    co_await tap("btn_loading");
    co_await tap("btn_finish");
    co_await see("taskProgress_label", "1/6");

    co_await tap("商队货架");
    co_await tap("5006_state|2/ground");
    co_await see("curTaskMsg_lbl", "赤炎晶");
    co_await picture("shelf");
    co_await tap("seekHelp_btn");
    co_await tap("确定");
    co_await expect("the call for aid",
                    [&] { return player().role->state<BusinessServer::Run>().callsForAid == 1; });

    co_await tap("5002_state|2/ground");
    co_await tap("goTo_btn");
    co_await expect("the herbalist", isTalking);
    co_await tap("JumpOverBtnSpr");
    co_await tap("本轮已完成1/6");
    co_await tap("商队货架");
    co_await tap("finish_btn");
    co_await see("title_lbl", "2/6");
    co_await tap("getReward_btn");
    co_await tap("receive_btn");
    co_await see("btnLabel_lbl", "已领取");
    co_await picture("ring-award");
    co_await tap("runbusinesstaskrewardpanel(Clone)/close_btn");
    co_await aidAnother();
    co_await turnToMainTask();
}

Routine BusinessRoad::turnToMainTask()
{
    // TaskServer::makeVeteran puts the main task at its last step, so the road sets it back to
    // step 4, which leads to the guard.
    part<TaskServer>().set(player(), InterMsg::InterTask::mainTask, {.state = 4});
    co_await tap("主线任务");
    co_await see("label_taskName_lbl", "送药");
    co_await picture("main-task");
    co_await tap("go_btn");
    co_await expect("the guard", isTalking);
}

// Helps another player, as if he had tapped that player's call in the chat.
Routine BusinessRoad::aidAnother()
{
    constexpr int32_t box = 5001, boxKey = 500102;
    Guest guest(*world().game, {.account = "guest", .name = "阿青", .job = 101, .gender = 201});
    // back() is the guest only once she is in the list; with one player it would be the hero's own
    // session.
    co_await expect("another player", [&] { return world().game->players().size() == 2; });
    Session& other = *world().game->players().back();
    // Prepares by hand what her call for aid would have left in the server: the box is held at
    // step 2, and its key is among those sought for. The link below then names her role and that
    // key, as in event:req_taskRunBusiness_7_500102 for a role 7.
    part<TaskServer>().set(other, box, {.state = 2});
    other.role->state<BusinessServer::Run>().soughtFor.insert(boxKey);
    XmlDataParse::mInstance->runPlayersLink(
        fmt::format("event:req_taskRunBusiness_{}_{}", other.role->id, boxKey));
    co_await see("content_lbl", "强化石x3");
    co_await picture("aid");
    co_await tap("use_btn");
    co_await expect("her box, loaded",
                    [&] { return other.role->state<Tasks>().held.at(box).state == 3; });
}

}
