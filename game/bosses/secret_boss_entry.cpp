/*
 * Decides whether a player enters a secret boss free, for a fee or not at all. enterSecretBoss
 * reads two ranks from the boss's row: below the lowest he is refused, with the second he goes at
 * once, and in between askDaily puts the fee to him. Both ways in run the same step, which sets
 * bossId and sends the request through NewBossLogic.
 */
#include "bosses/secret_boss_entry.h"

#include "bosses/relay/new_boss_logic.h"
#include "config/table_text.h"
#include "core/global.h"
#include "economy/recharge/open_recharge.h"
#include "protocol/records/character.h"
#include "tables/SecretBossDB.h"
#include "ui/kit/questions.h"
#include "world/map/current_map.h"

VipRank::VipRank(const Text& column)
{
    const List<int32_t> numbers = TableText::numbers(column, ';');
    isValid = numbers.size() == 2;
    if (isValid) {
        tier = numbers[0];
        level = numbers[1];
    }
}

bool VipRank::isReached() const
{
    const InterMsg::InterCharacter& self = *world::self();
    return isReachedBy(self.mVip, self.mVipLevel);
}

bool VipRank::isReachedBy(int32_t ownTier, int32_t ownLevel) const
{
    // Tier and level are compared separately: for "2;5", tier 2 with level 5 passes, but tier 3
    // with level 4 doesn't.
    return isForAll() || (isValid && ownTier >= tier && ownLevel >= level);
}

Text VipRank::name() const
{
    return Global::GetVipName(tier, false);
}

Text textForFee(const Text& key, int32_t fee)
{
    // The setting's value is added to the key, so each value it may take needs a text of its own.
    return Global::GetTip(key + Global::GetGlobalConfig("ENTER_SECRET_BOSS_COST"), fee);
}

static void refuse(const VipRank& rank)
{
    const Text words =
        rank.level < 1
            ? Global::GetTip("TIP_BOSSWINDOW_SECRETBOSSLOWTIP2", rank.name())
            : Global::GetTip("TIP_BOSSWINDOW_SECRETBOSSLOWTIP1", rank.name(), rank.level);
    ask(words, &openVip)->RButtonFont = Global::GetTip("s_3");
}

void enterSecretBoss(const SecretBossDB& boss)
{
    // Keeps a copy of the id, not the reference to the row, because the question may be answered
    // after this function has returned.
    const auto go = [id = boss._id] {
        const auto relay = ModelManager::Get<LogicLibrary::NewBossLogic>();
        relay->bossId = id;  // another page may have set this to its own boss
        relay->Send_SecretBoss_Notify_EnterScene(id);
    };
    if (const VipRank lowest(boss._low_vip_level); !lowest.isReached())
        return refuse(lowest);
    if (VipRank(boss._vip_level).isReached())
        return go();
    askDaily("SecretBossEnterTip", textForFee("TIP_BOSSWINDOW_SECRETBOSSENTERTIPTEXT", boss._items),
             go);
}
