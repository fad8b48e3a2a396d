/*
 * Lists up to three ways to regain experience and sends the chosen one to the server. The first
 * way is sent at once, the other two only after a question about price and rate.
 */
#include "activities/welfare/find_back/experience_find_back.h"

#include "core/global.h"
#include "engine/widgets/label.h"
#include "messages/JingYanFuBen.h"
#include "net/inter_client.h"
#include "ui/kit/questions.h"

#include <fmt/format.h>

static Text experienceText(double experience)
{
    constexpr double tenThousand = 10000;
    // Exactly 10000 is still written in full; 25000 becomes 2.5 with the unit's text behind it.
    return experience > tenThousand
               ? fmt::format("{}", experience / tenThousand) + Global::GetTip("S_H_10529")
               : fmt::format("{}", experience);
}

void BackJingYanTipData::SetNum(const List<Ref<JingYanFuBen::SaoDang>>& SaoDangInfo)
{
    ways = SaoDangInfo;
    // Surplus ways get no labels. The button and rate lists must be at least as long as GetNum.
    for (int32_t at = 0; at < std::min(ways.size(), GetNum.size()); ++at) {
        const JingYanFuBen::SaoDang& way = *ways[at];
        GetNum[at]->setText(experienceText(way.nExp));
        ButtonLabelList[at]->setText(way.nPrice != 0 ? std::to_string(way.nPrice) +
                                                           Global::GetTip("B_J_Y_T_L_10974")
                                                     : Global::GetTip("P_S_P_2"));
        RateList[at]->setText(way.nRate != 1 ? Global::GetTip("B_J_Y_T_L_10976", float(way.nRate))
                                             : Global::GetTip("B_J_Y_T_L_10975"));
    }
}

void BackJingYanTipData::SaoDang()
{
    sweep(0);
    Close();
}

void BackJingYanTipData::SaoDang100()
{
    askFor(1);
}

void BackJingYanTipData::SaoDang200()
{
    askFor(2);
}

void BackJingYanTipData::askFor(int32_t way)
{
    if (way >= ways.size())
        return;
    // The answer may come after Close has destroyed the dialog, so the callback holds only the
    // index, and sweep is static.
    ask(Global::GetTip("B_J_Y_T_L_10977", int32_t(ways[way]->nPrice), float(ways[way]->nRate)),
        [way] { sweep(way); });
    Close();
}

void BackJingYanTipData::sweep(int32_t way)
{
    // The server counts ways from 1: index 0 is sent as "1".
    Global::mInterClient->LuaMsg("jyfb", 400, std::to_string(way + 1));
}

void BackJingYanTipData::Close()
{
    destroy(node());
}
