#pragma once

#include "engine/names.h"
#include "engine/widgets/label.h"

// A label on which scripts can show what they look for. By itself it does nothing.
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
