#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "engine/widgets/label.h"

namespace ServerInfoProto {
struct SC_FortressPrestigeChage;
struct SC_GuardLevelChange;
struct SC_GuardLevelUpInfo;
}
namespace engine {
class Grid;
class Slider;
}
class UI3DModel;
struct cross_play_guardDB;

// A guard of the fortress, with the experience that his next level needs.
class InterRoleItemData : public BQBaseData {
public:
    void GetJsonData(const Ref<cross_play_guardDB>& level, int32_t exp);
    void takeRise(const Ref<cross_play_guardDB>& level, int32_t exp);
    void ShowShuXing();  // turns from the guard's figure to his attributes, and back
    void Buy();

    int32_t mIndex = 0;
    Ref<Label> mName, mExp, mPower, Button_label;
    Ref<Sprite> mExpBar, modeParent;
    Ref<Node> mShuXingPanel, mRole;
    Ref<Label> mGongJi, mMingZhong, mShanBi, mBaoJi, mFangYu, mShengMing, mRenXing;

protected:
    void onCreate() override;

private:
    Ref<UI3DModel> ui3DModel;
    DeedSlot raising;
};

// The page of the realm's fortress. The player raises its guards with prestige.
class InterServerFortPanelData : public CustomBehavior {
public:
    void ShengWangClick();
    void HelpClick();

    Ref<Label> mShengWang_lbl;
    Ref<Grid> roleParent_grid;
    Ref<InterRoleItemData> roleItem_pref;

protected:
    void onCreate() override;

private:
    struct Guard {
        Ref<cross_play_guardDB> level;
        int32_t exp;
    };
    static Ref<cross_play_guardDB> levelOf(int32_t guard, int32_t level);
    void UpdateGuardLevelUpInfo(const Ref<ServerInfoProto::SC_GuardLevelUpInfo>& fortress);
    void UpdateGuardLevelChange(const Ref<ServerInfoProto::SC_GuardLevelChange>& change);
    void FortressPrestigeChagne(const Ref<ServerInfoProto::SC_FortressPrestigeChage>& change);
};
