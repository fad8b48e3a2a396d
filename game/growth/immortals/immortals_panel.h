#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"

namespace Immortal {
struct Msg_S2C_Immortal_SendImmortalInfo;
struct Msg_S2C_Immortal_SendSingleImmortalInfo;
struct sFindBackInfo;
struct sImmortalInfo;
}
class PubPowerData;
class XianyuanItemData;
struct ChangedItem;

// The page of the immortals (仙府): their holes, what these add, and what each VIP level adds
// besides.
class XianyuanPanelData : public CustomBehavior {
public:
    void ClickUnLock();  // opens the recharge, which raises the VIP level

    Ref<Grid> item_grid;
    Ref<XianyuanItemData> item_pref;
    Ref<Node> power_tf, needItem_tf, unlock_btn;
    Ref<Label> tip_lbl, descriptions_lbl;
    List<Ref<Label>> list_vipStateLabels, list_vipValueLabels;

protected:
    void onCreate() override;
    void onEnable() override;

private:
    void ask();
    void onItemChange(const ChangedItem& change);
    void UpdateTotalData(const Ref<Immortal::Msg_S2C_Immortal_SendImmortalInfo>& all);
    void UpdateSingleData(const Ref<Immortal::Msg_S2C_Immortal_SendSingleImmortalInfo>& one);
    template<class Reply>
    void showCommon(const Reply& reply);
    // Returns the hole's cell, or none.
    Ref<XianyuanItemData> SetInfo(const Ref<Immortal::sImmortalInfo>& info);
    void FreshAttributes();
    void FrehVIPMsg(const List<Ref<Immortal::sFindBackInfo>>& infoList, int32_t curVipLevel);

    int32_t needItemID = 0;
    Ref<PubPowerData> mPowerData;
};
