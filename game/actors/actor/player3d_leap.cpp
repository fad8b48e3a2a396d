/*
 * Carries a figure through a chain of leaps read from the jump tables. The hero starts at a leap
 * point in CheckIsTriggerLeap, other figures through ServerLeap; playLeap starts the animation,
 * and its callback leads to NextLeap, which works out the path and the times. From then on
 * QuickMoveLeapImpl moves the figure a little at each call, through taking off, flying and
 * landing. When the landing is over, CheckHasNextLeap starts the next leap or ends the chain.
 * abortLeap is the way out at any point, and itemdata with itemdataIndex says which leap is meant.
 */
#include "actors/actor/player3d_move_util.h"
#include "actors/animation/player3d_animator.h"
#include "actors/animation/state_machines.h"
#include "actors/events/game_msg_receive.h"
#include "actors/hero/player3d_main.h"
#include "actors/models/model3d_loader.h"
#include "actors/models/player3d_model_util.h"
#include "actors/parts/player3d_hand_point_base.h"
#include "actors/skill_effects/skill_effect3d_loader.h"
#include "assets/pools/pool_manager.h"
#include "combat/skills/use_skill_param.h"
#include "config/json_db.h"
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "core/scene/transform_helpers.h"
#include "core/text/parse.h"
#include "engine/base/clock.h"
#include "tables/jumpmapDB.h"
#include "tables/jumpmapdataDB.h"
#include "world/camera/camera_shake.h"
#include "world/map/display_map.h"
#include "world/math_cast_helper.h"

#include <algorithm>

namespace {

constexpr int32_t parabola = 1, polyline = 2;
// The order matters: LeapPath takes the stage less 1 as an index. Stage 0 means that no leap has
// taken off.
constexpr int32_t takingOff = 1, flying = 2, landing = 3;
// A leap ends if its animation hasn't begun after so many seconds.
constexpr float takeOffPatience = 0.5f;

// The type may come as text or as a number; CheckIsTriggerLeap puts in a number.
Ref<jumpmapDB> chainOf(const ValueMap& leap)
{
    const Value type = leap.get("type");
    return JsonDB::Get_jumpmapDB(type.is<Text>() ? BQUtil::ParseInt(type.to<Text>())
                                                 : type.to<int32_t>());
}

// Whole division: 1000 at speed 3 gives 333. Without a time or a speed the stage takes no time.
int32_t stageTime(int32_t time, int32_t speed)
{
    return time > 0 && speed > 0 ? time / speed : 0;
}

// A stage without length counts as finished, which also avoids a division by zero.
float shareOf(float gone, int32_t whole)
{
    return whole > 0 ? std::clamp(gone / float(whole), 0.f, 1.f) : 1;
}

Vec3 cornerOf(const FloatVector2& cell)
{
    return MathCastHelper::ParsePixelPositionToLogic(toInt(cell.x), toInt(cell.y));
}

// Returns a corner of the polyline along which a leap flies. A bend's x is the distance from `from`
// toward `toward`, its y the height above that place.
Vec3 bendPoint(Vec3 from, Vec3 toward, const List<FloatVector2>& bends, int index)
{
    // A missing bend falls together with the end of the leap, so that section has no length.
    if (index >= bends.size())
        return from;
    // From (0, 0, 0) toward (100, 0, 0), a bend of x 30 and y 50 gives (30, 50, 0).
    return from + normalized(toward - from) * bends[index].x + Vec3{0, bends[index].y, 0};
}

}

void Player3D::CheckIsTriggerLeap()
{
    if (!DisplayMap::IsLeapPoint(mLogicPositionX, mLogicPositionY))
        return;
    const int32_t key = DisplayMap::GetJumpIdByLeapPos(mLogicPositionX, mLogicPositionY);
    const Ref<jumpmapDB> chain = JsonDB::Get_jumpmapDB(key);
    if (!chain)
        return;
    StopMove();
    IsLeap = true;
    currentLeapPosX = mLogicPositionX;
    currentLeapPosY = mLogicPositionY;
    const auto usp = make<UseSkillParam>();
    usp->skillType = BQStateMachine::leapSkill;
    usp->OtherParam = ValueMap{{"startX", mLogicPositionX},
                               {"startY", mLogicPositionY},
                               {"endX", chain->_donwplot.x},
                               {"endY", chain->_donwplot.y},
                               {"type", key}};
    DisplayMap::mTarget->PlayerLeap(usp, chain);
}

