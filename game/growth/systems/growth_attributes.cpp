/*
 * Shows the attributes of a growth system and the time for which its points are kept. The server's
 * notice is stored, so showAttributes can draw it whenever both the notice and the stage are
 * there. SetCountDownDate chooses the text and, while the page is visible, starts two routines
 * that send message 100: one when the time is over, the other every minute.
 */
#include "config/json_db.h"
#include "core/global.h"
#include "core/text/time_format.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "growth/stages/player_system_def.h"
#include "growth/systems/growth_system_data.h"
#include "growth/systems/growth_system_logic.h"
#include "messages/funcsystem.h"
#include "tables/playersystem_lua_jsonDB.h"
#include "ui/kit/attribute_lines.h"
#include "ui/rows/pub_power.h"

void GrowthSystemData::UpdateRightDate(const Ref<funcsystem::SystemAttNtfy>& notice)
{
    // Notices for other systems are ignored, so they can't replace the stored values.
    if (notice->SystemID != GetIntType())
        return;
    attributes = notice;
    showAttributes();
}

// Shows the values that the server has told, and what the next star adds according to the tables.
void GrowthSystemData::showAttributes()
{
    if (!def || !attributes)
        return;
    mPubPowerData->SetPower(attributes->CE, false);
    const Map<int32_t, int64_t> values = attributesOf(*attributes);
    // The last stage has no next one; the lines are then built without it.
    const Ref<PlayerSystemDef> next = GetPlayerSystemMattri(def->next_id);
    const List<AttributeLine> lines =
        attributeLines(def->attributecolumn, next ? next->attributecolumn : nullptr);
    // The tables supply the lines and their codes, while the present value comes from the notice.
    for (AttributeLine& line : lines)
        line.value = values.get(line.code);
    ::showAttributes(attributes_grid, attribute_pref, lines);
}

// Shows how long the points of the present star are kept.
void GrowthSystemData::SetCountDownDate()
{
    // Both routines stop before any of the returns below; otherwise an old countdown would soon
    // overwrite the new text.
    countdown.stop();
    freshPanelInfo.stop();
    const Ref<playersystem_lua_jsonDB> row = JsonDB::playersystem_lua_jsonDBDict.get(def->id);
    const int32_t left = parameter(4);
    if (state->windowparam.size() <= 4 || !row)
        return;
    // A time below 1 in the table means that the points aren't cleared. If only the time left is
    // below 1, the general rule with the table's time is shown.
    if (row->_counttime < 1)
        return countDown_lbl->setText(Global::GetTip("TIP_FOURSYSTEM_DONNOTEMPTYBLESSNUM"));
    if (left < 1)
        return countDown_lbl->setText(
            Global::GetTip("TIP_FOURSYSTEM_BLESSNUMTIPS", row->_counttime));
    if (!node()->activeInTree())
        return;
    // The extra second delays the message: with 30 seconds left the label runs from 31 down to 0,
    // and message 100 follows after 31 seconds.
    countdown.start(Countdown(left + 1));
    freshPanelInfo.start(FreshPanelInfoCor());
}

Routine GrowthSystemData::Countdown(int32_t time)
{
    for (;; --time) {
        countDown_lbl->setText(
            Global::GetTip("TIP_FOURSYSTEM_BLESSNUMCOUNTDOWN",
                           TimeFormatHelper::Second2Display(time, true, true, true)));
        if (time < 1)
            break;
        co_await seconds(1);
    }
    SendMsg(100, "");
}

Routine GrowthSystemData::FreshPanelInfoCor()
{
    for (;;) {
        // Waiting comes first, so opening the page sends nothing at once. The loop has no end of
        // its own and runs until its slot is stopped.
        co_await seconds(60);
        SendMsg(100, "");
    }
}
