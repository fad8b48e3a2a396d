#pragma once

#include "bosses/pages/boss_panel.h"

#include <map>

namespace Bosswindow {
struct S_C_VipBoss_List;
struct VipBossInfo;
}

// The page of the bosses whom the player calls. The calls of a day are limited, and so are those
// for each boss, by the VIP tier. Some bosses have a price, which rises with each call.
class VIPBossPanelData : public BossPanelData {
public:
    const Kind& kind() const override;

    Ref<Label> label_VipCanCallNum_lbl;  // calls left
    Ref<Label> label_VipCallNum_lbl;     // how many each tier has
    Ref<Label> label_VipDeleNum_lbl;     // the price, on a ground of its own

protected:
    void onCreate() override;
    void FreshPanel() override;
    void enter(const FieldBoss& boss) override;

private:
    void UpdateVIPBossData(const Ref<Bosswindow::S_C_VipBoss_List>& news);
    Ref<Bosswindow::VipBossInfo> callsOf(int32_t boss) const;
    void Call(int32_t boss);

    Ref<Bosswindow::S_C_VipBoss_List> told;
    std::map<std::pair<int32_t, int32_t>, DeedSlot> calling;  // by boss and by his calls so far
};
