#pragma once

#include "dungeons/layers/climb_page.h"
#include "guides/guide_identify.h"

namespace copy {
struct S_C_Brief_Info;
}
struct copy_common_configDB;

// A climb whose floors stand in the table of all dungeons.
class FloorsPage : public ClimbPage {
public:
    struct Kind {
        int32_t type;
        const char* news;  // the event with what the page shows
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

    virtual const Text& unit() const = 0;  // what its floors are called
    virtual void showFloors() = 0;         // after the progress has changed
    List<int32_t> layersAround() const;    // the next one, in its group of up to three
    Ref<copy_common_configDB> floorAt(int32_t layer) const;
    int32_t nextLayer() const;
    void showFloor(const copy_common_configDB& floor);  // its rewards, and whom it suits

private:
    void UpdateBriefInfo(const Ref<copy::S_C_Brief_Info>& info);
};
