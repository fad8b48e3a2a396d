/*
 * Turns payments into credited recharge grades. They come from the accounts on each tick, or from
 * the player's requests to pay with cash points or another currency. All three ways end in credit,
 * which tells the server of the payment and then confirms it to the client. Orders that belong to
 * a gift code leave this path and become mail.
 */
#include "sandbox/economy/till_server.h"

#include "boot/sdk/game_sdk_manager.h"
#include "config/json_db.h"
#include "sandbox/server/gift_codes.h"
#include "sandbox/social/mail/mail_server.h"
#include "tables/RechargeGradeDB.h"

namespace sandbox {

// Payments name a recharge type, while the rest of the code works with the table's key. A type
// without a row throws, so it can't be credited as some other grade.
static int32_t gradeOf(int32_t rechargeType)
{
    for (const auto& [key, grade, _] : JsonDB::RechargeGradeDBDict)
        if (grade->_rechargeType == rechargeType)
            return key;
    throw KeyFault("nothing is sold as recharge type " + std::to_string(rechargeType));
}

static void send(const GiftCode& gift, Session& session, MailServer& mails)
{
    mails.send(session, {.title = gift.title,
                         .content = "礼包码兑换成功，请查收奖励。",
                         .items = MailServer::attachments(gift.items)});
}

void TillServer::onOpen()
{
    answer("CashPoint", 102, &TillServer::takeCashPoints);
    answer("vip", 201, &TillServer::takeOtherCurrency);
}

void TillServer::onTick(double)
{
    // A gift order goes out as mail and isn't credited, so it doesn't count as a payment for the
    // other parts.
    for (Session* player : server().players())
        for (const Payment& payment : server().accounts().takePayments(player->role->id))
            if (const GiftCode* gift = GiftCode::ofOrder(payment.order))
                send(*gift, *player, part<MailServer>());
            else
                credit(*player, gradeOf(payment.rechargeType));
}

// Expects a grade that is in the table. The parts hear of the payment first, so what they send
// reaches the client ahead of the confirmation.
void TillServer::credit(Session& session, int32_t grade)
{
    server().tellPayment(session, grade);
    const auto told = make<RechargePanelNamespace::S_C_RechargeSuccess>();
    told->money = JsonDB::Get_RechargeGradeDB(grade)->_rechargePrice;
    session.replyToWindow(65, 4, told);
}

void TillServer::takeCashPoints(Session& session,
                                const CashPoint::C_S_UseCashPointRecharge& purchase)
{
    constexpr int32_t cashPoints = 19036;
    const int32_t grade = gradeOf(purchase.nRechargeType);
    const float price = GameSdkManager::_instance()->GetRealAmount(
        JsonDB::Get_RechargeGradeDB(grade)->_rechargePrice);
    // The price can have a fraction but points can't, so it is rounded up: 9.1 costs 10 points.
    if (take(session, cashPoints, int64_t(std::ceil(price))))
        credit(session, grade);
}

void TillServer::takeOtherCurrency(
    Session& session, const RechargePanelNamespace::c_s_exchange_thirdCurrency& purchase)
{
    constexpr int32_t otherCurrency = 19034;
    // Here the request names the table's key itself, so gradeOf isn't needed.
    const Ref<RechargeGradeDB> grade = JsonDB::Get_RechargeGradeDB(purchase.exchangeTpye);
    if (grade && take(session, otherCurrency, grade->_rechargePrice))
        credit(session, purchase.exchangeTpye);
}

}
