#pragma once

#include "core/model_manager.h"
#include "core/time/answer_slot.h"

namespace StoneInlay {
struct Msg_S2C_StoneInlay_Extract_Res;
}

// One step towards the best gems in all holes. It puts a gem of the bag into a hole.
struct ReplaceGemInfo : Object {
    int32_t targetEquipPos = 0, targetGemPos = 0;
    int32_t nowDressGemTypeID = 0;  // 0 if the hole is empty
    int32_t replaceGemTypeID = 0, replaceGemBagpackPos = 0;
};

namespace LogicLibrary {

// Takes such steps one by one. It outlives the page, so that a hole whose gem has come out gets the
// new one in any case.
class GemReplacing : public ModelBase {
public:
    using Step = Ref<ReplaceGemInfo>;
    using Extraction = StoneInlay::Msg_S2C_StoneInlay_Extract_Res;

    void Init() override;
    void start(const List<Step>& plan);
    // Takes out a single gem, without putting in another one.
    void extract(int32_t position, int32_t hole);
    bool isGoingOn() const { return extracting.isAwaited(); }
    void endAfterThisStep();

private:
    void goOn();
    void OnExtracted(const Ref<Extraction>& answer);

    List<Step> steps;  // the gem of the first step is just being taken out
    DeedSlot extracting;
};

}
