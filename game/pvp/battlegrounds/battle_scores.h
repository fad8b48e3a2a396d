#pragma once

#include "engine/names.h"
#include "engine/widgets/label.h"

namespace FuBenDisplayInfo {
struct otherReward;
struct RankInfos;
}
namespace GrabFlagWar {
struct Msg_S2C_FieldInfo;
struct Msg_S2C_UpdateTeamInfo;
}
namespace PeakednessFight {
struct Msg_S2C_FieldInfo;
struct Msg_S2C_UpdateTeamInfo;
}

class CampBar : public Component {
public:
    void show(int32_t credit, int32_t most);

    Ref<Sprite> bar_spr;
    Ref<Label> score_lbl;
};

// The panel beside the map of a battle. It shows the points of each camp, the player's own camp
// first, and below them his own points.
class CampScoresData : public Component {
public:
    void InitMain(const Ref<FuBenDisplayInfo::RankInfos>& info);
    void AwardPreviewClick();

    List<Ref<CampBar>> camps;
    Ref<Label> myScore_lbl, nextScore_lbl;

protected:
    void begin(int32_t ownCamp, int32_t mostPoints);
    // The points of the camps come in the order red, blue, yellow.
    void showScores(const List<int32_t>& credits);

private:
    int32_t maxPoint = 0;
    Text tipText;
    List<Ref<FuBenDisplayInfo::otherReward>> awardList;
};

class FairyMagicHegemonyLeftPanelData : public CampScoresData {
public:
    void InitCamp(const Ref<PeakednessFight::Msg_S2C_FieldInfo>& field);
    void UpdateCamp(const Ref<PeakednessFight::Msg_S2C_UpdateTeamInfo>& teams);
};

class ThreeBoundaryDuelLeftPanelData : public CampScoresData {
public:
    void InitCamp(const Ref<GrabFlagWar::Msg_S2C_FieldInfo>& field);
    void UpdateCamp(const Ref<GrabFlagWar::Msg_S2C_UpdateTeamInfo>& teams);
};

// The panel beside the map of 盘古之巅, where everybody fights for himself.
class PanguLeftPanelData : public Component {
public:
    void InitMain(const Ref<FuBenDisplayInfo::RankInfos>& info);
    void AwardPreviewClick();

    Ref<Label> title_lbl;
    Ref<Label> beKilled_lbl, kill_lbl, myScore_lbl, firstScore_lbl;

private:
    List<Ref<FuBenDisplayInfo::otherReward>> awardList;
};
