#pragma once

#include "dungeons/layers/climb_page.h"
#include "guides/guide_identify.h"

namespace copy {
struct S_C_Brief_Info;
}
struct copy_common_configDB;

// The page of a dungeon whose floors are rows of copy_common_configDB.
class FloorsPage : public ClimbPage {
public:
    struct Kind {
        int32_t type;
        const char* news;  // the event that brings what the page shows
        int32_t help;
        GuideIdentify page, challenge;
    };
    virtual const Kind& kind() const = 0;

    void Init(const Value& param) override;
    void HelpClick();

    Ref<Label> awardTitle_lbl, suggest_lbl;
    Ref<Grid> awardGrid_grid;
    Ref<ScrollView> award_sv;

protected:
    void onCreate() override;
    void onStart() override;
    void offerSweep() override;
    void enter() override;

    virtual const Text& unit() const = 0;  // the word for a floor
    virtual void showFloors() = 0;         // called when the progress has changed
    // Returns the group of up to three floors that holds the next one.
    List<int32_t> layersAround(int32_t clearedToday) const;
    Ref<copy_common_configDB> floorAt(int32_t layer) const;
    int32_t nextLayer() const;
    // Shows the floor's rewards and the power that it takes; nothing without a floor.
    void showFloor(const Ref<copy_common_configDB>& floor);
    const Ref<copy_common_configDB>& shownFloor() const { return shown; }
    virtual void showPower();  // whether the hero is strong enough for the floor

private:
    void UpdateBriefInfo(const Ref<copy::S_C_Brief_Info>& info);

    Ref<copy_common_configDB> shown;
};
