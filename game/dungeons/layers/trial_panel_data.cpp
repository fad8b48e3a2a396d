/*
 * Shows the floors of the trial as a long list, with the details of one selected floor below it.
 * Init asks the server for the progress, and the reply comes back as an event to UpdateBirefInfo,
 * which stores the highest cleared floor, fills the list and selects the next floor if needed. A
 * click on a row selects its floor through RefreshDownUI. ChallengeClick enters whichever floor is
 * selected at that moment.
 */
#include "dungeons/layers/trial_panel_data.h"

#include "actors/panel_models/ui_3d_model.h"
#include "config/table_text.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "dungeons/experience/experience_panel_logic.h"
#include "messages/copy.h"
#include "tables/copy_common_configDB.h"
#include "ui/kit/common_picture.h"
#include "ui/kit/long_rows.h"

using LogicLibrary::ExperiencePanelLogic;

void TrialPanelItemData::SetData(const Ref<TrialPanelItemDataParam>& param, int32_t index,
                                 const Ref<TrialPanelData>& panel)
{
    const Ref<copy_common_configDB> floor = param->config;
    const int32_t cleared = param->curLayer;
    config = floor;
    // The floor and the cleared count are copied into the click, so a row must be filled again
    // when the progress changes.
    const auto choose = [=, page = panel.get()] { page->RefreshDownUI(floor, index, cleared); };
    if (panel)  // scripts may fill a row without it
        ground_btn->events().click = {panel, choose};
    // With 4 floors cleared, floor 4 shows neither mark, floor 5 only the chain, and floor 6 both.
    iconChain_tex->setActive(cleared < floor->_layer);
    nonPass->setActive(cleared + 1 < floor->_layer);
    level_lbl->setText(std::to_string(floor->_layer) + ExperiencePanelLogic::UNIT_DEFAULT);
    challengeTips_lbl->setText(Global::GetTip("S_DO_7") + std::to_string(floor->_recommend_bp));
    showRewards(reward_grid, ExperiencePanelLogic::GetRewardMsg(*floor, cleared));

    const List<Text> looks = TableText::entries(floor->_other_param);
    // The second entry names the model. A floor with fewer entries gets 0 and so the common
    // picture.
    const int32_t model = looks.size() >= 2 ? BQUtil::ParseInt(looks[1]) : 0;
    rewardModel_spr->node()->setActive(model != 0);
    reward_tex->node()->setActive(model == 0);
    if (model == 0)
        showCommonPicture(reward_tex, "img_gw1");
    else
        modelSlot(rewardModel_spr->node(), false)
            ->LoadOtherModel(modelOn(rewardModel_spr, UI3DModelMgr::ExperienceSelfTrail, model));
}

void TrialItemData::Init(int32_t floor, int32_t state)
{
    const bool isLocked = state != Open && state != Passed;
    floorlabel_lbl->setText(std::to_string(floor) +
                            LogicLibrary::ExperiencePanelLogic::UNIT_DEFAULT);
    pass_go->setActive(state == Passed);
    lock_go->setActive(isLocked);
    Global::SetGreyRecursively(bg_go, isLocked);
}

void TrialPanelData::onCreate()
{
    listen("Trail_TrailPanelData_UpdateBriefInfo", &TrialPanelData::UpdateBirefInfo);
    // Nothing is selected before the first reply, and ChallengeClick reads the selection without a
    // check. The button therefore stays hidden until RefreshDownUI shows it.
    challengeBtn_btn->setActive(false);
    pass_go->setActive(false);
}

void TrialPanelData::Init(const Value&)
{
    ExperiencePanelLogic::GetBriefInfo(ExperiencePanelLogic::trial);
}

void TrialPanelData::ChallengeClick()
{
    if (entering.ask())
        ExperiencePanelLogic::EnterCopy(ExperiencePanelLogic::trial, selected->_layer);
}

