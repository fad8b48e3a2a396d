#pragma once

#include "engine/names.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"

// The panel 邀请码 with the player's invitation code. Scripts fill the lists of its three tabs.
class InvitationCodePanelData : public Component {
public:
    void Button_Click(const Text& tab);
    void SetCode(const Text& code);
    void CopyCode();
    // Also gives the text to the channel, and tells the player that it was copied.
    void CopyFunction(const Text& value);
    void CopyCodeFunction(const Text& value);
    void Close();

    Ref<Sprite> myCodeBtn_spr, recommendBtn_spr, acceptInvitationBtn_spr;
    Ref<Label> inviteCode_lbl;
    Ref<Node> myInvitiationPanel_pre, RecommendPanel_pre, AcceptingInvitation_pre;

    Text inviteCode = "123456";
    int32_t m_ShowType = -1;
    Map<int32_t, Ref<Node>> m_CachePanel;  // the tabs that were chosen so far

protected:
    void onStart() override;

private:
    void tabClick(const Ref<Node>& button);
};

// The tab 我的邀请: the players whom the player has invited.
class MyInvitationCodeData : public Component {
public:
    Ref<Label> inviteNum_lbl;
    Ref<Grid> invitationGrid_grid;
};

class InvitationRoleItemData : public Component {
public:
    void LingquClick();  // does nothing; scripts may replace it

    Ref<Label> invitationRole_lbl, jindunum_lbl;
    Ref<Sprite> jindu_spr;  // how far the invited player has come
    Ref<Node> lingqu_btn;
    Ref<Grid> itemGrid_grid;
};

// The tab 推荐玩家: players whom the player could invite.
class RecommendPanelData : public Component {
public:
    Ref<Label> invitationNum_lbl;
    Ref<Grid> itemGrid_grid;
};

class RecommendItemData : public Component {
public:
    void SetName(const Text& server, const Text& name);
    void SetLevel(int32_t level);
    void SetPower(int64_t power);
    void ChatBtnClick();  // does nothing; scripts may replace it

    Ref<Label> pownNum_lbl, roleLeve_lbl, roleName_lbl;
    Ref<Sprite> txspr_spr, tuoxiangk_spr;  // portrait and frame
    Ref<Node> chatBtn_btn;
};

// The tab 受邀奖励: what the player gets for having been invited.
class AcceptingInvitationPanelData : public Component {
public:
    Ref<Label> invitationNum_lbl;
    Ref<Grid> itemGrid_grid;
};

class AcceptingInvitationItemData : public Component {
public:
    Ref<Label> desp_lbl;
    Ref<Node> lingqu_go, weidacheng_go, yilingqu_go;  // can be claimed, not reached yet, claimed
    Ref<Grid> itemGrid_grid;
};
