/*
 * Runs the page of one growth system: it asks the server for the system's state and spreads the
 * reply over the page's parts. Requestor sets the tab and asks first; onEnable asks again on later
 * openings. UpdateSystemDate keeps the reply in state and its stage in def, then redraws through
 * SetSystemDate. The drawing methods read those two fields, so they may run only after a first
 * accepted reply. Subclasses can replace the shown stage, the points and the break-through rule.
 */
#include "growth/systems/growth_system_data.h"

#include "config/table_text.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/number_in.h"
#include "core/text/parse.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "growth/elixirs/elixirs.h"
#include "growth/souls/soul_item_data.h"
#include "growth/stages/player_system_def.h"
#include "growth/systems/blessing_bar.h"
#include "growth/systems/growth_break.h"
#include "growth/systems/growth_look.h"
#include "growth/systems/growth_slots.h"
#include "items/cells/item_cells.h"
#include "messages/funcsystem.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "ui/panels/full_shield_window_msg.h"
#include "ui/panels/interface_root.h"
#include "ui/red_points/red_point_tips_data.h"
#include "world/scene/display_ground.h"

namespace {

// Returns how many stars the grade of a stage has. The grade ends at a stage that leads to another
// grade, or to none.
int32_t starsOfGrade(const PlayerSystemDef& stage)
{
    const auto next = GrowthSystemData::GetPlayerSystemMattri(stage.next_id);
    // The star must grow along the chain, so the recursion ends even if the stages lead in a
    // circle. In a grade with stars 0 to 9, the stage at 9 stops it and gives 10.
    const bool goesOn = next && next->grade == stage.grade && next->star > stage.star;
    return goesOn ? starsOfGrade(*next) : stage.star + 1;
}

int32_t elixirGrade(int32_t part)
{
    constexpr int32_t usual = 2;
    const List<Text> grades = TableText::entries(Global::GetGlobalConfig("Zhizi_open"));
    // Parts count from 0. A setting with eight entries serves part 7 of system 410, but not part 8
    // of system 411, which gets the usual grade 2.
    return part < grades.size() ? BQUtil::ParseInt(grades[part]) : usual;
}

}

// The member own must be declared before advances, since members are initialized in that order and
// own.interval is read here.
GrowthSystemData::GrowthSystemData(int32_t system)
    : own(GrowthSystem::of(system)),
      advances(this, &GrowthSystemData::advanceByItself, own.interval,
               &GrowthSystemData::ChangeAutoState)
{
}

void GrowthSystemData::onCreate()
{
    using Self = GrowthSystemData;
    listen(own.news("SYSTEM_DATE"), &Self::UpdateSystemDate);
    listen(own.news("RIGHT_DATE"), &Self::UpdateRightDate);
    listen(own.news("AUTO_JJ_STATUS"), &Self::UpdateAutoStatus);
    listen(InterMsg::InterProtocol::cNotifyItemChange, &Self::Process_Item_Change);
    listen(LocalMsgType::FRESH_RED_POINT, &Self::showMarks);

    mPubPowerData = InterfaceRoot::current()->AddPubPower(powerParent_tf, 0);
    AttributeData =
        Global::AddWidget<ZZDAttributeData>(zzdAttributeTransform, zzdAttributeBlueprint->node());
    ziZhiOpenLv = elixirGrade(own.elixirPart);
    Global::SetGrey(upOneStar_spr, true);
    ChangeAutoState(false);
}

void GrowthSystemData::Requestor(const Ref<FullShieldWindowMsg>& menu)
{
    // system() reads mType, so it must be set before the slots, the marks and the request use it.
    mType = menu->menuUid;
    if (slots)
        slots->FourSystemEquipRefresh();
    showMarks();
    SendMsg(100, "");
}

void GrowthSystemData::Init(const Value& param)
{
    OpenBag = numberIn(param, OpenBag);
    autoBuyTips_lbl->setText(Global::GetTip(
        "AutoBuyTips" + Global::GetGlobalConfig("AUTO_BUY_GOODS_SEVEN_SYSTEMS_FLAG")));
    autoBuyTips_lbl->fitCollider();
}

