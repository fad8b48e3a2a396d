#pragma once

#include "core/model_manager.h"

namespace GMFirstRecharge {
struct S_C_BuyRecharge;
struct S_C_OpenGMFirstRechargePanel;
}
namespace GMPrivilege {
struct PrivigeBuyDataStu;
struct S_C_EnterGameSendExclusivePrivilegeData;
struct S_C_EnterGameSendPrivilegeData;
struct S_C_GMExclusivePrivilegePanel;
struct S_C_GMPrivilegePanel;
struct S_C_GetDailyAwardsSucc;
struct S_C_GetExclusiveDailyAwardsSucc;
}
namespace GMRecharge {
struct S_C_BuyRecharge;
struct S_C_OpenGMRechargePanel;
}
namespace GMShop {
struct S_C_BuyItem;
struct S_C_OpenGmShopPanel;
}

namespace LogicLibrary {

// The logic of the premium tier. It knows how many tokens the player may still spend today, and
// which of the packs that raise this quota he has bought. The pages hear the server's replies from
// here.
class GMPanelLogic : public ModelBase {
public:
    static inline int32_t MaxToken = 0;      // the tokens that may be spent today
    static inline int32_t AlreadyToKen = 0;  // in spite of its name, how many of them are left
    static inline bool isQuotaTold = false;  // the server has told both for this hero and this day

    void Init() override;
    void Dipsose() override;

    // Returns whether today's quota is enough. As long as the server hasn't told the quota, the
    // answer is yes, and the server judges the purchase.
    static bool maySpend(int64_t tokens);

    void Send_OpenShopPanel();
    void Send_OpenFirstChargePanel();
    void Send_OpenGMPrivilege();
    void Send_OpenGMPartner();

    void Result_ShopPanelData(const Ref<GMShop::S_C_OpenGmShopPanel>& shop);
    void Result_BuyShop(const Ref<GMShop::S_C_BuyItem>& bought);
    void Result_FirstChargePanel(const Ref<GMFirstRecharge::S_C_OpenGMFirstRechargePanel>& offers);
    void Result_FirstChargeBuy(const Ref<GMFirstRecharge::S_C_BuyRecharge>& bought);
    void Result_GMMoneyPanel(const Ref<GMRecharge::S_C_OpenGMRechargePanel>& packs);
    void Result_GMMoneyBuyItem(const Ref<GMRecharge::S_C_BuyRecharge>& bought);
    void Result_GMPrivilegePanelData(const Ref<GMPrivilege::S_C_GMPrivilegePanel>& packs);
    void Result_GMPrivilegeDayAward(const Ref<GMPrivilege::S_C_GetDailyAwardsSucc>& claimed);
    void Result_GMPartnerOpenPanel(const Ref<GMPrivilege::S_C_GMExclusivePrivilegePanel>& pack);
    void Result_GMPartnerDayAward(const Ref<GMPrivilege::S_C_GetExclusiveDailyAwardsSucc>& claimed);
    void
    Result_PrivilegePanelItemInfo(const Ref<GMPrivilege::S_C_EnterGameSendPrivilegeData>& told);
    void Result_PartnerPanelItemInfo(
        const Ref<GMPrivilege::S_C_EnterGameSendExclusivePrivilegeData>& told);

    // Returns the function whose page sells a pack that raises the quota, or 0 if the player has
    // all of them. Before the server has told of any pack, `isOneBeforeTold` says whether there is
    // one.
    int32_t pageWithRaise(bool isOneBeforeTold) const;

    using Packs = Map<int32_t, Ref<GMPrivilege::PrivigeBuyDataStu>>;
    Packs PrivilegeItem_Dic, PartnerItem_Dic;
    static bool isBought(const Packs& packs, int32_t id);

    static constexpr const char* GMPanel_ShopPanel_Data = "GMPanelLogic_GMPanel_ShopPanel_Data";
    static constexpr const char* GMPanel_ShopPanel_BuyItem = "GMPanel_ShopPanel_BuyItem";
    static constexpr const char* GMPanel_GuideTips = "GMPanel_GuideTips";
    static constexpr const char* GMPanel_GMMoneyPanel_Daya = "GMPanel_GMMoneyPanel_Data";
    static constexpr const char* GMPanel_GMMoneyPanel_BuyRes = "GMPanel_GMMoneyPanel_BuyRes";
    static constexpr const char* GMPanel_FirstChargePanel_Data = "GMPanel_FirstChargePanel_Data";
    static constexpr const char* GMPanel_FirstChargePanel_Buy = "GMPanel_FirstChargePanel_Buy";
    static constexpr const char* GMPanel_GMPrivilegePanel_Data = "GMPanel_GMPrivilegePanel_Data";
    static constexpr const char* GMPanel_GMPrivilegePanel_DayAward =
        "GMPanel_GMPrivilegePanel_DayAward";
    static constexpr const char* GMPanel_GMPartnerPanel_OpenPanel =
        "GMPanel_GMPartnerPanel_OpenPanel";
    static constexpr const char* GMPanel_GMPartnerPanel_DayAward =
        "GMPanel_GMPartnerPanel_DayAward";

private:
    void forgetQuota();
};

}
