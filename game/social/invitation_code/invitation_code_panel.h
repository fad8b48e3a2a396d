#pragma once

#include "engine/names.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"

// The player's invitation code, and three tabs whose lists scripts fill.
class InvitationCodePanelData : public Component {
public:
    void Button_Click(const Text& tab);
    void SetCode(const Text& code);
    void CopyCode();
    void CopyFunction(const Text& value);  // tells the channel and the player too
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

// Whom he has invited.
class MyInvitationCodeData : public Component {
public:
    Ref<Label> inviteNum_lbl;
    Ref<Grid> invitationGrid_grid;
};

class InvitationRoleItemData : public Component {
public:
    void LingquClick();  // for scripts to fill

    Ref<Label> invitationRole_lbl, jindunum_lbl;
    Ref<Sprite> jindu_spr;  // how far that player has come
    Ref<Node> lingqu_btn;
    Ref<Grid> itemGrid_grid;
};

// Whom he could invite.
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
    void ChatBtnClick();  // for scripts to fill

    Ref<Label> pownNum_lbl, roleLeve_lbl, roleName_lbl;
    Ref<Sprite> txspr_spr, tuoxiangk_spr;  // portrait and frame
    Ref<Node> chatBtn_btn;
};

// What he gets for having been invited.
class AcceptingInvitationPanelData : public Component {
public:
    Ref<Label> invitationNum_lbl;
    Ref<Grid> itemGrid_grid;
};

class AcceptingInvitationItemData : public Component {
public:
    Ref<Label> desp_lbl;
    Ref<Node> lingqu_go, weidacheng_go, yilingqu_go;  // to be claimed, not reached, claimed
    Ref<Grid> itemGrid_grid;
};
