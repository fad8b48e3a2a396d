/*
 * Shows the debris pieces of one system as rows still to be done and pictures already inlaid. Init
 * asks the server for the states, and each answer runs through setInfo, which rebuilds the view
 * while reusing the rows it has. Automatic tasking is paused while the panel is open and has to be
 * resumed on every way out. A guide can press the button for inlaying all pieces and then closes
 * the panel itself.
 */
#include "tasks/storyline/storyline_debris_panel_data.h"

#include "core/global.h"
#include "core/text/number_in.h"
#include "guides/guide_manager_logic.h"
#include "guides/guide_to.h"
#include "messages/TaskInfoSpace.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "tasks/xml_data_parse.h"
#include "ui/panels/interface_root.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"

using LogicLibrary::GuideManagerLogic;

void StorylineDebrisPanelData::onCreate()
{
    listen(1002, 22, &StorylineDebrisPanelData::setInfo);
}

void StorylineDebrisPanelData::Init(const Value& param)
{
    // Without a number in the parameter, the type set before is kept.
    mType = numberIn(param, mType);
    DisplayMap::setIsAutoTask(false);
    const auto request = make<TaskInfoSpace::msg_c_s_task_systemOpen_get_info>();
    request->systemType = mType;
    Global::SendLuaMsg("task", 111, request);
}

void StorylineDebrisPanelData::setInfo(
    const Ref<TaskInfoSpace::msg_s_c_task_systemOpen_info>& progress)
{
    // The gate opens for an answer of any type, even one that is not drawn below.
    inlaying.answered();
    info = progress;
    if (info->systemType == mType)
        CreatItem();
}

void StorylineDebrisPanelData::OneKeyClick()
{
    // Drops further clicks until the server has answered the first one.
    if (!inlaying.ask())
        return;
    const auto request = make<TaskInfoSpace::msg_c_s_task_systemOpen_inlay_fast>();
    request->systemType = mType;
    Global::SendLuaMsg("task", 113, request);
}

void StorylineDebrisPanelData::CloseClick()
{
    DisplayMap::setIsAutoTask(true);  // this also closes the panel
    XmlDataParse::mInstance->StartToDoTask(InterMsg::InterTask::mainTask);
}

// Lets automatic tasking go on, also if the panel was closed together with all others.
void StorylineDebrisPanelData::onDestroy()
{
    // After CloseClick tasking is already on, so nothing is left to do. It is also left alone if
    // there is no interface any more or the panel is on display again.
    if (!DisplayMap::IsAutoTask() && InterfaceRoot::current() &&
        !UIManager::IsPanelDisplay("storylinedebrispanel"))
        DisplayMap::setIsAutoTask(true);
}

void StorylineDebrisPanelData::CreatItem()
{
    const auto& pieces = info->stateList;
    // Sorts the answer's own list by key, because the position in it picks the picture of a piece.
    // Keys 12, 10 and 11 get the positions 2, 0 and 1.
    pieces.sort([](const auto& a, const auto& b) { return a->key < b->key; });
    SetDownTup(pieces.size());
    for (int32_t i = 0; i < pieces.size(); ++i) {
        showPiece(i, pieces[i]->state == debrisItemData::Inlaid);
        showRow(*pieces[i], i);
    }
    const bool canInlay = std::ranges::any_of(
        pieces.view(), [](const auto& piece) { return piece->state == debrisItemData::Found; });
    oneKey_redpoint_go->setActive(canInlay);
    Global::SetGreyRecursively(oneKey_btn->node(), !canInlay);
    // Comes after the loop has shown or hidden the rows, so the layout matches what is visible.
    itemParent_tf->reposition();
    debrisItem_sv->resetPosition();
    InitGuide();
}

void StorylineDebrisPanelData::showPiece(int32_t index, bool isInlaid)
{
    // A piece beyond the last picture still gets its row.
    if (index >= debrisList.size())
        return;
    debrisList[index]->node()->setActive(isInlaid);
    // The anchor's active state records that the effect is loaded, so repeated answers do not load
    // it again. Index 0 loads img_jhbaoyu1.
    if (const Ref<Sprite> anchor = debrisEffList[index]; isInlaid && !anchor->node()->active()) {
        anchor->node()->setActive(true);
        Global::LoadEffect("img_jhbaoyu" + std::to_string(index + 1), anchor);
    }
}

void StorylineDebrisPanelData::showRow(const TaskInfoSpace::SystemOpenTaskState& piece,
                                       int32_t index)
{
    // Rows are kept by key, so a later answer updates the same row instead of adding another.
    const bool isNew = !itemDic.has(piece.key);
    if (isNew)
        itemDic.add(piece.key, Global::AddWidget<debrisItemData>(itemParent_tf->node(),
                                                                 debrisItem_go->node()));
    const Ref<debrisItemData> row = itemDic.at(piece.key);
    // A new row gets its number counted from 1, which sets its icon; an existing one gets 0 and
    // keeps it.
    row->SetData(piece, isNew ? index + 1 : 0);
    // An inlaid piece leaves the list, as its picture now stands for it.
    row->node()->setActive(piece.state != debrisItemData::Inlaid);
}

void StorylineDebrisPanelData::SetDownTup(int32_t count)
{
    downTip_lbl->setText(Global::GetTip("DEBRIS_NUM", count));
}

void StorylineDebrisPanelData::InitGuide()
{
    constexpr GuideIdentify opening = GuideIdentify::GuideStoryLineOpenPanel;
    // The guided click does the same as a normal one and also starts the closing.
    const auto inlay = [this] {
        OneKeyClick();
        startRoutine(autoClose());
    };
    if (isLedHere(opening, opening))
        guideTo(GuideIdentify::GuideStoryLineInlay, oneKey_btn, {this, inlay}, After::Pause);
}

Routine StorylineDebrisPanelData::autoClose()
{
    co_await seconds(1);
    // The guide is moved on only if it still stands at the inlay step after the second. The panel
    // closes either way.
    if (const auto guide = ModelManager::Get<GuideManagerLogic>();
        guide->CheckIsGuideInPanel(GuideIdentify::GuideStoryLineInlay))
        guide->DoNextGuideStep();
    CloseClick();
}
