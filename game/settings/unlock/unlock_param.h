#pragma once

#include "engine/base/callback.h"
#include "engine/names.h"

// What the unlock panel announces: SystemOpenUtil::OpenPanel(1186, param).
struct UnlockParam : Object {
    using ExecuteCallback = Callback<>;

    static Ref<UnlockParam> BuildOneButtonParam(int32_t configID, const Text& mFontText,
                                                const ExecuteCallback& MCallBack);
    static Ref<UnlockParam> SetOneButtonTweenParam(const Ref<UnlockParam>& param,
                                                   const Ref<Node>& toTrans, bool scale,
                                                   Vec3 toScale, bool worldspace, float during,
                                                   const Callback<>& finishCallback);

    int32_t configID = 0;  // its row of function_showDB
    Text mFontText;
    ExecuteCallback MCallBack;
    float countdownTime = 0;  // seconds until the button is pressed by itself

    // In a guide, the icon flies to its button on the main screen.
    bool showMove = false;
    Ref<Node> target;
    bool isWorldSpace = false;
    bool showScale = false;
    Vec3 targetScale;
    float duringTime = 3;
    Callback<> finishBack;
};
