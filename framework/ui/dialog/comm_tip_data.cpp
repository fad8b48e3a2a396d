/*
 * Runs one shared dialog, opened by a message or by Init() with a TipParam. pubConfirm() picks the
 * normal or the magnifier layout, fills and places its parts, and stores what each button will do
 * in the Click members. A tap or a finished countdown goes through press(), which runs the stored
 * callback: the caller's own, a message to the server, or a check that the question still holds.
 * Closing goes through InitDefault(), which clears callbacks, texts and the countdown, so whatever
 * a new feature adds to the dialog must be undone there.
 */
#include "ui/dialog/comm_tip_data.h"

#include "core/ask_game.h"
#include "core/diagnostics/log.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/scene/transform_helpers.h"
#include "core/text/parse.h"
#include "core/text/string_helper.h"
#include "engine/scene/collider.h"
#include "engine/templates/furnish.h"
#include "engine/widgets/quick_taps.h"
#include "engine/widgets/tweener.h"
#include "net/inter_client.h"
#include "ui/color_format_helper.h"
#include "ui/frames/pub_bg_blueprint.h"
#include "ui/panels/ui_manager.h"

void CommTipData::onCreate()
{
    dialog = this;
    listen(LocalMsgType::PUBCONFIRMWINDOWS, &CommTipData::pubConfirm);
    listen(LocalMsgType::CLOSE_PUBCONFIRMWINDOWS, &CommTipData::ClosePubConfirm);
    listen("CommTip_Close_Click", &CommTipData::ClosePubConfirm);
    InitDefault();
}

void CommTipData::Init(const Value& param)
{
    // Opened without a param, the dialog shows a TipParam with its default values.
    pubConfirm(param ? param.to<Ref<TipParam>>() : make<TipParam>());
}

void CommTipData::pubConfirm(const Ref<TipParam>& param)
{
    Ui::refuseQuickTaps();
    // A countdown left from the last question would otherwise press a button of this one.
    stopRoutine(TimeDownTasklet);
    shown = param;
    // Remembers that there was a callback at the start. onFrame() can then tell a callback whose
    // owner has gone from a question that never had one, which stays open.
    hasAsker = bool(param->RCallBack);
    isAutoClose = param->isAutoClose;
    showBusy(param->mShowLoading);
    // While the busy mark turns, the right button takes no touches.
    RButton_btn->node()->component<BoxCollider>()->setEnabled(!param->mShowLoading);

    normal_go->setActive(!param->isFDJ);
    magnifier_go->setActive(param->isFDJ);
    if (param->isFDJ)
        showMagnifier(*param);
    else
        showNormal(param);

    UIManager::ChangeSpecificLayer(node(), param->isSystemTip ? UILayerType::SystemTip
                                                              : UILayerType::Foreground);
    mObj_go->setActive(true);
    buyDiamondPanel_go->setActive(param->showBuyDiamondUI);
    if (param->showBuyDiamondUI)
        ShowBuyDiamond(*param);
}

// A question ends with the panel that has asked it.
void CommTipData::onFrame()
{
    if (hasAsker && !shown->RCallBack)
        InitDefault();
}

bool CommTipData::isOpen()
{
    // Before the dialog is created the pointer is null, which counts as closed.
    return dialog && dialog->mObj_go->activeInTree();
}

Ref<TipParam> CommTipData::current()
{
    return isOpen() ? dialog->shown : nullptr;
}

void CommTipData::ClosePubConfirm()
{
    InitDefault();
}

void CommTipData::InitDefault()
{
    stopRoutine(TimeDownTasklet);
    shown = nullptr;
    hasAsker = false;
    mObj_go->setActive(false);
    showBusy(false);
    normal_go->setActive(true);
    magnifier_go->setActive(false);
    buyDiamondPanel_go->setActive(false);
    gouObj_go->setActive(false);
    gou_go->setActive(false);
    gou_lbl->setText("");

    content_lbl->setOverflow(Overflow::GrowHeight);
    content_lbl->setFontSize(24);
    content_lbl->setSpacingX(1);
    content_lbl->setSpacingY(12);
    content_lbl->setText("");

    ClickLButton = ClickRButton = ClickMButton = ClickXXButton = nullptr;
    ClickGou = nullptr;
    for (const Ref<Sprite>& button : {LButton_btn, RButton_btn, MButton_btn}) {
        setCaption(button->node(), "");
        // The tween goes before the scale is reset, or it could go on changing the scale of a
        // button that should be at rest.
        destroy(button->node()->component<ScaleTween>());
        button->node()->setLocalScale({1, 1, 1});
    }
    for (const Ref<Node>& frame : bg_tex->node()->children())
        destroy(frame);
}

