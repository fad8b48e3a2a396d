#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "growth/dragon_gods/dragon_god_panel_logic.h"

class DragonBallBagItemData;
class DragonBallPlaceData;
class DropDown;

// The page 龙珠. Here a dragon god puts on his balls, and the player decomposes those that he
// doesn't need.
class DragonBallPanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // shows the chosen god and all balls
    void ExchangeClick();                    // opens the shop for points, or ends the choosing
    void OneKeyResolveClick();               // begins the choosing, or decomposes what is ticked
    void SuitClick();
    void HelpClick();

    Ref<TextureWidget> dragonGodBg_tex;
    Ref<Grid> place_grid, item_grid;
    Ref<ScrollView> item_sv;
    Ref<DragonBallPlaceData> place_pref;
    List<int32_t> iconItemIdList;  // the items that the empty places show, in their order
    Ref<DragonBallBagItemData> bagItem;
    Ref<DropDown> position, phase;  // the filter of the balls that are listed, or ticked
    Ref<Label> exchangeBtn_lbl, oneKeyResolve_lbl, getGrade_lbl;
    Ref<Node> none_go;

protected:
    void onCreate() override;

private:
    using Logic = LogicLibrary::DragonGodPanelLogic;
    struct Filter {
        int32_t subType = 0, phase = 0;  // 0 for all
        bool lists(const Logic::Ball& ball) const;
        bool ticks(const Logic::Ball& ball) const;  // also balls of a lower phase
    };

    void UpdateItemChangeShow();
    void showAll();
    void setChoosing(bool chooses);
    void choosePosition(int32_t subType);
    void choosePhase(int32_t phase);
    void showFilter();
    void tickByFilter();
    void wear(int32_t place);
    void showWorn(const Logic::God& god);
    void showBag();
    void toggle(const Logic::Ball& ball);

    Map<int32_t, Text> positions, phases;  // the choices of the two lists, with their names
    Filter filter;
    bool isChoosing = false;
    Text shownPicture;
    RefreshSlot redraw{this, &DragonBallPanelData::showAll};
};
