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

// Beside the map of a battle: how far each camp has come, his own first, and what he has done.
class CampScoresData : public Component {
public:
    void InitMain(const Ref<FuBenDisplayInfo::RankInfos>& info);
    void AwardPreviewClick();

    List<Ref<CampBar>> camps;
    Ref<Label> myScore_lbl, nextScore_lbl;

protected:
    void begin(int32_t ownCamp, int32_t mostPoints);
    // By camp: red, blue and yellow.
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

// The same place on the summit, where everybody fights for himself.
class PanguLeftPanelData : public Component {
public:
    void InitMain(const Ref<FuBenDisplayInfo::RankInfos>& info);
    void AwardPreviewClick();

    Ref<Label> title_lbl;
    Ref<Label> beKilled_lbl, kill_lbl, myScore_lbl, firstScore_lbl;

private:
    List<Ref<FuBenDisplayInfo::otherReward>> awardList;
};
