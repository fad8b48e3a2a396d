/*
 * Shows what an offline session has brought: time, levels, experience and items. Init receives the
 * result, writes the labels and starts showItems, which builds the item cells over several frames.
 * The time still left comes separately: OfflineHookLogic passes its message on as an event, and
 * the panel, which subscribes in onCreate, puts it behind the text that Init has stored in
 * offlineTimeStr. Both buttons and the frame's close callback go through Close.
 */
#include "combat/offline/offline_hook_panel_data.h"

#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/string_helper.h"
#include "core/text/time_format.h"
#include "core/time/timers.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "items/cells/item_cells.h"
#include "messages/Plugin.h"
#include "protocol/records/character.h"
#include "settings/functions/system_open_util.h"
#include "ui/frames/pub_bg_blueprint.h"
#include "world/map/current_map.h"

#include <fmt/format.h>

using LogicLibrary::OfflineHookLogic;

static Text asGain(const Text& words)
{
    return "[CC3634FF]" + words + "[-]";
}

void OfflineHookLogic::UpdateRemainTime(const Ref<Plugin::Msg_S2C_Hook_Send_Info>& info)
{
    MsgDispatch::SendMsg(UPDATE_REMAIN_TIME, info);
}

void OfflineHookPanelData::onCreate()
{
    Global::SendLuaMsg("plugin", 105, nullptr);
    listen(OfflineHookLogic::UPDATE_REMAIN_TIME, &OfflineHookPanelData::UpdateRemainTime);
}

void OfflineHookPanelData::onStart()
{
    MsgDispatch::SendMsg(
        LocalMsgType::SHOW_PUBBGBLUEPRINT,
        PubBgBlueprintData::BuildPubBgBlueprintParam(Global::GetTip("O_H_P_D_11582"), bg_tf,
                                                     {this, &OfflineHookPanelData::Close},
                                                     PubBgBlueprintType::BgType1, 842, 652),
        true);
}

void OfflineHookPanelData::Init(const Value& param)
{
    using Result = Plugin::Msg_S2C_Hook_Answer_Result;
    if (!param.is<Ref<Result>>())
        return;
    const Ref<Result> result = param.to<Ref<Result>>();
    TimerManager::LXGJTime = result->nCostTime;
    Global::LXGJExp = result->nAddExp;

    // Kept in a field because UpdateRemainTime builds the label anew from it; appending to the
    // label's own text would pile up one suffix per update.
    offlineTimeStr = asGain(TimeFormatHelper::Second2Display2(result->nCostTime));
    offlineTime_lbl->setText(offlineTimeStr);
    // The current level is taken to include the gain, so the old one is found by subtraction: at
    // total level 120 with nPlayerAddLevel 5, level_lbl is made from 115 and level_up from 120.
    const int64_t level = Global::GetTotalLevel(world::self());
    level_lbl->setText("[633a14ff]" +
                       Global::GetTotalLevelString(level - result->nPlayerAddLevel, true) + "[-]");
    level_up->setText(asGain(Global::GetTotalLevelString(level, true)));
    exp_lbl->setText(fmt::format(
        "{}  [D57222FF]{}[-]", asGain(StringHelper::GetShortNum(toLong(result->nAddExp))),
        Global::GetTip("O_H_P_D_11586", result->nVipRate, result->nBuffRate)));
    cells.start(showItems(result->pickupList));
}

void OfflineHookPanelData::UpdateRemainTime(const Value& param)
{
    using Info = Plugin::Msg_S2C_Hook_Send_Info;
    if (param.is<Ref<Info>>())
        offlineTime_lbl->setText(
            fmt::format("{}[43BA27FF]（{}{}）[-]", offlineTimeStr, Global::GetTip("P_S_10282"),
                        TimeFormatHelper::Second2Display2(param.to<Ref<Info>>()->nRemainTime)));
}

void OfflineHookPanelData::OpenSettingClick()
{
    Close();
    SystemOpenUtil::OpenPanel(FunctionId::offlineCombat);
}

void OfflineHookPanelData::ConfirmClick()
{
    Close();
}

void OfflineHookPanelData::Close()
{
    constexpr int32_t offlineGains = 1113;
    SystemOpenUtil::ClosePanel(offlineGains);
}

// The list is taken by value because the routine goes on in later frames, when the caller's list
// may be gone.
Routine OfflineHookPanelData::showItems(List<Ref<Plugin::sHookItemInfo>> items)
{
    constexpr int32_t perFrame = 3;
    item_grid->node()->setActive(!items.empty());
    noItemTips->setActive(items.empty());
    if (items.empty())
        co_return;
    // Pads the grid to minItemNum cells: 5 items give 5 filled cells and 13 with id 0, while 30
    // items give 30 cells.
    for (int32_t i = 0; i < std::max<int32_t>(minItemNum, items.size()); ++i) {
        const Ref<Node> holder = Node::create("cell", item_grid->node());
        holder->setLayer(node()->layer());
        if (i < items.size())
            showItem(holder, items[i]->nItemID, items[i]->nCount);
        else
            showItem(holder, 0);
        item_grid->repositionLater();
        // Pauses after cells 0, 3, 6 and so on, so the first step makes one cell and the later
        // ones up to three, which spreads the work.
        if (i % perFrame == 0)
            co_await nextFrame();
    }
}
