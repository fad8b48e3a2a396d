#pragma once

#include "bosses/boss_head/stacked_bars.h"
#include "core/custom_behavior.h"
#include "core/time/slots.h"
#include "engine/widgets/label.h"

namespace InterMsg {
struct InterGhost;
}
class DisplayPixesObject;

// The portrait of the boss or player whom the hero has chosen. For a boss it has several bars of
// health, which show for a moment what the last blow took, and the name of the player who owns the
// loot.
class BossHeadControllerData : public BQBaseData {
public:
    void InitData(const Ref<InterMsg::InterGhost>& record);
    void ShowPlayerMsg();  // opens the card of a chosen player
    void GotoGodEquipClick();

    Ref<Node> buffBarBlueprint, buffs_tf;
    Ref<Node> Plate;  // shakes when a boss is hurt

    Ref<Node> obj_BossPanel;
    Ref<Sprite> m_bossHeadIcon;
    Ref<Label> m_bossNameLab, m_bossLevelLab, m_bossNameLevel;
    Ref<Sprite> m_curBloodSpr, m_nextBloodSpr, m_hpTF;  // m_hpTF trails behind the health
    Ref<Label> m_hpNum;

    Ref<Node> obj_PlayerPanel;
    Ref<Sprite> sprite_PlayerHead, sprite_PlayerHeadBg;
    Ref<Label> label_name, label_level;
    Ref<Sprite> sprite_curBlood, player_HpTF;

    Ref<Node> ownerMsg_go;
    Ref<Label> ownerName_lbl;
    Ref<Node> godPowerBossTips_go;  // shown if the boss asks for more god power than the player has
    Ref<Label> godPowerBossTips_lbl;

protected:
    void onCreate() override;

private:
    bool isPlayer() const;
    void showPlayer();
    void showBoss();
    void showOwner();
    void WarnOfGodPower();
    void OnOwnerChange(const ValueMap& change);

    // boss_health.cpp: the bars of health.
    Routine watch();
    void UpdateBossBlood();
    void drawBars();
    void trail(float from, float to);
    void shake();

    Ref<InterMsg::InterGhost> target;
    int32_t m_bloodNum = 5;
    int64_t m_lastBossBlood = 0;
    bool mBossHead_IsDoingAnim = false;
    RoutineSlot watching{this};
};
