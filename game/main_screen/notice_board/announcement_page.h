#pragma once

#include "ui/panels/view_logic.h"

namespace engine {
class Label;
}

// One page of a long announcement; its links can be clicked.
class BullentinLabel : public BQBaseData {
public:
    void ClickLabel();

    Ref<Label> mContent;
    Callback<> LogicClickLabel;

protected:
    void onCreate() override;
    void onDestroy() override;
};

namespace LogicLibrary {

class BullentinLabelLogic : public ViewLogic<BullentinLabel> {
public:
    BullentinLabelLogic();
    void ClickLabel();

protected:
    void bind() override;
};

}
