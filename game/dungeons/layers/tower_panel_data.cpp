/*
 * Fills the tower's page with rows for the floors around the next one, and gives the shared page
 * the tower's own kind, unit and red point. The highest floor cleared today decides the state of
 * each row. The base class keeps the shown floor, which showFloors hands to it and showPower reads
 * back.
 */
#include "dungeons/layers/tower_panel_data.h"

#include "core/global.h"
#include "dungeons/experience/experience_panel_logic.h"
#include "protocol/records/character.h"
#include "tables/copy_common_configDB.h"
#include "ui/kit/show_rows.h"
#include "world/map/current_map.h"

using LogicLibrary::ExperiencePanelLogic;

void TowerFloorData::show(int32_t layer, State state)
{
    floor_lbl->setText(std::to_string(layer) + ExperiencePanelLogic::UNIT_DEFAULT);
    name_spr->setSpriteName(state == Next ? "img_fbpaibian2" : "img_fbpaibian1");
    pass_go->setActive(state == Finished);
    lock_go->setActive(state == Sealed);
    seal.show("fengyin_effect", effectSpr, state == Sealed);
    effect_go->setActive(state == Next);
    roleSpr_spr->setSpriteName(Global::GetSelfHeadIconName());
}

const FloorsPage::Kind& TowerPanelData::kind() const
{
    static constexpr Kind tower{ExperiencePanelLogic::tower, "Trail_TowerPanelData_UpdateBriefInfo",
                                112, GuideIdentify::GuidePanelTower,
                                GuideIdentify::GuideExperienceSelfInTowerChallenge};
    return tower;
}

const Text& TowerPanelData::unit() const
{
    return ExperiencePanelLogic::UNIT_DEFAULT;
}

void TowerPanelData::showFloors()
{
    const List<int32_t> layers = layersAround(todayMaxLayer);
    showRows(floor_grid, floor_pref, layers, [this](TowerFloorData& floor, int32_t layer) {
        // With 4 floors cleared today, floor 4 is finished, floor 5 is next and floor 6 is sealed.
        const int32_t ahead = layer - todayMaxLayer;
        floor.show(layer, ahead < 1   ? TowerFloorData::Finished
                          : ahead > 1 ? TowerFloorData::Sealed
                                      : TowerFloorData::Next);
    });
    const auto next = floorAt(nextLayer());
    // If there is no next floor, the award title and the shown floor stay as they were.
    if (!next)
        return;
    awardTitle_lbl->setText(std::to_string(next->_layer) + unit() + Global::GetTip("G_B_L_P_3"));
    showFloor(next);
}

void TowerPanelData::showPower()
{
    const InterMsg::InterCharacter& hero = *world::self();
    const auto& next = shownFloor();
    FloorsPage::showPower();
    // Without a shown floor the point stays dark, and the check comes first because the other two
    // read that floor.
    challengeRedPoint_go->setActive(next && hero.mAllce >= next->_recommend_bp &&
                                    hero.mLevel >= next->_limit_level);
}
