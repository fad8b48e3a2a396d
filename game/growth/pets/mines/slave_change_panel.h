#pragma once

#include "core/custom_behavior.h"
#include "core/time/slots.h"
#include "engine/widgets/label.h"

namespace SlaveMine {
struct singleSlaveInfo;
}
namespace engine {
class Grid;
}
class UI3DModel;
struct WindowReply;

// A pet of the player that can work in the mine.
class SlaveMineSlaveItem : public Component {
public:
    using Slave = Ref<SlaveMine::singleSlaveInfo>;
    enum Work { Idle, WorksHere, WorksElsewhere };

    void InitData(const Slave& slave, int32_t scoreHere);
    void ClickSlave();
    Callback<Slave> chosen;

    Ref<Label> state_lbl, score_lbl, speed_lbl;
    Ref<Sprite> state_spr, speed_spr, model_spr;
    Ref<Node> redPoint_go, select_go;

protected:
    void onCreate() override;

private:
    Slave slave;
    Ref<UI3DModel> ui3DModel;
};

// The panel in which the player changes his pet in a mine, at most once in five seconds.
class SlaveChangePanel : public BQBaseData {
public:
    void InitData(const Text& mine);
    void close();
    void closeFor(const Text& mine);  // closes the panel if it is about this mine
    void GotoGetSlave();

    Callback<> closed;

    Ref<Grid> slave_grid;
    Ref<SlaveMineSlaveItem> slaveItem_pref;
    Ref<Label> total_lbl, current_lbl;

protected:
    void onCreate() override;

private:
    void CommonLuaMsg(const WindowReply& reply);
    void ChangeSlaveIcon(const SlaveMineSlaveItem::Slave& slave);

    Text mMineId;
    RoutineSlot coolingDown{this};
};
