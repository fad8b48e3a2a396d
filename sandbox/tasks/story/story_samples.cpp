/*
 * Shows the story's windows with made-up data, without a server's answers. A sample first gives
 * the client what its window reads, such as a role, the items or a chapter, and then opens the
 * window. The data goes in either as an argument of the opening or through a call on the opened
 * panel.
 */
#include "sandbox/tasks/story/story_samples.h"

#include "core/global.h"
#include "dungeons/story_copies/story_copies_panel.h"
#include "engine/animation/tween.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "messages/CommonSpace.h"
#include "messages/TaskInfoSpace.h"
#include "messages/copy_checkpoint.h"
#include "sandbox/samples/windows.h"
#include "tasks/storyline/letter_panel_data.h"
#include "tasks/storyline/storyline_debris_panel_data.h"
#include "tasks/storyline/storyline_manager.h"
#include "ui/panels/ui_manager.h"

namespace {

// The narration, the fade, the boss picture and the chapter's card open without this; the other
// samples call it first, some of them through walkTheStoryline().
void becomeStoryReader()
{
    WindowSamples::enterAs(32);
    Sample::learnItems();
}

// Tells the client about a chapter of which two sections are passed.
void walkTheStoryline()
{
    becomeStoryReader();
    // The manager is registered and initialised before it gets the chapter. The chapter must be in
    // place before a window opens, since storylinsectiondetailpanel() looks up section 2 of
    // chapter 1 in it.
    const auto manager = make<StorylineManager>();
    Global::uiMsgReceive->allManagers.set("StorylineManager", manager);
    manager->Init();
    const auto chapter = make<copy_checkpoint::S_C_Chapter_Info>();
    chapter->chapter = 1;
    chapter->param = make<copy_checkpoint::Params>();
    // The id is chapter * 1000 + section, so 1002 is the second section, the last one with stars
    // below.
    chapter->passMaxCopyId = 1002;
    for (const int32_t stars : {3, 2, 0}) {
        chapter->list.add(make<copy_checkpoint::CheckpointInfo>());
        // The entry is already in the list, so the ids run 1, 2, 3. The stars add up to 5.
        chapter->list.back()->id = chapter->list.size();
        chapter->list.back()->star = stars;
        chapter->starSum += stars;
    }
    manager->OnStoryChapterInfoUpdate(chapter);
}

}

void StorySamples::storytalkpanel()
{
    becomeStoryReader();
    UIManager::Open("storytalkpanel", ValueMap{{"dialogID", 1}, {"isSelf", false}});
}

void StorySamples::storynarrationpanel()
{
    UIManager::Open("storynarrationpanel", 1001);
}

void StorySamples::storyfadepanel()
{
    // With a single key the curve has the same value throughout, so the fade stands half way for
    // its whole second.
    const auto half = make<Curve>(List<CurveKey>{{0, 0.5f}});
    UIManager::Open("storyfadepanel", ValueMap{{"curve", half}, {"duration", 1.f}});
}

void StorySamples::storybosspicturepanel()
{
    UIManager::Open("storybosspicturepanel", 1);
}

void StorySamples::chapterbegin()
{
    // The semicolons part the chapter's number, its title and two lines of verse.
    UIManager::Open("chapterbegin",
                    ValueMap{{"chapter", "12;星陨之谷;天外飞星落此间，;石人千载守空山。"}});
}

void StorySamples::letterpanel()
{
    becomeStoryReader();
    // The callback presses the opening button on the new panel, so that the sample shows the
    // letter's inside.
    UIManager::Open("letterpanel", {}, 0, {}, [](const Ref<Node>& panel) {
        panel->component<LetterPanelData>()->OnClickOpenBtn();
    });
}

void StorySamples::storylinedebrispanel()
{
    becomeStoryReader();
    const auto info = make<TaskInfoSpace::msg_s_c_task_systemOpen_info>();
    info->systemType = 1;
    // One piece in each state and a second missing one: 2 is inlaid, 1 found and 0 missing, as in
    // the server's PieceState. The keys run from 1 to 4.
    for (const int32_t state : {2, 1, 0, 0}) {
        info->stateList.add(make<TaskInfoSpace::SystemOpenTaskState>());
        info->stateList.back()->key = info->stateList.size();
        info->stateList.back()->state = state;
    }
    open<StorylineDebrisPanelData>("storylinedebrispanel")->setInfo(info);
}

void StorySamples::storylinepanel()
{
    walkTheStoryline();
    openPanel("storylinepanel");
}

void StorySamples::storylinsectiondetailpanel()
{
    walkTheStoryline();
    UIManager::Open("storylinsectiondetailpanel", StorylineManager::GetStorylineInfo(1, 2));
}

void StorySamples::sotrylinesweeppanel()
{
    becomeStoryReader();
    const auto run = make<copy_checkpoint::SweepNode>();
    // A single run with two kinds of items is enough, as the list below holds the same node three
    // times.
    for (const auto& [type, count] : {std::pair(19011, 500), {1170, 2}}) {
        run->items.add(make<CommonSpace::ItemNode>());
        run->items.back()->nItemID = type;
        run->items.back()->nCount = count;
    }
    UIManager::Open("sotrylinesweeppanel", List<Ref<copy_checkpoint::SweepNode>>{run, run, run});
}

void StorySamples::pubsweeppanel()
{
    becomeStoryReader();
    const auto offers = make<OldSweepParam>();
    // These offers reach the panel through OldInit() after it has opened, not as an argument of
    // the opening.
    offers->award = Global::ParseAwardMsg(1509);
    offers->first = {.scale = 1.5f, .cost = 15};
    open<PubSweepPanelData>("pubsweeppanel")->OldInit(104, 3, nullptr, offers);
}
