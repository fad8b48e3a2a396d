#pragma once

#include "core/time/slots.h"
#include "engine/widgets/label.h"

namespace WeddingParty {
struct S_C_LeftRankPanel;
}

// The side panel's page at a wedding: the most generous guests, the monsters that come uninvited,
// and what a guest can do for the couple.
class WeddingLeftPanelData : public Component {
public:
    void SetStatusData(const Ref<WeddingParty::S_C_LeftRankPanel>& ranking);
    void RewardsClick();
    void SendBarrageClick();
    void SwitchBarrageClick();
    void RedPacketClick();
    void FlowerClick();

    List<Ref<Label>> nameLabelList, scoreLabelList;  // the first guests, from the top
    Ref<Label> param1_lbl, param2_lbl, param3_lbl;
    Ref<Sprite> switchBarrage_btn;

protected:
    void onCreate() override;

private:
    void Reset();
    void switchBarrage(bool isOn);
    void showMonsters();

    Ref<WeddingParty::S_C_LeftRankPanel> last;
    bool openBarrageStatus = true;
    bool awaitsMonsters = false;  // the server has told when the monsters come
    CountdownSlot monstersCome{this};
};
