#include "settings/unlock/unlock_param.h"

Ref<UnlockParam> UnlockParam::BuildOneButtonParam(int32_t configID, const Text& mFontText,
                                                  const ExecuteCallback& MCallBack)
{
    const auto param = make<UnlockParam>();
    param->configID = configID;
    param->mFontText = mFontText;
    param->MCallBack = MCallBack;
    return param;
}

Ref<UnlockParam> UnlockParam::SetOneButtonTweenParam(const Ref<UnlockParam>& param,
                                                     const Ref<Node>& toTrans, bool scale,
                                                     Vec3 toScale, bool worldspace, float during,
                                                     const Callback<>& finishCallback)
{
    if (!param)
        return nullptr;
    param->showMove = true;
    param->target = toTrans;
    param->showScale = scale;
    param->targetScale = toScale;
    param->isWorldSpace = worldspace;
    param->duringTime = during;
    param->finishBack = finishCallback;
    return param;
}
