#pragma once

#include "core/custom_behavior.h"
#include "core/time/slots.h"
#include "engine/widgets/label.h"
#include "social/player_card/person.h"

namespace MarrySystem {
struct ProposeInfo;
}

// A proposal that waits for an answer. The suitor may withdraw it here, and the beloved may agree
// or refuse. The icon of the proposals keeps it, and ends it when its time is up.
class MarryProposeNotifyPanelData : public CustomBehavior {
public:
    // The parameter is a map: "Info" is the proposal, and "IsMain" tells whether it is the player's
    // own.
    void Init(const Value& param) override;
    void IconClick();
    void AgreesClick();
    void RefuseClick();
    void OnCancelBtnClick();
    void CloseClick();

    Ref<Node> cancel_go, refuse_go;  // the suitor's button, and those of the beloved
    Ref<Sprite> icon_spr, iconQuality_spr;
    Ref<Label> name_lbl, level_lbl, intimacy_lbl;
    Ref<Label> notice_lbl;  // the words of the proposal
    Ref<Node> ring_tf;
    Ref<Label> downTip_lbl;

private:
    void show();
    void RefuseCountDown();
    void answer(int32_t result);
    void endIconsTime();

    Ref<MarrySystem::ProposeInfo> ProposeInfo;
    bool isMain = false;
    Person other;
    CountdownSlot timeLeft{this, CountdownSlot::KeepsLastSecond};
};
