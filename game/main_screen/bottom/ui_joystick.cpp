/*
 * Turns touches on the joystick into walking, and a short tap into mounting. press opens a touch
 * and cancels the automation that steers the hero, onDrag moves the knob, onFrame calls Turn while
 * isDrag holds, and release centres the knob, clears the touch state and announces IDLE. Apart
 * from touches, onFrame also mounts the hero while mIsCrossAuto is set, and blocks the stick while
 * a loading screen shows.
 */
#include "main_screen/bottom/ui_joystick.h"

#include "actors/hero/hero_travel.h"
#include "actors/hero/player3d_main.h"
#include "config/table_text.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "engine/animation/tween.h"
#include "engine/platform/input.h"
#include "engine/scene/camera.h"
#include "engine/scene/collider.h"
#include "main_screen/bottom/down_controller_logic.h"
#include "main_screen/bottom/mount_switch.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "tasks/xml_data_parse.h"
#include "ui/tips/small_tips.h"
#include "world/camera/camera_controller.h"
#include "world/camera/camera_effect.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"
#include "world/math_cast_helper.h"

void UIJoystick::onCreate()
{
    mCollider = node()->component<Collider>();
    listen(InterMsg::InterProtocol::cNotifyLevelChange, &UIJoystick::cNotifyLevelChange);
    listen(LocalMsgType::ENTER_GAME_OVER, &UIJoystick::cNotifyLevelChange);
    listen(LocalMsgType::UPDATE_MAIN_PLAYER_MOUNT_STATUS, &UIJoystick::UpdateMainPlayerMountStatus);
}

void UIJoystick::onEnable()
{
    InitMountTips();
    // From here haveMount can only turn true, since cNotifyLevelChange keeps it once set; clearing
    // it makes each enabling ask MountSwitch afresh.
    haveMount = false;
    cNotifyLevelChange();
}

void UIJoystick::onFrame()
{
    mountForLongWay();
    restWhileLoading();
    // The end of the touch may get lost.
    if (isTouch && Input::touches().empty() && !Input::buttonHeld(0))
        release();
    if (isDrag)
        Turn();
}

void UIJoystick::onDisable()
{
    cancelCalls("Delay2UpMount3D");
    if (isTouch)
        release();
}

void UIJoystick::onPress(bool down)
{
    // This press or letting go is spent on closing the tips. If that swallows the end of a touch,
    // onFrame still releases the stick.
    if (tips_tf->activeInTree())
        return tips_tf->setActive(false);
    const auto corner = LogicLibrary::DownControllerLogic::_instance;
    // A needless switch would keep the corner's arrow from taking taps for a while.
    if (corner && corner->IsButtonShow())
        DownControllerData::Instance->ShowButtons(false);
    if (down)
        return press();
    // Must come before release, which clears the state that isMountTap reads. isMountTap goes
    // first because isAllowed shows an alert when it refuses.
    if (isMountTap() && MountSwitch::isAllowed())
        MountSwitch::toggle();
    release();
}

void UIJoystick::press()
{
    isTouch = true;
    knowsThatHeIsLed = false;
    Tweens::complete(Target);
    if (DisplayMap::mTarget)
        DisplayMap::mTarget->StopAutoMove();
    DisplayMap::mIsOutHookPoint = false;
    DisplayMap::mIsPickUpItem = false;
    takeOverFromAutomation();
    JoystickRing->setAlpha(0.1f);
    joystickSprite->setAlpha(1);
}

void UIJoystick::onDrag()
{
    if (!isTouch)
        return;
    const Vec3 touched = Ui::currentCamera()->screenRay(Ui::currentTouch().position).origin;
    const auto finger = Vec2(Target->parent()->toLocal(touched));
    if (length(finger - Vec2(Target->localPosition())) > minDragRadius) {
        const float reach = length(finger);
        // The parent's origin is the centre. A finger at (96, 128) has a reach of 160 and is
        // scaled by 64 / 160 = 0.4, which puts the knob at (38.4, 51.2).
        Target->setLocalPosition(
            Vec3(reach > maxDragRadius ? finger * (maxDragRadius / reach) : finger));
        isDrag = true;
    }
    takeOverFromAutomation();
}

void UIJoystick::takeOverFromAutomation()
{
    DisplayMap::mAutoFightState = DisplayMap::notFighting;
    DisplayMap::setMIsDoingTask(false);
    DisplayMap::mIsCrossAuto = false;
    XmlDataParse::JoystickDown = true;
    XmlDataParse::BeginPickUp = false;
}

