#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"

// A page of the local world's handbook. It shows the row of the help table that has the name of the
// chosen tab.
class HandbookPageData : public CustomBehavior {
public:
    void Requestor(const Ref<FullShieldWindowMsg>& menu) override;
    void Help_Click();

    Ref<Label> title_lbl, text_lbl;
};