void TrialPanelData::HelpClick()
{
    constexpr int32_t ofTheTrial = 111;
    Global::ShowHelp(ofTheTrial);
}

void TrialPanelData::UpdateBirefInfo(const Ref<copy::S_C_Brief_Info>& info)
{
    const int32_t cleared =
        std::clamp<int32_t>(info->nFinishMaxLayer, 0, ExperiencePanelLogic::lastLayer);
    // The field starts at -1, which no clamped value equals, so the first reply counts as a move.
    // A later reply with the same floor leaves the player's own choice alone.
    const bool hasMoved = std::exchange(maxLayer, cleared) != cleared;
    ranking->show(info->rank, ExperiencePanelLogic::UNIT_DEFAULT);
    // The rows have to be there first, since RefreshDownUI looks through them to mark the selected
    // one.
    showFloors();
    const auto next = ExperiencePanelLogic::GetCommonCopyConfigDb(
        ExperiencePanelLogic::trial,
        ExperiencePanelLogic::GetChallengeLayer(cleared, ExperiencePanelLogic::trial));
    if (next && (hasMoved || !selected))
        RefreshDownUI(next, 0, cleared);
}

// Lists the floors, with the highest on top. The list is scrolled so that the next floor stands at
// its lower edge, or as far as it goes.
void TrialPanelData::showFloors()
{
    constexpr int32_t inView = 3;
    const List<Ref<copy_common_configDB>> floors;
    const auto first = ExperiencePanelLogic::GetCommonCopyConfigDb(ExperiencePanelLogic::trial, 1);
    // The first floor's row tells how many floors there are. If that row is missing, the loop
    // starts at 0 and the list stays empty.
    for (int32_t layer = first ? std::min(first->_max_layer, ExperiencePanelLogic::lastLayer) : 0;
         layer > 0; --layer)
        if (const auto floor =
                ExperiencePanelLogic::GetCommonCopyConfigDb(ExperiencePanelLogic::trial, layer))
            floors.add(floor);
    showLongRows(
        trialPanelItem_grid, TrialPanelItem, floors,
        [this](TrialPanelItemData& row, const Ref<copy_common_configDB>& floor, int32_t index) {
            const auto param = make<TrialPanelItemDataParam>();
            param->config = floor;
            param->curLayer = maxLayer;
            // The row gets the page as its target, so that a click on it leads back to
            // RefreshDownUI.
            row.SetData(param, index, this);
            row.select_go->setActive(floor == selected);
        });
    const int32_t hidden = floors.size() - inView;
    // With 20 floors and 4 cleared, 17 rows are hidden and 13 lie above the view, which then shows
    // floors 7, 6 and 5. The inner max keeps the upper bound of the clamp from falling below 0 in
    // a short list.
    const int32_t above = std::clamp(floors.size() - maxLayer - inView, 0, std::max(hidden, 0));
    if (hidden > 0)
        trialPanelItem_sv->setOffset({0, float(above) / float(hidden)});
}

void TrialPanelData::RefreshDownUI(const Ref<copy_common_configDB>& floor, int32_t, int32_t cleared)
{
    selected = floor;
    // Only the marks change here. The list isn't filled again, so it keeps its place when the
    // player clicks a row.
    for (const auto& row : trialPanelItem_grid->node()->allBelow<TrialPanelItemData>())
        row->select_go->setActive(row->config == floor);
    award_lbl->setText(std::to_string(floor->_layer) + ExperiencePanelLogic::UNIT_DEFAULT +
                       Global::GetTip("G_B_L_P_3"));
    showRewards(ItemList_grid, ExperiencePanelLogic::GetRewardMsg(*floor, cleared));
    ItemList_sv->resetPosition();
    // Just the floor after the last cleared one can be entered. With 4 cleared, floor 5 has the
    // button, floor 3 the mark of a cleared floor, and floor 7 neither.
    challengeBtn_btn->setActive(floor->_layer == cleared + 1);
    pass_go->setActive(floor->_layer <= cleared);
}
