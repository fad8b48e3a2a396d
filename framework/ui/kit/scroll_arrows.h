#pragma once

#include "engine/names.h"

namespace engine {
class ScrollView;
}

// Two buttons that scroll a list, each shown while the list goes on at its end. The list needs a
// vertical bar, which may be hidden:
//
//   parts:
//     components: {ScrollArrows: {view: parts/part_sv, up_btn: parts/up_btn, down_btn:
//     parts/down_btn}} part_sv: {size: [150, 540], verticalBar: part_sbar, part_grid: {perLine: 1}}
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
