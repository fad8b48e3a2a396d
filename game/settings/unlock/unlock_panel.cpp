/*
 * Plays one announcement: Init finds its table row and starts the reveal, which shows an icon with
 * buttons or a turning model, depending on _type. While the reveal runs, canClose is false and
 * taps on the background are ignored. Buttons, countdown and background taps meet in the three
 * click methods, which run the callback and then close the panel. In a matching guide step the
 * middle button can first send the icon or model flying to its target, and finishBack takes over
 * when it lands.
 */
#include "settings/unlock/unlock_panel.h"

#include "actors/panel_models/ui_3d_model.h"
#include "config/json_db.h"
#include "core/diagnostics/log.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/scene/transform_helpers.h"
#include "core/text/format_text.h"
#include "engine/base/clock.h"
#include "engine/templates/furnish.h"
#include "engine/widgets/tweener.h"
#include "guides/guide_manager_logic.h"
#include "net/inter_client.h"
#include "net/own_clothes.h"
#include "protocol/records/character.h"
#include "settings/unlock/unlock_param.h"
#include "tables/function_showDB.h"
#include "ui/kit/common_picture.h"
#include "ui/panels/ui_manager.h"
#include "ui/rows/pub_power.h"

using LogicLibrary::GuideManagerLogic;

void UnLockPanelData::Init(const Value& param)
{
    // On a wrong type unlockParam stays null, which is why the click methods test it before use.
    if (!param.is<Ref<UnlockParam>>())
        return LoggerHelper::Debug("UnLockPanelData.Init，初始化参数类型不对，param:" +
                                   textOf(param));
    unlockParam = param.exact<Ref<UnlockParam>>();
    showDB = JsonDB::Get_function_showDB(unlockParam->configID);
    // The reveal has not begun here, so canClose is still true and a tap on the background is
    // heeded.
    if (!showDB)
        return LoggerHelper::Debug("UnLockPanelData.Init，功能显示配置表找不到Key，configID:" +
                                   std::to_string(unlockParam->configID));
    LoadBoomEffect();
    reveal.start(InitPanel());
    MsgDispatch::SendMsg(LocalMsgType::PLAY_SOUND, "openfunction", true);
}

void UnLockPanelData::LButtonClick()
{
    if (unlockParam)
        unlockParam->LCallBack();
    close();
}

void UnLockPanelData::RButtonClick()
{
    if (unlockParam)
        unlockParam->RCallBack();
    close();
}

void UnLockPanelData::MButtonClick()
{
    // Stopped first, so that the countdown cannot press a button again while the icon flies.
    countdownTasklet.stop();
    if (!unlockParam)
        return close();
    unlockParam->MCallBack();
    // Asked after the callback, so a guide that the callback starts or ends is taken into account.
    if (!isGuideStep())
        close();
    else if (curType <= 0 || !unlockParam->showMove)
        ModelManager::Get<GuideManagerLogic>()->GuideUnlockFinish();
    else if (curType == Icon || curType == Model)
        fly(curType == Icon ? icon_tex->node() : mModTran->node());
    else
        close();
}

// A running guide is not enough: its id must match the announcement's. Otherwise the panel behaves
// as it does outside a guide.
bool UnLockPanelData::isGuideStep() const
{
    const auto guide = ModelManager::Get<GuideManagerLogic>();
    return unlockParam && guide->isGuiding && guide->guideId == unlockParam->guideId;
}

// A key or a change of map may close this panel with all windows. The guide then goes on as if the
// icon had landed.
void UnLockPanelData::onDestroy()
{
    const auto guide = ModelManager::Get<GuideManagerLogic>();
    // If the step has already ended, the guide must not be moved on a second time.
    if (!isGuideStep() || guide->guideType != GuideType::Unlock || guide->guideStepEnd)
        return;
    if (unlockParam->finishBack)
        unlockParam->finishBack();
    else
        guide->GuideUnlockFinish();
}

void UnLockPanelData::BgClick()
{
    if (!canClose)
        return;
    // Without a parameter, -1 lies outside the range from middle (0) to right (2), so no button is
    // pressed. The test below relies on these three being consecutive.
    const int32_t button = unlockParam ? unlockParam->countdownButtonIndex : -1;
    if (button >= UnlockParam::middle && button <= UnlockParam::right)
        press(button);
    else if (!buttonGroup_go->activeInTree())  // without buttons, only this tap can close it
        close();
}

