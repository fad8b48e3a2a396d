#pragma once

// The settings that say which money an automatic purchase or a shortcut spends: "2" is diamonds,
// anything else bound diamonds. Some texts have that value at the end of their keys.
struct AutoBuyCostType {
    static constexpr const char* BorderTaskFinish = "BORDER_QUICK_FINISH_COST";
    static constexpr const char* BorderTaskRefresh = "BORDER_REFRESH_TASK_COST";
    static constexpr const char* EnterSecretBoss = "ENTER_SECRET_BOSS_COST";
    static constexpr const char* StrengthenAutoBuy = "AUTO_BUY_GOODS_STRENG_FLAG";
    static constexpr const char* StoneBurnishAutoBuy = "AUTO_BUY_GOODS_STONE_BURNISH_FLAG";
    static constexpr const char* SevenSystemsAutoBuy = "AUTO_BUY_GOODS_SEVEN_SYSTEMS_FLAG";
    static constexpr const char* PrayAutoBuy = "AUTO_BUY_GOODS_PRAY_FLAG";
    static constexpr const char* SupermeBossAutoBuy = "AUTO_BUY_GOODS_SUPREME_BOSS_FLAG";
};
