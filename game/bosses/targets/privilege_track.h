#pragma once

#include "items/cells/item_cells.h"

namespace BossTarget {
struct S_C_PrivilegeAwardsPanel;
}
struct BossTargetPrivilegeDB;

// The awards that the boss privilege has for each of its levels, a free one and several for payers,
// as the table and the server's last word have them. Levels count from 1 on.
class PrivilegeTrack {
public:
    explicit PrivilegeTrack(const Ref<BossTarget::S_C_PrivilegeAwardsPanel>& told = {});

    enum Kind { Free = 1, Paid };
    int32_t levels() const;
    bool hasAwards(int32_t level) const;  // a level whose free entry is incomplete shows none
    Rewards awards(Kind kind, int32_t level) const;
    Rewards allPaid() const;  // skills first, then the items from the best on
    bool isReached(int32_t level) const;
    bool isBought() const;
    bool isClaimed(Kind kind, int32_t level) const;
    void setClaimed(Kind kind, int32_t level, bool isClaimed) const;
    int32_t firstUnclaimed(Kind kind) const;  // 0: none

    const Ref<BossTargetPrivilegeDB>& row() const { return row_; }  // none for an unknown track

    // Among the awards a skill has the negative id of its buff as its type, and its level as its
    // count. This function shows such an award as a skill.
    static void showSkill(ItemParam& icon);

private:
    const List<int64_t>& claimed(Kind kind) const;

    Ref<BossTarget::S_C_PrivilegeAwardsPanel> told_;
    Ref<BossTargetPrivilegeDB> row_;
    List<Text> free_, paid_;
};