void GrowthSystemData::onEnable()
{
    if (!mType.empty())  // the first time Requestor asks
        SendMsg(100, "");
}

const GrowthSystem& GrowthSystemData::system() const
{
    // A page of system 300 opened with the tab "1334" acts as 410. Both use FaZhenSystemLogic, so
    // the events that onCreate listens to still reach it.
    const GrowthSystem& ofTab = GrowthSystem::ofTab(mType);
    return ofTab.id == 0 ? own : ofTab;
}

int32_t GrowthSystemData::GetIntType() const
{
    return system().id;
}

Text GrowthSystemData::GetLuaName() const
{
    return system().luaName;
}

Ref<PlayerSystemDef> GrowthSystemData::GetPlayerSystemMattri(int32_t id)
{
    return DisplayGround::playerSystemDefDic.get(id);
}

int32_t GrowthSystemData::GetCurFeature(int32_t id)
{
    const Ref<PlayerSystemDef> stage = GetPlayerSystemMattri(id);
    return stage ? stage->features : 0;
}

int32_t GrowthSystemData::GetNextFeature(int32_t id)
{
    constexpr int32_t stars = 100;
    // Rounds up to the next hundred: 30000305 leads to 30000400, and so does 30000300.
    return GetCurFeature((id / stars + 1) * stars);
}

bool GrowthSystemData::isFullLevel() const
{
    return !def || !GetPlayerSystemMattri(def->next_id);
}

// Returns whether only a break-through leads on. That is so at the last star of a grade, once it
// has all its points; some of these stars need none. The call must be to the isFilled of this
// class, since that of the step calls isBreakDue.
bool GrowthSystemData::isBreakDue() const
{
    // isFullLevel is asked before the grades are compared, because it ensures that the next stage
    // exists.
    return system().breaksThrough && def->star > 0 && !isFullLevel() &&
           GetPlayerSystemMattri(def->next_id)->grade != def->grade && GrowthSystemData::isFilled();
}

Ref<PlayerSystemDef> GrowthSystemData::shownStage() const
{
    return def;
}

GrowthSystemData::Points GrowthSystemData::points() const
{
    return {parameter(2), parameter(3)};
}

int32_t GrowthSystemData::parameter(int32_t index) const
{
    return index < state->windowparam.size() ? state->windowparam[index] : 0;
}

bool GrowthSystemData::isFilled() const
{
    // The size is tested because missing parameters read as 0, and 0 >= 0 would pass for filled. A
    // need of 0 that the server did send counts as filled.
    return state->windowparam.size() > 3 && parameter(2) >= parameter(3);
}

int32_t GrowthSystemData::wonStar() const
{
    // Stars count from 0 in def but from 1 here: a move from star 3 to 4 has won the fourth. At
    // the very last stage there is no further star to move to, so one is added.
    return state->nOpenType == StarWon ? def->star + isFullLevel() : 0;
}

// Shows the stage that the server tells, unless it is unknown or belongs to another system.
void GrowthSystemData::UpdateSystemDate(const Ref<funcsystem::funcsystem>& data)
{
    const int32_t stage = data->windowparam.empty() ? 0 : data->windowparam[0];
    if (!system().mayOwn(stage) || !GetPlayerSystemMattri(stage))
        return;
    // This needs the old def, so it comes before the new one is stored. A plain answer with the
    // same stage doesn't end the wait for an advance.
    if (data->nOpenType != Asked || (def && def->id != stage)) {
        advance.answered();
        nextAdvance.answered();
    }
    state = data;
    def = GetPlayerSystemMattri(stage);

    const bool hasRisen = data->nOpenType == StarWon || data->nOpenType == GradeWon;
    // A due break-through stops the automatic advances in any case, a won star or grade only while
    // UseVcoinGou is active.
    if ((hasRisen && UseVcoinGou->active()) || isBreakDue())
        setAutoJJ(false);
    showSoul();
    SetSystemDate();
    SetCountDownDate();
    if (hasRisen)
        MsgDispatch::SendMsg(LocalMsgType::PLAY_SOUND, Text("upgradequality"), true);
    bar->PlayCritEffect(data->nCrit);
    showMarks();
    // The exchange clears the wish, so later replies don't open the panel again. SetSystemDate
    // must have run, as the panel takes the model id that look->show sets.
    if (std::exchange(OpenBag, 0) == 1 && slots)
        slots->ZBClick();
}

