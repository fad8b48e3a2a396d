#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "engine/widgets/label.h"

namespace engine {
class Tween;
}
namespace guildpack {
struct S_C_Dial_Attribute_Res;
struct S_C_Get_Dial_Attribute_Res;
}

// The panel 帮会转盘. Members spend their contribution on a wheel, which raises one of eight
// attributes for good.
class UnionTurntablePanelData : public CustomBehavior {
public:
    void RaffleClick();
    void ClickCancelAnim();  // skips the turning of the wheel, or shows it again
    void CloseClick();

    // What the sectors raise, and by how much.
    List<Ref<Label>> randomAttrNameList, randomAttrValList;
    List<Ref<Label>> scaleList;         // the factors on the wheel
    List<Ref<Label>> totalAttrList;     // what has been won of each attribute
    List<Ref<Node>> additionArrowList;  // stands beside the latest gain
    Ref<Node> wheel_go, pointer_go;
    Ref<Node> raffle_btn, skips_go;
    Ref<Label> cost_lbl, owned_lbl, left_lbl;
    Ref<Node> vip_go;  // tells that a higher VIP level brings more draws

protected:
    void onCreate() override;

private:
    using Draw = Ref<guildpack::S_C_Dial_Attribute_Res>;

    void ShowTurntableData();
    void ShowOwnerMoneyData();
    void ShowVipExtraAddNumData();
    void askForTable();
    void SetTurntableData(const Ref<guildpack::S_C_Get_Dial_Attribute_Res>& table);
    void UpdateTurntableData(const Draw& draw);
    void showTotal(int32_t key, int32_t value, const Text& gain = {});
    void showLeft(int32_t count);
    bool isTurning() const;
    void EndStage();
    Text skipKey() const;

    Map<int32_t, int32_t> attrPosDict;  // by attribute, the number of the label that shows it
    Draw randomResult;
    int32_t consumeNum = 0;
    DeedSlot drawing;
    Ref<Tween> spin;
};
