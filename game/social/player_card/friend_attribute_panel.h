#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "ui/panels/view_logic.h"

// The card of another player, with all that the player can do with him. There is only one card,
// which UIMsgReceive::ShowPlayerAttribute shows.
class FriendAttributePanelData : public BQBaseData {
public:
    // Shows a contact. The map may also hold "isNear" and "igId" if he stands on the map, "isChat"
    // if he was tapped in the chat, and "guild" if he was tapped in the list of guild members.
    void GetData(const ValueMap& player);
    void ChaKan_Button();
    void SiLiao_Button();
    void ZuDui_Button();
    void AddFriend_Button();
    void DeleteEnemy_Button();
    void AddBlackList_Button();
    void QiuHun_Button();
    void SongHua_Button();
    void KickGuild_Button();
    void ReqDoubleMount_Button();
    void ClosePanel();

    Ref<Sprite> mBg, mTouXiang, mTouXiangBg;
    Ref<Label> mLevel, mName, mRelation, mGongHuiName, mMarryState;
    Ref<Label> mfriend, mEnemy, BlackList;  // the captions of the buttons that change the relation
    Ref<Node> mQiuHun_Button, mSongHua_Button, mTiChu_Button, mDoubleMount_Button;
    Ref<Grid> mButtonGrid;

protected:
    void onCreate() override;
};

namespace LogicLibrary {

class FriendAttributePanelLogic : public ViewLogic<FriendAttributePanelData> {
public:
    FriendAttributePanelLogic();

    void GetData(const ValueMap& player);
    void Info_Player(const ValueMap& details);
    // Returns whether the player's office in the guild is high enough.
    static bool hasPermission(int32_t needTitle);

    void ChaKan_Button();  // shows the details
    void SiLiao_Button();  // opens a private chat
    void ZuDui_Button();   // invites into the team
    void AddFriend_Button();
    void DeleteEnemy_Button();
    void AddBlackList_Button();
    void QiuHun_Button();   // opens a proposal of marriage
    void Songhua_Button();  // gives flowers
    void KickGuild_Button();
    void KickGuild(int64_t role);
    void ReqDoubleMount_Button();
    void CloseIfNear();
    void ClosePanel();

    int32_t m_type = 0;  // the relation to the player, as in Contacts
    int64_t m_roleId = 0;
    Text m_Name;
    bool m_IsNear = false;  // the card shows the hero's target
    Text m_igId;            // the object on the map, or empty
    ValueMap mDataparam;

private:
    void bind() override;
    void showRelation();
    void showGuild();
    void fitButtons();
    void changeRelation(int32_t relation, const Text& question = {});
    Routine CheckIfOutLine();
};

}
