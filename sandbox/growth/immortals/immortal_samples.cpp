/*
 * Fills xianyuanpanel with invented numbers, without asking the server's rules. The panel is
 * opened first, and then receives five holes, three find-back rows and the totals in reply 2010/1,
 * the one that ImmortalServer::show also sends.
 */
#include "sandbox/growth/immortals/immortal_samples.h"

#include "messages/Immortal.h"
#include "sandbox/samples/windows.h"

void ImmortalSamples::xianyuanpanel()
{
    WindowSamples::enterAs(200);
    learnItems();
    openPanel("xianyuanpanel");
    const auto all = make<Immortal::Msg_S2C_Immortal_SendImmortalInfo>();
    for (int32_t hole = 1; hole <= 5; ++hole) {
        all->immortalInfo.add(make<Immortal::sImmortalInfo>());
        all->immortalInfo.back()->nImmortalID = hole;
        // Falls as the hole's number rises: hole 1 has 5 here and level 4 below, while hole 5 has
        // 1 and level 0.
        all->immortalInfo.back()->nFeaturesLevel = 6 - hole;
        all->immortalInfo.back()->nRebornLevel = 2;
        all->immortalInfo.back()->nCanAchievement = all->immortalInfo.back()->nCanUnlock = 1;
        all->immortalInfo.back()->nImmortalLevel = 5 - hole;
        // Five times the level, as in the server's infoOf: hole 1 at level 4 shows 20, and hole 5
        // at level 0 shows 0.
        all->immortalInfo.back()->nPercentage = 25 - 5 * hole;
    }
    for (int32_t level = 1; level <= 3; ++level) {
        all->FindBackInfo.add(make<Immortal::sFindBackInfo>());
        all->FindBackInfo.back()->nVipLevel = all->FindBackInfo.back()->nVipTimes = level;
        all->FindBackInfo.back()->nFindBack = 10 * level;
    }
    all->nCurVipLevel = 1;
    all->nPower = 8000;
    tellReply(2010, 1, all);
}