void GrowthSystemData::SetSystemDate()
{
    // Without a break part the star bar stays visible even when a break-through is due.
    const bool isFull = isFullLevel(), mustBreak = breaking && isBreakDue();
    look->show(*shownStage(), state->nDressFashion, state->nOpenType != Asked);
    Global::SetGrey(ZZButtonBG, def->grade < ziZhiOpenLv);
    FullLevelObj->setActive(isFull);
    StarBarObj->setActive(!isFull && !mustBreak);
    countDown_lbl->node()->setActive(!isFull);
    if (breaking)
        breaking->show(mustBreak);
    showProgress();
    ShowCostItem();
    ShowGradeAwardItem();
    SetUpOneLevelDate();
    showAttributes();
}

void GrowthSystemData::showProgress()
{
    const int32_t allStars = starsOfGrade(*shownStage());
    const auto [held, needed] = points();
    bar->layOutStars(allStars);
    if (isFullLevel()) {
        bar->SetStar(allStars, wonStar());
        // The need is passed for both values, so the points look complete whatever the server
        // holds.
        if (needed > 0)
            bar->showPoints(needed, needed);
        else
            bar->mPoint->setText("");
        return bar->jumpTo(1);
    }
    // A filled star is lit before the stage moves on: at star 9 with all its points, ten are lit.
    bar->SetStar(def->star + isFilled(), wonStar());
    if (state->windowparam.size() <= 3)
        return;
    bar->showPoints(held, needed);
    const float share = BlessingBar::shareOf(held, needed);
    if (state->nOpenType == Asked)
        bar->jumpTo(share);
    else
        bar->BarAnim(share, state->nOpenType == StarWon || state->nOpenType == GradeWon);
}

void GrowthSystemData::ShowCostItem()
{
    showCost(costItem_transform, def->consumeID, def->consumeNum);
}

void GrowthSystemData::ShowGradeAwardItem()
{
    Rewards awards{{def->gradeAwardItem1ID, def->gradeAwardItem1Num},
                   {def->gradeAwardItem2ID, def->gradeAwardItem2Num}};
    // An id of 0 marks an unused award, which would otherwise get a cell in the grid.
    std::erase_if(awards.entries, [&](const auto& award) { return award.typeId == 0; });
    nullAward_go->setActive(isFullLevel());
    gradeAward_grid->node()->setActive(!isFullLevel());
    showRewards(gradeAward_grid, awards);
}

void GrowthSystemData::showSoul()
{
    if (state->soulState < 1)
        return;
    if (!soulItem)
        soulItem = Global::AddWidget<SoulItemData>(soul_tf, soul_go->node());
    const auto soul = make<funcsystem::SoulData>();
    soul->soulState = state->soulState;
    soul->soulLevel = state->soulLevel;
    soul->soulDiscountCD = state->soulDiscountCD;
    soul->discount = state->soulDiscount;
    soulItem->SetData(soul, system().tab);
}

void GrowthSystemData::showMarks()
{
    const int32_t elixir = system().elixirPoint, counted = system().advancePoint;
    YellowTips[0]->setActive(RedPointTipsData::HasRedPoint(elixir) ||
                             RedPointTipsData::HasRedPoint(elixir + 1));
    // Systems 410 and 411 have no such point, so their mark is left as it is.
    if (counted != 0)
        YellowTips[1]->setActive(Global::mInterClient->mRedPointDic.get(counted) > 0);
    if (slots)
        YellowTips[2]->setActive(slots->hasRedPoint());
}

void GrowthSystemData::HelpClick()
{
    Global::ShowHelp(system().help);
}
