/*
 * Runs a page whose floors come from table rows, with the type, event and help taken from kind().
 * Init requests the progress, and the event brings it to UpdateBriefInfo, which stores it and then
 * calls the subclass's showFloors. A floor handed to showFloor is kept, so that showPower can
 * judge it again when the hero's attributes change.
 */
#include "dungeons/layers/floors_page.h"

#include "core/global.h"
#include "core/time/new_day.h"
#include "dungeons/experience/experience_panel_logic.h"
#include "guides/guide_to.h"
#include "messages/copy.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "tables/copy_common_configDB.h"
#include "ui/color_format_helper.h"
#include "world/map/current_map.h"

using LogicLibrary::ExperiencePanelLogic;

void FloorsPage::onCreate()
{
    // A base constructor couldn't reach the subclass's kind(), so the event is registered here.
    listen(kind().news, &FloorsPage::UpdateBriefInfo);
    listen(InterMsg::InterProtocol::cNotifyLevelChange, &FloorsPage::Init);
    listen(InterMsg::InterProtocol::cNotifyAttributeChange, &FloorsPage::showPower);
}

void FloorsPage::onStart()
{
    if (isLedHere({}, kind().page))
        guideTo(kind().challenge, challenge_btn, {this, &FloorsPage::ChallengeClick}, After::Pause);
}

void FloorsPage::Init(const Value&)
{
    requestEachDay(this, [this] { ExperiencePanelLogic::GetBriefInfo(kind().type); });
}

void FloorsPage::HelpClick()
{
    Global::ShowHelp(kind().help);
}

void FloorsPage::UpdateBriefInfo(const Ref<copy::S_C_Brief_Info>& info)
{
    // Goes first, because showFloors reads the floor counts that it stores. A sweep count that the
    // message doesn't specify is passed as nullopt, so that the earlier count stays.
    showProgress({.everCleared = info->nFinishMaxLayer,
                  .clearedToday = info->nDailyFinishMaxLayer,
                  .sweepsLeft = info->nSweepParamSpecified()
                                    ? std::optional<int32_t>(info->nSweepParam)
                                    : std::nullopt},
                 unit());
    ranking->show(info->rank, unit());
    showFloors();
}

List<int32_t> FloorsPage::layersAround(int32_t clearedToday) const
{
    const int32_t type = kind().type;
    const auto next = floorAt(ExperiencePanelLogic::GetChallengeLayer(clearedToday, type));
    const List<int32_t> layers = ExperiencePanelLogic::GetPalaceItemLayer(clearedToday, type);
    // Cuts the group at the limit in the next floor's row: 10, 11 and 12 become 10 and 11 if
    // _max_layer is 11. Without a row, or with a limit of 0 or less, the group stays whole.
    if (next && next->_max_layer > 0)
        layers.removeIf([&](int32_t layer) { return layer > next->_max_layer; });
    return layers;
}

Ref<copy_common_configDB> FloorsPage::floorAt(int32_t layer) const
{
    return ExperiencePanelLogic::GetCommonCopyConfigDb(kind().type, layer);
}

int32_t FloorsPage::nextLayer() const
{
    return ExperiencePanelLogic::GetChallengeLayer(todayMaxLayer, kind().type);
}

void FloorsPage::showFloor(const Ref<copy_common_configDB>& floor)
{
    // Must be set before showPower, which reads it.
    shown = floor;
    showPower();
    showRewards(awardGrid_grid,
                floor ? ExperiencePanelLogic::GetRewardMsg(*floor, allMaxLayer) : Rewards());
    award_sv->resetPosition();
}

void FloorsPage::showPower()
{
    constexpr bool isDark = true;
    // A change of attributes can call this before a floor has been shown.
    if (!shown)
        return suggest_lbl->setText("");
    const bool isStrongEnough = world::self()->mAllce >= shown->_recommend_bp;
    suggest_lbl->setText(Global::GetTip("S_DO_7") +
                         ColorFormatHelper::GetEnoughColorHex(isStrongEnough, isDark) +
                         std::to_string(shown->_recommend_bp) + "[-]");
}

void FloorsPage::offerSweep()
{
    const Rewards awards =
        ExperiencePanelLogic::GetSweepAwardList(kind().type, allMaxLayer, todayMaxLayer);
    // The offers come from the highest floor ever cleared, not from the next one to climb. If it
    // has no row, CommonInit gets nullptr and shows no offers.
    sweepPanel().CommonInit(kind().type, allMaxLayer, todayMaxLayer, sweepPanelTrans_tf, awards,
                            floorAt(allMaxLayer));
}

void FloorsPage::enter()
{
    ExperiencePanelLogic::EnterCopy(kind().type, nextLayer());
}
