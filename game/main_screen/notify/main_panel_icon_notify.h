#pragma once

#include "core/events/event_handler.h"
#include "core/time/slots.h"

namespace engine {
class Grid;
class Label;
class Sprite;
}

namespace FlowerSystem {
struct S_C_InformReceIcon;
}
namespace FriendProto {
struct S_C_SendAllRequestInfo;
}
namespace MarrySystem {
struct ProposeInfo;
}

struct ChangedItem;

// A button that warns of a full bag. The name of its node ends in "_" and its number.
struct ActivityTipsButtonSerializable {
    int32_t uid = 0;
    Ref<Node> buttonSceneNode;
};

// The bar of small icons above the chat box: each shows while something waits for the player.
class MainPanelIconNotify : public Component, public Listener {
public:
    // main_panel_icon_notify.cpp: the bar.
    void ReSetAll();
    void IconStateChange();  // lays the bar out soon, once for all changes until then
    void Reposition();
    int32_t GetActivityNum();
    void ChatSizeChange(int32_t delta);
    void CommonLuaMsg(const ValueMap& news) override;
    void OnEnterGameOver();
    void OnBackLogin(const Value& param);

    // social_icons.cpp
    void S_C_Be_Invite_Group(const ValueMap& invitation);
    void S_C_Someone_Want_To_Join_Group();
    void ShowTeamIcon(int32_t kind);
    void HideTeamIcon();
    void OpenTeamInvitor();
    void FriendNode(const ValueMap& requester);
    void endFriendRequest(const ValueMap& contact);
    void takeFriendRequests(const Ref<FriendProto::S_C_SendAllRequestInfo>& all);
    void ShowFriendIcon(bool shown);
    void ColseFriendTipOrNot();
    void OpenFriend();
    void ShowPrivateMessageIcon(const ValueMap& partner);
    void OpenPrivatePanel();
    void UpdateEmailTips(int32_t count);
    void OpenEmail();
    void forgetMails(const ValueMap& deleted);
    void ShowTransactionIcon();
    void ShowTransaction(bool shown);
    void OnTransactionClick();
    void ShowHelpOther();
    void ShowHelpOtherIcon(bool shown);
    void CloseHelpOtherIcon();
    void OnHelpOtherClick();
    void ShowGMBtnIcon(const Value& record);
    void HideGMBtnIcon(int32_t state);
    void OnClickGMBtn();

    // gift_icons.cpp: red packets and flowers.
    void processGuildChat(const ValueMap& line);
    void processWorldChat(const ValueMap& line);
    int32_t GetPackID(const Text& text);  // 0 for a text without a red packet's link
    void FreshRedPack(bool shown);
    void FreshWorldRedPack(bool shown);
    void FreshActivityRedPack(bool shown);
    void FreshSystemActiRedPack(bool shown);
    void RedPack_Click();
    void WorldRedPack_Click();
    void ActivityRedPack_Click();
    void SystemActiRedPack_Click();
    void OpenFlowerNotifyClick();

    // marriage_icons.cpp
    void UpdateMarryProposeNotifyIconStatus(bool shown);
    void OpenMarryProposeNotifyClick();
    void WaitForCloseMarryWeddingNotifyIcon(int32_t duration);
    void OpenMarryWeddingNotifyClick();
    void ShowSingleBtnIcon(int32_t flag);
    void OnClickSingleBtn();
    void DoubleMountButton(bool isShow);
    void CancelDoubleMount();
    void OpenMarryProposeNotifyClick_mine(const Ref<Node>& button);
    void SET_PLAYER_PROPOSE_INFO_MINE(const Value& param);

    // reminder_icons.cpp
    void cNotifySlaveState(int32_t secondsToRevive);
    void FreshDeadFill();
    void FreshDeadTime(int32_t secondsLeft);
    void PetDeadClick();
    void OnGuaJiClick();
    void ShouKuang_Click();
    void ShowKillRecordIcon();
    void SetKillRecordIcon(bool shown);
    void OnKillRecordClick();
    void ShowFifteenDayNoticeBtn(const ValueMap& notice);
    void ShowFifteenDayNoticeUI();
    void UpdateFairylandBtn(const Value& shown);
    void OnClickFariylandBtn();

    // bag_full_buttons.cpp
    void cNotifyItemChange(const ChangedItem& change);
    void RefreshBreakDownIcon();
    void CheckFourSystemEquipNum();
    void RefreshFourSystemBagNum();
    bool CheckBagFull(int32_t uid);
    void OnBreakDownIconClick(const Ref<Node>& button);

    Ref<Grid> otherGrid;
    Ref<Node> mTeamIcon, FriendIcon, mPrivateMessageIcon, mEmailIcon, mTransactionIcon, mHelpOther;
    Ref<Node> RedPacket, WorldRedPacket, ActivityRedPacket, SystemActiRedPacket, mFlowerNotify;
    Ref<Node> mGmBtn, mSingleBtn, mMarryProposeNotify, mMarryWeddingNotify, mCancelDoubleMountBtn;
    Ref<Node> PetDeadIcon, mGuaji, ShouKuangBT, mKillRecord, mFifteenDayNoticeBtn, mFairylandBtn;
    Ref<Label> mEmailCount, PetDeadTimeLabel;
    Ref<Sprite> PetDeadFillSprite;
    List<ActivityTipsButtonSerializable> activityTipsButtons;

    int32_t TeamTipType = -1;  // 0 an invitation, 1 somebody wants to join
    Value mPrivateChatParam;
    bool showEmail = false;
    ValueList mGMChatParam;  // messages that wait for the dialog with the game master
    int32_t isHideGm = 1;    // 1 while that dialog is closed, 0 while it is open
    Ref<FlowerSystem::S_C_InformReceIcon> S_C_InformReceIcon;
    // The proposal that was opened last: "IsMain" if it is the player's own, and "Info".
    ValueMap recProposeDic;
    int32_t SlaveDeadTime = 0;  // seconds until the pet revives
    bool isFirstLoginToShowGuaJi = false;
    int32_t fifteenNoticeDay = 0;
    Map<int32_t, int32_t> fourSystemsBagItemNum;  // by the number of the bag's button

protected:
    void onCreate() override;
    void onEnable() override;

private:
    struct Proposal;

    void show(const Ref<Node>& icon, bool shown);
    void findBagFullButtons();
    void takeRedPackets(int32_t kind, bool any);
    void takeProposal(const Ref<MarrySystem::ProposeInfo>& info, bool isOwn);
    void onProposalAnswered(bool isOpen);
    void onProposalOver();
    void endProposal(Ref<Proposal> proposal);
    void awaitConfirmation();
    void awaitNextLapse();
    void letLapse(const Ref<Proposal>& proposal);
    void takeWedding(int32_t duration);
    void hideAfter(CountdownSlot& timer, const Ref<Node>& icon, int32_t duration);

    CountdownSlot closeTransactionCor{this}, corDelayCloseHelpOtherIcon{this};
    CountdownSlot proposeCo{this}, marryWeddingNotifyTasklet{this};
    RefreshSlot checkFourSysEquipNumCor{this, &MainPanelIconNotify::CheckFourSystemEquipNum};
    List<Ref<Proposal>> proposals;  // those that wait for an answer, the next to be opened first
    Ref<Proposal> openedProposal;
    // Until when the server may still confirm each answer of the player.
    List<double> confirmations;
    CountdownSlot petRevival{this};
    int32_t petDeadSeconds = 1;  // from the pet's death to its revival
};
