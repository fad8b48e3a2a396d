/*
 * Decides which tab of the side panel is open and what the right one holds. Clicks and new content
 * lead to setShowState, and captions lead to showRightTab; both store the new value first and then
 * redraw through showTab and showTeamList, which read it. The right tab's content follows from the
 * left caption by way of contentBeside, except where TaskTopClick sets it afterwards.
 */
#include "core/global.h"
#include "core/scene/transform_helpers.h"
#include "dungeons/side_panel/camp_list_data.h"
#include "dungeons/side_panel/guests.h"
#include "dungeons/side_panel/side_panel_logic.h"
#include "main_screen/top_left/left_top_controller_data.h"
#include "protocol/records/social.h"
#include "tables/mapinfoDB.h"
#include "world/map/current_map.h"

namespace LogicLibrary {

static bool isInCrossServerWar()
{
    const Text map = Global::GetMapID();
    return map == "kfzc" || map == "kfrw";
}

static bool isOnMonsterMap()
{
    // Part of the id is enough here, whereas the maps of the cross-server war must match exactly.
    return world::mapId().find("huanjtz") != Text::npos;
}

void FBTipCtrlLogic::setShowState(State state)
{
    const State before = std::exchange(_ShowState, state);
    if (state == before)
        return;
    const bool isShown = state == LeftTab || state == RightTab;
    // Leaving both tabs forgets the content, so takeContent opens the panel again for the next
    // one. A change between the tabs keeps the flag.
    hasContent &= isShown;
    Data->mObj->setActive(isShown);
    Data->mArrow->setActive(isShown);
    // Only Hidden brings the notices back. In the state TaskList they stay away, although the
    // panel isn't shown either.
    showSpecialNotices(state == Hidden);
    // The lists of the tasks and of the team hear this, and hide or return.
    MsgDispatch::SendMsg("Activity_State", !isShown, true);
    showTeamList();
    if (isShown) {
        setIsInScreen(true);
        showTab();
    } else {
        Data->target_btn->setActive(false);
        Data->privilege_btn->setActive(false);
    }
    // Runs on a return from the right tab or the task list, but not when the panel opens from
    // Hidden.
    if (state == LeftTab && before != Hidden)
        guests->bosses->showBosses(rightContent == RightContent::Monsters);
}

void FBTipCtrlLogic::showTeamList()
{
    const bool isShown = _ShowState == RightTab && rightContent == RightContent::Team;
    MsgDispatch::SendMsg(isShown ? EventId("miniTeam_Show") : EventId("miniTeam_Hide"),
                         Vec3{2, 62, 0}, true);
}

// Shows or hides the offers beside the player's portrait. They make way for the side panel.
void FBTipCtrlLogic::showSpecialNotices(bool shown)
{
    if (const Ref<LeftTopControllerData> corner = LeftTopControllerData::Instance)
        corner->specialNoteciParent->setActive(shown);
}

// Called when the server tells something to show. The first content opens the left tab, and later
// content leaves the player the tab that he has chosen. Empty content may clear the panel, but
// doesn't open it. Returns false if there is nothing to do.
bool FBTipCtrlLogic::takeContent(bool isEmpty)
{
    if (isEmpty && !hasContent)
        return false;
    // The flag is set before setShowState runs, and survives it because LeftTab counts as shown.
    // Later calls find it true and leave the state alone.
    if (!std::exchange(hasContent, true))
        setShowState(LeftTab);
    return true;
}

void FBTipCtrlLogic::showTab()
{
    const bool isLeft = _ShowState == LeftTab,
               showsMonsters = !isLeft && rightContent == RightContent::Monsters;
    Data->Button1Font->setColor(isLeft ? Data->btnLabSelectColor : Data->btnLabUnSelectColor);
    Data->Button2Font->setColor(isLeft ? Data->btnLabUnSelectColor : Data->btnLabSelectColor);
    Data->buttonSpr1->setSpriteName(isLeft ? Data->btnSelectName : "");
    Data->buttonSpr2->setSpriteName(isLeft ? "" : Data->btnUnSelectBtnName);
    // The monsters are shown in the left tab's area, so that area stays active under the right tab
    // too. For the team neither area is active, since showTeamList has the team's own list shown
    // by a message.
    Data->LeftObj->setActive(isLeft || showsMonsters);
    Data->RightObj->setActive(!isLeft && !showsMonsters && rightContent != RightContent::Team);
    Data->playerTran->node()->setActive(rightContent == RightContent::Camp);
    Data->help_sv->node()->setActive(rightContent != RightContent::Camp);
    if (showsMonsters)
        guests->bosses->showMonsters();
}

void FBTipCtrlLogic::Button1_Click()
{
    // If the left tab is captioned as the tasks, a click on it gives the place back to the task
    // list.
    setShowState(_Type == captionOf(RightContent::Tasks) ? TaskList : LeftTab);
}

void FBTipCtrlLogic::Button2_Click()
{
    // The tasks are never drawn in this panel, so their tab leaves it. For the team, the first
    // click opens the tab and a second one, with the tab already open, opens the team window.
    if (rightContent == RightContent::Tasks)
        setShowState(TaskList);
    else if (_ShowState != RightTab)
        setShowState(RightTab);
    else if (rightContent == RightContent::Team)
        InterMsg::InterGroupMember::OpenTeam();
}

void FBTipCtrlLogic::TaskTopClick(const Text& caption)
{
    if (caption == captionOf(RightContent::Camp)) {
        // Outside the cross-server war, this caption makes contentBeside choose the camp for the
        // right tab, which is then opened.
        setLeftText(captionOf(RightContent::Tasks));
        return setShowState(RightTab);
    }
    setLeftText(isInCrossServerWar() ? Global::GetTip("N_B_L_10943")
                                     : ActivityName::of(ActivityName::boss));
    // Must follow setLeftText, which has just set the right tab from the caption. Here it has to
    // lead back to the tasks whatever contentBeside chose.
    showRightTab(RightContent::Tasks);
    setShowState(caption == Global::GetTip("Npc_M_moster") ? LeftTab : TaskList);
}

Text FBTipCtrlLogic::captionOf(RightContent content)
{
    static constexpr std::pair<RightContent, const char*> captions[] = {
        {RightContent::Tasks, "L_T_C_2"},
        {RightContent::Team, "O_P_3"},
        {RightContent::Camp, "O_P_5"},
        {RightContent::Explanation, "FBT_C_L_10676"},
        {RightContent::Monsters, "TIP_SECRETBOSSLEFTPANEL_NORAMALMONSTER"},
        {RightContent::Bosses, "N_B_L_10943"},
    };
    // None has no entry and yields an empty caption, which showRightTab takes to mean that there
    // is no right tab.
    for (const auto& [shown, caption] : captions)
        if (shown == content)
            return Global::GetTip(caption);
    return "";
}

void FBTipCtrlLogic::setLeftText(const Text& caption)
{
    _Type = caption;
    Data->Button1Font->setText(caption);
    showRightTab(contentBeside(caption));
    LuaShowTopText();
}

// The first rule that fits wins, so the order matters. With the boss caption on the map "kfzc" the
// result is Tasks, even if the map allows teams; a caption that no earlier rule knows gives Team
// there, or Tasks if teams are barred.
FBTipCtrlLogic::RightContent FBTipCtrlLogic::contentBeside(const Text& caption)
{
    using Name = ActivityName;
    const auto isNamed = [&](int32_t activity) {
        // Without the first test, an empty caption would match an activity whose name is empty.
        return !caption.empty() && caption == Name::of(activity);
    };
    for (const int32_t explained :
         {Name::hotSpring, Name::fairyMagicHegemony, Name::threeBoundaryDuel,
          Name::immortalWorldContending, Name::immortalWar, Name::guildBoss, Name::guildWar,
          Name::wedding, Name::question, Name::pangu})
        if (isNamed(explained))
            return RightContent::Explanation;
    if (caption == captionOf(RightContent::Tasks))
        return isInCrossServerWar() ? RightContent::Bosses : RightContent::Camp;
    if (isNamed(Name::boss) && isOnMonsterMap())
        return RightContent::Monsters;
    const Ref<mapinfoDB> map = world::mapRow();
    if (isNamed(Name::boss) && isInCrossServerWar())
        return RightContent::Tasks;
    // A map without a row counts as one without teams and falls through to the last line.
    if (map && map->_special.find("cannotgroup") == Text::npos)
        return RightContent::Team;
    return isInCrossServerWar() ? RightContent::Tasks : RightContent::None;
}

// Sets what the right tab shows. If it has no caption, the left tab is as wide as both.
void FBTipCtrlLogic::showRightTab(RightContent content)
{
    constexpr int32_t half = 123, whole = 220;
    constexpr float middleOfHalf = 11, middleOfWhole = 72;
    const Text caption = captionOf(content);
    const bool isThere = !caption.empty(),
               isOther = content != std::exchange(rightContent, content);
    Data->Button2Font->setText(caption);
    Data->Button2Font->node()->setActive(isThere);
    Data->buttonSpr2->node()->setActive(isThere);
    // With the caption of the team the left tab is 123 wide and its text stands at 11; with None
    // it is 220 wide and the text stands at 72. The collider is fitted afterwards, so that the
    // area for taps follows the new width.
    Data->buttonSpr1->setWidth(isThere ? half : whole);
    Data->buttonSpr1->fitCollider();
    TransformUtil::SetX(Data->Button1Font->node(), isThere ? middleOfHalf : middleOfWhole);
    // While the right tab isn't open no redraw is needed, since setShowState draws it on opening.
    if (isOther && _ShowState == RightTab) {
        showTeamList();
        showTab();
    }
}

}
