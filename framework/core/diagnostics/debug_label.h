#pragma once

#include "engine/names.h"
#include "engine/widgets/label.h"

// A label for developers. By itself it does nothing; scripts replace its methods to show texts.
class BQDebug : public Component {
public:
    Ref<Label> DebugLabel;

    void DebugLog(const Value& debug);
    void HideLabel();
    void InitPos(const Value& param);

protected:
    void onEnable() override;
    void onDisable() override;
};
