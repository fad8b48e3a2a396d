/*
 * Shows packs of privileges as tabs over one shared card, and keeps the award state and a
 * countdown for each pack. The page asks the server when it starts. The first reply builds the
 * tabs and chooses one, while later replies only redraw the pack that is shown. A credited payment
 * or a countdown that has ended asks again, and a claimed award updates the stored state directly.
 * `privilegeDB` also serves as the sign that the tabs have been built.
 */
#include "economy/premium/gm_privileged_panel_data.h"

#include "config/json_db.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "core/time/new_day.h"
#include "economy/premium/gm_panel_logic.h"
#include "economy/premium/privileged_item_data.h"
#include "economy/premium/token_purse.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "messages/GMPrivilege.h"
#include "protocol/inter_protocol.h"
#include "settings/functions/system_open_util.h"
#include "tables/GMPrivilegeDB.h"
#include "ui/kit/choice_tabs.h"

using LogicLibrary::GMPanelLogic;

void GMPrivilegedPanelData::onCreate()
{
    listen(GMPanelLogic::GMPanel_GMPrivilegePanel_Data, &GMPrivilegedPanelData::InitPanelData);
    listen(GMPanelLogic::GMPanel_GMPrivilegePanel_DayAward,
           &GMPrivilegedPanelData::Result_DayAwardRefresh);
    listen(65, 4, &GMPrivilegedPanelData::rechargeCredited);
    listen(InterMsg::InterProtocol::cNotifyWindowIcon, &GMPrivilegedPanelData::cNotifyWindowIcon);
    privilegedItemData->claim = {this, &GMPrivilegedPanelData::claimAward};
    // Until the first reply no pack is chosen, so the card has nothing to show. InitPanelData()
    // turns it on.
    privilegedItemData->node()->setActive(false);
}

void GMPrivilegedPanelData::onStart()
{
    Ask();
}

void GMPrivilegedPanelData::Ask()
{
    requestEachDay(this, [] { ModelManager::Get<GMPanelLogic>()->Send_OpenGMPrivilege(); });
}

void GMPrivilegedPanelData::InitPanelData(const Ref<GMPrivilege::S_C_GMPrivilegePanel>& packs)
{
    constexpr int32_t firstPack = 1;
    purse->SetTodayLimit(packs->nTokenQuota, packs->nTokenQuota - packs->nRemainTokenQuota);
    for (const Ref<Awards>& pack : packs->list) {
        ItemAwardInfo_Dic.set(pack->nId, pack);
        countDown(*pack);
    }
    // Without this return each new reply would rebuild the tabs and throw the player back to the
    // first pack.
    if (privilegeDB)
        return showState();
    privilegedItemData->node()->setActive(true);
    showChoices(btn_grid, PrivilegedBtnItemData_pre, JsonDB::GMPrivilegeDBDict.values(),
                &GMPrivilegeDB::_name, this, &GMPrivilegedPanelData::ClickBtn);
    // If pack 1 isn't in the table, max() turns the negative index into the first tab.
    chooseTab(btn_grid, std::max(JsonDB::GMPrivilegeDBDict.keys().indexOf(firstPack), 0));
}

// Counts the time until a pack activates itself. The count goes on while another pack is shown.
void GMPrivilegedPanelData::countDown(const Awards& pack)
{
    const int32_t id = pack.nId;
    // The slot is created once for each pack and reused by later replies. References into a
    // std::map stay valid when other packs are added.
    CountdownSlot& countdown =
        countdowns.try_emplace(id, this, CountdownSlot::KeepsLastSecond).first->second;
    const Ref<GMPrivilegeDB> row = JsonDB::GMPrivilegeDBDict.get(id);
    const auto logic = ModelManager::Get<GMPanelLogic>();
    // There is nothing to count if the table gives no time, the reply has none left or the pack is
    // bought. Stopping also ends a count that an earlier reply has started.
    if (!row || row->_autoActTime.empty() || pack.nAutoActCountdown < 1 ||
        GMPanelLogic::isBought(logic->PrivilegeItem_Dic, id))
        return countdown.stop();
    // Several packs can count at once, but they share one card. The pack is therefore compared at
    // each call, and only the one that is shown passes its time on.
    const auto show = [this, id](int32_t left) {
        if (privilegeDB && privilegeDB->_id == id)
            privilegedItemData->CountTime(left);
    };
    countdown.start(pack.nAutoActCountdown, {this, show}, {this, &GMPrivilegedPanelData::Ask});
}

