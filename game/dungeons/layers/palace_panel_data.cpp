/*
 * Shows the palace one floor at a time, out of the small group around the next floor. New progress
 * rebuilds the group in SetPalaceItem, and the arrows move an index within it. Both end in turnTo,
 * which fills the page from the floor's row and loads its model.
 */
#include "dungeons/layers/palace_panel_data.h"

#include "actors/panel_models/ui_3d_model.h"
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "dungeons/experience/experience_panel_logic.h"
#include "tables/copy_common_configDB.h"

#include <fmt/format.h>

using LogicLibrary::ExperiencePanelLogic;

const FloorsPage::Kind& PalacePanelData::kind() const
{
    // Static, because the function returns a reference to it.
    static constexpr Kind palace{
        ExperiencePanelLogic::palace, "Palace_PalacePanelData_UpdateBriefInfo", 114,
        GuideIdentify::GuidePanelPalace, GuideIdentify::GuideExperienceSelfInPalaceChallenge};
    return palace;
}

const Text& PalacePanelData::unit() const
{
    return ExperiencePanelLogic::UNIT_PALACE;
}

void PalacePanelData::OnClickLeftArrow()
{
    turnTo(currentShowLayerIndex - 1);
}

void PalacePanelData::OnClickRightArrow()
{
    turnTo(currentShowLayerIndex + 1);
}

void PalacePanelData::showFloors()
{
    highestScoreValue_lbl->setText(std::to_string(allMaxLayer) + unit());
    todayScoreValue_lbl->setText(std::to_string(todayMaxLayer) + unit());
    SetPalaceItem(todayMaxLayer);
}

void PalacePanelData::SetPalaceItem(int32_t clearedToday)
{
    showLayer = layersAround(clearedToday);
    // Keeps the place in the group across updates but stays inside the new one: index 2 becomes 1
    // if there are only two floors. An empty group gives -1, which turnTo ignores.
    turnTo(std::min(currentShowLayerIndex, showLayer.size() - 1));
}

void PalacePanelData::turnTo(int32_t index)
{
    // The arrows pass their index unchecked and rely on this test.
    if (index < 0 || index >= showLayer.size())
        return;
    currentShowLayerIndex = index;
    left_btn->setActive(index > 0);
    right_btn->setActive(index + 1 < showLayer.size());

    const int32_t layer = showLayer[index];
    const auto floor = floorAt(layer);
    floorValue_lbl->setText(Global::GetTip("PalaceItem_Section", layer));
    awardTitle_lbl->setText(Global::GetTip(layer > allMaxLayer ? "P_I_D_11350" : "P_I_D_11349"));
    pass_go->setActive(layer <= allMaxLayer);
    modelTrans_spr->node()->setActive(bool(floor));
    // Called even without a row, so that the rewards and power of the floor shown before are
    // cleared. Only the model below can't do without one.
    showFloor(floor);
    if (!floor)
        return LoggerHelper::Error(fmt::format(
            "副本配置表缺少id: {}", ExperiencePanelLogic::GetConfigId(kind().type, layer)));
    SetModel(*floor);
}

void PalacePanelData::SetModel(const copy_common_configDB& floor)
{
    constexpr int32_t first = 10000, last = 99999;
    const int32_t model = BQUtil::ParseInt(floor._other_param);
    // The parameter is text from the table and must give a number of five digits. Otherwise the
    // floor's id is logged and no model is loaded.
    if (model < first || model > last)
        return LoggerHelper::Error(
            fmt::format("副本配置表other_param配置有误！！！id = {}",
                        ExperiencePanelLogic::GetConfigId(kind().type, floor._layer)));
    modelSlot(modelTrans_spr->node(), true)
        ->LoadOtherModel(modelOn(modelTrans_spr, UI3DModelMgr::ExperienceSelfPalace, model));
}
