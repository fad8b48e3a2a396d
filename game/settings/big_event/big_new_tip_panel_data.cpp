/*
 * Fills the panel from the event's row in the bigdeal table, runs a countdown on its label and
 * leads the player to the event. Init has to find the row first, because a click does nothing
 * while there is none. The countdown and a click both end in Close, which names the function and
 * leaves it to ClosePanel to find the panel.
 */
#include "settings/big_event/big_new_tip_panel_data.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "core/text/format_text.h"
#include "core/text/parse.h"
#include "items/cells/item_cells.h"
#include "settings/functions/system_open_util.h"
#include "tables/bigdealDB.h"
#include "ui/assets/ui_texture_manager.h"

#include <fmt/format.h>

void BigNewTipPanelData::Init(const Value& param)
{
    const Text bigNewType = textOf(param);
    event = JsonDB::bigdealDBDict.get(BQUtil::ParseInt(bigNewType));
    if (!event)
        return LoggerHelper::Error("bigdeal缺少key:" + bigNewType);
    name_lbl->setText(event->_name);
    about_lbl->setText(event->_hLt_talk);
    if (!event->_bigpanelbg.empty()) {
        const auto picture = make<UITextureParam>(activeBg_tex->node());
        picture->texturePath = "data/i/" + event->_bigpanelbg;
        picture->texture = activeBg_tex;
        picture->isMakePixelPerfect = true;
        UITextureManager::Instance().LoadTexture(picture);
    }
    Rewards rewards;
    for (const DBVector2& reward : TableText::pairs(event->_reward))
        rewards.entries.push_back({reward._key, reward._value});
    showRewards(itemParentGrid, rewards);
}

void BigNewTipPanelData::onStart()
{
    startRoutine(countDown());
}

Routine BigNewTipPanelData::countDown()
{
    constexpr int32_t originalTime = 15;
    // Shows 14 down to 0, a second each, so the panel closes 15 seconds after the start.
    for (int32_t left = originalTime - 1; left >= 0; --left) {
        timeDownLabel->setText(fmt::format("{}({})", Global::GetTip("C_cancel2"), left));
        co_await seconds(1);
    }
    Close();
}

void BigNewTipPanelData::QuDingClick()
{
    if (!event)
        return;
    // A panel id goes before an activity id; with neither above 0, the click only closes the
    // panel.
    if (event->_panelID > 0)
        SystemOpenUtil::OpenPanel(event->_panelID);
    else if (event->_activityID > 0)
        SystemOpenUtil::EnterActivity(event->_activityID, event->_npc);
    Close();
}

void BigNewTipPanelData::Close()
{
    SystemOpenUtil::ClosePanel(FunctionId::bigEvent);
}
