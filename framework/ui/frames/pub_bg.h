#pragma once

#include "engine/base/math.h"
#include "engine/widgets/widget.h"
#include "ui/panels/view_logic.h"

struct PubBGParam : Object {
    int32_t Width = 500, Height = 720;
    Ref<Node> Parent;
    int32_t BGDepth = 0;     // the frame's depth among the widgets of the panel
    int32_t PanelDepth = 0;  // above 0 the frame is a widget panel of its own, at this depth
    Vec3 LocalPostion, LocalScale{1, 1, 1};
};

// A frame of a body and a bar for the title.
class PubBGData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // the parameter is a PubBGParam

    Ref<Node> mObj;
    Ref<Sprite> BG, TitleBG;
    DataCallLogic LogicOnDestroy, LogicBQUIInit;

protected:
    void onCreate() override;
    void onDestroy() override;
};

namespace LogicLibrary {

class PubBGLogic : public ViewLogic<PubBGData> {
public:
    PubBGLogic();
    void LogicBQUIInit(const Ref<Object>& param);
    void LogicOnDestroy(const Ref<Object>& view);

protected:
    void bind() override;
};

}
