#pragma once

#include "engine/names.h"

namespace engine {
class Sprite;
}
namespace Mount {
struct skillNode;
}

// A place for a skill of a mount.
class MountSkillItemData : public Component {
public:
    void SetInfo(const Ref<Mount::skillNode>& skill, int32_t count, bool isClickable);
    void SetAddGo(bool isShown);
    void OpenSkills();  // the page where skills are learned

    Ref<Sprite> bg_spr;
    Ref<Node> add_btn, item_tf;

private:
    bool isCanClick = true;
};

// The skill's icon in a holder, which tells about it beside the slot of that number. None, or an
// unknown skill, hides it.
void showMountSkill(const Ref<Node>& holder, const Ref<Mount::skillNode>& skill, int32_t slot);