void UIJoystick::Turn()
{
    constexpr int32_t fullTurn = 720, sector = fullTurn / 8, left = 6;
    const Vec3 thumb = Target->localPosition();
    // For a knob straight up the arc tangent gives -90 degrees, so angle_Num is -180 and becomes
    // 720 - 180 = 540. Then (540 + 44) / 90 = 6 and (14 - 6) % 8 = 0, which is up. The added 44
    // centres each sector on its direction, so both 718 and 0 give 6, left.
    angle_Num = 2 * toInt(std::atan2(-double(thumb.y), -double(thumb.x)) * 180 / std::numbers::pi);
    angle_Num = thumb.y > 0 ? fullTurn - std::abs(angle_Num) : std::abs(angle_Num);
    direction = (left + 8 - (angle_Num + sector / 2 - 1) / sector) % 8;
    sendMsg(true);
}

void UIJoystick::sendMsg(bool move)
{
    const Ref<Player3DMain> hero = DisplayMap::mTarget;
    if (!hero || !move)
        return;
    // Turn comes here on every frame of a drag; the argument is true only until the first refusal
    // of a press, so the player is not told again and again.
    if (isLed(!knowsThatHeIsLed)) {
        knowsThatHeIsLed = true;
        return;
    }
    DisplayMap::DigDic = nullptr;
    hero->StopAutoGotoLogic();
    if (hero->IsWeddingPartyMode(true) || hero->IsWeddingPartyFollowMode(true))
        return;
    if (hero->IsDoubleMountFollow(true)) {
        isDrag = isTouch = false;
        return;
    }
    const int32_t yaw = toInt(CameraController::_instance()->targetAngleY);
    // The hero follows the knob's exact position turned by the camera's yaw, not the eighths in
    // direction.
    hero->MovePixelAdd(MathCastHelper::PointRotate3D(Target->localPosition(), {}, {0, 0, -1}, yaw));
}

bool UIJoystick::isMountTap() const
{
    return DisplayMap::mTarget && haveMount && isTouch && !isDrag &&
           Ui::currentTouch().phase != Phase::Canceled &&
           length(Target->localPosition()) <= minDragRadius;
}

void UIJoystick::release()
{
    isTouch = isDrag = false;
    direction = -1;
    sendMsg(false);
    XmlDataParse::JoystickDown = false;
    Target->setLocalPosition({});
    JoystickRing->setAlpha(150 / 255.f);
    joystickSprite->setAlpha(160 / 255.f);
    MsgDispatch::SendMsg(LocalMsgType::IDLE, direction);
}

void UIJoystick::restWhileLoading()
{
    const Ref<CameraEffect>& cover = Global::uiMsgReceive->GameCameraEffect;
    const bool loading = cover && cover->showLoading;
    // The collider is disabled right after this, so release does not run again on each further
    // frame of loading.
    if (loading && mCollider->enabled())
        release();
    mCollider->setEnabled(!loading);
}

// A leap takes the hero off his mount; he gets on again a while after he has landed.
void UIJoystick::mountForLongWay()
{
    static const Text mountLater = "Delay2UpMount3D";
    if (!haveMount || !DisplayMap::mIsCrossAuto || !DisplayMap::mTarget)
        return;
    // Restarted on each frame of the leap, so the 1.5 seconds count from its last frame. While the
    // call is pending, the branch below does not mount him early.
    if (DisplayMap::mTarget->IsLeap) {
        cancelCalls(mountLater);
        callLater(mountLater, 1.5f);
    } else if (!isCallPending(mountLater))
        DisplayMap::mTarget->UpMount3D();
}

void UIJoystick::Delay2UpMount3D()
{
    if (DisplayMap::mTarget)
        DisplayMap::mTarget->UpMount3D();
}

void UIJoystick::InitMountTips()
{
    if (showMountTipsLevel > 0)
        return;
    // Expects the level first and the text second. A shorter entry leaves the level at 0, which
    // turns the tips off.
    const List<Text> tip = TableText::entries(Global::GetGlobalConfig("MOUNT_BUTTON_TIPS"));
    if (tip.size() < 2)
        return;
    showMountTipsLevel = BQUtil::ParseInt(tip[0]);
    showMountTipsText = tip[1];
    showMountTipsTweenPos = {10, 0};
}

void UIJoystick::hideMountTips()
{
    tips_tf->setActive(false);
}

void UIJoystick::cNotifyLevelChange()
{
    constexpr float secondsToRead = 12;
    if (showMountTipsLevel > 0 && world::self() && world::self()->mLevel == showMountTipsLevel) {
        tips_tf->setActive(true);
        if (!wordsTipsPanelData)
            wordsTipsPanelData = Global::AddWidget<WordsTipsPanelData>(tips_tf, wordsTipsBlueprint);
        wordsTipsPanelData->Init(showMountTipsText, showMountTipsTweenPos, 1, 100);
        callLater("hideMountTips", secondsToRead);
    }
    haveMount = haveMount || MountSwitch::isOpen();
    mountState_spr->node()->setActive(haveMount);
}

void UIJoystick::UpdateMainPlayerMountStatus(bool mounted)
{
    mountState_spr->setSpriteName(mounted ? "img_xiama" : "img_shangma");
}
