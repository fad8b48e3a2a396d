/*
 * Lists calls for help, one row per call, each with a countdown that removes it. msgDic is static,
 * so calls are kept while no panel exists; AddParam stores a call and then announces it, and a
 * listening panel passes new ones to showCall. onStart makes rows from the stored calls that still
 * have time left. When a countdown ends, the row has DeleteItem drop both itself and the stored
 * call, and the last row to go closes the panel.
 */
#include "combat/revival/dead_help_panel.h"

#include "config/json_db.h"
#include "core/diagnostics/log.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "core/text/string_helper.h"
#include "core/time/timers.h"
#include "engine/widgets/controls.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "items/cells/item_cells.h"
#include "messages/DeadHelpSysSpace.h"
#include "net/inter_client.h"
#include "social/player_card/player_widgets.h"
#include "tables/DeadHelpSysDB.h"
#include "ui/frames/pub_bg_blueprint.h"
#include "ui/panels/ui_manager.h"

using DeadHelpSysSpace::DeadHelpData;
using DeadHelpSysSpace::HelpPlayerData;

Map<int32_t, Ref<HelpPlayerData>> DeadHelpPanel::msgDic;

void DeadHelpPanel::AddParam(const Ref<DeadHelpData>& data)
{
    // Has to be read before the set below, after which a new call would count as known and go out
    // as a refresh, which OnRefreshParam ignores when there is no row.
    const bool isKnown = msgDic.has(data->nIndex);
    msgDic.set(data->nIndex, data->playerInfo);
    MsgDispatch::SendMsg(isKnown ? EventId("DeadHelpPanel_RefreshParam") : "DeadHelpPanel_AddParam",
                         data);
}

void DeadHelpPanel::DeleteParam(int32_t index)
{
    if (!msgDic.remove(index))
        LoggerHelper::Debug("找不到index:" + std::to_string(index));
}

void DeadHelpPanel::ClearParam()
{
    msgDic.clear();
}

void DeadHelpPanel::onCreate()
{
    listen("DeadHelpPanel_AddParam", &DeadHelpPanel::OnAddParam);
    listen("DeadHelpPanel_RefreshParam", &DeadHelpPanel::OnRefreshParam);
    BuildPubBG();
}

void DeadHelpPanel::onStart()
{
    // Stored calls may have run out while no panel was open. One that ends in this very second
    // counts as over and is dropped instead of shown.
    for (const int32_t index : msgDic.keys())
        if (Utils::GetUnixTimeStamp() < msgDic.at(index)->nOsEndTime)
            showCall(index, msgDic.at(index));
        else
            msgDic.remove(index);
    ShowReward();
}

void DeadHelpPanel::OnAddParam(const Ref<DeadHelpData>& call)
{
    showCall(call->nIndex, call->playerInfo);
}

void DeadHelpPanel::OnRefreshParam(const Ref<DeadHelpData>& call)
{
    // A refresh that comes before onStart has made the rows can be skipped without loss: AddParam
    // has already put the new data into msgDic, from which onStart reads.
    if (itemList.has(call->nIndex))
        showCall(call->nIndex, call->playerInfo);
}

void DeadHelpPanel::DeleteItem(const Ref<DeadHelpItem>& item)
{
    constexpr float top = 0.001f;
    DeleteParam(item->GetIndex());
    itemList.remove(item->GetIndex());
    destroy(item->node());
    if (itemList.empty())
        return OnClose();
    itemGrid->reposition();
    itemBar->setValue(top);
}

void DeadHelpPanel::OnClose()
{
    UIManager::Close("deadhelppanel");
}

void DeadHelpPanel::OnHelp()
{
    constexpr int32_t rules = 99;
    MsgDispatch::SendMsg("PubHelp_ShowHelp", rules, true);
}

void DeadHelpPanel::BuildPubBG()
{
    MsgDispatch::SendMsg(
        LocalMsgType::SHOW_PUBBGBLUEPRINT,
        PubBgBlueprintData::BuildPubBgBlueprintParam(Global::GetTip("D_H_P_11308"), pubParent,
                                                     {this, &DeadHelpPanel::OnClose},
                                                     PubBgBlueprintType::BgType1, 1056, 662),
        true);
}

void DeadHelpPanel::ShowReward()
{
    // Each part of the setting becomes an entry with count 0: "101|102" gives {101, 0} and {102,
    // 0}.
    Rewards gifts;
    for (const Text& type :
         StringHelper::SplitString(JsonDB::Get_DeadHelpSysDB(1)->_tohelpgift, '|'))
        gifts.entries.push_back({StringExpand::BQToInt(type), 0});
    showRewards(rewardItemTran, gifts, [](ItemParam& icon) { icon.ShowTag = true; });
}

Ref<DeadHelpItem> DeadHelpPanel::CreateItem()
{
    return Global::AddWidget<DeadHelpItem>(itemGrid->node(), itemBlueprint->node());
}

// Shows a call for help. A call that comes while the panel opens is both stored and announced, but
// gets only one row.
void DeadHelpPanel::showCall(int32_t index, const Ref<HelpPlayerData>& caller)
{
    if (!itemList.has(index))
        itemList.set(index, CreateItem());
    itemGrid->reposition();
    const Ref<DeadHelpItem> row = itemList.at(index);
    row->Init(this, index, caller);
}

void DeadHelpItem::Init(const Ref<DeadHelpPanel>& owner, int32_t call,
                        const Ref<HelpPlayerData>& caller)
{
    // The fields must be set before SetData, which reads data and starts a countdown that needs
    // panel and, through DeleteItem, index. Refreshes come this way too, so the row takes over a
    // changed end time.
    panel = owner;
    index = call;
    data = caller;
    SetData();
}

int32_t DeadHelpItem::GetIndex() const
{
    return index;
}

void DeadHelpItem::OnGo()
{
    if (going.ask())
        Global::SendLuaMsg("DeadHelpSys", 101, std::to_string(index));
}

void DeadHelpItem::SetData()
{
    showPortrait(spriteHead, spriteHeadKuang,
                 {data->nHeadIcon, data->nHeadBackgroundID, data->nGender, data->nJob});
    labelLevel->setText(Global::GetTotalLevelString(data->nLevel));
    labelWord->setText(data->strContent);
    // The countdown's length is the end time less the present time, so an end 90 seconds ahead
    // starts it at 90.
    corAutoCutButtonText.start(data->nOsEndTime - Utils::GetUnixTimeStamp(), labelButtonText,
                               {this, [this] { panel->DeleteItem(this); }},
                               [](int32_t left) { return Global::GetTip("D_H_I_11307", left); });
}
