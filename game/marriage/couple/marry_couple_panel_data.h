#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "ui/kit/effect_slot.h"

namespace InterMsg {
struct InterGhost;
}
namespace MarrySystem {
struct S_C_MarriagePanel;
}
class CouplePartner;
struct love_value_addDB;

// A row of the bonuses that a couple gets once its love reaches some value.
class LoveBonusRow : public Component {
public:
    void show(const love_value_addDB& bonus, int32_t love);

    Ref<Label> words_lbl;
};

// The page of a married couple. A player who isn't married sees here what it takes to marry.
class MarryCouplePanelData : public CustomBehavior {
public:
    void HallClick();
    void GetLoveClick();
    void FlowerClick();
    void ContactClick();
    void FubenClick();
    void DivorceClick();

    Ref<Node> nullCouple_go, couple_go;
    Ref<Label> condition_lbl;
    Ref<CouplePartner> husband, wife;
    Ref<Label> time_lbl, loveDates;  // the day of the wedding, and how many days ago it was
    Ref<Label> loveValue_lbl, myRingLevel_lbl, coupleRingLevel_lbl;
    Ref<Node> ring_tf;
    Ref<Grid> attriGrid;
    Ref<LoveBonusRow> loveEvent_pref;
    Ref<Sprite> effect_spr, nullEffect_spr;

protected:
    void onCreate() override;

private:
    void ShowMarriageData();
    void UpdateMarriageData(const Ref<MarrySystem::S_C_MarriagePanel>& record);
    void cResInfoPlayer(const ValueMap& details);
    void showDate();
    void showBonuses();
    void showPartners();

    Ref<MarrySystem::S_C_MarriagePanel> couple;  // none until the server has told it
    Ref<InterMsg::InterGhost> coupleInterGhost;  // none until the mate's details have come
    EffectSlot petals{this};
};
