#pragma once

#include "engine/base/callback.h"
#include "engine/names.h"
#include "engine/widgets/widget.h"

#include <functional>
#include <optional>
#include <vector>

// What a question says, and what it is about: price, thing and reason, whatever would make the
// player think again.
struct Question {
    Text text;
    std::vector<Value> about;
};
using QuestionNow = std::function<std::optional<Question>()>;  // nothing: there's nothing to ask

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

    // Two buttons, unless one of these is set.
    bool isOneButton = false;
    bool mIsNoButton = false;
    bool isFDJ = false;  // the magnifier style: title and text only
    engine::Text LButtonFont, RButtonFont, MButtonFont;
    Callback<> LCallBack, RCallBack, MCallBack;
    Callback<> XXCallBack;  // closed without a choice
    // Where there is one, the player's "yes" counts only while it is still about the same.
    // Otherwise the dialog shows what holds now, or goes.
    QuestionNow questionNow;
    std::vector<Value> about;  // what he was asked
    bool isAutoClose = true;   // a button closes the dialog before its callback runs
    // A message for the server instead of the right button's callback, or of the single button's
    // with a count-down: "system#id#text", or the same with "_".
    engine::Text mCallBackData;

    engine::Text GouFont;      // beside the tick box
    Callback<bool> GCallBack;  // there is one when this is set

    int32_t nCountDown = 0;                  // seconds until a button is pressed by itself
    engine::Text countDownButton = "Right";  // or "Left"

    bool mShowLoading = false;  // busy: the right button can't be pressed
    bool isSystemTip = false;   // above everything else
    bool showBuyDiamondUI = false;
    int32_t buyDiamondTimes = 0;  // so often the offer was taken already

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

// One more button of an item's or material's tip, in the list "buttons" of its parameters.
struct ButtonParam : Object {
    using ButtonCallBack = Callback<>;

    Text ButtonFont;
    ButtonCallBack CallBack;
};
