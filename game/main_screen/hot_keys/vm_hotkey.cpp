/*
 * Polls the keyboard and the gamepad in each frame and turns them into steps of the hero, messages
 * to the combat pad, switches such as mounting or zooming, and panels that open or close. Nothing
 * happens unless the HOTKEYSTATE event has left the keys enabled and mayUseKeys agrees. Movement
 * is handled apart from the rest, so the hero can walk and act in one frame; of the other groups,
 * the first that finds its key ends the search. The tables name keys by members of the shared
 * mHotKey, so a changed binding counts at the next poll.
 */
#include "main_screen/hot_keys/vm_hotkey.h"

#include "actors/animation/player3d_animator.h"
#include "actors/hero/player3d_main.h"
#include "combat/auto_combat/hook_controller.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "engine/platform/input.h"
#include "engine/platform/text_entry.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "protocol/records/ghost.h"
#include "settings/functions/function_id.h"
#include "settings/functions/function_table.h"
#include "settings/functions/system_open_util.h"
#include "settings/hot_keys/hot_key_param.h"
#include "tasks/npc_talk/npc_talk_panel.h"
#include "tasks/story/story_manager.h"
#include "ui/dialog/comm_tip_data.h"
#include "ui/panels/ui_manager.h"
#include "ui/windows/bq_window.h"
#include "ui/windows/bq_window_mgr.h"
#include "ui/windows/menu.h"
#include "world/camera/camera_controller.h"
#include "world/camera/camera_effect.h"
#include "world/camera/drag_rotation.h"
#include "world/map/display_map.h"
#include "world/map/tools_dir_helper.h"

// Empty until onStart fills it, which has to happen before the first key is read.
Ref<hotKeyParam> VMHotkey::mHotKey;

