#include "config/json_db.h"
#include "core/global.h"
#include "core/text/time_format.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "equipment/growth/growth_rows.h"
#include "growth/stages/player_system_def.h"
#include "growth/systems/growth_system_data.h"
#include "growth/systems/growth_system_logic.h"
#include "messages/funcsystem.h"
#include "tables/playersystem_lua_jsonDB.h"
#include "ui/kit/show_rows.h"
#include "ui/rows/pub_power.h"

void GrowthSystemData::UpdateRightDate(const Ref<funcsystem::SystemAttNtfy>& notice)
{
    if (notice->SystemID != GetIntType())
        return;
    attributes = notice;
    showAttributes();
}

// The server's values, and by how much the tables raise them with the next star.
void GrowthSystemData::showAttributes()
{
    if (!def || !attributes)
        return;
    mPubPowerData->SetPower(attributes->CE, false);
    const Map<int32_t, int64_t> values = attributesOf(*attributes);
    const Ref<PlayerSystemDef> next = GetPlayerSystemMattri(def->next_id);
    showRows(attributes_grid, attribute_pref, def->attributecolumn.keys(),
             [&](GrowthAttrLine& line, int32_t type) {
                 const int32_t gain =
                     next ? next->attributecolumn.get(type) - def->attributecolumn.get(type) : 0;
                 line.name_lbl->setText(Global::GetAttributeNameWithSpace(type));
                 line.value_lbl->setText(Global::GetAttributeNum(type, float(values.get(type))));
                 line.add_lbl->setText(Global::GetAttributeNum(type, float(std::max(gain, 0))));
                 line.add_lbl->node()->setActive(bool(next));
             });
}

// Until when the points of this star are kept.
void GrowthSystemData::SetCountDownDate()
{
    countdown.stop();
    freshPanelInfo.stop();
    const Ref<playersystem_lua_jsonDB> row = JsonDB::playersystem_lua_jsonDBDict.get(def->id);
    const int32_t left = parameter(4);
    if (state->windowparam.size() <= 4 || !row)
        return;
    if (row->_counttime < 1)
        return countDown_lbl->setText(Global::GetTip("TIP_FOURSYSTEM_DONNOTEMPTYBLESSNUM"));
    if (left < 1)
        return countDown_lbl->setText(
            Global::GetTip("TIP_FOURSYSTEM_BLESSNUMTIPS", row->_counttime));
    if (!node()->activeInTree())
        return;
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
        co_await seconds(60);
        SendMsg(100, "");
    }
}
