#include "dungeons/layers/tower_panel_data.h"

#include "core/global.h"
#include "dungeons/experience/experience_panel_logic.h"
#include "guides/guide_manager_logic.h"
#include "messages/copy.h"
#include "protocol/records/character.h"
#include "tables/copy_common_configDB.h"
#include "ui/color_format_helper.h"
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

void TowerPanelData::onCreate()
{
    listen("Trail_TowerPanelData_UpdateBriefInfo", &TowerPanelData::UpdateBirefInfo);
}

void TowerPanelData::onStart()
{
    const auto guide = ModelManager::Get<LogicLibrary::GuideManagerLogic>();
    if (!guide->CheckLastStepIsOpenPanel(int32_t(GuideIdentify::GuidePanelTower)))
        return;
    guide->AddGuideAllBtnDic(int32_t(GuideIdentify::GuideExperienceSelfInTowerChallenge),
                             challenge_btn, {this, &TowerPanelData::ChallengeClick}, false);
    guide->DoNextGuideStep();
}

void TowerPanelData::Init(const Value&)
{
    ExperiencePanelLogic::GetBriefInfo(ExperiencePanelLogic::tower);
}

void TowerPanelData::HelpClick()
{
    constexpr int32_t ofTheTower = 112;
    Global::ShowHelp(ofTheTower);
}

void TowerPanelData::UpdateBirefInfo(const Ref<copy::S_C_Brief_Info>& info)
{
    showProgress({.everCleared = info->nFinishMaxLayer,
                  .clearedToday = info->nDailyFinishMaxLayer,
                  .sweepsLeft = info->nSweepParamSpecified()
                                    ? std::optional<int32_t>(info->nSweepParam)
                                    : std::nullopt},
                 ExperiencePanelLogic::UNIT_DEFAULT);
    ranking->show(info->rank, ExperiencePanelLogic::UNIT_DEFAULT);
    SetFloor();
    const int32_t next =
        ExperiencePanelLogic::GetChallengeLayer(todayMaxLayer, ExperiencePanelLogic::tower);
    if (const auto floor =
            ExperiencePanelLogic::GetCommonCopyConfigDb(ExperiencePanelLogic::tower, next))
        SetAward(*floor);
}

void TowerPanelData::SetFloor()
{
    const List<int32_t> layers =
        ExperiencePanelLogic::GetPalaceItemLayer(todayMaxLayer, ExperiencePanelLogic::tower);
    showRows(floor_grid, floor_pref, layers, [this](TowerFloorData& floor, int32_t layer) {
        const int32_t ahead = layer - todayMaxLayer;
        floor.show(layer, ahead < 1   ? TowerFloorData::Finished
                          : ahead > 1 ? TowerFloorData::Sealed
                                      : TowerFloorData::Next);
    });
}

void TowerPanelData::SetAward(const copy_common_configDB& next)
{
    const bool isStrongEnough = world::self()->mAllce >= next._recommend_bp;
    awardTitle_lbl->setText(std::to_string(next._layer) + ExperiencePanelLogic::UNIT_DEFAULT +
                            Global::GetTip("G_B_L_P_3"));
    suggest_lbl->setText(Global::GetTip("S_DO_7") +
                         ColorFormatHelper::GetEnoughColorHex(isStrongEnough, true) +
                         std::to_string(next._recommend_bp) + "[-]");
    challengeRedPoint_go->setActive(isStrongEnough && world::self()->mLevel >= next._limit_level);
    showRewards(awardGrid_grid, ExperiencePanelLogic::GetRewardMsg(next, allMaxLayer));
    award_sv->resetPosition();
}

void TowerPanelData::offerSweep()
{
    sweepPanel().CommonInit(ExperiencePanelLogic::tower, allMaxLayer, todayMaxLayer);
}

void TowerPanelData::enter()
{
    ExperiencePanelLogic::EnterCopy(
        ExperiencePanelLogic::tower,
        ExperiencePanelLogic::GetChallengeLayer(todayMaxLayer, ExperiencePanelLogic::tower));
}
