#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "ui/panels/view_logic.h"

// The card of another player, with all that can be done with him. There is one, which
// UIMsgReceive::ShowPlayerAttribute shows.
class FriendAttributePanelData : public BQBaseData {
public:
    // A contact, maybe with "isNear" and "igId" from the map, "isChat" from a line, or "guild".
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
    Ref<Label> mfriend, mEnemy, BlackList;  // captions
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
    static bool hasPermission(int32_t needTitle);  // in the guild

    void ChaKan_Button();  // details
    void SiLiao_Button();  // private chat
    void ZuDui_Button();   // team
    void AddFriend_Button();
    void DeleteEnemy_Button();
    void AddBlackList_Button();
    void QiuHun_Button();   // proposal
    void Songhua_Button();  // flowers
    void KickGuild_Button();
    void KickGuild(int64_t role);
    void ReqDoubleMount_Button();
    void CloseIfNear();
    void ClosePanel();

    int32_t m_type = 0;  // the relation
    int64_t m_roleId = 0;
    Text m_Name;
    bool m_IsNear = false;  // he is the hero's target
    Text m_igId;            // his object on the map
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
