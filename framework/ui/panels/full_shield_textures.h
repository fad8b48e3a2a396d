#pragma once

#include "engine/names.h"
#include "engine/widgets/widget.h"

// Two pictures of a panel that move into the background of the tabbed window around it, with the
// depths that they get there.
struct DepthWidgetPairs {
    int32_t texDepth = 0;
    Ref<TextureWidget> texture;
    int32_t sprDepth = 0;
    Ref<Sprite> sprite;
};

class FuBenSetTexturesUnderFullShield : public Object {
public:
    enum class HandleMaskListEnum { SetDepth, SetEnable, SetUnEnable, SetDestroy };

    FuBenSetTexturesUnderFullShield() = default;
    FuBenSetTexturesUnderFullShield(const List<DepthWidgetPairs>& maskList,
                                    const Ref<Node>& dataObject);

    void HandleNeedMaskList(HandleMaskListEnum handleType);

    List<DepthWidgetPairs> needMaskList;
    Ref<Node> panelDataTrans;  // the node of the panel in the window
};