void CommTipData::showBusy(bool busy)
{
    const Ref<Node> mark = mBtnLoading_spr->node();
    // Ends the endless turn of an earlier call, so that two never run on the same mark.
    Tweens::kill(mark);
    mark->setActive(busy);
    if (busy)
        Tweens::rotate(mark, {0, 0, -360}, 1, true)->ease(Ease::Linear)->loops(-1)->realTime();
}

void CommTipData::showNormal(const Ref<TipParam>& param)
{
    content_lbl->setFontSize(param->TextFontSize);
    // The default colour is white, which leaves the tag in front of the text to set the colour.
    content_lbl->setColor({});
    content_lbl->setText(ColorFormatHelper::GetDefaultColorHex() + param->Text);
    gou_lbl->setText(ColorFormatHelper::GetDefaultColorHex() + param->GouFont);
    gou_lbl->fitCollider();
    ClickGou = param->GCallBack;
    // This must come before SetBGAndPos(), which makes room for the tick box only if it is active.
    gouObj_go->setActive(bool(ClickGou));
    gou_go->setActive(false);  // the player ticked the box for the last question, not for this one

    showButtons(param);
    showFrame(*param, bg_tex->node(), param->Width + 64, param->Height + 60);
    SetBGAndPos(param->Width, param->Height, param->TextPivot);
}

void CommTipData::showMagnifier(const TipParam& param)
{
    mTitle_lbl->setText(param.Title);
    mContent_lbl->setFontSize(param.TextFontSize);
    mContent_lbl->setText(param.Text);
    showFrame(param, magnifier_go, param.Width, param.Height);
    SetBGAndPos2(param.Width, param.Height, param.TextPivot);
}

void CommTipData::showButtons(const Ref<TipParam>& param)
{
    // mIsNoButton wins over isOneButton; with it set, all three buttons are hidden and no
    // countdown starts.
    const bool isOne = !param->mIsNoButton && param->isOneButton;
    const bool isTwo = !param->mIsNoButton && !param->isOneButton;
    LButton_btn->node()->setActive(isTwo);
    RButton_btn->node()->setActive(isTwo);
    MButton_btn->node()->setActive(isOne);
    if (isOne)
        showOneButton(param);
    else if (isTwo)
        showTwoButtons(param);
}

void CommTipData::showOneButton(const Ref<TipParam>& param)
{
    setCaption(MButton_btn->node(), param->MButtonFont);
    // When both a server message and a local callback are given, the countdown decides: with
    // nCountDown 5 the server is asked, with 0 the callback runs. With a message alone, the server
    // is asked in either case.
    const bool asksServer =
        !param->mCallBackData.empty() && (param->nCountDown > 0 || !param->MCallBack);
    ClickMButton = asksServer ? askServer(*param) : param->MCallBack;
    startCountDown(param, MButton_btn, param->MButtonFont, &CommTipData::MButton_Click);
}

void CommTipData::showTwoButtons(const Ref<TipParam>& param)
{
    const auto captionOr = [](const Text& caption, const char* usual) {
        return caption.empty() ? Global::GetTip(usual) : caption;
    };
    const Text left = captionOr(param->LButtonFont, "C_cancel2");
    const Text right = captionOr(param->RButtonFont, "Sure_tip2");
    setCaption(LButton_btn->node(), left);
    setCaption(RButton_btn->node(), right);
    ClickLButton = param->LCallBack;
    ClickXXButton = param->XXCallBack;
    // The order matters: a server message comes first, then a question that can change, and the
    // plain callback last. The lambda holds its own reference to param, because closing the dialog
    // clears shown before agree() runs.
    if (!param->mCallBackData.empty())
        ClickRButton = askServer(*param);
    else if (param->questionNow)
        ClickRButton = [this, param] { agree(param); };
    else
        ClickRButton = param->RCallBack;

    if (param->countDownButton == "Left")
        startCountDown(param, LButton_btn, left, &CommTipData::LButton_Click);
    else if (param->countDownButton == "Right")
        startCountDown(param, RButton_btn, right, &CommTipData::RButton_Click);
}

CommTipData::ButtonClick CommTipData::askServer(const TipParam& param)
{
    // InitDefault() leaves this text alone, so it is still there when press() has closed the
    // dialog and calls MCalk().
    buttonData = param.mCallBackData;
    return {this, &CommTipData::MCalk};
}

