#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/scroll.h"
#include "tasks/dialogue/dialog_widgets.h"

class HelpTip;

// The window of an NPC whose whole content the server lays out, as JSON under "window".
class NewDialogControllerSpecial : public CustomBehavior {
public:
    void Init(const Value& param) override;  // the window's layout
    void StartLoad(const Text& xml);         // replaces the present layout
    void StartInsertData(const Text& xml);   // adds to the present layout
    void handle(const Text& event_link);
    void CloseDialog();

    // buy_panel.cpp: the panel that asks how many pieces the player buys
    void ShowBuyPanel(const Text& event_link);  // the link is "event:?_?_?_NAME_PRICE_showbuy"
    void Plus();
    void Minus();
    void OnSliderChange();
    void buylabelchange();
    void buybuybuy();
    void CancleButton_Click();

    Ref<Label> mNpcName;
    Ref<ScrollView> mContent;
    Ref<Node> LabelParent, DiaLogSpecial;
    Ref<Node> mLabel, buttonOrigin, CheckboXGroup, mSpite, mTexture, helpTipBlueprint;

    Ref<Node> mBuyPanel;
    Ref<Slider> mSlider;
    Ref<TextInput> Buyitemnum;
    Ref<Label> Buyitemname, Buyitemprice, Buyitemamount;

protected:
    void onFrame() override;

private:
    void buildWidget(const JsonFields& widgets);
    Ref<Node> addCopy(const Ref<Node>& blueprint, const Ref<Node>& parent, Vec3 place);
    void ChangeContent(int32_t width, int32_t height);
    Routine ItemInit(int32_t typeId, Vec3 place, int32_t depth);
    void HandleFunction(const Text& link_text);
    void ShowHelpTips();
    void CheckNpcDistance();
    int32_t typedCount() const;
    void setCount(int64_t wanted);

    List<Ref<Node>> CopyList;  // all nodes that were made for the layout
    Ref<NewDialogButton> ChangeButton;
    Ref<Node> helpTip;
    int32_t iScroll = -1;
    float checkNpcDistanceTime = 0;

    Text Event_link;  // the link that buys the item
    int32_t mOneItemPrice = 0, count = 1;
};
