/*
 * Fills one row of the area map's list and runs the countdown to a boss's return. InitData puts
 * the row into a neutral state, and SetRefreshTime later starts the countdown, which reports to
 * showTime. That method keeps the time, the badge and the height of the name in step.
 */
#include "main_screen/area_map/npc_name_data.h"

#include "core/events/event_bus.h"
#include "core/global.h"
#include "core/scene/transform_helpers.h"
#include "engine/widgets/label.h"
#include "main_screen/area_map/map_places.h"
#include "ui/color_format_helper.h"

void NpcNameData::InitData(const ValueMap& place)
{
    using areaMap::numberIn;
    mType = numberIn(place, "type");
    mNpcName = place.get("name", "").to<Text>();
    // A key that is missing leaves the field's earlier value in place, unlike the type and the
    // name, which are always overwritten.
    for (const auto& [key, field] : {std::pair("posx", &mX), {"posy", &mY}, {"defID", &mDefID}})
        if (place.has(key))
            *field = numberIn(place, key);

    // Only monsters and exits show a level. A level of 0 adds no prefix, and mNpcName keeps the
    // bare name in either case.
    const int32_t level =
        mType == areaMap::monster || mType == areaMap::exit ? numberIn(place, "level") : 0;
    mNameLab->setText((level == 0 ? "" : Global::GetTotalLevelString(level, true) + " ") +
                      mNpcName);
    showIcon(areaMap::isElite(numberIn(place, "monsterType")));
    SetSelectState(false);
    // The countdown of the row's earlier content is stopped first, or it could write its time into
    // the new one. showTime(0) then clears the time but also sets the "present" badge, so noBadge
    // has to come last.
    mCountTimeCor.stop();
    showTime(0);
    SetRefreshState(noBadge);
}

void NpcNameData::showIcon(bool isElite)
{
    static constexpr struct {
        const char* icon;
        // Indexed by PlaceType, so the entries must keep the order monster, npc, exit.
        float nameX;
    } byType[] = {{"img_ditugw", -60}, {"img_ditunpc", -26}, {"img_ditucsd", -37}};
    // Keeps an unknown type from indexing past the table. Such a row keeps its icon and the
    // position of its name.
    if (!isWithin(mType, areaMap::monster, areaMap::exit))
        return;
    mPoint->setSpriteName(mType == areaMap::monster && isElite ? "img_dituboss"
                                                               : byType[mType].icon);
    mPoint->fitToPixels();
    TransformUtil::SetX(mNameLab->node(), byType[mType].nameX);
}

void NpcNameData::SetSelectState(bool isChosen)
{
    mBg->setSpriteName(isChosen ? "btn_bkdi1" : "btn_bkdi2");
}

void NpcNameData::ItemClick()
{
    MsgDispatch::SendMsg("npcMap_GotoFindTarget", node());
}

void NpcNameData::SetRefreshTime(int32_t seconds)
{
    // A negative time counts as 0, which showTime treats as a boss who is back.
    mCountTimeCor.start(std::max(seconds, 0), Callback<int32_t>(this, &NpcNameData::showTime));
}

// The name moves up to make room for the time.
void NpcNameData::showTime(int32_t left)
{
    // The badge switches to "present" when the time falls below one second.
    const bool isAwaited = left >= 1;
    SetRefreshState(isAwaited ? awaited : present);
    TransformUtil::SetY(mNameLab->node(), isAwaited ? 1 : -9);
    const Text red = "[" + ColorFormatHelper::NewGetPanelColorStr(NewPanelColor::red_light_4) + "]";
    mRefreshTimeLab->setText(isAwaited ? red + GetTimeDesp(left) : "");
}

void NpcNameData::SetRefreshState(int32_t state)
{
    if (state == present) {
        _mRefreshSprite->setSpriteName("img_lvsebiao2");
        _mRefreshLable->setText(Global::GetTip("N_N_D_11581"));
        _mRefreshLable->setEffectColor(
            ColorFormatHelper::NewGetPanelColor(NewPanelColor::green_lihgt_6));
    } else if (state == awaited) {
        _mRefreshSprite->setSpriteName("img_hsebiao2");
        _mRefreshLable->setText(Global::GetTip("N_N_D_11580"));
        _mRefreshLable->setEffectColor(Color::fromBytes(209, 118, 0));
    } else {
        // Every other state, noBadge among them, clears the badge.
        _mRefreshSprite->setSpriteName("");
        _mRefreshLable->setText("");
    }
}

// Gives the time in its larger units only: 45 stays in seconds, 90 becomes 1 minute, and 3725
// becomes 1 hour and 2 minutes, with the last 5 seconds dropped. Full hours still show 0 minutes.
Text NpcNameData::GetTimeDesp(int32_t seconds)
{
    constexpr int32_t minute = 60, hour = 3600;
    const auto count = [](int32_t number, const Text& unit) {
        return std::to_string(number) + unit;
    };
    if (seconds < minute)
        return count(seconds, Global::GetTip("N_N_D_11579"));
    const Text minutes = count(seconds % hour / minute, Global::GetTip("N_N_D_11578"));
    return seconds < hour ? minutes : count(seconds / hour, Global::GetTip("P_S_10283")) + minutes;
}
