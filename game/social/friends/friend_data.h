#pragma once

#include "core/custom_behavior.h"
#include "core/time/slots.h"
#include "engine/widgets/controls.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "social/chat_panel/picker_cells.h"
#include "social/friends/contacts.h"

class NotEnoughTipsData;
struct FriendChatParam;

// Two tabs of the social window, one for private chats and one for relations. Each lists its
// contacts on the left, and shows the conversation with the chosen one on the right.
class FriendData : public CustomBehavior {
public:
    static constexpr int32_t BLACKLIST = Contacts::blacklist, ENEMY = Contacts::enemy,
                             FRIENDS = Contacts::friends;

    // friend_data.cpp: the list of contacts.
    void Requestor(const Ref<FullShieldWindowMsg>& menu) override;
    void Init(const Value& param) override;  // the contact to talk with, or nothing
    void SeleteButton(const Text& page);
    void RefreshFriend(int32_t relation);
    void GetPrivateRole(const ValueMap& wanted);
    static int32_t FriendSort(const ValueMap& left, const ValueMap& right);
    void ChangeInfo(const ValueMap& contact);
    void DeleteFriend(int64_t role);
    void RefreshRP();
    void InitGuide();
    void AddFriend();
    void OpenFriendApply();

    // friend_conversation.cpp: the conversation with the chosen contact.
    void ShowNowFriendData(const Text& name, int64_t role);
    void CreateChatItem(const Ref<FriendChatParam>& line);
    void ChangePanelPosition();
    void AddMsg(const ValueMap& news);  // with "roleid" and "friendChatParam"
    void SendMsg();
    void ChangeInput();
    void SoundRecording();
    void EndSoundRecording();
    void DragOut();

    // friend_picker.cpp: picks emoticons, items and pets for the line.
    void OpenSmilePanel();
    void ChangeSmalieType(const Text& page);
    void CreateBagItem(int32_t page);
    void PageUp();
    void PageDown();
    void GetBiaoQingName(const Text& code);
    void GetBagOrZhanChongName(const ValueList& choice);  // kind, name, id, quality and position

    static inline Text mFriendIcon;         // the portrait of the open contact
    static inline int64_t lastPartner = 0;  // who got the player's last line or recording

    Ref<Sprite> leftBg;
    Ref<Node> mButtons;  // the buttons that only the tab of the relations has
    List<Ref<Sprite>> Button_sprite;
    Ref<ScrollView> mFriendList;
    Ref<Grid> mFriendParent;
    Ref<Node> mFriendItem, mAddFriendPanel;
    Ref<Node> mReqFriendRP, None_tf;

    Ref<Label> mName;
    Ref<ScrollView> mMsgItemList;
    Ref<Sprite> alert_spr;
    Ref<Label> alert_lbl;
    Ref<Node> mMsgItemParent, mMsgItem;
    Ref<TextInput> mInput;
    Ref<Node> mKeyboard_InputPanel, mVoice_InputPanel;
    Ref<Sprite> mLoge;  // switches between typing and speaking
    Ref<Sprite> mSoundBtn;
    Ref<Label> mSoundBtnLab;

    Ref<Node> mSmilepanel, mBiaoqing_KuangCol;  // the picker, and the button that opens it
    List<Ref<Node>> pickerPages;
    List<Ref<Sprite>> Smile_Button_Effect;  // the tabs of the picker
    Ref<Grid> mBiaoQingItemParent, mBagParent, mSlaveParent;
    Ref<Node> mBiaoQingItem, mBagItem, mSlaveItem;
    Ref<Node> mNoSlaveTitle;
    Ref<Label> bagPage_lbl;

    Text mType;            // which of the two tabs this is
    int32_t mNowPage = 0;  // the page of the relations: 0 friends, 1 enemies, 2 blacklist
    ValueMap RoleParam;    // the contact with whom the page was opened
    int64_t nowFriendID = 0;
    Text nowFriendName;
    float nowChatPositionY = 0;  // where the next line begins
    bool isKeyboard_Input = true, isRecording = false;
    int32_t BagSumPage = 0, mNowBagPage = 0;

protected:
    void onCreate() override;
    void onStart() override;
    void onFrame() override;
    void onDestroy() override;

private:
    bool showsRelations() const;
    int32_t placeOf(int64_t role) const;
    ValueMap contactOf(int64_t role) const;
    void pageClick(const Ref<Node>& tab);
    void showSorted();
    void showContacts();
    void removeContact(int64_t role);
    void showEmptyNotice();

    void showPartner(const Text& name);
    void closeConversation();
    bool canTalk() const;
    void takeBackSent();
    void hearOwnLine();
    void meetPartner() const;
    void talkPress(const Ref<Node>& button, bool isDown);

    void pickerTabClick(const Ref<Node>& tab);
    void turnBagTo(int32_t page);

    List<ValueMap> contacts;  // in the order of their rows
    Ref<NotEnoughTipsData> noneData;
    PickedForLine picked;

    struct Sent {
        int64_t partner = 0;
        Text draft = {};
        PickedForLine picked = {};
        bool isBack = false;  // the words stand in the input field again
    };
    Sent sent;  // the last line, until the server has sent it back
    RoutineSlot refusal{this};
};
