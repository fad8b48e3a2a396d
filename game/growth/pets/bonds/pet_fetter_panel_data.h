#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"

namespace Slave {
struct S_C_Fetter_Race_Data_Res;
struct S_C_Fetter_Upgrade_Res;
}
namespace engine {
class Grid;
class ScrollBar;
class ScrollView;
}
class PetFetterLeftItemData;
class PetFetterRightItemData;
struct pet_raceDB;

// The page of fetters (羁绊): what pets of one race give when the player has several of them. Each
// race has a tab.
class PetFetterPanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // the parameter is the index of a tab
    void SelectRace(const Ref<pet_raceDB>& race);
    void Help_Click();

    Ref<Grid> left_grid, right_grid;
    Ref<ScrollView> leftPanel_sv;
    Ref<ScrollBar> mbar_sbar;
    Ref<PetFetterLeftItemData> PetFetterLeftItem_pref;
    Ref<PetFetterRightItemData> PetFetterRightItem_pref;

protected:
    void onCreate() override;
    void onStart() override;

private:
    void showRace(const Ref<Slave::S_C_Fetter_Race_Data_Res>& fetters);
    void showRaised(const Ref<Slave::S_C_Fetter_Upgrade_Res>& result);
    void showRedPoints(const List<int32_t>& redPoints) const;
    void jumpToRedRace(const List<int32_t>& redPoints);

    List<Ref<pet_raceDB>> races;
    Ref<pet_raceDB> curPetRaceDB;
    int32_t openIndex = -1;
    bool isFirst = true;  // no race has been shown yet
};
