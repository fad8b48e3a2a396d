/*
 * Compares a draw's price with the player's diamonds and then either asks before drawing or offers
 * to recharge.
 */
#include "activities/wheels/draw_price.h"

#include "core/global.h"
#include "economy/recharge/open_recharge.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "protocol/records/character.h"
#include "ui/kit/questions.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"

int64_t DrawPrice::held() const
{
    // Whatever is not `diamonds` is read as bound diamonds, so callers must rule out other
    // currencies first.
    return currency == diamonds ? world::self()->mDiamond : world::self()->mDiamondBind;
}

void DrawPrice::pay(bool& isAsking, const QuestionNow& question, const Text& panel,
                    const Callback<>& draw) const
{
    if (held() >= amount) {
        askWhile(Global::uiMsgReceive.get(), isAsking, question, draw);
        return;
    }
    // `panel` is copied into the callback, which runs after pay() has returned.
    ask(Global::GetTip(currency == diamonds ? "TIP_CJZP_TIP_1" : "TIP_XYZP_BUY_2"), [panel] {
        UIManager::Close(panel);
        openRecharge();
    });
}

void showOfferedDraws(const List<Ref<Label>>& prices, int32_t count)
{
    for (int32_t i = 0; i < prices.size(); ++i)
        prices[i]->node()->parent()->setActive(i < count);
}