void Player3D::ServerLeap(const ValueMap& leap)
{
    HandleActionLeap(leap);
}

void Player3D::HandleActionLeap(const ValueMap& leap)
{
    // The hero starts his own leaps in CheckIsTriggerLeap, so a reported one must not move him
    // again.
    if (mIsMain)
        return;
    DownMount3D(false);
    const auto usp = make<UseSkillParam>();
    usp->isReq = false;
    usp->OtherParam = leap;
    // Set before playLeap, which finds its row through these two fields.
    itemdata = chainOf(leap);
    itemdataIndex = 0;
    playLeap(usp, {this, &Player3D::OnLeapCallBack});
}

void Player3D::playLeap(const Ref<UseSkillParam>& usp, const Callback<Ref<UseSkillParam>>& onEnter)
{
    const Ref<jumpmapdataDB> row = leapRow(itemdataIndex);
    if (!row || !playerAnimator || !playerAnimator->Leap(usp, onEnter, row))
        return abortLeap();
    // NextLeap cancels this when the animation begins. Otherwise the figure would wait for a
    // callback that never comes.
    callLater("abortLeap", takeOffPatience);
    if (mIsMain)
        CameraShakeEffectManager::Instance().DoShake(itemdata->_jumpAniID[itemdataIndex],
                                                     CameraShakeEffectManager::mainCamera);
}

// Returns the table's row for a leap of the chain, or none if the figure can't make that leap.
Ref<jumpmapdataDB> Player3D::leapRow(int32_t index) const
{
    if (!itemdata || index >= itemdata->_jumpAniID.size())
        return nullptr;
    const Ref<jumpmapdataDB> row = JsonDB::Get_jumpmapdataDB(itemdata->_jumpAniID[index]);
    // Other animation or path types are refused here, so the code that flies the leap has to know
    // only these two of each.
    const bool isKnown = row && (row->_jumpani == 1 || row->_jumpani == 2) &&
                         (row->_pathtype == parabola || row->_pathtype == polyline);
    return isKnown ? row : nullptr;
}

void Player3D::OnLeapCallBack(const Ref<UseSkillParam>& usp)
{
    if (!usp || !usp->OtherParam.is<ValueMap>())
        return;
    // Kept for the whole chain, because CheckHasNextLeap hands the same data to every further
    // leap.
    leapOtherData = usp->OtherParam;
    quickMoveType = 1;
    itemdata = chainOf(leapOtherData.to<ValueMap>());
    itemdataIndex = 0;
    NextLeap();
}

void Player3D::NextLeap()
{
    cancelCalls("abortLeap");
    const Ref<jumpmapdataDB> row = leapRow(itemdataIndex);
    if (!row)
        return abortLeap();
    IsLeap = mIsMain;
    // Only the first leap looks up where it begins. Each later one begins where the last one
    // ended, so the figure doesn't jump between them.
    if (itemdataIndex == 0) {
        StopMove();
        const List<DBVector2>& takeOffs = itemdata->_jumpplot;
        TfBegin = takeOffs.empty() ? node()->localPosition()
                                   : MathCastHelper::ParsePixelPositionToLogic(takeOffs[0]._key,
                                                                               takeOffs[0]._value);
    } else
        TfBegin = TfEnd;
    // Moved on before the flight, so while the figure flies the index already names the next leap.
    // CheckHasNextLeap relies on that.
    ++itemdataIndex;
    TfEnd = cornerOf(row->_donwplot);
    // This is the control point of the curve, not its top. The curve rises half as high: with
    // _jumphight 100 it passes 50 above the middle of the straight line.
    MiddlePoint3 = (TfBegin + TfEnd) / 2 + Vec3{0, float(row->_jumphight), 0};
    // The first bend is measured from the start, the second backward from the end. Four points
    // make three sections, one for each stage.
    leapPoints = {TfBegin, bendPoint(TfBegin, TfEnd, row->_jumpMiddlePointData, 0),
                  bendPoint(TfEnd, TfBegin, row->_jumpMiddlePointData, 1), TfEnd};

    pathType = row->_pathtype;
    leapAniType = row->_jumpani;
    currentleapTime = stageTime(row->_leaptime, row->_leapspeed);
    currentflyingTime = stageTime(row->_flyingtime, row->_flyingspeed);
    currentlandingTime = stageTime(row->_landingtime, row->_landingspeed);
    leapMoveTime = float(currentleapTime) + float(currentflyingTime) + float(currentlandingTime);
    currentMoveTime = 0;
    IsLeapStageCount = takingOff;

    Turn3D(Player3DMoveUtil::GetAngle({TfEnd.x, TfEnd.z}, {TfBegin.x, TfBegin.z}));
    // Comes with the flight because isInFlight asks for a quick move target; the figure's place is
    // set by flyTo.
    QuickMoveToLogic(toInt(row->_donwplot.x), toInt(row->_donwplot.y), 800);
    SetLeapTrailEffect(true);
    if (mIsMain && Global::mGameMsgReceive)
        Global::mGameMsgReceive->mIsCrossInXJY = false;
}

