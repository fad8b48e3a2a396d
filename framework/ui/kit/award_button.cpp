#include "ui/kit/award_button.h"

#include "core/global.h"

Award awardOf(int32_t state, const AwardNumbers& numbers)
{
    if (state == numbers.toClaim)
        return Award::ToClaim;
    return state == numbers.claimed ? Award::Claimed : Award::NotYet;
}

void showAward(const AwardWidgets& widgets, Award award)
{
    Global::SetGreyRecursively(widgets.button, award != Award::ToClaim);
    if (widgets.redPoint)
        widgets.redPoint->setActive(award == Award::ToClaim);
    if (widgets.mark) {
        widgets.mark->setActive(award == Award::Claimed);
        widgets.button->setActive(award != Award::Claimed);
    }
}
