#pragma once

#include "core/model_manager.h"
#include "core/time/answer_slot.h"

namespace StoneInlay {
struct Msg_S2C_StoneInlay_Extract_Res;
}

// One step towards the best gems in all holes.
struct ReplaceGemInfo : Object {
    int32_t targetEquipPos = 0, targetGemPos = 0;
    int32_t nowDressGemTypeID = 0;  // 0: the hole is empty
    int32_t replaceGemTypeID = 0, replaceGemBagpackPos = 0;
};

namespace LogicLibrary {

// Goes such steps one by one. It outlives the page, so that a gem that has come out gets its
// successor in any case.
class GemReplacing : public ModelBase {
public:
    using Step = Ref<ReplaceGemInfo>;
    using Extraction = StoneInlay::Msg_S2C_StoneInlay_Extract_Res;

    void Init() override;
    void start(const List<Step>& plan);
    void extract(int32_t position, int32_t hole);  // a single gem, which has no successor
    bool isGoingOn() const { return extracting.isAwaited(); }
    void endAfterThisStep();

private:
    void goOn();
    void OnExtracted(const Ref<Extraction>& answer);

    List<Step> steps;  // the gem of the first one is on its way out
    DeedSlot extracting;
};

}