void UnLockPanelData::LoadBoomEffect() {}

Routine UnLockPanelData::InitPanel()
{
    // The panel can be closed when this routine ends, even if the routine fails.
    struct Hold {
        // The initializer below sets canClose to false and binds this reference to it, so the
        // destructor writes to the panel's own field.
        bool& canClose;
        ~Hold() { canClose = true; }
    } const hold{canClose = false};

    // Waits only if the row names an effect and gives it a type and a time above 0.
    if (showDB->_effect_type != 0 && showDB->_effect_time > 0 && !showDB->_effect_name.empty())
        co_await seconds(showDB->_effect_time);
    curType = showDB->_type;
    if (curType == Icon)
        co_await revealIcon();
    else if (curType == Model)
        co_await revealModel();
}

Routine UnLockPanelData::revealIcon()
{
    iconNode_go->setActive(true);
    halo.play("jinengkaiqi_effect", iconEffectParent_tf);
    iconName_lbl->setText(showDB->_desc);
    head_spr->node()->setActive(unlockParam->showTouxiangIcon);
    if (unlockParam->showTouxiangIcon) {
        head_spr->setSpriteName(Global::GetSelfHeadIconName());
        bgKuang->setSpriteName(showDB->_iconID);
    }
    showItemPicture(icon_tex, showDB->_iconID);
    showButtons();
    // The countdown starts once the buttons are in view and runs in its own slot, beside the rest
    // of the reveal.
    if (unlockParam->countdownTime > 0)
        countdownTasklet.start(StartCountdown());
    // Keeps taps on the background ignored for another half second.
    co_await seconds(0.5);
}

Routine UnLockPanelData::revealModel()
{
    const auto zoom = [this](float scale) {
        for (const Ref<Node>& part : {unlockModelBoomEffectParent_tf->node(), modelNode_go})
            ScaleTween::begin(part, 0.5f, {scale, scale, scale});
    };
    co_await nextFrame();
    bg_go->setActive(true);
    halo.play("newfunc_effect2", unlockModelEffectParent_tf);
    burst.play("newfunc_effect1", unlockModelBoomEffectParent_tf);
    // Gives the burst up to two seconds to appear, so that the timing below starts with it. If it
    // does not come, the reveal goes on without it.
    for (float patience = 2; patience > 0 && !burst.node(); patience -= Clock::frameTime())
        co_await nextFrame();

    modelName_lbl->setText(showDB->_desc);
    extraDesc_lbl->setText(showDB->_extra_desc);
    if (showDB->_combat != 0)
        Global::AddWidget<PubPowerData>(power_tf, pubPower_pref->node())
            ->SetPower(showDB->_combat, false);
    // The model is requested two seconds before its node is switched on, which gives it time to
    // load. This call also sets ui3DModel, which the tween below needs.
    ShowModel(showDB->_modelID);
    co_await seconds(1);
    zoom(2);
    co_await seconds(1);

    modelNode_go->setActive(true);
    // Starts almost at nothing, so that the tween to full size is seen. The default animation
    // waits until the model has its full size.
    TransformUtil::SetScale(mModTran->node(), 0.01f);
    ScaleTween::begin(mModTran->node(), 0.3f, {1, 1, 1})
        ->finished.add({ui3DModel, &UI3DModel::PlayDefaultAni});
    zoom(1);
    // Covers both tweens, of 0.3 and 0.5 seconds, before the panel may be closed.
    co_await seconds(0.5);
}

void UnLockPanelData::ShowModel(int32_t modelID)
{
    constexpr int32_t showingOff = 4;
    LoggerHelper::Debug("解锁界面==modelID-->" + std::to_string(modelID));
    const InterMsg::InterCharacter& player = *Global::mInterClient->mMainCharacter;
    const bool isWorn = showDB->_model_type >= 1;
    const int32_t modelType = Global::GetModelType(modelID);
    const bool goesByJob = modelType == 0 || modelType == 1;

    const auto look = modelOn(mModTran, UI3DModelMgr::UnlockSystem, modelID);
    // Job and gender are needed in either case. A model that is neither by job nor worn gets the
    // showingOff animation, and a worn one that does not go by job also gets the player's own
    // clothes. For example, _model_type 1 with model type 5 sets job, gender and clothID and loads
    // a cloth model.
    if (goesByJob || isWorn) {
        look->job = player.mJob;
        look->gender = player.mGender;
    }
    if (!goesByJob && !isWorn)
        look->defaultAni = showingOff;
    if (!goesByJob && isWorn) {
        look->clothID = ownClothes::of(player);
        if (Global::IsDragonGodModelId(modelID))
            look->longShenId = modelID;
    }

    ui3DModel = UI3DModelMgr::instance()->Pool(mModTran->node());
    ui3DModel->SetRotateStatus(true);
    if (isWorn)
        ui3DModel->LoadClothModel(look);
    else
        ui3DModel->LoadOtherModel(look);
}