namespace {

using Binding = int32_t hotKeyParam::*;

// The ranking row of panelKeys has to carry this same 1059, or isFunctionShown no longer finds the
// row for ranking3dpanel in otherFaces.
constexpr int32_t teamFunction = 998, rankingFunction = 1059;

// clang-format off
// The combat pad knows an action by its place in this table.
constexpr struct {
    // The order of the rows is part of the message, as handleActions sends the row's place and not
    // the button's number: "joystick button 5" stands in row 3 and sends 3. A new row in the
    // middle would shift the actions after it.
    Binding key;
    // Null for an action that has no button on the gamepad.
    const char* padButton;
} actionKeys[] = {
    {&hotKeyParam::普攻,         "joystick button 0"},
    {&hotKeyParam::技能1,        "joystick button 1"},
    {&hotKeyParam::技能2,        "joystick button 2"},
    {&hotKeyParam::技能3,        "joystick button 5"},
    {&hotKeyParam::技能4,        "joystick button 3"},
    {&hotKeyParam::跳跃,         "joystick button 4"},
    {&hotKeyParam::使用治疗药水, nullptr},
};

constexpr struct {
    Binding key;
    // Compared with the title and name of the open window's tab to tell whether the panel is
    // shown; opening goes by the function alone.
    const char* title;
    int32_t function;
} panelKeys[] = {
    {&hotKeyParam::设置界面,     "设置",   999},
    {&hotKeyParam::主角界面,     "属性",   1034},
    {&hotKeyParam::背包界面,     "背包",   1041},
    {&hotKeyParam::锻造界面,     "锻造",   1075},
    {&hotKeyParam::宝石界面,     "宝石",   1054},
    {&hotKeyParam::战宠界面,     "战宠",   1087},
    {&hotKeyParam::符文界面,     "符文",   1073},
    {&hotKeyParam::公会界面,     "公会",   FunctionId::guildHall},
    {&hotKeyParam::排行榜界面,   "排行榜", 1059},
    {&hotKeyParam::成就称号界面, "目标",   1086},
    {&hotKeyParam::地图界面,     "地图",   996},
    {&hotKeyParam::任务界面,     "任务",   997},
    {&hotKeyParam::组队界面,     "队伍",   teamFunction},
};
// clang-format on

bool isHeld(Binding key)
{
    // For what goes on while the key stays down, such as walking and zooming; isPressed is for
    // single orders.
    return Input::keyHeld(Key(*VMHotkey::mHotKey.*key));
}

bool isPressed(Binding key)
{
    return Input::keyDown(Key(*VMHotkey::mHotKey.*key));
}

int32_t directionOf(float right, float down)
{
    // Reduces the input to -1, 0 or 1, so a slight tilt counts as a full one: right 0.3 and down
    // -0.7 become 1 and -1. Two zeros are sorted out first and don't reach Diff2Dir.
    const auto sign = [](float value) { return (value > 0) - (value < 0); };
    return right == 0 && down == 0 ? VMHotkey::noDirection
                                   : ToolsDirHelper::Diff2Dir(sign(right), sign(down));
}

// Turns a direction of the keys with the camera, so that up always leads away from the camera.
int32_t asSeen(int32_t dir)
{
    constexpr float sector = 360.f / ToolsDirHelper::DIR_NUMBER;
    // Rounds the camera's angle to whole sectors. If there were eight directions, a sector would
    // be 45 degrees and an angle of 90 would turn by 2, taking direction 7 to 1.
    const int32_t turned =
        toInt(std::nearbyint(CameraController::_instance()->targetAngleY / sector));
    // The remainder keeps the sign of a negative sum, so the number of directions is added and the
    // remainder taken again: with eight, -1 becomes 7.
    return ((dir + turned) % ToolsDirHelper::DIR_NUMBER + ToolsDirHelper::DIR_NUMBER) %
           ToolsDirHelper::DIR_NUMBER;
}

// While the player writes a text or a number, his keys are no orders.
bool mayUseKeys()
{
    if (TextEntry::awaitedAt() || UIManager::IsPanelDisplay("numkeyboard"))
        return false;
    const Ref<CameraEffect> cover = Global::uiMsgReceive->GameCameraEffect;
    // The test for a hero comes first, as the next one dereferences it. The handlers rely on it
    // too and use mTarget without asking again.
    return DisplayMap::mTarget && !DisplayMap::mTarget->IsState(Player3DAnimator::STATE_DIE) &&
           !(cover && cover->showLoading) && !StoryManager::_instance()->IsPlayStorying() &&
           Global::GetMapID() != "jjc";
}

bool spaceGoesOnWithTalk()
{
    // Applies if jumping is bound to the space bar; with another binding, or from the gamepad, the
    // jump goes to the combat pad even during a talk.
    return Key(VMHotkey::mHotKey->跳跃) == Key::Space && isPressed(&hotKeyParam::跳跃) &&
           NpcTalkPanel::isTalking();
}

void mountOrDismount(Player3D& hero)
{
    // A failed attempt to mount raises the alert; dismounting reports nothing.
    if (hero.IsOnMount())
        hero.DownMount3D(false);
    else if (!hero.UpMount3D())
        Global::Alert("ALERT_COMMON_MOUNT_FAUILRE", true);
}

// On flat maps the size of the camera's view changes, on the others the camera's distance.
void zoomBy(float size)
{
    // A step of 5 changes the size by 5 and the distance by 20. Both calls are made whatever the
    // map.
    constexpr float pinchPerSize = 4;  // the same as for the mouse wheel
    BQDragRota::SetGameCameraSize(size);
    CameraController::_instance()->SetScaleDistance(size * pinchPerSize);
}

// What functions without a row of their own open: a panel, or a tab of a window.
constexpr struct {
    // May stand in several rows, and one match is enough: the team function counts as shown with
    // either of its two panels.
    int32_t function;
    const char* panel;
    // Compared as decimal text, because the window keeps the uid of its menu as text.
    int32_t tab;
} otherFaces[] = {
    {teamFunction, "mteampanel", FunctionId::ownTeam},
    {teamFunction, "teamlistpanel", FunctionId::findTeam},
    {FunctionId::guildHall, "unionhallpanel", FunctionId::guildList},
    {FunctionId::guildHall, "unionlistpanel", FunctionId::guildList},
    {rankingFunction, "ranking3dpanel", rankingFunction},
};

// A function that is a whole window is shown by each of its tabs.
bool isShownBy(const BqWindow& window, const Text& title, int32_t uid)
{
    const auto fileOf = [](int32_t function) {
        // Two functions with the same panel name belong to the same window, which is how a whole
        // window is recognised by whichever tab is open.
        return SystemOpenUtil::GetBqWindowPanelName(function);
    };
    const Ref<BqMenuItem> tab = window.curMenuItem;
    // Three tests, of which one is enough: the same menu uid, the same window file for a whole
    // window, or a tab whose title equals the given one or whose name contains it.
    return window.curMainMenuUid == SystemOpenUtil::GetBqWindowPanelId(uid) ||
           (std::ranges::count(FunctionTable::wholeWindows(), uid) &&
            fileOf(uid) == fileOf(BQUtil::ParseInt(window.curMainMenuUid))) ||
           (tab && (tab->title == title || tab->Name.find(title) != Text::npos));
}

bool isFunctionShown(const Text& title, int32_t uid)
{
    const Ref<BqWindow> window = BqWindowMgr::Instance ? BqWindowMgr::Instance->curWindow : nullptr;
    for (const auto& [function, panel, tab] : otherFaces)
        if (function == uid && (UIManager::IsPanelDisplay(panel) ||
                                (window && window->curMainMenuUid == std::to_string(tab))))
            return true;
    // A function with a row here is settled by its panel, and the open window isn't asked. The
    // faces above come first because they can add a match but not rule one out.
    if (const auto* row = FunctionTable::find(FunctionTable::panels(), uid))
        return UIManager::IsPanelDisplay(row->panel);
    return window && isShownBy(*window, title, uid);
}

}

void VMHotkey::onCreate()
{
    listen(LocalMsgType::HOTKEYSTATE, &VMHotkey::ChangeState);
}

void VMHotkey::onStart()
{
    mHotKey = make<hotKeyParam>();
}

