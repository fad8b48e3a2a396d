#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "ui/dialog/tip_param.h"

// The one dialog of the client. It is made at the start and shown with the event PUBCONFIRMWINDOWS
// and a TipParam, whenever anything has to be asked or told.
class CommTipData : public CustomBehavior {
public:
    using ButtonClick = Callback<>;
    using GouClick = Callback<bool>;

    void Init(const Value& param) override;  // shows a TipParam
    void pubConfirm(const Ref<TipParam>& param);
    void ClosePubConfirm();
    void InitDefault();  // hides the dialog, and clears what the last question left in it
    static bool isOpen();
    static Ref<TipParam> current();  // what the dialog shows; none while it is closed

    void LButton_Click();
    void RButton_Click();
    void MButton_Click();
    void Gou_Click();
    void Close_Click();
    void BuyDiamondClick();
    void Close();

    Ref<Node> mObj_go;  // everything of the dialog that can be seen
    Ref<Sprite> black_go;
    Ref<Node> normal_go;
    Ref<TextureWidget> bg_tex;  // holds the frame
    Ref<Sprite> blackClip_spr;  // behind the text
    Ref<Label> content_lbl;
    Ref<Sprite> LButton_btn, MButton_btn, RButton_btn;
    Ref<Sprite> mBtnLoading_spr;
    Ref<Node> gouObj_go;  // the tick box, with gou_go as its tick and gou_lbl as its words
    Ref<Node> gou_go;
    Ref<Label> gou_lbl;

    Ref<Node> magnifier_go;
    Ref<Sprite> mBg_spr, mClip_spr;
    Ref<Label> mTitle_lbl, mContent_lbl;

    Ref<Node> buyDiamondPanel_go;  // the offer to buy diamonds
    Ref<Label> buyTitle_lbl, buyDesc_lbl, buyLimit_lbl, buyPrice_lbl;
    Ref<Grid> buyItems_grid;
    Ref<Sprite> buy_btn;

protected:
    void onCreate() override;
    void onFrame() override;

private:
    void showBusy(bool busy);
    void showNormal(const Ref<TipParam>& param);
    void showMagnifier(const TipParam& param);
    void showButtons(const Ref<TipParam>& param);
    void showOneButton(const Ref<TipParam>& param);
    void showTwoButtons(const Ref<TipParam>& param);
    ButtonClick askServer(const TipParam& param);
    void showFrame(const TipParam& param, const Ref<Node>& parent, int32_t width, int32_t height);
    void SetBGAndPos(int32_t width, int32_t height, Pivot pivot);
    void SetBGAndPos2(int32_t width, int32_t height, Pivot pivot);
    void ShowBuyDiamond(const TipParam& param);
    void showAwards(const Text& awards);

    void startCountDown(const Ref<TipParam>& param, const Ref<Sprite>& button, const Text& caption,
                        void (CommTipData::*press)());
    Routine CountDown(int32_t remaining, Ref<Sprite> button, Text caption,
                      void (CommTipData::*press)());
    void press(const ButtonClick& click);
    void agree(const Ref<TipParam>& param);
    void MCalk();

    Ref<TipParam> shown;
    bool hasAsker = false;  // somebody waits for the player to agree
    ButtonClick ClickLButton, ClickRButton, ClickMButton, ClickXXButton;
    GouClick ClickGou;
    Text buttonData;  // the message that a button sends to the server
    static inline Ref<CommTipData> dialog;
    bool isAutoClose = true;
    RoutineHandle TimeDownTasklet;
};

namespace LogicLibrary {

class CommTipLogic : public Object {};

}
