/*
 * Runs the prayer that raises the lines of a piece. The reply with the state sets the material and
 * the prices, which the later steps read from shared fields. A click sends a single prayer, while
 * the automatic mode repeats the same step in a routine until its flag is cleared. Both go through
 * the `prayer` request, which ShowOutcome marks as answered before it plays an effect or stops the
 * automatic mode.
 */
#include "config/json_db.h"
#include "config/table_text.h"
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "core/helpers/check_func_helper.h"
#include "core/text/string_helper.h"
#include "equipment/prayer/equip_pray_logic.h"
#include "equipment/prayer/pray_line.h"
#include "messages/equippray.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "tables/itemdefDB.h"
#include "tables/pray_consume_lua_jsonDB.h"

#include <fmt/format.h>

static DBVector2 prayerCost(const Text& column)
{
    // Only the first pair of the column counts. An empty column gives a default pair instead of an
    // access past the end.
    const List<DBVector2> costs = TableText::pairs(column);
    return costs.empty() ? DBVector2() : costs[0];
}

PraySystem PraySystem::of(const pray_consume_lua_jsonDB& row)
{
    const DBVector2 talisman = prayerCost(row._r_talisconsume),
                    piece = prayerCost(row._r_eqconsume);
    return {row._level, talisman._key, talisman._value, piece._key, piece._value};
}

namespace LogicLibrary {

void EquipPrayLogic::ShowState(const Ref<equippray::praysystem>& state)
{
    // This comes before the check of the view, so the reply counts as received even when nothing
    // is left to show it on.
    opening.answered();
    if (!Data || !mEquip)
        return;
    // With `_polished` at 10, a state of level 10 still shows the cost, and level 11 means that
    // the top is reached.
    const bool isAtTheTop = state->level > mEquip->DB->_polished;
    Data->MaxLvSp->setActive(isAtTheTop);
    Data->Yubao->setActive(!isAtTheTop);
    Data->AutoBtn->setActive(!isAtTheTop);
    SetSuccess(state->successrate);
    SetRedPoint();
    if (isAtTheTop)
        stopAutoPray();
    else
        GetmPraySystem(state->level);
}

void EquipPrayLogic::SetSuccess(int32_t successrate)
{
    bool canRise = false;
    // One line below `_polished` is enough for a chance. The smaller of the two counts keeps the
    // number within the six lines that an item has.
    for (int32_t line = 1; line <= std::min(mEquip->DB->_pol_att_cnt, PrayLine::count); ++line)
        canRise |= PrayLine::of(*mEquip, line).level() < mEquip->DB->_polished;
    // The limits are inclusive: 200 gets the first text, 201 and 800 the second, 801 the third. If
    // no line can rise, the rate is ignored.
    const Text grade = !canRise             ? "[CB0A05FF]0[-]"
                       : successrate <= 200 ? Global::GetTip("E_P_L_10640")
                       : successrate <= 800 ? Global::GetTip("E_P_L_10642")
                                            : Global::GetTip("E_P_L_10641");
    Data->Success->setText(Global::GetTip("E_P_L_10639") + grade);
}

void EquipPrayLogic::GetmPraySystem(int32_t level)
{
    const Ref<pray_consume_lua_jsonDB> row = JsonDB::Get_pray_consume_lua_jsonDB(level);
    if (!row)
        return LoggerHelper::Error("未找到对应等阶的消耗品参数");
    const PraySystem material = PraySystem::of(*row);
    CostTypeID = material.talisconsumeid;
    CostNum = material.eqconsumenum;
    goldCost = prayerCost(row->_eqconsume)._value;
    ItemBox{Data->CostQua, Data->CostICON}.show(CostTypeID);
    Data->XhLabel->setText(std::to_string(goldCost));
    FreshNum();
}

void EquipPrayLogic::FreshNum()
{
    const int32_t held = InterMsg::InterItemDef::GetItemNumInBag(CostTypeID);
    // Holding 3 of 5 gives a red "3/5", and holding 5 of 5 a green one. For gold only the
    // shortened price is shown.
    Data->CostNum->setText(
        CostTypeID == GoldID
            ? StringHelper::GetShortNum(CostNum)
            : fmt::format("[{}]{}[-]/{}", held < CostNum ? "FF0000" : "00FF00", held, CostNum));
}

void EquipPrayLogic::Pray_Click()
{
    MsgDispatch::SendMsg("EquipPray_Pray_Click", {}, true);
    Global::OpenCloseSound();
    if (!mEquip)
        return Global::Alert(Global::GetTip("E_A_L_10626"), false);
    // A prayer by hand ends the automatic mode first, so the routine doesn't go on sending beside
    // it.
    stopAutoPray();
    prayOnce();
}

void EquipPrayLogic::prayOnce()
{
    constexpr int32_t onePrayer = 7;
    if (prayer.ask())
        Global::mInterClient->EquipPrayerUpgrade(mEquip->mPosition, onePrayer);
}

void EquipPrayLogic::AutoPray_Click()
{
    if (!mEquip)
        return Global::Alert(Global::GetTip("E_A_L_10626"), false);
    setAutoPray(!AutoPray);
}

void EquipPrayLogic::stopAutoPray()
{
    setAutoPray(false);
}

void EquipPrayLogic::setAutoPray(bool isOn)
{
    // The flag has to be set before the routine starts, because prayOn tests it before its first
    // prayer.
    AutoPray = isOn;
    Data->AutoPrayFont->setText(isOn ? Global::GetTip("C_cancel2")
                                     : Global::GetTip("E_Auto_baptize"));
    MsgDispatch::SendMsg("DuanZaoGuide_State", !isOn);
    if (!isOn)
        return Data->praying.stop();
    MsgDispatch::SendMsg("Open_Sou", {}, true);
    Data->praying.start(prayOn());
}

Routine EquipPrayLogic::prayOn()
{
    constexpr double pause = 0.2;
    while (AutoPray) {
        prayOnce();
        co_await realSeconds(pause);
    }
}

// Shows the outcome of a prayer. `useflag` is the number of the line that has risen, the negative
// number of a line that hasn't, or 0 if nothing could be tried.
void EquipPrayLogic::ShowOutcome(const Ref<equippray::praysystemresult>& result)
{
    prayer.answered();
    if (!Data)
        return;
    if (result->useflag > 0)
        Data->outcome.play("pray_success_effect", Data->successEff_spr);
    else if (goldCost < Global::mInterClient->mMainCharacter->mGold)
        Data->outcome.play("pray_failure_effect", Data->failEff_spr);
    // A line that rose or failed leaves the automatic mode running. Only 0 ends it, and then the
    // player learns what is lacking.
    if (result->useflag != 0)
        return;
    stopAutoPray();
    // Gold is checked only once the material suffices, so at most one shortage is reported at a
    // time.
    if (Data->Yubao->activeInTree() &&
        CheckFuncHelper::CheckBagNumOrCurrencyIsEnough(CostTypeID, CostNum, true, true))
        CheckFuncHelper::CheckBagNumOrCurrencyIsEnough(GoldID, goldCost, true, true);
}

}
