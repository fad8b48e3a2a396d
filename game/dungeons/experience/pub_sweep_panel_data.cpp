#include "dungeons/experience/pub_sweep_panel_data.h"

#include "config/json_db.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "dungeons/experience/experience_panel_logic.h"
#include "items/cells/item_cells.h"
#include "tables/story_copy_configDB.h"
#include "ui/panels/ui_manager.h"

void PubSweepPanelData::OldInit(int32_t type, int32_t configId, const Ref<OldSweepParam>& param)
{
    node()->setActive(true);
    if (type == LogicLibrary::ExperiencePanelLogic::storyCopy) {
        const story_copy_configDB& copy = *JsonDB::Get_story_copy_configDB(configId);
        title->setText(Global::GetTip("TIP_STORY_COPY_SWEEP", copy._name,
                                      copy._difficulty.substr(0, copy._difficulty.find('|'))));
    }
    showRewards(award_grid, param->award);
    offer(free_btn, param->freeCost >= 0, param->freeScale, param->freeCost, param->freeAction);
    offer(first_btn, param->firstScale > 1 || param->firstCost >= 1, param->firstScale,
          param->firstCost, param->firstAction);
    offer(second_btn, param->secondScale > 1 || param->secondCost >= 1, param->secondScale,
          param->secondCost, param->secondAction);
    offers_grid->reposition();
    UIManager::ChangeSpecificLayer(node(), UILayerType::Foreground);
}

void PubSweepPanelData::Close()
{
    node()->setActive(false);
}

void PubSweepPanelData::offer(const Ref<Node>& button, bool isThere, float scale, int32_t cost,
                              const Callback<>& action)
{
    button->setActive(isThere);
    button->find("scale_lbl")
        ->component<Label>()
        ->setText(Global::GetTip("SWEEP_SCALE", BQUtil::ToString(scale)));
    button->find("cost_lbl")
        ->component<Label>()
        ->setText(cost > 0 ? Global::GetTip("SWEEP_COST", cost) : Global::GetTip("SWEEP_FREE"));
    button->events().click = {this, [this, action] {
                                  Close();
                                  MsgDispatch::SendMsg("JuQingPanelData_Sweep", {}, true);
                                  action();
                              }};
}
