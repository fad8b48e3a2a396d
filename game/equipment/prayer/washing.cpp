/*
 * Prices a wash of the piece's lines, checks that the player can pay, warns of losses and sends
 * the request. showWashPrices and ChooseLock_Click store the two prices that canPayWash compares
 * with the player's diamonds. Reset_Click checks the payment first, then the loss, and reaches
 * sendWash either directly or through the confirmed warning. The warning and the request both take
 * their lines from linesToWash, so they follow the same rule. ShowWashed handles the reply.
 */
#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "core/helpers/check_func_helper.h"
#include "core/text/parse.h"
#include "economy/purchase/auto_buy_cost_type.h"
#include "economy/recharge/open_recharge.h"
#include "equipment/prayer/equip_pray_logic.h"
#include "equipment/prayer/pray_attr_data.h"
#include "messages/equippray.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "protocol/records/item_def.h"
#include "settings/not_today.h"
#include "tables/itemdefDB.h"
#include "tables/shop_itemDB.h"
#include "ui/kit/questions.h"
#include "ui/kit/show_rows.h"

namespace LogicLibrary {

static constexpr int32_t washMaterial = 1220;

// Returns the shop's offer of the material for a wash. The shop may have it under another number,
// so its name counts too.
static Ref<shop_itemDB> washMaterialOffer()
{
    constexpr int32_t shop = 2;
    const Text name = Global::GetTip("E_P_L_10646");
    // The first match wins. Testing for an empty name keeps a missing text from matching offers
    // that have no name.
    for (const auto& [id, offer, _] : JsonDB::shop_itemDBDict)
        if (offer->_shopid == shop &&
            (offer->_itemid == washMaterial || (!name.empty() && offer->_name == name)))
            return offer;
    return nullptr;
}

static int32_t washMaterialType()
{
    // The bag must be searched for the item that the shop really sells, which differs from
    // `washMaterial` if the offer was found by its name.
    const Ref<shop_itemDB> offer = washMaterialOffer();
    return offer ? offer->_itemid : washMaterial;
}

static Text washCurrency()
{
    return Global::GetGlobalConfig(AutoBuyCostType::PrayAutoBuy);
}

void EquipPrayLogic::showWashPrices()
{
    const Ref<shop_itemDB> offer = washMaterialOffer();
    resetMaterialPrice = offer ? offer->_price : 0;
    Data->xyPrice->setText(std::to_string(resetMaterialPrice));
    if (!washCurrency().empty())
        Data->costMoney_spr->setSpriteName(washCurrency() == "2" ? "19008" : "19009");
}

// Shows the price of the locks. At least one line must stay unlocked.
void EquipPrayLogic::ChooseLock_Click(const Value& number)
{
    if (!Data || !mEquip)
        return;
    const auto lines = shownRows<PrayAttrData>(Data->PrayGrid);
    const auto locked =
        int32_t(std::ranges::count_if(lines.view(), [](const auto& line) { return line->isLock; }));
    // Leaving here keeps the price of the last valid choice. With four lines, the fourth lock ends
    // up here, and the message carries the number of the line.
    if (locked >= mEquip->DB->_pol_att_cnt)
        return MsgDispatch::SendMsg("IsAllSou", number ? number : Value(0), true);

    const List<Text> prices = TableText::entries(Global::GetGlobalConfig("PRAY_RESET_COST"));
    // The list is ordered by the number of locks, starting with one. With the entries 10, 20 and
    // 30, two locks cost 20. Without locks the price is 0.
    resetPrice = locked > 0 && locked <= prices.size() ? BQUtil::ParseInt(prices[locked - 1]) : 0;
    Data->ResetXhLable->setText(std::to_string(resetPrice) + " )");
}

void EquipPrayLogic::Gou_Click()
{
    if (Data->SelectGou->active())
        return Data->SelectGou->setActive(false);
    // Ticking waits for the player's consent, while unticking takes effect at once. The callback
    // holds the tick itself, so it needn't go through `Data` when the answer comes.
    ask(Global::GetTip("PrayAutoBuyTips" + washCurrency()), [tick = Data->SelectGou] {
        if (tick)
            tick->setActive(true);
    });
}

void EquipPrayLogic::Reset_Click()
{
    if (!mEquip)
        return;
    // Payment comes first, so a player who can't pay isn't asked about losing a line.
    if (!canPayWash()) {
        Global::Alert(Global::GetTip("TIP_EQUIPPARYPANEL_MONEYNOTENOUGH"), false);
        ask(Global::GetTip("TIP_EQUIPPARYPANEL_RECARGETIPS"), &openRecharge);
        return;
    }
    if (lossOfBest() && !notToday::isChosen(PrayLine::washQuestion))
        warnOfWash();
    else
        sendWash();
}

// Returns whether the player can pay for a wash. Locks are paid in diamonds. Material that has to
// be bought can also be paid in bound diamonds.
bool EquipPrayLogic::canPayWash() const
{
    const InterMsg::InterCharacter& hero = *Global::mInterClient->mMainCharacter;
    const bool buysMaterial = Data->SelectGou->active() &&
                              InterMsg::InterItemDef::GetItemNumInBag(washMaterialType()) < 1;
    const int32_t material = buysMaterial ? resetMaterialPrice : 0;
    // The two kinds of diamonds aren't added up for the material. With 100 diamonds, locks for 30
    // and material for 80, the remaining 70 don't suffice, so 80 bound diamonds are needed.
    return hero.mDiamond >= resetPrice &&
           (hero.mDiamondBind >= material || hero.mDiamond - resetPrice >= material);
}

List<Ref<PrayAttrData>> EquipPrayLogic::linesToWash() const
{
    const auto lines = shownRows<PrayAttrData>(Data->PrayGrid);
    // Locked lines and lines that aren't open drop out, so they neither cause the warning nor get
    // into the request.
    lines.removeIf(
        [](const Ref<PrayAttrData>& line) { return line->isLock || !line->isOpenProperty; });
    return lines;
}

// Returns the question that warns of losing a line of the best quality, or none if the wash would
// lose no such line. A prayer meanwhile doesn't change the question, because it raises lines, but
// keeps their kind and quality.
std::optional<Question> EquipPrayLogic::lossOfBest() const
{
    if (!Data || !mEquip)
        return {};
    bool losesBest = false;
    // These terms tell one question from another: the piece, the price of the locks, the lines'
    // sorts and the lines at stake. Dividing by 1000 cuts off the level, so flags 21005 and 21009
    // both give 21.
    std::vector<Value> terms{mEquip->mPosition, mEquip->mTypeID, resetPrice};
    for (int32_t number = 1; number <= PrayLine::count; ++number)
        terms.push_back(PrayLine::of(*mEquip, number).flag / 1000);
    for (const Ref<PrayAttrData>& line : linesToWash()) {
        losesBest |= line->type == PropertyType::BestQuality;
        terms.push_back(line->node()->name());
    }
    if (!losesBest)
        return {};
    return Question{Global::GetTip("TIP_CJZP_TIP_7"), terms};
}

void EquipPrayLogic::warnOfWash()
{
    // The question is passed as a function, so it can be worked out again from the lines as they
    // are then.
    const Ref<TipParam> warning =
        ask([this] { return lossOfBest(); }, {this, &EquipPrayLogic::ContinuPray});
    warning->Width = 526;
    warning->Height = 310;
    warning->Title = Global::GetTip("A_U_G_P_L_10119");
    warning->GouFont = Global::GetTip("TIP_STORY_BUY_CONFIRM_SHOW");
    warning->GCallBack = [self = Ref(this)](bool isTicked) { self->DonotShowTipToday = isTicked; };
    // Each warning starts unticked, so a tick from an earlier one that was cancelled doesn't carry
    // over.
    DonotShowTipToday = false;
}

void EquipPrayLogic::ContinuPray()
{
    // The tick is stored only here, after the player has agreed to go on.
    notToday::choose(PrayLine::washQuestion, DonotShowTipToday);
    if (Data && mEquip)
        sendWash();
}

void EquipPrayLogic::sendWash()
{
    if (!(opening.isAwaited() ? opening.ask() : washing.ask()))
        return;
    const auto request = make<equippray::Msg_C2S_Pary_Reset>();
    request->nPos = mEquip->mPosition;
    request->bDiamond = Data->SelectGou->active();
    // The rows' nodes are named after their line numbers, so the name is parsed to fill the
    // request.
    for (const Ref<PrayAttrData>& line : linesToWash())
        request->useflagList.add(BQUtil::ParseInt(line->node()->name()));
    Global::SendLuaMsg("pray", 100, request);
    if (!request->bDiamond &&  // tells the player where to get the material, if it is lacking
        !CheckFuncHelper::CheckBagNumOrCurrencyIsEnough(washMaterialType(), 1, true, true))
        washing.answered();
}

void EquipPrayLogic::ShowWashed(const Ref<equippray::Msg_S2C_Pary_Reset>& washed)
{
    washing.answered();
    if (!Data)
        return;
    SetRedPoint();
    const auto lines = shownRows<PrayAttrData>(Data->PrayGrid);
    // The numbers count from 1, so number 1 means row 0. A number beyond the shown rows is
    // skipped.
    for (const int32_t number : washed->useflagList)
        if (isWithin(number, 1, lines.size()))
            lines[number - 1]->TouZi_Click();
}

}
