/*
 * Shows one of two guild pages, chosen by the menu entry that opened it, and leads from their
 * buttons to other panels. Creation fills in the descriptions and sets the red points, which are
 * set again at each FRESH_RED_POINT event.
 */
#include "guild/giving/union_welfare.h"

#include "config/json_db.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "net/inter_client.h"
#include "settings/functions/open_feature.h"
#include "settings/functions/system_open_util.h"
#include "tables/ActivitywindowDB.h"
#include "ui/panels/full_shield_window_msg.h"
#include "ui/red_points/red_point_tips_data.h"

using Weal = UnionWealActivityData;

void Weal::onCreate()
{
    constexpr const char* keys[] = {"UNION_PRAY_INFO", "UNION_SKILL_INFO", "UNION_SHOP_INFO",
                                    "UNION_REDPACKET_INFO"};
    // The loop runs over the labels of the layout and takes the key at the same index, so the
    // order must match and there may be at most four labels.
    for (int32_t i = 0; i < wealDescLabels.size(); ++i)
        wealDescLabels[i]->setText(Global::GetTip(keys[i]));
    listen(LocalMsgType::FRESH_RED_POINT, &Weal::FRESH_RED_POINT);
    FRESH_RED_POINT();
}

void Weal::Requestor(const Ref<FullShieldWindowMsg>& menu)
{
    // Any other menu entry than 1078 gets the page of activities.
    const bool isWelfare = menu->menuUid == "1078";
    wealObj->setActive(isWelfare);
    activyObj->setActive(!isWelfare);
}

void Weal::FRESH_RED_POINT()
{
    // Paired with RedPoint by index: 1132 drives the first node and 1231 the second. A third node
    // would need a third number here.
    constexpr int32_t functions[] = {1132, 1231};
    for (int32_t i = 0; i < RedPoint.size(); ++i)
        RedPoint[i]->setActive(RedPointTipsData::HasRedPoint(functions[i]));
}

void Weal::Tree_Click()
{
    Global::mInterClient->LuaMsg("guildtree", 100, "");
    UIManager::Close("bqmenu");
}

Text Weal::GetNpcName() const
{
    constexpr int32_t guildActivity = 301;
    const Ref<ActivitywindowDB> row = JsonDB::ActivitywindowDBDict.get(guildActivity);
    // If the table lacks the row, the name is empty.
    return row ? Text(row->_npc) : "";
}

// clang-format off
void Weal::Donate_Click() { SystemOpenUtil::OpenPanel(FunctionId::guildDonation); }
void Weal::Pray_Click() { SystemOpenUtil::OpenPanel(FunctionId::guildPrayer); }
void Weal::Skill_Click() { openFeaturePanel("unionturntablepanel"); }
void Weal::Shop_Click() { SystemOpenUtil::OpenPanel(FunctionId::guildShop); }
void Weal::HongBao_Click() { openFeaturePanel("redpacketpanel", Global::GetTip("G_10424")); }
void Weal::Task_Click() { SystemOpenUtil::OpenPanel(FunctionId::guildTasks); }
void Weal::Hunt_Click() { SystemOpenUtil::OpenPanel(1006); }
void Weal::War_Click() { openFeaturePanel("guildwarpanel"); }
// clang-format on
