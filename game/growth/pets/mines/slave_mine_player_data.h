#pragma once

#include "core/custom_behavior.h"
#include "core/time/slots.h"
#include "engine/widgets/label.h"
#include "growth/pets/mines/slave_mine.h"

class UI3DModel;

// A place in a mine. A player's pet digs there, or the place is free.
class SlaveMinePlayerData : public BQBaseData {
public:
    struct Worker {
        Text player;
        // The state is the mine's. With 0 only the player and his pet are shown.
        int32_t egg = 0, score = 0, state = 0;
        float secondsPerTick = 0;
        slaveMine::Yield tick;
        std::optional<slaveMine::Yield> gathered;
        bool hasRedPoint = false;
    };

    void InitData(const Worker& worker);
    void clear(bool isOffered);
    void UpdateGetMoney(int32_t gathered, bool hasRedPoint);
    void ShowSlaveChat(const Text& words);
    void StopAllAnim();

    void JoinClick() { joined(); }
    void ReceiveClick() { received(); }
    void ModelClick() { touched(); }
    Callback<> joined, received, touched;
    Callback<> ticked;  // runs when the player's own pet has dug something up

    Ref<Label> name_lbl, score_lbl, gathered_lbl, tick_lbl, chat_lbl;
    Ref<Sprite> gathered_spr, tick_spr, model_spr, chat_spr;
    Ref<Node> tick_go, redPoint_go, join_btn, receive_btn;

protected:
    void onCreate() override;

private:
    Routine PlayAnimator(float secondsPerTick);

    bool isSelf = false;
    Ref<UI3DModel> ui3DModel;
    RoutineSlot ticking{this}, chatEnd{this};
};
