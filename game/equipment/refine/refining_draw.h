#pragma once

#include "core/model_manager.h"
#include "core/time/answer_slot.h"

namespace AllTargetSpace {
struct SCMsg_Refine_Wash_Result;
}

namespace LogicLibrary {

// The last wash, until the player has decided between the new attribute and the old one. It
// outlives its page: whoever leaves that is asked all the same.
class RefiningDraw : public ModelBase {
public:
    using Result = AllTargetSpace::SCMsg_Refine_Wash_Result;

    void Init() override;
    void Dipsose() override;

    // False while an answer is awaited. The text is that of the chosen slot, or empty for an empty
    // one.
    bool begin(const Text& attributeBefore);
    bool isAwaited() const { return asked.isAwaited(); }
    void refused() { asked.answered(); }

    void keep();
    bool restore();  // false: he can't pay for it, and may choose again
    void leavePage();

    static Text describe(int32_t attributeId, bool isOfMaterial = false);
    Text before;
    bool isShownByPage = false;

private:
    void OnResult(const Ref<Result>& result);
    void settle();
    void askToDecide();

    DeedSlot asked;
    Ref<Result> drawn;  // none once it is decided
};

}