// Returns whether the figure flies. A leap sets a target for the quick move too, but only as a sign
// of the flight.
bool Player3D::isInFlight() const
{
    return quickMoveType != 0 && IsLeapStageCount != 0 && quickMoveX != 0 && quickMoveY != 0;
}

// Call this once for each fixed step: either path moves the leap's clock on by one step, so a
// second call would double the speed.
void Player3D::QuickMoveLeapImpl()
{
    if (!isInFlight())
        return;
    if (pathType == polyline)
        LeapPath();
    else
        ParabolaPath();
}

void Player3D::ParabolaPath()
{
    const float t = std::clamp(GetTimeProportion(1000), 0.f, 1.f);
    // Blending the two legs and then their results gives a quadratic curve that starts at TfBegin
    // and ends at TfEnd.
    flyTo(lerp(lerp(TfBegin, MiddlePoint3, t), lerp(MiddlePoint3, TfEnd, t), t));
    passLeapStage(t * leapMoveTime);
}

// Moves the figure along the polyline, which has a section for each of the three stages.
void Player3D::LeapPath()
{
    const float elapsed = std::clamp(GetTimeProportion(1000), 0.f, 1.f) * leapMoveTime;
    const int32_t times[] = {currentleapTime, currentflyingTime, currentlandingTime};
    const int stretch = std::clamp(IsLeapStageCount, takingOff, landing) - takingOff;
    // With times of 200, 500 and 300 and 450 gone, the flying stage has used 450 - 200 = 250 of
    // its 500. The figure is halfway between the second and the third point.
    float gone = elapsed;
    for (int earlier = 0; earlier < stretch; ++earlier)
        gone -= float(times[earlier]);
    flyTo(lerp(leapPoints[stretch], leapPoints[stretch + 1], shareOf(gone, times[stretch])));
    // Comes after the move, so the step that ends a stage still puts the figure exactly on the
    // corner.
    passLeapStage(elapsed);
}

float Player3D::GetTimeProportion(float scale)
{
    currentMoveTime += Clock::fixedStep();
    // The scale brings the clock to the unit of the stage times: 0.75 gone of a leap of 1500,
    // times 1000, gives 0.5. A leap without length is finished at once.
    return leapMoveTime > 0 ? currentMoveTime / leapMoveTime * scale : 1;
}

void Player3D::flyTo(Vec3 point)
{
    LerpPoint3 = point;
    node()->setLocalPosition(point);
    SetYinJiEffect(true);
    DelayToHideYinJi();
}

// Passes at most one stage in a call, so even a leap without length goes through all three and
// plays its landing. Both paths limit the elapsed time to leapMoveTime, which is just enough for
// the last test.
void Player3D::passLeapStage(float elapsed)
{
    if (IsLeapStageCount == takingOff && elapsed >= float(currentleapTime))
        IsLeapStageCount = flying;
    else if (IsLeapStageCount == flying &&
             elapsed >= float(currentleapTime) + float(currentflyingTime)) {
        IsLeapStageCount = landing;
        if (playerAnimator)
            playerAnimator->Landing(leapAniType);
    } else if (IsLeapStageCount == landing && elapsed >= leapMoveTime)
        CheckHasNextLeap();
}

