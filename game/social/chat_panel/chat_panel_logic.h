#pragma once

#include "core/events/event_bus.h"
#include "core/time/answer_slot.h"
#include "engine/names.h"
#include "social/chat_panel/picker_cells.h"

class ChatItemData;
class ChatPanelData;
struct ChatItemParam;

namespace LogicLibrary {

// One opening of the chat panel. Above each group stands its source.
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

    // writing.cpp
    void InputValueChange();
    void SmilePanel();
    void CloseSmilePanel();
    void ChangeSmalieType(const Text& page);
    void GetBiaoQingName(const Text& code);
    void GetBagOrZhanChongName(const ValueList& pick);  // kind, name, id, quality, position
    void SendMsgButton();
    void SendGPSPos();
    // Beside the draft, such as his place; false when it was refused.
    bool SendMsg(const Text& text, int32_t position);
    void OpenInputType();
    void CloseInputType();

    // speaking.cpp
    void ChangeInputType();
    void SoundRecording();
    void DragOut();
    void EndSoundRecording();
    void Gou_Click();
    void SetNowPlayingSoundChat(const Ref<ChatItemData>& row);

    // message_window.cpp: a few rows that follow the reader through the lines of the tab.
    void CreateChatItems();
    void AddMsgToList(const Ref<ChatItemParam>& line);
    void Slide_Button();
    void Click_NumMsg();
    void mScrollBarValue();  // a drag has ended
    void listStopped();      // a wheel drags nothing, and a tap moves nothing
    void OnDraging();

    Ref<ChatPanelData> mData;
    int32_t mNowType = -1;          // the tab
    bool mOpenSlide = true;         // the newest line stays in view
    int32_t newMsgNum = 0;          // came while it didn't
    List<Ref<ChatItemData>> mRows;  // of lines that follow one another

private:
    void bindView();
    void slideIn();
    void showTab(int32_t tab);
    void ChangeButtonEffet(int32_t tab);
    void CheckRedPacketClick();
    void leave();

    static inline int64_t draftOwner = 0;  // another character begins with an empty line
    void saveDraft() const;
    void restoreDraft();
    void forgetSentDraft();
    Routine DelaySendMsg(double delay, int32_t tab, Text draft);
    bool say(int32_t tab, const Text& text, int32_t position, AnswerSlot& slot);
    static bool canTalk(int32_t tab);

    Text whyNoVoice() const;  // the key of a text, or nothing
    Routine CheckDragOut();

    Ref<ChatItemData> CreateMsgItem();
    void addRowBelow(const Ref<ChatItemParam>& line);
    void addRowAbove(const Ref<ChatItemParam>& line);
    int positionOf(const ChatItemData& row) const;  // -1 once the list has dropped its line
    int nextPosition() const;                       // of the line behind the last row
    void follow(bool isOn);
    void ChangePanelPosition();

    static constexpr int mOneMaxItemNum = 12, mostRows = 3 * mOneMaxItemNum;

    List<Ref<ChatItemParam>> mCurChannelChatList;
    bool mUpdateItem = false;  // rows are being moved
    bool isShowSmilePanel = false, mIsRecording = false;
    PickedForLine picked;
    AnswerSlot sendingDraft, sendingOther;
    Text sentDraft;          // as it stands in the field, until the server has sent it back
    bool isLeaving = false;  // and the request hasn't gone yet
    float followedAt = 0;    // the list's height when following last began or ended
    Ref<ChatItemData> mNowPlaySoundChatItem;
};

}
