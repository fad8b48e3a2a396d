#pragma once

#include "core/model_manager.h"
#include "core/time/slots.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"

namespace FuBenDisplayInfo {
struct GuildScoreDisPanel;
struct VecLeftTipsInfo;
struct sLeftTipsInfo;
}

namespace LogicLibrary {

// The three camps of the immortal war.
class ImmortalWarLogic : public ModelBase {
public:
    static Text GetCampName(const Text& camp);  // takes the camp's id; empty for any other text
    static bool isOwn(const Text& camp);
};

}

// A site for which the camps contend. It says which camp holds the site, and how many seconds are
// left. A tap leads the player there.
class ImmortalWarLeftItemData : public Component {
public:
    void Init(const Ref<FuBenDisplayInfo::sLeftTipsInfo>& info);
    void GoToNpcClick();

    Ref<Label> part_lbl, state_lbl, counttime_lbl;
    Ref<Sprite> huangdi_spr, progress_spr;

private:
    void SetTitle(int32_t key);
    void SetTime(const Text& full, const Text& left);
    void SetTeamLabel(const Text& owner, const Text& camp);
    void SetTimeMsg(int32_t left);

    Text npc;  // the link that leads to the site
    int32_t maxTime = 15;
    CountdownSlot count{this};
};

// A camp in the ranking of the camps by their points.
class ImmortalScoreItemData : public Component {
public:
    void InitBase(int32_t level);
    void Init(const Ref<FuBenDisplayInfo::sLeftTipsInfo>& info);

    Ref<Sprite> rank_spr;
    Ref<Label> campName_lbl;
};

// The panel beside the map of the immortal war (决战仙域). It lists the sites, and the ranking of
// the camps.
class ImmortalWarLeftPanelData : public Component {
public:
    void InitLeftItem();
    void Init(const Ref<FuBenDisplayInfo::VecLeftTipsInfo>& info);
    void SetScoreText(const Ref<FuBenDisplayInfo::GuildScoreDisPanel>& scoreText);

    void RankClick();
    void CloseClick();
    void AwardpreviewClick();

    Ref<Grid> sites_grid, score_grid;
    Ref<ImmortalWarLeftItemData> leftItem_pref;
    Ref<ImmortalScoreItemData> scoreItem_pref;
    Ref<Node> score_go;
    Ref<Label> downtip_lbl;

private:
    enum Line { Other, Site, Score };
    static constexpr int32_t firstSite = 5, sites = 4, firstScore = 9, camps = 3;

    static int32_t CheckFreshType(int32_t key);  // returns a `Line`
};
