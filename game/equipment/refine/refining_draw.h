#pragma once

#include "core/model_manager.h"
#include "core/time/answer_slot.h"

namespace AllTargetSpace {
struct SCMsg_Refine_Wash_Result;
}

namespace LogicLibrary {

// Keeps the last wash until the player has decided between the new attribute and the old one. It
// outlives the page, so a player who leaves the page is asked all the same.
class RefiningDraw : public ModelBase {
public:
    using Result = AllTargetSpace::SCMsg_Refine_Wash_Result;

    void Init() override;
    void Dipsose() override;

    // Begins a wash, or returns false while an answer is awaited. The text is the attribute in the
    // chosen slot, or empty for an empty slot.
    bool begin(const Text& attributeBefore);
    bool isAwaited() const { return asked.isAwaited(); }
    void refused() { asked.answered(); }

    void keep();
    bool restore();  // false if the player can't pay for it; he may choose again
    void leavePage();

    static Text describe(int32_t attributeId, bool isOfMaterial = false);
    Text before;
    bool isShownByPage = false;

private:
    void OnResult(const Ref<Result>& result);
    void settle();
    void askToDecide();

    DeedSlot asked;
    Ref<Result> drawn;  // none once the player has decided
};

}