// A dialog with one button has no close button, so that the player can't leave it in another way.
// The dialog darkens the screen itself: the frame's shield is invisible, and only takes the touches
// beside the dialog.
void CommTipData::showFrame(const TipParam& param, const Ref<Node>& parent, int32_t width,
                            int32_t height)
{
    constexpr float titleClearance = 12;  // between the title and the text's ground
    const auto frame = PubBgBlueprintData::BuildPubBgBlueprintParam(
        param.Title, parent, {this, &CommTipData::Close}, PubBgBlueprintType::BgType1, width,
        height);
    frame->LocalPostion = {0, param.isFDJ ? 0.f : titleClearance};
    frame->ShowTitleName = !param.isFDJ;
    frame->ShowCloseBtn = param.isFDJ || !param.isOneButton;
    frame->ShowBgShield = false;
    frame->isBgShieldClosed = !param.mShowLoading;
    MsgDispatch::SendMsg(LocalMsgType::SHOW_PUBBGBLUEPRINT, frame, true);
}

void CommTipData::SetBGAndPos(int32_t width, int32_t height, Pivot pivot)
{
    // The tick box takes 50 from the height of the text's ground, and its row is placed below that
    // ground.
    const int32_t tickHeight = gouObj_go->active() ? 50 : 0;
    const int32_t clipHeight = height + TipParam::defaultBgSprHeightAdd - tickHeight;
    const auto top = float(height / 2 - TipParam::defaultBgSprOffsetY);
    blackClip_spr->setSize(width + TipParam::defaultBgSprWidthAdd, clipHeight);
    blackClip_spr->node()->setLocalPosition({0, top});

    content_lbl->setPivot(pivot);
    // The label takes its width from the ground just resized, and left is worked out from the
    // label, so these steps can't change places.
    content_lbl->setWidth(blackClip_spr->width() + TipParam::defaultLabelWidthAdd);
    const auto left = float(-content_lbl->width() / 2);
    // Positions count from the ground's top edge, so its middle lies half its height lower.
    const auto middle = top - float(clipHeight / 2);
    // A label is placed by its pivot: left ones start at the left edge, the others at x 0. Pivots
    // not named here hang from the top, centred.
    const Vec3 place = pivot == Pivot::Centre ? Vec3{0, middle - 7}
                       : pivot == Pivot::Left ? Vec3{left, middle}
                       : pivot == Pivot::TopLeft
                           ? Vec3{left, top - TipParam::defaultLabelTopOffsetY}
                           : Vec3{0, top - TipParam::defaultLabelTopOffsetY};
    content_lbl->node()->setLocalPosition(place);
    gouObj_go->setLocalPosition({0, top - float(clipHeight + TipParam::defaultSelectOffsetY)});

    // The buttons move apart with the width, but never closer than 100 from the middle: a width of
    // 500 gives 111, while 400 would give 88.8 and so gets 100.
    const float apart = std::max(float(width) * 111 / 500, 100.f);
    const auto bottom = float(TipParam::defaultButtonBottomOffsetY - height / 2);
    LButton_btn->node()->setLocalPosition({-apart, bottom});
    RButton_btn->node()->setLocalPosition({apart, bottom});
    MButton_btn->node()->setLocalPosition({0, bottom});
}

void CommTipData::SetBGAndPos2(int32_t width, int32_t height, Pivot pivot)
{
    const auto left = float(-width / 2 - 1), top = float(height / 2 - 15);
    mBg_spr->setSize(width, height);
    mBg_spr->node()->setLocalPosition({left, top});
    mClip_spr->setSize(width - 4, height - 38);
    mClip_spr->node()->setLocalPosition({0, top - 4});

    const Vec3 title{left + 51, top - 43};
    mTitle_lbl->setWidth(width - 106);
    mTitle_lbl->node()->setLocalPosition(title);
    // The title's height depends on how its text wraps, so it is read only after the width is set.
    // The content starts 16 below it.
    const float below = title.y - float(mTitle_lbl->height()) - 16;
    mContent_lbl->setPivot(pivot);
    mContent_lbl->setWidth(width - 136);
    if (pivot == Pivot::Centre)
        mContent_lbl->node()->setLocalPosition({0, below - float(mContent_lbl->height() / 2)});
    else if (pivot == Pivot::TopLeft)
        mContent_lbl->node()->setLocalPosition({title.x + 19, below});

    const int32_t texts = mTitle_lbl->height() + mContent_lbl->height();
    // The ground grows when the texts need more than the height less 59. With a height of 300,
    // texts of 241 still fit, but 250 make it 326 high.
    if (height - 59 < texts)
        mBg_spr->setHeight(texts + 76);
}

void CommTipData::startCountDown(const Ref<TipParam>& param, const Ref<Sprite>& button,
                                 const Text& caption, void (CommTipData::*press)())
{
    if (param->nCountDown > 0)
        TimeDownTasklet = startRoutine(CountDown(param->nCountDown, button, caption, press));
}