void GMPrivilegedPanelData::ClickBtn(const Ref<GMPrivilegeDB>& pack)
{
    privilegeDB = pack;
    showState();
    privilegedItemData->TeQuan_sv->resetPosition();
}

void GMPrivilegedPanelData::showState()
{
    const int32_t id = privilegeDB->_id;
    privilegedItemData->InitData(privilegeDB, ItemAwardInfo_Dic.get(id));
    const auto countdown = countdowns.find(id);
    const bool isCounting = countdown != countdowns.end() && countdown->second.running();
    // The 0 matters: otherwise the card would keep the time of the pack that was shown before.
    privilegedItemData->CountTime(isCounting ? countdown->second.left() : 0);
    ChangeRedPoin();
}

// Tabs are matched to packs by position. This works because the tabs are built from the values of
// the same table whose keys are read here, so both must keep the same order.
void GMPrivilegedPanelData::ChangeRedPoin()
{
    constexpr int32_t toClaim = 1;
    const List<int32_t> packs = JsonDB::GMPrivilegeDBDict.keys();
    const auto tabs = shownRows<PageTab>(btn_grid);
    for (int32_t at = 0; at < tabs.size(); ++at) {
        const Ref<Awards> awards = ItemAwardInfo_Dic.get(packs[at]);
        tabs[at]->redPoint_go->setActive(awards && awards->nDailyAwardState == toClaim);
    }
}

// A further click sends nothing while a claim is awaited. Result_DayAwardRefresh() frees the slot.
void GMPrivilegedPanelData::claimAward()
{
    if (!claiming.ask())
        return;
    const auto request = make<GMPrivilege::C_S_GetDailyAwards>();
    request->nId = privilegeDB->_id;
    Global::SendLuaMsg("GMPrivilege", 101, request);
}

void GMPrivilegedPanelData::Result_DayAwardRefresh(
    const Ref<GMPrivilege::S_C_GetDailyAwardsSucc>& claimed)
{
    claiming.answered();
    // The pack is taken from the reply, since the player may have changed the tab in the meantime.
    if (const Ref<Awards> awards = ItemAwardInfo_Dic.get(claimed->nId))
        awards->nDailyAwardState = claimed->nDailyAwardState;
    if (privilegeDB)
        showState();
}

static constexpr int32_t partnersPage = 133705;

static bool isPartnerOpen()
{
    return SystemOpenUtil::CheckUIDOpen(std::to_string(partnersPage));
}

// Remembers that the partner's page was still closed at the payment, so that cNotifyWindowIcon()
// can tell a page that has opened since from one that was open before.
void GMPrivilegedPanelData::rechargeCredited()
{
    isChongz = !isPartnerOpen();
    Ask();
}

// When the player has bought the pack that opens the partner's page, he is led to that page, unless
// another window covers this one by then.
void GMPrivilegedPanelData::cNotifyWindowIcon()
{
    // The order of the tests matters. While the partner's page is closed, the mark is kept for a
    // later notification. Once it is open, the mark is cleared even if this window is covered, so
    // the player isn't led away later.
    if (isPartnerOpen() && std::exchange(isChongz, false) && node()->activeInTree())
        SystemOpenUtil::OpenPanel(partnersPage);
}

void GMPrivilegedPanelData::ClickShowHelp()
{
    constexpr int32_t aboutPrivileges = 228;
    Global::ShowHelp(aboutPrivileges);
}

void GMPrivilegedPanelData::ShowHelp()
{
    if (const int32_t help = privilegeDB ? BQUtil::ParseInt(privilegeDB->_GMdespID2) : 0)
        Global::ShowHelp(help);
}
