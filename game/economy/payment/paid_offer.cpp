/*
 * Holds the grade that a panel sells and passes it to the payment channel. show() must set a grade
 * before pay() can do anything, and it also registers the owner's request that follows a credited
 * payment.
 */
#include "economy/payment/paid_offer.h"

#include "boot/sdk/game_sdk_manager.h"
#include "config/json_db.h"
#include "engine/widgets/label.h"
#include "tables/RechargeGradeDB.h"
#include "ui/kit/questions.h"

void PaidOffer::show(int32_t grade, const Ref<Label>& price)
{
    grade_ = grade;
    if (const Ref<RechargeGradeDB> row = JsonDB::RechargeGradeDBDict.get(grade); row && price)
        price->setText(GameSdkManager::_instance()->GetAmountShow(row->_rechargePrice));

    // An offer made without askAgain has no handler to register.
    if (!askAgain_.owner())
        return;
    constexpr int32_t rechargeWindow = 65, credited = 4;
    const EventId told = EventId::ofReply(rechargeWindow, credited);
    // A panel may have several offers and show them again and again, but after a payment it asks
    // only once.
    MsgDispatch::RemoveListener(told, askAgain_);
    MsgDispatch::AddListener(told, askAgain_);
}

float PaidOffer::price() const
{
    const Ref<RechargeGradeDB> row = JsonDB::RechargeGradeDBDict.get(grade_);
    return row ? GameSdkManager::_instance()->GetRealAmount(row->_rechargePrice) : 0;
}

std::function<bool()> PaidOffer::isStillOffered() const
{
    // The owner is tested first, since grade_ may be read only while the panel that holds this
    // offer exists. If show(0) follows a payment begun for grade 401, the comparison fails and the
    // offer counts as gone.
    return [this, owner = Ref(owner_), grade = grade_] { return owner && grade_ == grade; };
}

void PaidOffer::pay(const Text& productName)
{
    // The grade is tested first, so a tap on an offer that isn't on sale doesn't use up payment_.
    if (grade_ < 1 || !payment_.ask())
        return;
    const Ref<GameSdkManager> channel = GameSdkManager::_instance();
    channel->isStillOffered = isStillOffered();
    channel->SDK_Pay(grade_, productName);
}

void PaidOffer::ask(const Text& question)
{
    // The check is taken now, with the present grade, but runs when the question is due, so an
    // offer that has changed by then gives no question.
    const auto questionNow = [=, isOffered = isStillOffered()] {
        return isOffered() ? std::optional(Question{question, {}}) : std::nullopt;
    };
    ::ask(questionNow, {Ref(owner_), [this] { pay(); }});
}
