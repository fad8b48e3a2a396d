/*
 * Carries a click from the press animation to the group or panel it opens. OnClick shrinks the
 * picture to 0.8, OnButtonScale lets it spring back and OnButtonClicked opens the target; boss
 * icons, the big event and icons without a visible picture go straight to the last step. The marks
 * of a new function are dropped at once, before the animation ends.
 */
#include "config/json_db.h"
#include "core/global.h"
#include "core/helpers/check_func_helper.h"
#include "engine/animation/tween.h"
#include "main_screen/icons/icon_button_data.h"
#include "net/inter_client.h"
#include "settings/functions/open_feature.h"
#include "settings/functions/system_open_util.h"
#include "tables/system_openDB.h"

static constexpr float iconPressSeconds = 0.15f;

void IconButtonData::OnClick()
{
    if (!CheckFuncHelper::CheckClickTime(clickTime))
        return;
    if (mICON && mICON->activeInTree() && !isBoss() && UID != FunctionId::bigEvent)
        Tweens::scale(mICON, {0.8f, 0.8f, 1}, iconPressSeconds)
            ->ease(Ease::InSine)
            ->onComplete({this, &IconButtonData::OnButtonScale});
    else
        OnButtonClicked();

    // The activity group's glow follows its members and is worked out in SubisClicked. The premium
    // icon's glow is left alone, as in HandleOpenEffect.
    if (UID != groupIcons[0] && UID != premium)
        ShowEffect(false);
    forgetThatItIsNew();
    if (UID != premium)
        MsgDispatch::SendMsg("IconsManager_SubisClicked", UID);
}

// An icon of a group may be hidden with its group before it has sprung back.
void IconButtonData::OnButtonScale()
{
    if (mICON->activeInTree()) {
        Tweens::scale(mICON, {1, 1, 1}, iconPressSeconds)
            ->ease(Ease::InSine)
            ->onComplete({this, &IconButtonData::OnButtonClicked});
        return;
    }
    mICON->setLocalScale({1, 1, 1});
    OnButtonClicked();
}

// Ends the press when the player leaves the game, as the icon is hidden next with the main screen.
void IconButtonData::dropPress()
{
    if (!mICON)
        return;
    // A killed tween leaves the scale where it was, somewhere between 0.8 and 1, so it is set back
    // by hand.
    Tweens::kill(mICON);
    mICON->setLocalScale({1, 1, 1});
}

void IconButtonData::forgetThatItIsNew()
{
    if (Global::mInterClient)
        Global::mInterClient->serverOpenEffectDic.set(UID, 0);
    // The row belongs to the shared table, so later readers of it find "0" as well.
    if (const Ref<system_openDB> function = JsonDB::system_openDBDict.get(UID))
        function->_circles = "0";
}

void IconButtonData::OnButtonClicked()
{
    constexpr int32_t bigEventPreview = 994, opensAtFirstPage = 1008;
    constexpr int32_t withoutGuide[] = {1032, 1072, 1093, 1131, 1150};

    // The place in groupIcons is the group's index: 9998 stands at 1 and toggles group 1.
    if (const auto group = std::ranges::find(groupIcons, UID); group != std::end(groupIcons))
        MsgDispatch::SendMsg("IconsManagerData_ShowHuoDongSub", int32_t(group - groupIcons), true);
    else if (UID == FunctionId::bigEvent)
        ParseBigNewEvent(activityID);
    else if (UID == bigEventPreview)
        Global::Alert("I_B_D_11485", true);
    else if (UID == opensAtFirstPage)
        SystemOpenUtil::OpenPanel(UID, 0);
    else
        SystemOpenUtil::OpenPanel(UID, {}, std::ranges::count(withoutGuide, UID) > 0);
}

void IconButtonData::ParseBigNewEvent(int32_t activity)
{
    constexpr int32_t wedding = 18, weddingParade = 25;
    if (activity == weddingParade)
        openFeaturePanel("weddingpatrolpanel");
    else if (activity == wedding)
        openFeaturePanel("marryweddingnotifypanel");
    else
        SystemOpenUtil::OpenPanel(FunctionId::bigEvent, std::to_string(eventID));
}

void IconButtonData::OnClickStorylinePanelBtn()
{
    SystemOpenUtil::OpenPanel(FunctionId::storyline);
}

void IconButtonData::OnClickDebrisBtn()
{
    SystemOpenUtil::OpenPanel(FunctionId::debris);
}

void IconButtonData::TweenStop()
{
    Tweens::complete(node());
}
