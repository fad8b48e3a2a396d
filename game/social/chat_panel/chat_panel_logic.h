#pragma once

#include "core/events/event_bus.h"
#include "core/time/answer_slot.h"
#include "engine/names.h"
#include "social/chat_panel/picker_cells.h"

class ChatItemData;
class ChatPanelData;
struct ChatItemParam;

namespace LogicLibrary {

// The logic of the chat panel. Each opening of the panel has its own. Above each group of methods
// stands the source file that has them.
class ChatPanelLogic : public Object, public Listener {
public:
    ChatPanelLogic();

    // chat_panel_logic.cpp: opening, tabs, red packets, closing.
    void BQUIInit(const Value& param);
    void Button_Click(const Text& tab);
    void AddMsg(const Ref<ChatItemParam>& line);
    void ChangeEmailState();
    void ShowRedControllerUI();
    void ShowRedPacketPanel(const Ref<Node>& pressed);
    void ChangeRedPacketState(int32_t packet);
    void ClosePanel();
    void MoveDone();
    void OnDestroy();

    // writing.cpp: the input field, the picker and sending.
    void InputValueChange();
    void SmilePanel();
    void CloseSmilePanel();
    void ChangeSmalieType(const Text& page);
    void GetBiaoQingName(const Text& code);
    void GetBagOrZhanChongName(const ValueList& pick);  // kind, name, id, quality and position
    void SendMsgButton();
    void SendGPSPos();
    // Sends something that isn't the draft, such as the player's place. Returns false if it was
    // refused.
    bool SendMsg(const Text& text, int32_t position);
    void OpenInputType();
    void CloseInputType();

    // speaking.cpp: recording and playing voice messages.
    void ChangeInputType();
    void SoundRecording();
    void DragOut();
    void EndSoundRecording();
    void Gou_Click();
    void SetNowPlayingSoundChat(const Ref<ChatItemData>& row);

    // message_window.cpp: shows the lines of a tab in a few rows, which are filled anew as the
    // player scrolls.
    void CreateChatItems();
    void AddMsgToList(const Ref<ChatItemParam>& line);
    void Slide_Button();
    void Click_NumMsg();
    void mScrollBarValue();  // the player has stopped dragging the list or its bar
    // The list has stopped. A mouse wheel moves it too, but doesn't drag it.
    void listStopped();
    void OnDraging();

    Ref<ChatPanelData> mData;
    int32_t mNowType = -1;          // the tab that is shown
    bool mOpenSlide = true;         // whether the list follows the newest line
    int32_t newMsgNum = 0;          // how many lines came while it didn't
    List<Ref<ChatItemData>> mRows;  // they show lines that follow one another

private:
    void bindView();
    void slideIn();
    void showTab(int32_t tab);
    void ChangeButtonEffet(int32_t tab);
    void CheckRedPacketClick();
    void leave();

    // The role id of the character who wrote the draft. Another character begins with an empty
    // field.
    static inline int64_t draftOwner = 0;
    void saveDraft() const;
    void restoreDraft();
    void forgetSentDraft();
    Routine DelaySendMsg(double delay, int32_t tab, Text draft);
    bool say(int32_t tab, const Text& text, int32_t position, AnswerSlot& slot);
    static bool canTalk(int32_t tab);

    Text whyNoVoice() const;  // the key of the text that says why, or nothing
    Routine CheckDragOut();

    Ref<ChatItemData> CreateMsgItem();
    void addRowBelow(const Ref<ChatItemParam>& line);
    void addRowAbove(const Ref<ChatItemParam>& line);
    // Returns the place of the row's line, or -1 if the list has dropped the line.
    int positionOf(const ChatItemData& row) const;
    int nextPosition() const;  // the place of the line after the last row
    void follow(bool isOn);
    void ChangePanelPosition();

    static constexpr int mOneMaxItemNum = 12, mostRows = 3 * mOneMaxItemNum;

    List<Ref<ChatItemParam>> mCurChannelChatList;
    bool mUpdateItem = false;  // OnDraging is moving rows, and mustn't begin again
    bool isShowSmilePanel = false, mIsRecording = false;
    PickedForLine picked;
    AnswerSlot sendingDraft, sendingOther;
    Text sentDraft;  // the draft that was sent, until the server has sent it back
    // The player has pressed the button, but the request hasn't gone yet.
    bool isLeaving = false;
    float followedAt = 0;  // the list's height when it last began or ended to follow
    Ref<ChatItemData> mNowPlaySoundChatItem;
};

}
