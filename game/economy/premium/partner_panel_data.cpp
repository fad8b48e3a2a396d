/*
 * Shows the one pack of the partner's page on a card. The fixed content is drawn from the table at
 * once, and the request that follows brings the award state and the time until the pack activates
 * itself. A credited payment or the end of the countdown asks again. Whether the pack is bought is
 * read from GMPanelLogic, not from the reply.
 */
#include "economy/premium/partner_panel_data.h"

#include "config/json_db.h"
#include "core/global.h"
#include "core/time/new_day.h"
#include "economy/premium/gm_panel_logic.h"
#include "economy/premium/privileged_item_data.h"
#include "economy/premium/token_purse.h"
#include "engine/widgets/scroll.h"
#include "messages/GMPrivilege.h"
#include "net/inter_client.h"
#include "tables/GMExclusivePrivilegeDB.h"

using LogicLibrary::GMPanelLogic;

void PartnerPanelData::onCreate()
{
    listen(GMPanelLogic::GMPanel_GMPartnerPanel_OpenPanel, &PartnerPanelData::InitPanelData);
    listen(GMPanelLogic::GMPanel_GMPartnerPanel_DayAward,
           &PartnerPanelData::Result_DayAwardRefresh);
    listen(65, 4, &PartnerPanelData::Ask);
    card->claim = {this, &PartnerPanelData::claimAward};
}

void PartnerPanelData::onStart()
{
    constexpr int32_t onlyPack = 1;
    privilegeDB = JsonDB::Get_GMExclusivePrivilegeDB(onlyPack);
    if (!privilegeDB)
        return;
    auto pack = PrivilegedItemData::Pack::of(*privilegeDB);
    // The privileges and the picture don't come from the table row, so they have to be set before
    // the card is shown.
    pack.privileges = Global::GetGlobalConfig("GMExclusivePrivilege");
    pack.picture = "img_gmtq_hhrxct_4";
    card->show(pack);
    card->TeQuan_sv->resetPosition();
    card->CountTime(0);
    Ask();
}

void PartnerPanelData::Ask()
{
    requestEachDay(this, [] { ModelManager::Get<GMPanelLogic>()->Send_OpenGMPartner(); });
}

void PartnerPanelData::InitPanelData(const Ref<GMPrivilege::S_C_GMExclusivePrivilegePanel>& packs)
{
    purse->SetTodayLimit(packs->nTokenQuota, packs->nTokenQuota - packs->nRemainTokenQuota);
    // An empty list keeps the record of an earlier reply. If there was none, the card stays as
    // onStart() has drawn it.
    if (!packs->list.empty())
        privigeDailystu = packs->list.back();
    if (!privigeDailystu)
        return;
    showState();
    countDown();
}

void PartnerPanelData::countDown()
{
    const auto logic = ModelManager::Get<GMPanelLogic>();
    // Stopping and showing 0 come first, so that a pack which has been bought or has no time left
    // loses its earlier count.
    untilActive.stop();
    card->CountTime(0);
    if (!privilegeDB->_autoActTime.empty() && privigeDailystu->nAutoActCountdown > 0 &&
        !GMPanelLogic::isBought(logic->PartnerItem_Dic, privigeDailystu->nId))
        untilActive.start(privigeDailystu->nAutoActCountdown,
                          {card, &PrivilegedItemData::CountTime}, {this, &PartnerPanelData::Ask});
}

void PartnerPanelData::showState()
{
    const auto logic = ModelManager::Get<GMPanelLogic>();
    card->ChangeDownBtn(GMPanelLogic::isBought(logic->PartnerItem_Dic, privigeDailystu->nId),
                        privigeDailystu->nDailyAwardState);
}

// The request names no pack, as the page has only one. No second claim is sent while the first is
// awaited.
void PartnerPanelData::claimAward()
{
    if (claiming.ask())
        Global::mInterClient->LuaMsg("GMPrivilege", 103, "");
}

void PartnerPanelData::Result_DayAwardRefresh(
    const Ref<GMPrivilege::S_C_GetExclusiveDailyAwardsSucc>& claimed)
{
    // Has to come before the early return, or else the slot would stay taken and block further
    // claims.
    claiming.answered();
    if (!privigeDailystu)
        return;
    privigeDailystu->nDailyAwardState = claimed->nDailyAwardState;
    showState();
}

void PartnerPanelData::ShowHelp()
{
    constexpr int32_t aboutPartner = 229;
    Global::ShowHelp(aboutPartner);
}
