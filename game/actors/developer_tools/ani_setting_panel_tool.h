#pragma once

#include "engine/names.h"

namespace engine {
class TextInput;
}

// A developer's panel. It shows the rows of leaps and camera shakes, and changes them until the
// program ends.
class AniSettingPanelTool : public Component {
public:
    void GetOrginDataButton();
    void SetAniData();
    void GetShakeClick();
    void SetShakeClick();

    Ref<Node> toolsObj;
    Ref<TextInput> idInput, targetInput;        // a row of jumpmapDB
    Ref<TextInput> idAniInput, targetAniInput;  // a row of jumpmapdataDB, like the next two lines
    Ref<TextInput> jumpaniInput, pathtypeInput, jumphightInput, jumpMiddlePointDataInput;
    Ref<TextInput> aniInput1, aniInput2, aniInput3, aniInput4, aniInput5, aniInput6;

    Ref<Node> cameraShake_go, getShake_btn, setShake_btn;
    Ref<TextInput> id_ip, shake_type_ip;
    Ref<TextInput> scale_delay_ip, scale_value_ip, scale_speed_ip, scale_wait_time_ip;
    Ref<TextInput> vertical_delay_ip, vertical_speed_ip, vertical_count_ip, vertical_strength_ip,
        vertical_decay_ip;
    Ref<TextInput> horizontal_delay_ip, horizontal_speed_ip, horizontal_count_ip,
        horizontal_strength_ip, horizontal_decay_ip;
};
