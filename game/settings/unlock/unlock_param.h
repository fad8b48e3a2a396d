#pragma once

#include "engine/base/callback.h"
#include "engine/names.h"

// What the unlock panel announces.
struct UnlockParam : Object {
    using ExecuteCallback = Callback<>;
    static constexpr int32_t middle = 0, left = 1, right = 2;

    UnlockParam();  // with the usual texts on its buttons
    static Ref<UnlockParam> BuildOneButtonParam(int32_t configID, const Text& mFontText,
                                                const ExecuteCallback& MCallBack);
    static Ref<UnlockParam> BuildTwoButtonParam(int32_t configID, const Text& lFontText,
                                                const Text& rFontText,
                                                const ExecuteCallback& LCallBack,
                                                const ExecuteCallback& RCallBack);
    static Ref<UnlockParam> SetOneButtonTweenParam(const Ref<UnlockParam>& param,
                                                   const Ref<Node>& toTrans, bool scale,
                                                   Vec3 toScale, bool worldspace, float during,
                                                   const Callback<>& finishCallback);

    int32_t configID = 0;           // its row of function_showDB
    bool showTouxiangIcon = false;  // the icon is a frame around the player's portrait
    Text mFontText;                 // if it is empty, the button says 确定
    ExecuteCallback MCallBack;
    int32_t showButtonNum = 1;  // with 2, these buttons replace the middle one
    Text lFontText, rFontText, tipText;
    ExecuteCallback LCallBack, RCallBack;
    float countdownTime = 0;                // seconds until a button is pressed by itself
    int32_t countdownButtonIndex = middle;  // a tap beside the buttons presses it too

    // In a guide, the icon flies to its button on the main screen.
    int32_t guideId = 0;  // the guide to which this step belongs
    bool showMove = false;
    Ref<Node> target;
    bool isWorldSpace = false;
    bool showScale = false;
    Vec3 targetScale;
    float duringTime = 3;
    Callback<> finishBack;
};

// Shows the unlock panel. What is won at the same time is announced one by one.
void announceUnlocked(const Ref<UnlockParam>& param);
void announceUnlocked(int32_t configID);  // with the usual button
