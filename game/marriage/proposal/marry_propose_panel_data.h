#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "engine/widgets/controls.h"
#include "engine/widgets/label.h"
#include "social/player_card/person.h"

namespace MarrySystem {
struct S_C_SendPropose;
}

// Proposes to somebody, with a ring and a few words.
class MarryProposePanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // a MarryProposeParam
    void IconClick();
    void RingClick();
    void ProposeClick();
    void CloseClick();

    Ref<Sprite> icon_spr, iconQuality_spr;
    Ref<Label> name_lbl, level_lbl, intimacy_lbl;
    Ref<Node> ring_tf, select_go;  // the chosen ring, or the sign that one can be chosen
    Ref<TextInput> editorInput;

protected:
    void onCreate() override;

private:
    void cResInfoPlayer(const ValueMap& details);
    void OnRingItemSelect(int32_t itemType);
    void UpdateProposeStatus(const Ref<MarrySystem::S_C_SendPropose>& result);

    int64_t reqRoleID = 0;
    Person beloved;  // has no role id until the details have come
    int32_t ringItemID = 0;
    DeedSlot proposing;
    bool hasProposed = false;
};
