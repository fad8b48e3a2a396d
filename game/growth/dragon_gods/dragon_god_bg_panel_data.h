#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/list.h"
#include "growth/dragon_gods/dragon_god_panel_logic.h"
#include "ui/kit/kept_pages.h"

class DragonBallPanelData;
class DragonGodActivePanelData;
class DragonGodPanelData;
class DragonGodSkillItemData;

// The window of the dragon gods, with the list of their heads and the pages of the chosen one.
class DragonGodBgPanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // `param` is the function id of a page
    void CloseClick();

    Ref<Grid> head_grid;
    Ref<DragonGodSkillItemData> head_pref;
    Ref<Node> panel_tf;
    Ref<Grid> tab_grid;
    Ref<PageTab> tab_pref;
    Ref<DragonGodActivePanelData> active_pref;
    Ref<DragonGodPanelData> stars_pref;
    Ref<DragonBallPanelData> balls_pref;

protected:
    void onCreate() override;

private:
    using Logic = LogicLibrary::DragonGodPanelLogic;

    void listArrived();
    void chooseHead(const Ref<DragonGodSkillItemData>& head);
    void choose(int32_t god);
    void redrawSoon();
    void showHeads();
    // Returns whether the open page has something to do for the god.
    bool isWorthARedPoint(const Logic::God& god) const;

    int32_t chosenId = 0;  // the god that the player himself has chosen
    KeptPages pages{this};
    RefreshSlot redraw{this, &DragonGodBgPanelData::showHeads};
};
