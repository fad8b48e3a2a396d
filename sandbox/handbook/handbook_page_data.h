#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"

// What every tab of the local world's handbook shows: the row of the help table that has its name.
class HandbookPageData : public CustomBehavior {
public:
    void Requestor(const Ref<FullShieldWindowMsg>& menu) override;
    void Help_Click();

    Ref<Label> title_lbl, text_lbl;
};
