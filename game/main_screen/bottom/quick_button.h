#pragma once

#include "core/custom_behavior.h"

// A short cut of the main screen.
class BQQuickButton : public Component {
public:
    Text function;  // such as "OnBag"

    void onClick();
};

// Hears the taps on short cuts, and opens what they stand for.
class BQQuickButtonHandlerData : public BQBaseData {
protected:
    void onStart() override;
};

namespace LogicLibrary {

class BQQuickButtonHandlerLogic : public Object, public Listener {
public:
    BQQuickButtonHandlerLogic();
    void OnBQQuickButton(const Value& function);
};

}
