/*
 * Declares the feeding page, which leaves the mount's general display to a MountSheet and adds the
 * bar and the food tip around it.
 */
#pragma once

#include "core/time/answer_slot.h"
#include "growth/mounts/mount_page.h"

namespace engine {
class Label;
class Sprite;
}
namespace Mount {
struct S_C_UpdateTotalCE;
}
class MountSheet;
class mountUseTipData;
struct ItemParam;

// The page on which the mount is fed and rises from level to level.
class MountBasePanelData : public MountPage {
public:
    void OpenFood();

    Ref<MountSheet> sheet;
    Ref<Node> up_btn, redPoint_go;
    // Hidden at the top level, together with up_btn.
    Ref<Node> jindutiao_go;
    Ref<Sprite> bar_spr;
    Ref<Label> barNum_lbl;
    Ref<Node> useTip_tf;
    Ref<mountUseTipData> useTip_pref;

protected:
    void onCreate() override;

private:
    void UpdatePanel();
    void offerSkill();
    void SetBar();
    void CheckRp();
    void UpResult();
    void UpdateTotalCE(const Ref<Mount::S_C_UpdateTotalCE>& power);
    void UseItem(const Ref<ItemParam>& food);
    void UseAll();

    // Empty until OpenFood first runs.
    Ref<mountUseTipData> useTipData;
    // Shared by UseItem and UseAll, and told of the answer in UpResult.
    DeedSlot feeding;
};
