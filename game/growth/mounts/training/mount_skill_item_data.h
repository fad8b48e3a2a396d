#pragma once

#include "engine/names.h"

namespace engine {
class Sprite;
}
namespace Mount {
struct skillNode;
}

// A slot for a skill of a mount.
class MountSkillItemData : public Component {
public:
    // Without a skill, the slot keeps the one that it shows.
    void SetInfo(const Ref<Mount::skillNode>& skill, int32_t count, bool isClickable);
    void SetAddGo(bool isShown);
    void OpenSkills();  // opens the page where the mount learns skills

    Ref<Sprite> bg_spr;
    Ref<Node> add_btn, item_tf;

private:
    bool isCanClick = true;
};

// Shows a skill's icon in the holder. A tap on it opens the skill's tip beside the slot with this
// number. The icon is hidden if there is no skill, or an unknown one.
void showMountSkill(const Ref<Node>& holder, const Ref<Mount::skillNode>& skill, int32_t slot);
