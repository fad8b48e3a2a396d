#pragma once

#include "core/time/answer_slot.h"
#include "equipment/prayer/equip_pray_data.h"
#include "ui/dialog/tip_param.h"

namespace equippray {
struct Msg_S2C_Pary_Reset;
struct praysystem;
struct praysystemresult;
}
class PubPowerData;
struct pray_consume_lua_jsonDB;

// What a prayer needs at a level. The material's item type is talisconsumeid, and its count is
// eqconsumenum.
struct PraySystem {
    static PraySystem of(const pray_consume_lua_jsonDB& row);

    int32_t level = 0;
    int32_t talisconsumeid = 0, talisconsumenum = 0;
    int32_t eqconsumeid = 0, eqconsumenum = 0;
};

namespace LogicLibrary {

class EquipPrayLogic : public ViewLogic<EquipPrayData> {
public:
    EquipPrayLogic();

    void PlayAnim();  // slides the list; for scripts

private:
    using Item = Ref<InterMsg::InterItem>;
    static constexpr int32_t GoldID = 19011;

    // equip_pray_logic.cpp: the list and the chosen piece.
    void bind() override;
    void Start();
    void CreatEquip();
    void chooseFirst();
    void choose(const Item& piece);
    void Select_Equip(const EquipChoice& choice);
    void GetEquipDate(const Item& piece);  // without a piece, shows the empty page
    void SetZhanli();
    void SetRedPoint();
    void Process_Item_Change(const ChangedItem& change);
    void Process_GameMoneyChange();
    void Equip_Click();
    void Item_Click();
    void Buy_Gold();
    void FreshEquip_Click();
    void CheqType_Click();
    void Arrow_Click();
    void Help_Click();

    // praying.cpp
    void ShowState(const Ref<equippray::praysystem>& state);
    void SetSuccess(int32_t successrate);
    void GetmPraySystem(int32_t level);
    void FreshNum();
    void Pray_Click();
    void AutoPray_Click();
    void prayOnce();
    Routine prayOn();
    void setAutoPray(bool isOn);
    void stopAutoPray();
    void ShowOutcome(const Ref<equippray::praysystemresult>& result);

    // washing.cpp
    void showWashPrices();
    void ChooseLock_Click(const Value& number);
    void Gou_Click();
    void Reset_Click();
    bool canPayWash() const;
    List<Ref<PrayAttrData>> linesToWash() const;
    std::optional<Question> lossOfBest() const;
    void warnOfWash();
    void ContinuPray();
    void sendWash();
    void ShowWashed(const Ref<equippray::Msg_S2C_Pary_Reset>& washed);

    Item mEquip;
    // The type of mEquip. It tells when another piece has taken the place, because the record of a
    // place stays the same.
    int32_t shownTypeId = 0;
    int32_t ShowEquipType = 0;  // 1 while the list shows amulets
    int32_t CostTypeID = 0, CostNum = 0, goldCost = 0;
    DeedSlot prayer, washing;
    DeedSlot opening;  // until the page's first answer, since a wash of the page before may go on
    int32_t resetPrice = 0, resetMaterialPrice = 0;
    bool AutoPray = false;
    bool DonotShowTipToday = false;
    Ref<PubPowerData> mPubPowerData;
    Ref<Node> noTipsGo;
};

}
