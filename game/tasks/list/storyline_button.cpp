/*
 * Runs one button by the list of tasks, whose click, look and hint hand change as functions open
 * and progress arrives. A character load drops the chapters' manager; a check fetches it once the
 * level allows, its init event requests the chapter info, and the event after that draws the next
 * section. A page of goals is drawn through the same two methods, ShowTex and ShowModel, and a
 * section drawn afterwards replaces it. The manager and the page number are kept between events
 * and decide whether work is repeated.
 */
#include "actors/panel_models/ui_3d_model.h"
#include "actors/panel_models/ui_3d_model_mgr.h"
#include "config/json_db.h"
#include "config/table_text.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/scene/transform_helpers.h"
#include "core/text/parse.h"
#include "engine/widgets/events.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "messages/AchieveSystem.h"
#include "messages/TaskInfoSpace.h"
#include "protocol/inter_protocol.h"
#include "settings/functions/system_open_util.h"
#include "tables/achievement_attrDB.h"
#include "tables/checkpoints_copyDB.h"
#include "tasks/list/mini_task_controller_data.h"
#include "tasks/storyline/storyline_manager.h"
#include "tasks/storyline/storyline_proxy.h"
#include "ui/kit/common_picture.h"
#include "ui/red_points/red_point_tips_data.h"

namespace {

// The height of the hand that points at the list of tasks. It depends on whether the button leads
// to the goals, the jade or the chapters.
constexpr float handPlain = 55, handWithDebris = 80, handWithChapters = 112;

}

void MiniTaskControllerData::setUpStorylineButton()
{
    using Id = InterMsg::InterProtocol;
    listen("STORYLINE_MANAGER_INIT_FINISH", &MiniTaskControllerData::OnStorylineManagerInitFinish);
    listen("STORYLINE_CHAPTERINFO_UPDADE_PANEL", &MiniTaskControllerData::OnInfoObjectChanges);
    listen("STORYLINE_BUY_CHALLENG_TIMES_UPDATE_PANEL",
           &MiniTaskControllerData::OnRefreshChallengeTimes);
    listen("TargetPanelLogic_TotalPage_Data", &MiniTaskControllerData::Recieve_TotalPageData);
    listen(Id::cNotifyLevelChange, &MiniTaskControllerData::OnCheckStorylineOpen);
    listen(Id::cNotifyCharacterLoad, &MiniTaskControllerData::beginStoryline);
    listen(Id::cNotifyCharacterLoad, &MiniTaskControllerData::OnLevelUp);
    listen(LocalMsgType::LEVELUP, &MiniTaskControllerData::OnLevelUp);
    listen(LocalMsgType::FRESH_RED_POINT, &MiniTaskControllerData::OnUpdateRedPoint);
    // The goals are the first target; reports of progress later replace it with the jade or the
    // chapters.
    achieveOpen->events().click = {this, &MiniTaskControllerData::OnClickOpenAchievement};
    TransformUtil::SetY(zhiyinObj, handPlain);
    // Sets the button's visibility at once, without waiting for the first event.
    OnLevelUp();
}

void MiniTaskControllerData::OnClickOpenAchievement()
{
    SystemOpenUtil::OpenPanel(FunctionId::goals);
}

void MiniTaskControllerData::OnClickDebrisBtn()
{
    SystemOpenUtil::OpenPanel(FunctionId::debris);
}

void MiniTaskControllerData::GoAchieve()
{
    SystemOpenUtil::OpenPanel(FunctionId::storyline);
}

void MiniTaskControllerData::ResetDebrisBtn()
{
    achieveOpen->events().click = {this, &MiniTaskControllerData::OnClickDebrisBtn};
}

void MiniTaskControllerData::OnCheckOpenDebrisBtn()
{
    if (!isFunctionOpen(FunctionId::debris))
        return;
    TransformUtil::SetY(zhiyinObj, handWithDebris);
    // Must come before the two lines below: it sets storyline_go by whether the goals are open,
    // and would hide the node again if it ran last.
    OnLevelUp();
    debris_go->setActive(false);
    storyline_go->setActive(true);
}

void MiniTaskControllerData::OnRefreshDebrisProgress(const Ref<Stream>& schedule)
{
    constexpr int32_t storyline = 1, complete = 100;
    for (const auto& progress :
         Global::ProtoDeserialize<TaskInfoSpace::msg_s_c_task_systemOpen_schedule>(schedule)
             ->list) {
        // The message can carry the progress of several systems, and only this one concerns the
        // button.
        if (progress->systemType != storyline)
            continue;
        mFinishDebris = progress->scale == complete;
        // A scale of 40 adds "40%" to the name; at 100 the name stands alone.
        systemName->setText(Global::GetTip("StorylineSystemName") +
                            (mFinishDebris ? "" : std::to_string(progress->scale) + "%"));
        if (mFinishDebris) {
            achieveOpen->events().click = {this, &MiniTaskControllerData::GoAchieve};
            debris_go->setActive(false);
            storyline_go->setActive(true);
        } else {
            // The click leads to the jade from now on even if that function is still closed; the
            // call after it changes the look only once it is open.
            ResetDebrisBtn();
            OnCheckOpenDebrisBtn();
        }
    }
}

void MiniTaskControllerData::showStorylineButton()
{
    storyline_go->setActive(isFunctionOpen(FunctionId::goals));
    achieveOpen->setActive(isFunctionOpen(FunctionId::goals));
}

