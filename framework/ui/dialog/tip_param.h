#pragma once

#include "engine/base/callback.h"
#include "engine/names.h"
#include "engine/widgets/widget.h"

#include <functional>
#include <optional>
#include <vector>

// The text of a question, and what the question is about: the price, the thing, the reason, and
// whatever else would make the player think again if it changed.
struct Question {
    Text text;
    std::vector<Value> about;
};
// Gives nothing if there is nothing to ask any more.
using QuestionNow = std::function<std::optional<Question>()>;

// What the common dialog asks or tells. Show it with the event PUBCONFIRMWINDOWS:
//
//   const auto tip = make<TipParam>();
//   tip->Text = Global::GetTip("G_10444");
//   tip->RCallBack = {this, &ShopPanelData::Buy};
//   MsgDispatch::SendMsg(LocalMsgType::PUBCONFIRMWINDOWS, tip);
struct TipParam : Object {
    TipParam();

    int32_t Width = defaultConfirmWidth, Height = defaultConfirmHeight;
    engine::Text Title;
    engine::Text Text;
    Pivot TextPivot = Pivot::Centre;
    int32_t TextFontSize = 24;

    // The dialog has two buttons, unless one of these is set.
    bool isOneButton = false;
    bool mIsNoButton = false;
    bool isFDJ = false;  // the magnifier style: title and text only
    engine::Text LButtonFont, RButtonFont, MButtonFont;
    Callback<> LCallBack, RCallBack, MCallBack;
    Callback<> XXCallBack;  // runs when the dialog is closed without a choice
    // Tells the question as it is now. If that is no longer about the same when the player agrees,
    // the dialog shows the new question instead, or closes if there is none.
    QuestionNow questionNow;
    std::vector<Value> about;  // what the question was about when it was shown
    bool isAutoClose = true;   // a button closes the dialog before its callback runs
    // A message that the server gets when the player agrees: "system#id#text", or the same with
    // "_". It takes the place of RCallBack. With a single button it is sent if there is no
    // MCallBack, or if the button has a count-down.
    engine::Text mCallBackData;

    engine::Text GouFont;      // the words beside the tick box
    Callback<bool> GCallBack;  // hears of each tick; without it there is no tick box

    int32_t nCountDown = 0;  // seconds until a button is pressed by itself
    // With two buttons this is the one that is then pressed, "Right" or "Left".
    engine::Text countDownButton = "Right";

    bool mShowLoading = false;  // busy: the right button can't be pressed
    bool isSystemTip = false;   // the dialog lies above everything else
    bool showBuyDiamondUI = false;
    int32_t buyDiamondTimes = 0;  // how often the player has already bought the diamonds

    static constexpr int32_t defaultConfirmWidth = 480;
    static constexpr int32_t defaultConfirmHeight = 300;
    static constexpr int32_t defaultButtonBottomOffsetY = 76;
    static constexpr int32_t defaultLabelTopOffsetY = 110;
    static constexpr int32_t defaultLabelWidthAdd = -100;
    static constexpr int32_t defaultBgSprOffsetY = 55;
    static constexpr int32_t defaultBgSprWidthAdd = -56;
    static constexpr int32_t defaultBgSprHeightAdd = -178;
    static constexpr int32_t defaultSelectOffsetY = 25;
};

// A button that a panel adds to the tip of an item or material, in the list "buttons" of its
// parameters.
struct ButtonParam : Object {
    using ButtonCallBack = Callback<>;

    Text ButtonFont;
    ButtonCallBack CallBack;
};