// The sprite and the caption are taken by value because the routine lives on after its caller has
// returned.
Routine CommTipData::CountDown(int32_t remaining, Ref<Sprite> button, Text caption,
                               void (CommTipData::*press)())
{
    while (remaining > 0) {
        // Counting down before showing means that 5 appears as "(4)" and ends with a full second
        // of "(0)", so the press comes after five seconds. Each caption is built from the plain
        // one, so the numbers don't pile up.
        --remaining;
        setCaption(button->node(), caption + "(" + std::to_string(remaining) + ")");
        co_await seconds(1);
    }
    (this->*press)();
}

void CommTipData::LButton_Click()
{
    press(ClickLButton);
}

void CommTipData::RButton_Click()
{
    press(ClickRButton);
}

void CommTipData::MButton_Click()
{
    press(ClickMButton);
}

// The callback may show the next dialog, so this one is gone before it runs.
void CommTipData::press(const ButtonClick& click)
{
    Global::OpenCloseSound();
    // The parameter refers to a Click member that InitDefault() sets to null, so the callback must
    // be copied first.
    const ButtonClick chosen = click;
    if (isAutoClose)
        InitDefault();
    chosen();
}

// Runs the callback if the question is still about the same, or else shows the question as it is
// now. If the owner of the callback is gone, nobody would hear the answer, and nothing happens.
void CommTipData::agree(const Ref<TipParam>& param)
{
    const std::optional<Question> now = param->RCallBack ? param->questionNow() : std::nullopt;
    if (!now)
        return;
    if (now->about == param->about)
        return param->RCallBack();
    // The param is changed in place, so the next tap compares against the subject the player has
    // now seen.
    param->Text = now->text;
    param->about = now->about;
    // The new question appears with an empty box, so the owner is told that the tick no longer
    // holds.
    if (param->GCallBack)
        param->GCallBack(false);
    pubConfirm(param);
}

void CommTipData::MCalk()
{
    // Taking the text out leaves buttonData empty, so a second press of the same dialog sends
    // nothing.
    const Text data = std::exchange(buttonData, "");
    if (data.empty())
        return;
    // A '#' anywhere makes it the separator, which lets the parts contain '_': "a_b#12#c" gives
    // "a_b", 12 and "c", and "open_12" gives "open" and 12. Parts after the third are ignored.
    const char separator = data.find('#') != Text::npos ? '#' : '_';
    const List<Text> parts = StringHelper::SplitString(data, separator);
    if (parts.size() < 2)
        return LoggerHelper::Error("the dialog's message has no id: " + data);
    Global::mInterClient->LuaMsg(parts[0], BQUtil::ParseInt(parts[1]),
                                 parts.size() > 2 ? parts[2] : "");
}

void CommTipData::Gou_Click()
{
    Global::OpenCloseSound();
    if (!ClickGou)
        return;
    // The mark is switched first, so the callback hears the new state.
    gou_go->setActive(!gou_go->active());
    ClickGou(gou_go->active());
}

void CommTipData::Close_Click()
{
    Close();
}

void CommTipData::Close()
{
    Global::CloseButtonSound();
    // Saved before InitDefault() clears it. Unlike press(), this way out closes the dialog
    // whatever isAutoClose says.
    const ButtonClick closed = ClickXXButton;
    InitDefault();
    closed();
}

static Text offer(const char* column)
{
    // A missing entry gives an empty text, which BuyDiamondClick() takes as "no offer".
    return Global::Get_newJsondb_value_byConfigName("OneTimesDirectRecharge", "1", column)
        .value_or("");
}

void CommTipData::ShowBuyDiamond(const TipParam& param)
{
    const int32_t limit = BQUtil::ParseInt(offer("rechargeNum"));
    buyTitle_lbl->setText(Global::GetTip("P&N_T_P&1"));
    buyDesc_lbl->setText(Global::GetTip("P&N_T_P&3"));
    // Shows what is left and the limit: with a limit of 3 and one purchase made, 2 and 3.
    buyLimit_lbl->setText(Global::GetTip("P&N_T_P&2", limit - param.buyDiamondTimes, limit));
    const int32_t price = BQUtil::ParseInt(offer("rechargeMoney"));
    buyPrice_lbl->setText(Game::priceText(price));
    showAwards(offer("awards"));
}

void CommTipData::BuyDiamondClick()
{
    const Text type = offer("rechargeType");
    // Without an offer the dialog stays open and no payment starts.
    if (type.empty())
        return;
    Close();  // the payment may ask its question in this dialog
    Game::pay(BQUtil::ParseInt(type));
}
