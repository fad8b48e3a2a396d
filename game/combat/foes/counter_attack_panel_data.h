#pragma once

#include "core/custom_behavior.h"
#include "core/model_manager.h"
#include "engine/widgets/label.h"

namespace engine {
class Grid;
}
namespace Counterattack {
struct AttackerDataStu;
struct S_C_AttackerData;
struct S_C_CounterattackResult;
}

namespace LogicLibrary {

// Asks the server for leave to strike back, and passes on what it says of the hero's attackers.
class CounterAttackPanelLogic : public ModelBase {
public:
    static constexpr const char* Attacker_Data = "CounterAttackPanelLogic_Attacker_Data";
    static constexpr const char* Counterattack_Result =
        "CounterAttackPanelLogic_Counterattack_Result";
    static constexpr const char* ProtoName = "Counterattack";

    void Send_C_S_ChooseAttacker(int32_t id, const Text& roleId);
    void UpdateAttackerData(const Ref<Counterattack::S_C_AttackerData>& attackers);
    void UpdateCounterattackResult(const Ref<Counterattack::S_C_CounterattackResult>& result);
};

}

// An entry of the panel: a player who has attacked the hero.
class CounterAttackItemData : public Component {
public:
    void SetInfo(const Ref<Counterattack::AttackerDataStu>& info);
    void FreshHp();  // the bar stays as it is while the attacker is out of sight
    void ItemClick();

    Ref<Sprite> headIcon_spr, headIconBg_spr;
    Ref<Label> name_lbl;
    Ref<Sprite> hp_spr;
    Ref<Counterattack::AttackerDataStu> mInfo;
};

// The players who have attacked the hero. After a tap on one, auto-combat strikes back at him.
class CounterAttackPanelData : public Component, public Listener {
public:
    void UpdateAttackerData(const Value& param);
    void FreshHealth();
    void OnClickItem(const Value& param);
    void UpdateCounterAttackResult(const Value& param);
    void UpdateCheckComplete();
    void Reset();

    Ref<Node> content_go;
    Ref<Grid> itemsParent_grid;
    Ref<Label> tips_lbl;
    Ref<CounterAttackItemData> CounterAttackItem_pref;

protected:
    void onCreate() override;

private:
    // The attacker whom the player has tapped. His entry isn't kept, since the next list may give
    // it to another attacker before the answer comes.
    Ref<Counterattack::AttackerDataStu> chosen;
};
