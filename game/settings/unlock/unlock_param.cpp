/*
 * Builds the parameters of an announcement and passes them to the queue that shows them. The
 * builders start from the constructor's texts and overwrite what the caller gives;
 * SetOneButtonTweenParam can then add a flight to the result before announceUnlocked takes it.
 */
#include "settings/unlock/unlock_param.h"

#include "core/global.h"
#include "settings/unlock/unlock_queue.h"

UnlockParam::UnlockParam()
    : mFontText(Global::GetTip("H_D_C_D_11388")),
      lFontText(Global::GetTip("U_L_P_D_11769")),
      rFontText(Global::GetTip("U_L_P_D_11770"))
{
}

Ref<UnlockParam> UnlockParam::BuildOneButtonParam(int32_t configID, const Text& mFontText,
                                                  const ExecuteCallback& MCallBack)
{
    const auto param = make<UnlockParam>();
    param->configID = configID;
    // Replaces the constructor's text even if the new one is empty; the panel then leaves the
    // button's caption alone.
    param->mFontText = mFontText;
    param->MCallBack = MCallBack;
    return param;
}

Ref<UnlockParam> UnlockParam::BuildTwoButtonParam(int32_t configID, const Text& lFontText,
                                                  const Text& rFontText,
                                                  const ExecuteCallback& LCallBack,
                                                  const ExecuteCallback& RCallBack)
{
    const auto param = make<UnlockParam>();
    param->configID = configID;
    // The panel tests for exactly this number to show the left and right buttons.
    param->showButtonNum = 2;
    param->lFontText = lFontText;
    param->rFontText = rFontText;
    param->LCallBack = LCallBack;
    param->RCallBack = RCallBack;
    return param;
}

// Changes the given object and returns it, so it can be wrapped around a builder call. A null
// parameter comes back as null.
Ref<UnlockParam> UnlockParam::SetOneButtonTweenParam(const Ref<UnlockParam>& param,
                                                     const Ref<Node>& toTrans, bool scale,
                                                     Vec3 toScale, bool worldspace, float during,
                                                     const Callback<>& finishCallback)
{
    if (!param)
        return nullptr;
    // The flight takes place only in a guide step that matches guideId; elsewhere the panel just
    // closes.
    param->showMove = true;
    param->target = toTrans;
    param->showScale = scale;
    param->targetScale = toScale;
    param->isWorldSpace = worldspace;
    param->duringTime = during;
    param->finishBack = finishCallback;
    return param;
}

void announceUnlocked(const Ref<UnlockParam>& param)
{
    ModelManager::Get<UnlockQueue>()->add(param);
}

void announceUnlocked(int32_t configID)
{
    announceUnlocked(UnlockParam::BuildOneButtonParam(configID, "", {}));
}
