#pragma once

#include "core/global.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/widget.h"

namespace copy {
struct RankRoleInfo;
}

// A player in the ranking, with his portrait and the floor that he has reached.
class RankPlayerItemData : public Component {
public:
    void Init(const Ref<copy::RankRoleInfo>& info, const Text& unit);

    Ref<Label> floorLabel_lbl, playerName_lbl;
    Ref<Sprite> headIcon_spr, headIconBg_spr;
};

// The three best players of a dungeon. Their list unfolds below the button for the ranking.
class DungeonRanking : public Component {
public:
    void show(const List<Ref<copy::RankRoleInfo>>& ranking, const Text& unit);
    void OnRankClick();

    Ref<Sprite> rankBg;
    Ref<Grid> rankGrid_grid;
    Ref<RankPlayerItemData> rankPlayerItem_pref;

private:
    std::optional<List<Ref<copy::RankRoleInfo>>> infoList;  // none before the first reply
    bool showRank = false;
};
