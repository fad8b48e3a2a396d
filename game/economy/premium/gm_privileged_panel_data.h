#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"

class PageTab;
class PrivilegedItemData;
class TokenPurse;
namespace engine {
class Grid;
}
namespace GMPrivilege {
struct PrivigeDailyAwardsDataStu;
struct S_C_GMPrivilegePanel;
struct S_C_GetDailyAwardsSucc;
}
struct GMPrivilegeDB;

// The page of privileges in the premium window. Each is a pack that is bought for money.
class GMPrivilegedPanelData : public CustomBehavior {
public:
    void ClickShowHelp();
    void ShowHelp();  // about the pack that is shown

    Ref<TokenPurse> purse;
    Ref<Grid> btn_grid;
    Ref<PageTab> PrivilegedBtnItemData_pre;
    Ref<PrivilegedItemData> privilegedItemData;

protected:
    void onCreate() override;
    void onStart() override;

private:
    using Awards = GMPrivilege::PrivigeDailyAwardsDataStu;

    void Ask();
    void InitPanelData(const Ref<GMPrivilege::S_C_GMPrivilegePanel>& packs);
    void countDown(const Awards& pack);
    void ClickBtn(const Ref<GMPrivilegeDB>& pack);
    void showState();
    void ChangeRedPoin();
    void claimAward();
    void Result_DayAwardRefresh(const Ref<GMPrivilege::S_C_GetDailyAwardsSucc>& claimed);
    void rechargeCredited();
    void cNotifyWindowIcon();

    Map<int32_t, Ref<Awards>> ItemAwardInfo_Dic;  // by pack
    std::map<int32_t, CountdownSlot> countdowns;  // by pack, until it activates itself
    Ref<GMPrivilegeDB> privilegeDB;               // the pack that is shown; none before the reply
    DeedSlot claiming;
    bool isChongz = false;  // a payment was credited while the partner's page wasn't open yet
};
