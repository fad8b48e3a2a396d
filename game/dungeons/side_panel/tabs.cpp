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
    return world::mapId().find("huanjtz") != Text::npos;
}

void FBTipCtrlLogic::setShowState(State state)
{
    const State before = std::exchange(_ShowState, state);
    if (state == before)
        return;
    const bool isShown = state == LeftTab || state == RightTab;
    ServerChange &= isShown;
    Data->mObj->setActive(isShown);
    Data->mArrow->setActive(isShown);
    showSpecialNotices(state == Hidden);
    MsgDispatch::SendMsg("Activity_State", !isShown, true);  // both lists beside this panel hear it
    showTeamList();
    if (isShown) {
        setIsInScreen(true);
        showTab();
    } else {
        Data->target_btn->setActive(false);
        Data->privilege_btn->setActive(false);
    }
    if (state == LeftTab && before != Hidden)
        guests->bosses->showBosses(rightText() == littleMonsterStr);
}

void FBTipCtrlLogic::showTeamList()
{
    const bool isShown = _ShowState == RightTab && rightText() == teamStr;
    MsgDispatch::SendMsg(isShown ? EventId("miniTeam_Show") : EventId("miniTeam_Hide"),
                         Vec3{2, 62, 0}, true);
}

// The offers beside the portrait make way for the side panel.
void FBTipCtrlLogic::showSpecialNotices(bool shown)
{
    if (const Ref<LeftTopControllerData> corner = LeftTopControllerData::Instance)
        corner->specialNoteciParent->setActive(shown);
}

void FBTipCtrlLogic::showFirstContent()
{
    if (!std::exchange(ServerChange, true))
        setShowState(LeftTab);
}

void FBTipCtrlLogic::showTab()
{
    const bool isLeft = _ShowState == LeftTab,
               showsMonsters = !isLeft && rightText() == littleMonsterStr;
    Data->Button1Font->setColor(isLeft ? Data->btnLabSelectColor : Data->btnLabUnSelectColor);
    Data->Button2Font->setColor(isLeft ? Data->btnLabUnSelectColor : Data->btnLabSelectColor);
    Data->buttonSpr1->setSpriteName(isLeft ? Data->btnSelectName : "");
    Data->buttonSpr2->setSpriteName(isLeft ? "" : Data->btnUnSelectBtnName);
    Data->LeftObj->setActive(isLeft || showsMonsters);
    Data->RightObj->setActive(!isLeft && !showsMonsters && rightText() != teamStr);
    Data->playerTran->node()->setActive(rightText() == campStr);
    Data->help_sv->node()->setActive(rightText() != campStr);
    if (showsMonsters)
        guests->bosses->showMonsters();
}

void FBTipCtrlLogic::Button1_Click()
{
    setShowState(_Type == taskStr ? TaskList : LeftTab);
}

void FBTipCtrlLogic::Button2_Click()
{
    if (rightText() == taskStr)
        setShowState(TaskList);
    else if (_ShowState != RightTab)
        setShowState(RightTab);
    else if (rightText() == teamStr)
        InterMsg::InterGroupMember::OpenTeam();
}

void FBTipCtrlLogic::TaskTopClick(const Text& caption)
{
    if (caption == campStr) {
        setLeftText(taskStr);
        return setShowState(RightTab);
    }
    setLeftText(isInCrossServerWar() ? Global::GetTip("N_B_L_10943")
                                     : ActivityName::of(ActivityName::boss));
    showRightTab(taskStr);
    setShowState(caption == Global::GetTip("Npc_M_moster") ? LeftTab : TaskList);
}

const Text& FBTipCtrlLogic::rightText() const
{
    return Data->Button2Font->text();
}

void FBTipCtrlLogic::setLeftText(const Text& caption)
{
    _Type = caption;
    Data->Button1Font->setText(caption);
    showRightTab(rightTextFor(caption));
    LuaShowTopText();
}

Text FBTipCtrlLogic::rightTextFor(const Text& caption) const
{
    using Name = ActivityName;
    const auto isNamed = [&](int32_t activity) {
        return !caption.empty() && caption == Name::of(activity);
    };
    for (const int32_t explained :
         {Name::hotSpring, Name::fairyMagicHegemony, Name::threeBoundaryDuel,
          Name::immortalWorldContending, Name::immortalWar, Name::guildBoss, Name::guildWar,
          Name::wedding, Name::question, Name::pangu})
        if (isNamed(explained))
            return explainStr;
    if (caption == taskStr)
        return isInCrossServerWar() ? Global::GetTip("N_B_L_10943") : campStr;
    if (isNamed(Name::boss) && isOnMonsterMap())
        return littleMonsterStr;
    const Ref<mapinfoDB> map = world::mapRow();
    if (isNamed(Name::boss) && isInCrossServerWar())
        return taskStr;
    if (map && map->_special.find("cannotgroup") == Text::npos)
        return teamStr;
    return isInCrossServerWar() ? taskStr : "";
}

// Without a caption the left tab is as wide as both. What the tab shows goes with its caption.
void FBTipCtrlLogic::showRightTab(const Text& caption)
{
    constexpr int32_t half = 123, whole = 220;
    constexpr float middleOfHalf = 11, middleOfWhole = 72;
    const bool isThere = !caption.empty(), isOther = caption != rightText();
    Data->Button2Font->setText(caption);
    Data->Button2Font->node()->setActive(isThere);
    Data->buttonSpr2->node()->setActive(isThere);
    Data->buttonSpr1->setWidth(isThere ? half : whole);
    Data->buttonSpr1->fitCollider();
    TransformUtil::SetX(Data->Button1Font->node(), isThere ? middleOfHalf : middleOfWhole);
    if (isOther && _ShowState == RightTab) {
        showTeamList();
        showTab();
    }
}

}
