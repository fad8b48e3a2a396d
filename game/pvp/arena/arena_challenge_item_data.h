#pragma once

#include "engine/names.h"
#include "engine/widgets/label.h"

namespace Arena {
struct sArenaPlayerInfo;
}

class PubPowerData;

// A player of the arena, with his figure, rank and power, and the button that challenges him.
class ArenaChallengeItemData : public Component {
public:
    void UpdateInfo(const Ref<Arena::sArenaPlayerInfo>& player);

    Ref<Arena::sArenaPlayerInfo> player;

    Ref<Node> power_tf;
    Ref<Label> Rank, Name;
    Ref<Node> ChallengeButton, RedPoint;
    Ref<Sprite> ModelParentTf;

private:
    Ref<PubPowerData> pubPowerData;
};