void VMHotkey::ChangeState(bool isOpen)
{
    // Turning this off stops movement as well as the other keys.
    OpenHotkey = isOpen;
}

void VMHotkey::onFrame()
{
    if (!OpenHotkey || !mayUseKeys())
        return;
    handleMovement();
    // Actions go before switches and switches before panels, so a key bound in two groups serves
    // the earlier one.
    if (!handleActions() && !handleSwitches())
        handlePanels();
}

// Returns the direction of the held keys, or else that of the gamepad. Of two opposite keys, up and
// left win. On both pairs of axes of a gamepad, positive x is left.
int32_t VMHotkey::GetDirection()
{
    const auto between = [](Binding less, Binding more) {
        // The lesser side is tested first, so it gives -1 even when both keys are held; otherwise
        // the result is 1 or 0.
        return isHeld(less) ? -1.f : float(isHeld(more));
    };
    if (const int32_t keys = directionOf(between(&hotKeyParam::向左移动, &hotKeyParam::向右移动),
                                         between(&hotKeyParam::向上移动, &hotKeyParam::向下移动));
        keys != noDirection)
        return keys;
    AxisInputX = Input::axis("6th axis");
    AxisInputY = Input::axis("7th axis");
    // The vertical signs of the two pairs differ: 1 on the 7th axis is down, while 1 on the Y axis
    // is up and so is negated below. This pair goes first, and the other is read if it rests at
    // zero.
    if (const int32_t cross = directionOf(-AxisInputX, AxisInputY); cross != noDirection)
        return cross;
    AxisInputX = Input::axis("X axis");
    AxisInputY = Input::axis("Y axis");
    return directionOf(-AxisInputX, -AxisInputY);
}

void VMHotkey::OpenPanel(const Text& panelname, int32_t uid)
{
    // Must be read before CloseAll, which would hide the panel. The key thus works as a toggle: a
    // panel that was shown stays closed, another one opens in place of what was there.
    const bool wasShown = isFunctionShown(panelname, uid);
    UIManager::CloseAll();
    if (!wasShown)
        SystemOpenUtil::OpenPanel(uid);
}

void VMHotkey::handleMovement()
{
    const int32_t dir = GetDirection();
    if (dir == noDirection || NpcTalkPanel::isTalking())
        return;
    // False while a CommTipData dialog is open. The second check below is skipped if the first
    // already holds the hero back.
    const bool asks = !CommTipData::isOpen();
    if (DisplayMap::mTarget->IsWeddingPartyFollowMode(asks) ||
        DisplayMap::mTarget->IsDoubleMountFollow(asks))
        return;
    // Drops the way even when a follow target then keeps the hero from moving by the keys.
    DisplayMap::mTarget->dropWay();
    if (DisplayMap::mFollowTargetID == 0)
        DisplayMap::mTarget->MoveByDirection(asSeen(dir));
}

bool VMHotkey::handleActions()
{
    // Stops at the first row whose key or button reports, so one action goes out per frame and the
    // earlier row wins.
    const auto* const action = std::ranges::find_if(actionKeys, [](const auto& row) {
        return isPressed(row.key) || (row.padButton && Input::padButton(row.padButton));
    });
    if (action == std::end(actionKeys))
        return false;
    if (spaceGoesOnWithTalk())
        NpcTalkPanel::Instance->OnButtonClick();
    else
        MsgDispatch::SendMsg(LocalMsgType::VMHotkey_Click, int32_t(action - actionKeys));
    return true;
}

bool VMHotkey::handleSwitches()
{
    // Applied in each frame in which a zoom key is held. With both held, the nearer view wins and
    // the step is -5.
    constexpr float zoomStep = 5;
    Player3DMain& hero = *DisplayMap::mTarget;
    // One switch is served per frame, in this order. The key for 开始挂机 without a _hookController
    // falls through to the zoom keys and may end in false, which lets the panels have their turn.
    if (isPressed(&hotKeyParam::切换选中怪物))
        MsgDispatch::SendMsg(LocalMsgType::TAB_TARGET, InterMsg::InterGhost::GHOST_TYPE_MONSTER);
    else if (isPressed(&hotKeyParam::切换选中玩家))
        MsgDispatch::SendMsg(LocalMsgType::TAB_TARGET, InterMsg::InterGhost::GHOST_TYPE_PLAYER);
    else if (isPressed(&hotKeyParam::坐骑))
        mountOrDismount(hero);
    else if (isPressed(&hotKeyParam::开始挂机) && hero._hookController)
        hero._hookController->Hook();
    else if (isHeld(&hotKeyParam::拉近视角) || isHeld(&hotKeyParam::拉远视角))
        zoomBy(isHeld(&hotKeyParam::拉近视角) ? -zoomStep : zoomStep);
    else
        return false;
    return true;
}

void VMHotkey::handlePanels()
{
    // Returns after the first hit, since a second OpenPanel in the same frame would close what the
    // first has opened.
    for (const auto& panel : panelKeys)
        if (isPressed(panel.key))
            return OpenPanel(panel.title, panel.function);
}
