/*
 * Runs the page of the couples' dungeon, where the player sees his entries and his partner's state
 * and can pay for scaled rewards. The active state of doubleSelect_go is the page's only record of
 * that purchase: both server answers set it, and DoubleClick reads it. The offer's scale and cost
 * come from the global settings when the page is created.
 */
#include "dungeons/team/marry_panel_data.h"

#include "core/global.h"
#include "core/text/parse.h"
#include "core/text/string_helper.h"
#include "core/time/new_day.h"
#include "dungeons/experience/experience_panel_logic.h"
#include "messages/copy.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "ui/kit/questions.h"

using LogicLibrary::ExperiencePanelLogic;

void MarryPanelData::onCreate()
{
    listen("Couple_CouplePanelData_UpdateBriefInfo", &MarryPanelData::UpdateBirefInfo);
    listen("Couple_CouplePanelData_UpdateScaleResult", &MarryPanelData::UpdateScaleResult);

    const List<Text> offer =
        StringHelper::SplitString(Global::GetGlobalConfig("MARRY_COPY_BUY_SCALE_PARAM"), ';');
    // "2;50" would give a scale of 2 and a cost of 50. With fewer than two parts both stay 0, and
    // DoubleClick then offers nothing.
    if (offer.size() >= 2) {
        buyScale = BQUtil::ParseInt(offer[0]);
        buyCost = BQUtil::ParseInt(offer[1]);
    }
    InitItem();
}

void MarryPanelData::InitItem()
{
    showOnly(ExperiencePanelLogic::couple, "dungeon_couples");
    tip_lbl->setText(Global::GetTip("TIP_TEAM_MARRY"));
}

void MarryPanelData::Init(const Value&)
{
    requestEachDay(this, [] { ExperiencePanelLogic::GetBriefInfo(ExperiencePanelLogic::couple); });
}

void MarryPanelData::UpdateBirefInfo(const Ref<copy::S_C_Brief_Info>& info)
{
    showCount(todayCount_lbl, info->nRemainEnterCount);
    doubleSelect_go->setActive(info->bBuyGainScale);
    const auto words = [&]() -> const char* {
        switch (info->nMateState) {
        case copy::MateState::enOffline: return "TIP_TEAM_MARRY_OFFLINE";
        case copy::MateState::enOnline: return "TIP_TEAM_MARRY_ONLINE";
        case copy::MateState::enInCopy: return "TIP_TEAM_MARRY_IN_COPY";
        default: return nullptr;
        }
    }();
    // A state without words of its own clears the tip, so the line of an earlier state doesn't
    // linger.
    challengeTip_lbl->setText(words ? Global::GetTip(words) : "");
}

void MarryPanelData::UpdateScaleResult()
{
    // Ends the request that DoubleClick began. The mark is set at once, without waiting for the
    // next brief info.
    doubling.answered();
    doubleSelect_go->setActive(true);
}

void MarryPanelData::DoubleClick()
{
    enum { Single = 0, Divorced = 4 };
    if (doubleSelect_go->active())
        return;
    // A player without a partner gets a hint in place of the offer.
    const int32_t status = Global::mInterClient->mMainCharacter->GetMarriageStatus();
    if (status == Single || status == Divorced)
        return Global::Alert("TIP_MARRYCOPY_DOUBLECLICKTIPS", true);
    if (buyScale < 1 || buyCost < 1)
        return;
    // The question is a function that looks at the mark again each time it is called. Once the
    // purchase is known, it yields no question.
    const auto question = [this]() -> std::optional<Question> {
        if (doubleSelect_go->active())
            return {};
        return Question{Global::GetTip("TIP_TEAM_MARRY_BUY_DOUBLE", buyCost, buyScale), {}};
    };
    // The slot is asked only after the player agrees, so declining doesn't occupy it.
    ask(question, {this, [this] {
                       if (doubling.ask())
                           ExperiencePanelLogic::CoupleBuyScale();
                   }});
}

void MarryPanelData::TeamButtonClick()
{
    findTeam(ExperiencePanelLogic::couple);
}

void MarryPanelData::ChallengeButtonClick()
{
    if (entering.ask())
        ExperiencePanelLogic::EnterCopy(ExperiencePanelLogic::couple, 1);
}

void MarryPanelData::HelpClick()
{
    constexpr int32_t ofCouples = 143;
    Global::ShowHelp(ofCouples);
}
