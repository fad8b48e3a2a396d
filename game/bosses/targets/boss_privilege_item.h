#pragma once

#include "bosses/targets/privilege_track.h"
#include "core/time/answer_slot.h"
#include "engine/names.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "ui/kit/effect_slot.h"

#include <map>

namespace engine {
class Label;
}

// A level of the boss privilege, with its free award above those for payers.
class BossPrivilegeItemData : public Component {
public:
    void InitData(const PrivilegeTrack& track, int32_t level);
    void SetState(const PrivilegeTrack& track);  // what is claimed, and what can be
    void GetNormalAwardClick();
    void GetSpecialAwardClick();
    void claimAnswered(PrivilegeTrack::Kind kind);
    int32_t level() const { return privilegeLevel; }

    Ref<Label> level_lbl;
    Ref<Node> freeAward_tf, free_btn, freeRed_go, freeGot_go, freeMask_go;
    Ref<Grid> pay_grid;
    Ref<ScrollView> pay_sv;
    Ref<Node> pay_btn, payRed_go, payGot_go, payMask_go;

protected:
    void onStart() override;

private:
    void claim(PrivilegeTrack::Kind kind);

    int32_t privilegeLevel = 0;
    bool canGetFreeAward = false, canGetPayAward = false;
    std::map<PrivilegeTrack::Kind, DeedSlot> claiming;
};