void MiniTaskControllerData::OnLevelUp()
{
    showStorylineButton();
    // The client may not exist yet when this runs during setup; then only the visibility is
    // updated.
    if (Global::mInterClient)
        Global::SendLuaMsg("achieve", 100, nullptr);
}

void MiniTaskControllerData::beginStoryline()
{
    // Both values must be cleared for the new character. A manager left here would make the check
    // below return early, and an old page number would make Recieve_TotalPageData ignore the same
    // page.
    storylineManager = nullptr;
    pageid = 0;
    achieveDesc->setText("");
    OnCheckStorylineOpen();
}

// Loads the chapters once the player has the level that opens them. Chapters that are already
// loaded stay as they are.
void MiniTaskControllerData::OnCheckStorylineOpen()
{
    showStorylineButton();
    // The plain height holds while the goals are open, or while neither of the other two functions
    // is.
    if (isFunctionOpen(FunctionId::goals) ||
        (!isFunctionOpen(FunctionId::storyline) && !isFunctionOpen(FunctionId::debris)))
        TransformUtil::SetY(zhiyinObj, handPlain);
    // Runs at each change of level, so a manager that is already there must not be initialised
    // again.
    if (!isFunctionOpen(FunctionId::storyline) || storylineManager)
        return;
    storylineManager = StorylineManager::current();
    // If there is no manager yet, the member stays null and the next change of level tries again.
    if (storylineManager)
        storylineManager->Init();
}

void MiniTaskControllerData::OnStorylineManagerInitFinish()
{
    StorylineProxy::RequestChapterInfo(0);
}

// Shows the next section on the button. The table writes a picture as "1;PICTURE", and a chapter's
// boss as "2;MODEL;QUALITY".
void MiniTaskControllerData::OnInfoObjectChanges()
{
    // The height is set before the checks below, so it changes even when no section can be drawn.
    TransformUtil::SetY(zhiyinObj,
                        isFunctionOpen(FunctionId::debris) ? handWithDebris : handWithChapters);
    if (!isFunctionOpen(FunctionId::debris) || !isFunctionOpen(FunctionId::storyline) ||
        !storylineManager)
        return;
    storylineDownTip->setText("");
    const Ref<checkpoints_copyDB> section = StorylineManager::sectionAhead();
    const List<Text> look = TableText::entries(section ? section->_section_show : "", ';');
    // A text with fewer than two parts leaves the old picture or model in place.
    if (look.size() < 2)
        return;
    // "1;forest" shows the picture "forest_1", while "2;305;4" shows model 305. The third part
    // isn't used here.
    if (look[0] == "1")
        ShowTex(look[1] + "_1");
    else
        ShowModel(BQUtil::ParseInt(look[1]));
    logic()->ChangeTaskMsgPos();
}

void MiniTaskControllerData::OnRefreshChallengeTimes()
{
    if (storylineManager)
        achieveDesc->setText(std::to_string(storylineManager->GetLeftChallengeTimes()));
}

void MiniTaskControllerData::OnUpdateRedPoint()
{
    redPoint_Target->setActive(RedPointTipsData::HasRedPoint(FunctionId::goals));
}

void MiniTaskControllerData::Recieve_TotalPageData(
    const Ref<AchieveSystem::S_C_Achievepreview>& preview)
{
    // The last entry's page tells whether anything is new; a preview that ends on the page already
    // shown changes nothing.
    if (preview->List.empty() || preview->List.back()->pageid == pageid)
        return;
    pageid = preview->List.back()->pageid;
    // The look is chosen by the number of pages, not by pageid: a preview with three entries uses
    // row 3 of the table.
    ShowBtnType(preview->List.size());
    OnInfoObjectChanges();  // once there are chapters, the button shows the next section
}

// Shows a page of goals on the button. The table writes a picture as "PICTURE|1", and a model as
// "MODEL|2".
void MiniTaskControllerData::ShowBtnType(int32_t page)
{
    const Ref<achievement_attrDB> row = JsonDB::Get_achievement_attrDB(page);
    if (!row)
        return;
    achieveTitle->setText(row->_name);
    const List<Text> look = TableText::entries(row->_show_id);
    // The marker comes second here, unlike in the text of a section: "gift|1" shows the picture
    // "gift", and "210|2" shows model 210. A text without exactly two parts changes nothing but
    // the title.
    if (look.size() == 2 && look[1] == "1")
        ShowTex(look[0]);
    else if (look.size() == 2)
        ShowModel(BQUtil::ParseInt(look[0]));
}

void MiniTaskControllerData::ShowTex(const Text& name)
{
    // The picture and the model take turns on the button, so each of these two methods hides the
    // other's node.
    modelSprite->node()->setActive(false);
    sectionPic->node()->setActive(true);
    showCommonPicture(sectionPic, name);
}

void MiniTaskControllerData::ShowModel(int32_t modelId)
{
    constexpr int32_t pose = 4;
    sectionPic->node()->setActive(false);
    modelSprite->node()->setActive(true);
    const Ref<PlayerSculptParam> model = modelOn(modelSprite, UI3DModelMgr::Storyline, modelId);
    // Set before the load below, which is handed the pose along with the model.
    model->defaultAni = pose;
    modelSlot(modelSprite->node(), false)->LoadOtherModel(model);
}
