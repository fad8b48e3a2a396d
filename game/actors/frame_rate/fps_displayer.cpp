/*
 * Averages the frame rate over short measurements and trades figures and effects for speed. At the
 * end of each measurement onFrame passes its length to ranSlowly or ranFast, which keep the timers
 * and set lowFPS. It then calls showHiddenFigures, which therefore sees the flag as just decided.
 * The flag and the list of hidden figures are static, so other code can read them. Everything
 * after the measuring needs a hero on the map.
 */
#include "actors/frame_rate/fps_displayer.h"

#include "actors/hero/player3d_main.h"
#include "core/diagnostics/log.h"
#include "core/game_config.h"
#include "core/global.h"
#include "engine/base/clock.h"
#include "engine/widgets/label.h"
#include "net/features.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "protocol/records/ghost.h"
#include "protocol/records/map.h"
#include "settings/setting3d_static.h"
#include "ui/color_format_helper.h"
#include "world/map/current_map.h"
#include "world/map/display_layer.h"
#include "world/map/display_map.h"

using InterMsg::InterGhost;

// Between 10 and 20 nothing is switched, so a rate that wavers around one limit doesn't make
// figures flicker. The third limit only picks a colour.
static constexpr float slowBelow = 10, fastFrom = 20, smoothFrom = 30;  // frames a second
static constexpr float patience = 5;                                    // seconds

void FPSDisplayer::onFrame()
{
    const float frameTime = Clock::frameTime();
    if (frameTime == 0)  // the game stands still
        return;
    // The result is the mean of the frames' rates, not frames by time: at normal speed, frames of
    // 0.1 and 0.05 seconds give 10 and 20, so 15.
    accum += Clock::timeScale() / frameTime;
    ++frames;
    timeleft -= frameTime;
    if (timeleft > 0)
        return;

    const float rate = std::exchange(accum, 0) / float(std::exchange(frames, 0));
    // The last frame usually overshoots, and that time counts too: with 0.1 seconds too many, 0.5
    // - (-0.1) gives 0.6.
    const float seconds = updateInterval - std::exchange(timeleft, updateInterval);
    if (GameConfigManager::IS_BQ_DEMO())
        showRate(rate);
    if (!DisplayMap::mTarget)
        return;
    if (rate < slowBelow)
        ranSlowly(seconds);
    else if (rate >= fastFrom)
        ranFast(seconds);
    showHiddenFigures();
}

void FPSDisplayer::showRate(float rate)
{
    const char* color = rate < slowBelow ? "red" : rate < smoothFrom ? "yellow" : "green";
    _fpsText->setText(std::to_string(std::min(toInt(rate), 60)) + " FPS");
    _fpsText->setColor(ColorFormatHelper::GetColor(color));
}

// Returns whether the player watches a figure, like his target, his pet or a boss. Such a figure is
// never hidden.
static bool isDear(const Ref<Player3D>& figure)
{
    const Player3DMain& hero = *DisplayMap::mTarget;
    // Without the checks for an empty name and for leader 0, unmarried or unled heroes would hold
    // on to figures that merely lack a name or id.
    const Text& spouse = world::self()->mCoupleName;
    const uint32_t leader = DisplayMap::mFollowTargetID;
    return figure == hero.AttackTarget() || figure == hero.mDoubleMountMain ||
           figure->isMainAttacker || (leader != 0 && figure->mParam == leader) ||
           figure->mIsMainSlave || figure->IsBoss() || (!spouse.empty() && figure->mName == spouse);
}

// Returns the figure to hide next. Other players come first, then pets, then monsters; of each kind
// the farthest one.
static Ref<Player3D> mostDispensableFigure()
{
    // The position in this list is the rank, so the order matters. Kinds that aren't listed get -1
    // and are passed over.
    const List<int32_t> kinds{InterGhost::GHOST_TYPE_MONSTER, InterGhost::GHOST_TYPE_SLAVE,
                              InterGhost::GHOST_TYPE_PLAYER};
    const Player3D& hero = *DisplayMap::mTarget;
    Ref<Player3D> chosen;
    std::pair<int, float> chosenRank;
    for (const auto& ghost : Global::mInterClient->mMap->mGhosts) {
        const int kind = kinds.indexOf(ghost.value->mType);
        const auto figure = DisplayMap::mLayerMid->find_object(ghost.key).as<Player3D>();
        if (kind < 0 || !figure || !figure->playerAnimator || figure->isHide || isDear(figure))
            continue;
        const Vec2 way{float(figure->mLogicPositionX - hero.mLogicPositionX),
                       float(figure->mLogicPositionY - hero.mLogicPositionY)};
        // Pairs compare the kind first: a player 3 cells away (2, 3) goes before a monster 20
        // cells away (0, 20). On a tie the first one found stays.
        if (const std::pair rank(kind, length(way)); !chosen || rank > chosenRank) {
            chosen = figure;
            chosenRank = rank;
        }
    }
    return chosen;
}

void FPSDisplayer::hideOneFigure()
try {
    if (const Ref<Player3D> figure = mostDispensableFigure()) {
        figure->HideModel(true);
        hidden.add(figure);
    }
} catch (const std::exception& problem) {
    LoggerHelper::Error(problem.what());
}

// Shows hidden figures again. Those that the player watches by now come back at once, the others
// when the game runs faster. A setting may still hide them.
void FPSDisplayer::showHiddenFigures()
{
    const bool isLow = std::exchange(lowFPS, false);  // while lowFPS is set, ShowModel shows nobody
    // The list is emptied before the loop, so figures can be added back while it runs. Those that
    // no longer exist drop out.
    for (const Ref<Player3D>& figure : std::exchange(hidden, {}))
        if (figure && isLow && !isDear(figure))
            hidden.add(figure);
        else if (figure) {
            figure->ShowModel();
            figure->OnSettingPlayerActive();
            figure->OnSettingPetActive();
        }
    lowFPS = isLow;
}

void FPSDisplayer::ranSlowly(float seconds)
{
    checkFPSHighTime = 0;
    checkFPSLowTime += seconds;
    // The timer isn't reset here, so after five seconds each further slow measurement hides one
    // more figure.
    if (checkFPSLowTime >= patience)
        hideOneFigure();
    lowFPS = Global::limitSkillEffectPlay = true;
    Setting3DStatic::HideEffect();
}

// The flag falls only after five fast seconds. A rate in between resets neither timer.
void FPSDisplayer::ranFast(float seconds)
{
    checkFPSLowTime = 0;
    checkFPSHighTime += seconds;
    if (checkFPSHighTime >= patience)
        lowFPS = Global::limitSkillEffectPlay = false;
}
