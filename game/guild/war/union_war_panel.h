#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"

class WarOwner;
namespace GuildWar {
struct Msg_S2C_GuildWar_Answer_Join_Info;
struct Msg_S2C_GuildWar_Answer_Main_Info;
}

// The way into the guild war (帮会争霸): when the war begins, and who holds its title. This is a
// tab, and also a panel of its own.
class UnionWarPanelData : public CustomBehavior {
public:
    void OpenFightRuleClick();  // shows who may take part
    void OpenFightAwardClick();
    void GotoFight();
    void HelpClick();
    void Close();

    Ref<Label> activityTime_lbl;
    Ref<WarOwner> owner;

protected:
    void onCreate() override;

private:
    void UpdateWarInfoData(const Ref<GuildWar::Msg_S2C_GuildWar_Answer_Main_Info>& war);
};

// Tells who defends the title of the guild war, and whether the player's guild may take part.
class UnionWarCapablePanelData : public CustomBehavior {
public:
    void Close();

    Ref<Label> defenderName_lbl, capable_lbl, tip_lbl;

protected:
    void onCreate() override;

private:
    void UpdateWarCapableData(const Ref<GuildWar::Msg_S2C_GuildWar_Answer_Join_Info>& fighters);
};
