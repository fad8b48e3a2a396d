#pragma once

#include "protocol/records/chat.h"
#include "social/chat/chat_text.h"

namespace engine {
class Table;
}
class TipsLabel;
struct FriendChatParam;

// A short notice that rises on the screen, such as one that tells what the player has just got.
struct MessageTip : Object {
    enum class MessageType { System, Get, Lose };

    MessageType mType = MessageType::System;
    Text mMessage;
    int32_t mId = 0;  // the id of its icon, or 0 for none
};

// The channels of the chat, with the numbers that scripts use.
struct ChatType {
    static constexpr int32_t INVALID = -1, PERSONAL = 0, WORLD = 1, GUILD = 2, TEAM = 3, FUJIN = 4;
    static constexpr int32_t ZHUBO = 5, SYSTEM = 6, NOTICE = 7;
    static constexpr int32_t ALLCHANEL = 100, TRUMPET = 101, COMMON = 102;
};

// Files all that players and the server say, and shows the newest lines in the chat box of the main
// screen. Above each group of methods stands the source file that has them.
class ChatMessage : public ChatEventHandler, public Listener {
public:
    // chat_message.cpp: the lines of players.
    void FreshRecieveMessage(int32_t channel, const ValueMap& said);
    void AddChat(const Ref<ChatItemParam>& line, bool right);  // shows the oldest text that waits
    void keepNewestInView();
    static void OpenPrivatePanel(const ValueMap& player);
    void ChatClick();
    void ShowMessageOutChatting(const List<Ref<Label>>& labels, int32_t channel);
    Routine DelayToCloseChatButton();
    void Clear();
    void ClearChatText();

    // server_markup.cpp: turns the marks in the server's texts into marks that a label knows. The
    // comments show what each method reads.
    static Text FormatNameArea(const Text& text);   // "[name]Ann(12)[#]"
    static Text ReplaceTag(const Text& text);       // "[vrl=...]"
    static Text BuildPlayerName(const Text& text);  // "[name]Tom[/name]"
    static Text BuildItem(const Text& text);        // "##Sword:4##"
    static Text buildItemColor(int32_t quality);
    // Moves the link of an item, which ends the text, to its mark "##12,Sword##".
    static Text ItmeFilter(const Text& text);
    static Text TipStringHander(const Text& text);  // "<br>", "<font color='#...'>"

    // name_menu.cpp: links, and the menu that opens when the player taps a name.
    void HadleLink(const Text& link, const Ref<ChatText>& sender) override;
    Ref<Atlas> GetFaceAtlas() override;
    void ClickName();
    void ckzb_Click();
    void jwhy_Click();
    void siliao_Click();
    void yqzd_Click();
    void CloseButtonPanel();

    // system_notices.cpp: what the server tells.
    // The notice holds the text as "msg". The codes "lv" and "flags" tell where it is shown.
    void ShowSystemMessage(const ValueMap& notice);
    Routine GetData(ValueMap notice);  // shows the notice a moment later

    // floating_tips.cpp: the notices that rise on the screen.
    void GetMoneyMessage(const ValueMap& change);
    void ClientHandleItemChange(const ValueMap& gain);
    void GetNewFunctionItemMessage(const Text& name);
    void AddtipMess(const Ref<MessageTip>& tip);
    void ClearTipsLabel();

    // auto_play.cpp: plays the voice messages of a channel one after the other, and silences the
    // game meanwhile.
    // Goes on with this line. Returns false if its channel doesn't play by itself.
    static bool autoPlayFrom(const Ref<ChatItemParam>& line);
    void StartAutoPlaySoundChat();
    void StopAutoPlaySoundChat();
    void DownBgSound();
    void UpBgSound(std::optional<float> delay);

    // These do nothing. They are there for scripts to replace.
    void processHornChat();
    void HandleItemChange();
    void ReedFromList();
    void AddMessageToChatting();
    void CountDown();
    void RecieveActivityFlag();
    void RecieveActivity();
    void moveOver();
    void moveOver2();

    // The parts of the chat box, which the main screen sets.
    List<Ref<ChatMessageChatText>> ChatTextList;  // from the top down
    Ref<Node> ChatButton;
    Ref<Panel> MessPanel;
    Ref<Table> mMessTable;
    float OriginY = 0;

    // The texts of the box, and their channels. The lists with "All" keep the texts that have come,
    // the other two hold those that wait to be shown.
    List<Text> AllRecieveMessage, RecieveMessage;
    List<int32_t> AllMessageType, messageType;

    Ref<Node> ButtonPanelPref, ButtonPanel;  // the template of the name menu, and the open menu
    Text NameStr;

    Ref<Node> TipPanel, TipsLabel;
    List<Ref<MessageTip>> tipMess;  // the notices that wait to be shown
    List<Ref<::TipsLabel>> TipLabelArr;
    // True while the player is shown items that he has got. The notices then wait, because they
    // tell of the same items.
    bool isTreeDoAnim = false;

protected:
    void onEnable() override;
    void onStart() override;
    void onFrame() override;
    void onDisable() override;

private:
    void processWorldChat(const ValueMap& said);
    void processGuildChat(const ValueMap& said);
    void processTeamChat(const ValueMap& said);
    void processNormalChat(const ValueMap& said);
    void GetResWorld(const ValueMap& said);
    void GetResGuild(const ValueMap& said);
    void GetResGroup(const ValueMap& said);
    void GetResNormal(const ValueMap& said);
    static ValueMap AddSelfImsg(const ValueMap& said);
    void processPrivateChat(const ValueMap& said);
    void GetResPrivate(const ValueMap& echo);
    static void keepPrivateLine(int64_t partner, const Ref<FriendChatParam>& line);
    static void readLooks(const ValueMap& said, ChatItemParam& line);
    void showInBox(const Ref<ChatItemParam>& line, const Text& text);
    void AddChatMessage(const Ref<ChatItemParam>& line, const Text& text, bool right);

    void OnMouseEvent(int32_t code);

    void actOnNotice(int32_t lv, int32_t flags, const Text& text);
    static void keepWarMail(const Text& text);
    static bool isMapLoaded();

    void addTip(MessageTip::MessageType kind, const Text& message, int32_t icon = 0);
    void tellGain(int32_t currency, int64_t gain);
    void RecieveEXPMessage(const ValueMap& change);
    void OnMapLeave();
    void ChangeTreeDoAnim(bool isPaused);
    Routine InitTips();
    void raiseTip(MessageTip& tip);

    void SetPlayingChatSound(const Ref<ChatText>& text);
    Routine AutoPlayerSoundChat();
    static Routine restoreSound(float delay);

    Vec3 ShowItemPos;  // the place of the row whose link was tapped last
    bool isShowItemPanel = false;
    int32_t count = 0;  // clicks since the name menu was opened

    Ref<ChatText> mLastPlayerSoundChatText;
    // These run on the in-game controller, because a routine ends when its node is hidden.
    RoutineHandle mDownSoundCor, mUpSoundCor;
};
