#pragma once

#include "core/time/slots.h"
#include "engine/names.h"
#include "engine/scene/node.h"

namespace engine {
class Label;
class Sprite;
}

// A row of the area map's list: a monster, an NPC or an exit. A boss's row tells when he is back.
class NpcNameData : public Component {
public:
    static constexpr int32_t noBadge = -1, awaited = 0, present = 1;  // for SetRefreshState

    // Takes "type", "level", "name", "posx", "posy", "defID", and for a monster "monsterType".
    void InitData(const ValueMap& place);
    void SetSelectState(bool isChosen);
    void ItemClick();
    void SetRefreshTime(int32_t seconds);
    void SetRefreshState(int32_t state);
    static Text GetTimeDesp(int32_t seconds);

    Ref<Sprite> mBg, mPoint, _mRefreshSprite;
    Ref<Label> mNameLab, mRefreshTimeLab, _mRefreshLable;
    Text mNpcName;
    int32_t mType = 0, mX = 0, mY = 0, mDefID = 0;

private:
    void showIcon(bool isElite);
    void showTime(int32_t left);

    CountdownSlot mCountTimeCor{this};
};
