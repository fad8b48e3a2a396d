#pragma once

#include "engine/names.h"

namespace engine {
class ScrollView;
}

// Two buttons that scroll a list. Each is shown while the list goes on in its direction; `up_btn`
// leads to the beginning. The list needs the scroll bar of its direction, which may be hidden:
//
//   parts:
//     part_sv: {size: [150, 540], verticalBar: part_sbar, part_grid: {perLine: 1}}
//     components:
//       ScrollArrows: {view: parts/part_sv, up_btn: parts/up_btn, down_btn: parts/down_btn}
class ScrollArrows : public Component {
public:
    Ref<ScrollView> view;
    Ref<Node> up_btn, down_btn;
    float step = 200;

protected:
    void onCreate() override;
    void onLateFrame() override;

private:
    void scrollBy(float units);
};
