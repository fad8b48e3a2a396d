/*
 * Works out which ways of growing stronger can be offered now, and runs the button, red point and
 * list that show them. The offers live in strongDic: GetBecomeStrongItemData updates it from the
 * settings, the fixed groups and one item, and both the refresh and the click call that before
 * they read the map. Refreshes asked for by events are held to a steady pace by timeCountCor and
 * needRefresh. The cash points are a separate concern, with a button that depends on two checks
 * and a countdown started by a server message.
 */
#include "config/table_text.h"
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "core/text/string_helper.h"
#include "core/text/time_format.h"
#include "main_screen/bottom/down_controller_logic.h"
#include "messages/CashPoint.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "protocol/records/item_def.h"
#include "settings/functions/open_feature.h"
#include "settings/functions/system_open_util.h"
#include "settings/stronger/become_strong_data.h"
#include "tables/itemdefDB.h"
#include "ui/red_points/red_point_tips_data.h"
#include "world/map/current_map.h"

namespace LogicLibrary {

namespace {

// A group is offered if its own red point is lit, or that of one of the next two ids.
constexpr struct {
    int32_t function;
    const char* name;
} strengthGroups[] = {
    {1241, "D_C_L_10775"},
    {1244, "D_C_L_10776"},
    {1247, "D_C_L_10777"},
    {1250, "D_C_L_10778"},
};

// Returns the names of functions. The setting lists them as "1001_a#1002_b".
Map<int32_t, Text> configuredStrengths()
{
    const Map<int32_t, Text> names;
    for (const Text& pair :
         StringHelper::SplitString(Global::GetGlobalConfig("STRONGDIC_KEY_VALUE_PAIR"), '#')) {
        const List<Text> parts = TableText::entries(pair, '_');
        // A pair without a second part is skipped. For a repeated id the first name stays and the
        // error log gets the id: "1001_a#1001_b" yields only 1001 with "a".
        if (parts.size() < 2)
            continue;
        if (const int32_t function = BQUtil::ParseInt(parts[0]); !names.has(function))
            names.add(function, parts[1]);
        else
            LoggerHelper::Error(
                fmt::format("全局杂项表STRONGDIC_KEY_VALUE_PAIR字段的_var的{}重复了", function));
    }
    return names;
}

bool areCashPointsOpen()
{
    return isFunctionOpen(FunctionId::cashPoints) &&
           SystemOpenUtil::CheckSystemOpen(FunctionId::cashPoints);
}

}

// Hiding takes effect at once, but showing is throttled. The first request refreshes immediately
// and starts the hold-off; later ones only set needRefresh. Requests at 0, 0.2 and 0.7 seconds
// thus cause two refreshes, at 0 and at 1.
void DownControllerLogic::ShowBecomeStrBtn(bool flag)
{
    if (!flag || !isFunctionOpen(1114))
        return OnSetBecomeStrongButtonActive(false);
    if (timeCountCor.running()) {
        needRefresh = true;
        return;
    }
    timeCountCor.start(holdOffRefresh());
    refreshBecomeStrong();
}

// Refreshes at most once a second, however many events ask for it.
Routine DownControllerLogic::holdOffRefresh()
{
    co_await seconds(1);
    // The flag is cleared before the refresh, so a request during the next wait counts anew. After
    // a second without requests the routine ends, and the next request is served at once.
    while (std::exchange(needRefresh, false) && isFunctionOpen(1114)) {
        refreshBecomeStrong();
        co_await seconds(1);
    }
}

void DownControllerLogic::refreshBecomeStrong()
{
    // This must come before the red point is set, because GetBecomeStrongItemData updates
    // strongDic. While m_ifShow is false that call is skipped and the button stays hidden;
    // Process_CHARACTER_LOAD sets the flag.
    OnSetBecomeStrongButtonActive(becomeStrongPanel->m_ifShow &&
                                  !GetBecomeStrongItemData().empty());
    SetBecomeStrongButtonRedPoint(strongDic);
}

void DownControllerLogic::OnSetBecomeStrongButtonActive(bool active)
{
    Data->becomeStrongbutton->setActive(active);
    Data->rightDown_grid->reposition();
}

void DownControllerLogic::SetBecomeStrongButtonRedPoint(const Map<int32_t, Text>& entries)
{
    // The guide's entry alone is no reason for a red point. An empty map would light it too, but
    // refreshBecomeStrong makes the button inactive in that case.
    Data->becomeStrongbuttonRedPoint->setActive(entries.size() != 1 ||
                                                !entries.has(FunctionId::strongerGuide));
}

void DownControllerLogic::LogicOnBecomeStrong()
{
    // Collected again on the click, since the offers may have gone since the last refresh. Then
    // the player gets a notice and the button disappears.
    if (GetBecomeStrongItemData().empty()) {
        Global::Alert("D_C_L_10736", true);
        return OnSetBecomeStrongButtonActive(false);
    }
    const Ref<Node> list = becomeStrongPanel->node();
    list->setActive(!list->active());
    if (!list->active())
        return;
    // The card of online rewards hangs in the same place.
    MsgDispatch::SendMsg("ZaiXianJiangLi_Close_Click", {}, true);
    becomeStrongPanel->InitData(strongDic);
}

// Updates strongDic in place instead of clearing it, so an entry that no source here touches
// survives, such as one added by AddChangeStrongBtn. When two sources name the same id, the later
// one decides.
Map<int32_t, Text> DownControllerLogic::GetBecomeStrongItemData()
{
    for (const auto& [function, name, _] : configuredStrengths())
        SetStrongDicState(function, name);
    for (const auto& [function, name] : strengthGroups)
        offerStrength(function, Global::GetTip(name),
                      isFunctionOpen(function) &&
                          std::ranges::any_of(std::array{function, function + 1, function + 2},
                                              RedPointTipsData::HasRedPoint));
    HotluaAddSetStrongDicState();
    offerItem();
    return strongDic;
}

void DownControllerLogic::SetStrongDicState(int32_t systemId, const Text& systemName)
{
    offerStrength(systemId, systemName,
                  isFunctionOpen(systemId) && RedPointTipsData::HasRedPoint(systemId));
}

void DownControllerLogic::offerItem()
{
    constexpr int32_t item = BecomeStrongData::strengthItem, worthUsing = 3;
    const Ref<InterMsg::InterItemDef> definition = InterClient::mItemDesp2.get(item);
    // Without a definition, a hero or the needed level, the entry is left as it was. Otherwise the
    // number in the bag decides: 3 offer the item, 2 withdraw it.
    if (definition && world::self() && world::self()->mLevel >= definition->DB->_need_level)
        offerStrength(BecomeStrongData::useItem, Global::GetTip("D_C_L_10786"),
                      InterMsg::InterItemDef::GetItemNumInBag(item) >= worthUsing);
}

void DownControllerLogic::offerStrength(int32_t systemId, const Text& name, bool offered)
{
    if (offered)
        strongDic.set(systemId, name);
    else
        strongDic.remove(systemId);
}

void DownControllerLogic::AddChangeStrongBtn()
{
    strongDic.set(FunctionId::strongerGuide, Global::GetTip("D_C_L_10787"));
}

void DownControllerLogic::HotluaAddSetStrongDicState() {}

void DownControllerLogic::showCashPointButton()
{
    Data->cashPoint_go->setActive(areCashPointsOpen());
    Data->cashPointTime_lbl->setText({});
    Data->rightDown_grid->reposition();
}

void DownControllerLogic::startCashPoints(const Ref<CashPoint::S_C_OnlineCountdown>& online)
{
    // Stopped before the check, so a message that arrives while the function is closed still ends
    // the old countdown.
    cashPointTimeCor.stop();
    if (areCashPointsOpen())
        CashPointCountTime(online->nCountdown);
}

void DownControllerLogic::CashPointCountTime(int32_t seconds)
{
    cashPointTimeCor.start(seconds, Data->cashPointTime_lbl, {}, [](int32_t left) {
        // At 0 the label becomes empty instead of showing a zero time.
        return left > 0 ? TimeFormatHelper::ConvertTime(left, false) : Text();
    });
}

void DownControllerLogic::ClickCashPoint()
{
    openFeaturePanel("cashpointtaskpanel");
}

}
