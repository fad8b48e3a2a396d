#pragma once

#include "engine/base/callback.h"
#include "engine/names.h"
#include "engine/widgets/scroll.h"

namespace engine {
class Panel;
}

// A column of numbers that the player turns, such as the hours of a time. An event tells which
// number has come to stand in the middle.
class CenterTimeCtrl : public CentreOnChild {
public:
    Text MsgType;  // the name of the wheel; its event is "HuntSetTime_Change" with this name behind
    Ref<Panel> Drag;  // clips the column
    Callback<Ref<Node>> PonCenter;

    void onCenterFinished(const Ref<Node>& centred);
    void SendMsg();

protected:
    void onStart() override;

private:
    Ref<Node> mNowCenterObject;
    Ref<Node> tran;
};
