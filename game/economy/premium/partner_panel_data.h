#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"

class PrivilegedItemData;
class TokenPurse;
namespace GMPrivilege {
struct PrivigeDailyAwardsDataStu;
struct S_C_GMExclusivePrivilegePanel;
struct S_C_GetExclusiveDailyAwardsSucc;
}
struct GMExclusivePrivilegeDB;

// The page of the partner's pack (至尊伙伴), which the premium tier sells apart from the
// privileges.
class PartnerPanelData : public CustomBehavior {
public:
    void ShowHelp();

    Ref<TokenPurse> purse;
    Ref<PrivilegedItemData> card;

protected:
    void onCreate() override;
    void onStart() override;

private:
    void Ask();
    void InitPanelData(const Ref<GMPrivilege::S_C_GMExclusivePrivilegePanel>& packs);
    void countDown();
    void showState();
    void claimAward();
    void Result_DayAwardRefresh(const Ref<GMPrivilege::S_C_GetExclusiveDailyAwardsSucc>& claimed);

    Ref<GMExclusivePrivilegeDB> privilegeDB;
    Ref<GMPrivilege::PrivigeDailyAwardsDataStu> privigeDailystu;  // none before the reply
    CountdownSlot untilActive{this, CountdownSlot::KeepsLastSecond};
    DeedSlot claiming;
};
