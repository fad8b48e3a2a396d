#pragma once

#include "ui/panels/view_logic.h"

class DianFengPanelData;
class DuoQiPanelData;
namespace GrabFlagWar {
struct sSignUpPlayerInfo;
}
namespace PeakednessFight {
struct sSignUpPlayerInfo;
}
namespace engine {
class Label;
class Sprite;
class TextureWidget;
}

// A player in a battle, as a row that only the operator's scripts make. It shows a question mark
// until the player is known, and then his head and name.
class BattleRow : public BQBaseData {
public:
    static constexpr int32_t leftSide = 0;

    Ref<Label> mName;
    Ref<Sprite> mTitle, mTouXiang;
    int32_t mjob = 0;
    int32_t mType = leftSide;
    Map<int32_t, Text> headDic{{100, "tx2"}, {101, "tx1"}, {102, "tx3"}, {103, "tx4"}};

    void showPlayer(int32_t job, const Text& name);
};

class DianFengItemData : public BattleRow {
public:
    void SetData(const Ref<DianFengPanelData>& target, int32_t type);
    void GetServerData(const Ref<PeakednessFight::sSignUpPlayerInfo>& playerInfo);

    Ref<DianFengPanelData> mTarget;
};

class DuoQiItemData : public BattleRow {
public:
    void SetData(const Ref<DuoQiPanelData>& target, int32_t type);
    void GetServerData(const Ref<GrabFlagWar::sSignUpPlayerInfo>& PlayerInfo);

    Ref<DuoQiPanelData> mTarget;
    Ref<TextureWidget> Bg, mLan_bg, mHong_bg;

protected:
    void onCreate() override;
    void onDestroy() override;
};

namespace LogicLibrary {

class DuoQiItemLogic : public ViewLogic<DuoQiItemData> {
public:
    DuoQiItemLogic();

    void SetData(const ValueMap& side);         // takes "target" and "type"
    void GetServerData(const ValueMap& param);  // takes "PlayerInfo"
    void OnDestroy(const Ref<DuoQiItemData>& view);
};

}
