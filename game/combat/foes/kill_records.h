#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"
#include "ui/panels/view_logic.h"

namespace engine {
class Grid;
}
namespace Misc {
struct KillRecord;
struct Msg_S_C_Player_Kill_Record;
}

// A row of the records: who has killed or was killed, when and where.
class KillRecordItemData : public Component {
public:
    // serverId: the hero's own.
    void Init(int32_t serverId, const Ref<Misc::KillRecord>& record, int32_t index);

    Ref<Label> label_name_lbl, label_lvl_lbl, label_time_lbl, label_point_lbl;
    Ref<Misc::KillRecord> Info;
};

// The players who have killed the hero, and those whom he has killed.
class KillrecordPanelData : public BQBaseData {
public:
    void ChourenClick();  // shows the hero's enemies
    void JishaClick();    // shows the hero's kills
    void DetermineClick();

    Ref<Node> bgParent_tf;
    Ref<Label> namebanner_lbl;
    Ref<Sprite> crbg_spr, jsbg_spr;
    Ref<Grid> grid_grid, grid2_grid;  // the rows of the enemies, and of the kills
    Ref<KillRecordItemData> ItemBlueprint;
    DataCallLogic LogicStart, LogicChourenClick, LogicJishaClick, LogicOnClose, LogicOnDestroy;

protected:
    void onCreate() override;
    void onStart() override;
    void onDestroy() override;
};

namespace LogicLibrary {

class KillrecordLogic : public ViewLogic<KillrecordPanelData> {
public:
    KillrecordLogic();

    void LogicStart();
    void LogicChourenClick();
    void LogicJishaClick();
    void Close();
    void LogicOnDestroy();

private:
    enum Kind { Kills = 1, Enemies = 2 };

    void bind() override;
    void SendKillMsg(int32_t type);
    void addRows(const Ref<Misc::Msg_S_C_Player_Kill_Record>& records);
    void ChangeBtnState(bool showsEnemies);

    bool IsCrBtn = true;                         // the enemies are shown
    bool isreq = false;                          // the kills were asked for
    List<Ref<Misc::KillRecord>> enemies, kills;  // the server may send a list in parts
};

}
