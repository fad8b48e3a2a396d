#pragma once

#include "core/custom_behavior.h"

namespace engine {
class BoxCollider;
class Grid;
class Label;
class ScrollBar;
class ScrollView;
class Sprite;
class TextInput;
}
class ChatSelectData;

// The chat window, which slides in from the left. Its ChatPanelLogic does what the buttons ask for.
class ChatPanelData : public CustomBehavior {
public:
    // The parameter may be a map with "way", the tab to open, and "text" for the input field.
    void Init(const Value& param) override;

    void ClosePanel();
    void MoveDone();
    void Button_Click(const Text& tab);
    void SendMsgButton();
    void SendGPSPos();
    void InputValueChange();
    void ChangeInputType();
    void OpenInputType();
    void CloseInputType();
    void SoundRecording();
    void EndSoundRecording();
    void DragOut();
    void Gou_Click();
    void SmilePanel();
    void CloseSmilePanel();
    void ChangeSmalieType(const Text& page);
    void Slide_Button();
    void Click_NumMsg();
    void ShowRedControllerUI();
    void ShowRedPacketPanel(const Ref<Node>& pressed);

    void ClickLabaBtn();
    void ClickFriendBtn();
    void ClickForbidBtn();

    Callback<> LogicOnDestroy, LogicClosePanel, LogicMoveDone, LogicSendMsgButton, LogicSendGPSPos,
        LogicInputValueChange, LogicChangeInputType, LogicOpenInputType, LogicCloseInputType,
        LogicSoundRecording, LogicEndSoundRecording, LogicDragOut, LogicGou_Click, LogicSmilePanel,
        LogicCloseSmilePanel, LogicSlide_Button, LogicClick_NumMsg, LogicShowRedControllerUI;
    Callback<Text> LogicButton_Click, LogicChangeSmalieType;
    Callback<Ref<Node>> LogicShowRedPacketPanel;

    Ref<Node> bgAndContent;
    List<Ref<Sprite>> Button_Effect;  // the tabs
    Ref<Node> mTitleParent, mGou;
    Ref<Label> mTitle;

    // The list of lines.
    Ref<ScrollView> mMsgItemList;
    Ref<ScrollBar> mScrollBar;
    Ref<Node> mMsgItemParent, mMsgItem, SliderIcon;
    Ref<Label> SliderButton_Label, mMsgNum;

    // The parts for writing and speaking.
    Ref<Node> mDownPanel, mNoSpeak, mKeyBoardType, mYuYinType;
    Ref<Sprite> mIconType;
    Ref<TextInput> mInputMsg;
    Ref<BoxCollider> mSoundButtonBgCol;

    // The picker of emoticons, items and pets.
    Ref<Node> mSmileContent, mBiaoQingItem, mBagItem, mSlaveItem, mNoSlaveTitle;
    List<Ref<Sprite>> Smile_Button_Effect;  // the tabs of the picker
    Ref<ScrollView> emojPanelObj, backPackPanelObj, slavePanelObj;
    Ref<Grid> mBiaoQingItemParent, mBagParent, mSlaveParent;

    Ref<Node> mRedPacketBtn, mRedPacketBtnRedPoint, mRedPacketPanel, mGrabRedPoint;
    Ref<Node> emailObj, chatSelectBlueprint;
    Ref<ChatSelectData> chatSelect;

protected:
    void onCreate() override;
    void onFrame() override;
    void onDestroy() override;
};
