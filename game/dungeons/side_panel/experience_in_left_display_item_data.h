#pragma once

#include "core/events/event_handler.h"
#include "core/time/slots.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"

namespace FuBenDisplayInfo {
struct ShowInfo;
}
struct checkpoints_copyDB;

// A block in the side panel of a dungeon: a description or rewards. In the storyline it also counts
// down how long the player can still win three stars, two, and one.
class ExperienceInLeftDisplayItemData : public Component, public Listener {
public:
    void InitItem(const Ref<FuBenDisplayInfo::ShowInfo>& info);
    int32_t GetItemHeight() const;  // includes the space below the block
    void DoHook();

    Ref<Node> title_go, award_go, desp_go, stroylineObj;
    Ref<Label> title_lbl, desp_lbl, storylineTips;
    Ref<Grid> awardGrid_grid;
    Ref<Sprite> bg;
    List<Ref<Sprite>> starSpritesList;
    Text starGreySpriteName, starShineSpriteName;

protected:
    void onCreate() override;

private:
    void SetDespType(const FuBenDisplayInfo::ShowInfo& info);
    void SetAwardType(const FuBenDisplayInfo::ShowInfo& info);
    void showBlock(const Ref<Node>& block, const Text& title);
    void showStoryline(int32_t section);
    void OnStartFight(const Value& param);
    void TimeUpdate();
    void showStars(int32_t secondsFought);

    int32_t itemHeight = 0;
    int32_t totalTime = 0, twoStarTime = 0, threeStarTime = 0;  // seconds
    bool isStartFight = false;
    CountdownSlot timeLeft{this};
};