bool Player3D::CheckHasNextLeap()
{
    if (!itemdata) {
        abortLeap();
        return false;
    }
    if (itemdataIndex < itemdata->_jumpAniID.size()) {
        // Without a target isInFlight is false, so the figure stays where it landed until the next
        // animation begins and NextLeap sets a new one. The stage stays at landing, so abortLeap
        // still ends the chain properly if that animation fails.
        quickMoveX = quickMoveY = 0;
        const auto usp = make<UseSkillParam>();
        usp->isReq = false;
        usp->OtherParam = leapOtherData;
        playLeap(usp, {this, &Player3D::NextLeap});
        return true;
    }
    endChain();
    if (!mIsMain)
        return false;
    if (jumpDownEffect)
        SceneNodeExpand::BQHideShow(jumpDownEffect);
    else
        SkillEffect3DLoader::Instance()->LoadEffect("jumpdown_effect",
                                                    {this, &Player3D::LoadJumpDownEffectDone});
    // Must follow endChain, which sets the cell that is compared with the end of the path.
    resumePath();
    return false;
}

// Ends the leaps. The figure stands on the ground where it is, and keeps its direction.
void Player3D::endChain()
{
    const Vec2 here{GetRealX(), GetRealY()};
    standAt(here);
    mLogicPositionX = Player3DMoveUtil::cellX(here.x);
    mLogicPositionY = Player3DMoveUtil::cellY(here.y);
    quickMoveX = quickMoveY = 0;
    IsLeap = false;
    // Stage 0 marks the flight as over, for isInFlight and for abortLeap.
    IsLeapStageCount = itemdataIndex = 0;
    leapOtherData = {};
    SetLeapTrailEffect(false);
}

void Player3D::resumePath()
{
    if (mFinding)  // the hero was sent elsewhere during the flight
        return;
    // A final cell of 0, 0 stands for no path.
    const bool hasPath = moveFinalLeapX > 0 || moveFinalLeapY > 0;
    leapNext = hasPath && (moveFinalLeapX != mLogicPositionX || moveFinalLeapY != mLogicPositionY);
    if (leapNext)
        return DisplayMap::mTarget->AutoGotoLogic(moveFinalLeapX, moveFinalLeapY, 2);
    moveFinalLeapX = moveFinalLeapY = 0;
    LoggerHelper::Debug("完成跳跃。。。。。。！");
    lockYinjiEffect = true;
}

// Ends a leap that is refused, never takes off, or is cut short.
void Player3D::abortLeap()
{
    cancelCalls("abortLeap");
    IsLeap = leapNext = false;
    // The figure never left the ground, so there is no place or effect to put right.
    if (IsLeapStageCount == 0)
        return;
    // In the landing stage passLeapStage has already started this animation.
    if (playerAnimator && IsLeapStageCount != landing)
        playerAnimator->Landing(leapAniType);
    endChain();
}

void Player3D::SetLeapTrailEffect(bool isShow)
{
    isNeedShowTrailEffect = isShow;
    isNeedShowYinJiEffect = isNeedShowFaZhenEffect = !isShow;
    if (isShow && !LeapTrailEffectObj &&
        (LeapTrailEffectObj = PoolManager::Instance()->Spawn("JumpTrailEffectPool"))) {
        Player3DHandPointBaseScript = LeapTrailEffectObj->component<Player3DHandPointBase>();
        Player3DModelUtil::SetLeapTrailEffect(LeapTrailEffectObj, playerAnimator);
        callLater("ActivateLeapTrailEffect", 0.4f);
    }
    // The first show takes the flag and leaves the trail hidden until the delayed call above.
    // Later shows don't wait.
    if (isShow && !std::exchange(isFirstLoadTrailEffect, false))
        ActivateLeapTrailEffect();
    else if (Player3DHandPointBaseScript)
        Player3DHandPointBaseScript->ToHide();

    SetYinJiEffect(!isShow);
    SetFaZhenEffect(!isShow);
    SetLingChong(!isShow);
    if (isShow || !IsDoubleMountFollow())
        SetFlatShadowState(!isShow);
    SetNameInfoShow(!isShow);
}

void Player3D::ActivateLeapTrailEffect()
{
    // The leap may have ended during the delay, so the wish to show the trail is tested again.
    if (Player3DHandPointBaseScript && isNeedShowTrailEffect)
        Player3DHandPointBaseScript->ToShow();
}

void Player3D::LoadJumpDownEffectDone(const Value& ret)
{
    if (ret && !jumpDownEffect)
        jumpDownEffect = Player3DModelUtil::hang(
            Model3DLoader::Clone(ret.to<Ref<Node>>(), ModelLayer::Game), playerModelTransform);
}
