#pragma once

#include "core/time/answer_slot.h"
#include "engine/widgets/label.h"

namespace Immortal {
struct sImmortalInfo;
}
struct immortalDB;

// A hole for an immortal. It belongs to a growth system, which it makes stronger once it is open.
class XianyuanItemData : public Component {
public:
    // Why it is closed, in the order in which the player is told; Waiting: the server will open it.
    enum State { Unknown = -1, Open, SystemTooLow, TargetNotMet, TooFewRebirths, Waiting };

    void SetDB(const Ref<immortalDB>& row);
    void SetInfo(const Ref<Immortal::sImmortalInfo>& info);
    Text description() const;  // a line for the list of all; nothing before the server has told

    void ClickOperate();  // raises it, or leads to what it lacks
    void ClickIcon();

    Ref<Label> name_lbl, state_lbl, operate_lbl;
    Ref<TextureWidget> icon_tex;
    Ref<Node> operate_btn, redPoint_go;

    Ref<immortalDB> mDB;
    DeedSlot raising;  // until the server tells of this hole alone

private:
    State stateOf(const Immortal::sImmortalInfo& info) const;
    bool isFull() const;
    int32_t needed(int32_t place) const;  // of the three numbers of its opening
    void showState();

    Ref<Immortal::sImmortalInfo> mInfo;  // none before the server has told
    State mState = Unknown;
};