void UnLockPanelData::showButtons()
{
    // Exactly 2 shows the left and right buttons; any other number shows the middle one.
    const bool hasTwo = unlockParam->showButtonNum == 2;
    buttonGroup_go->setActive(true);
    lButton_btn->node()->setActive(hasTwo);
    rButton_btn->node()->setActive(hasTwo);
    mButton_btn->node()->setActive(!hasTwo);
    // An empty text leaves the caption that the button already has. The mark {0} is cut out,
    // because the seconds have labels of their own.
    if (!unlockParam->mFontText.empty())
        setCaption(mButton_btn->node(), replaceAll(unlockParam->mFontText, "{0}", ""));
    if (!hasTwo)
        return;
    lFont_lbl->setText(replaceAll(unlockParam->lFontText, "{0}", ""));
    rFont_lbl->setText(replaceAll(unlockParam->rFontText, "{0}", ""));
    tip_lbl->setText(unlockParam->tipText);
}

Routine UnLockPanelData::StartCountdown()
{
    const int32_t button = unlockParam->countdownButtonIndex;
    // A time of 3 shows 3, 2, 1 and 0, and the button is pressed as soon as 0 is shown, after
    // three seconds.
    for (float remaining = unlockParam->countdownTime; remaining >= 0; --remaining) {
        if (button == UnlockParam::middle)
            countTimetip_lbl->setText(Global::GetTip("U_L_P_D_11773", remaining));
        else if (button == UnlockParam::left || button == UnlockParam::right)
            (button == UnlockParam::left ? lBtnTip_lbl : rBtnTip_lbl)
                ->setText(Global::GetTip("U_L_P_D_11772", remaining));
        if (remaining == 0)
            co_return press(button);
        co_await seconds(1);
    }
}

// Any other number does nothing, so BgClick checks the range itself before it comes here.
void UnLockPanelData::press(int32_t button)
{
    switch (button) {
    case UnlockParam::middle: return MButtonClick();
    case UnlockParam::left: return LButtonClick();
    case UnlockParam::right: return RButtonClick();
    }
}

void UnLockPanelData::fly(const Ref<Node>& flier)
{
    const UnlockParam& flight = *unlockParam;
    // Must come before the flier is moved: as a direct child of the panel it would be hidden too.
    for (const Ref<Node>& part : node()->children())
        part->setActive(false);
    if (!flight.target && flight.finishBack)
        return flight.finishBack();
    // With neither a target nor a finishBack, nothing would carry the guide on, so it is ended
    // here and the panel closed.
    if (!flight.target) {
        ModelManager::Get<GuideManagerLogic>()->EndGuide(1);
        return close();
    }

    flier->setParent(node(), true);
    if (mBoomEffect) {
        mBoomEffect->setParent(flier);
        mBoomEffect->setLocalPosition({});
    }
    // The flier now hangs under the panel's node, so the target is converted to that node's space.
    const Vec3 to = node()->toLocal(flight.target->position());
    PositionTween::begin(flier, flight.duringTime, {to.x, to.y})
        ->finished.add({this, &UnLockPanelData::land});
    // Takes as long as the flight, so size and place are reached together.
    if (flight.showScale)
        ScaleTween::begin(flier, flight.duringTime, flight.targetScale);
}

void UnLockPanelData::land()
{
    if (mBoomEffect)
        SceneNodeExpand::BQHideShow(mBoomEffect);
    unlockParam->finishBack();
}

// UnlockQueue waits for the panel of this name to go before it opens the next, so both must use
// the same name.
void UnLockPanelData::close()
{
    UIManager::Close("unlockpanel");
}
