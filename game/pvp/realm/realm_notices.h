#pragma once

#include "core/custom_behavior.h"
#include "core/time/slots.h"
#include "engine/widgets/label.h"

// Tells the player about the server that several servers share, before it opens for him.
class InterServiceNoticeData : public CustomBehavior {
public:
    void Close();

    Ref<Label> content_lbl;

protected:
    void onStart() override;
};

// A line that welcomes the player there for some seconds.
class InterServerTipData : public BQBaseData {
public:
    Ref<Node> mContent;

protected:
    void onCreate() override;
    void onDisable() override;

private:
    void ShowTip(int32_t call);
    void Close();

    RoutineSlot end{this};
};
