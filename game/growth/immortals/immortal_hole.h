#pragma once

#include "core/time/answer_slot.h"
#include "engine/widgets/label.h"

namespace Immortal {
struct sImmortalInfo;
}
struct immortalDB;

// A hole that an immortal moves into. It belongs to a growth system, and makes that system stronger
// once it is open.
class XianyuanItemData : public Component {
public:
    // Whether the hole is open, or else the first thing that it lacks. Waiting: it lacks nothing,
    // but the server hasn't opened it yet.
    enum State { Unknown = -1, Open, SystemTooLow, TargetNotMet, TooFewRebirths, Waiting };

    void SetDB(const Ref<immortalDB>& row);
    void SetInfo(const Ref<Immortal::sImmortalInfo>& info);
    // What the hole adds, or what it still lacks; empty if there is nothing to tell.
    Text description() const;

    // Raises the immortal, or opens the panel where the player gets what the hole lacks.
    void ClickOperate();
    void ClickIcon();

    Ref<Label> name_lbl, state_lbl, operate_lbl;
    Ref<TextureWidget> icon_tex;
    Ref<Node> operate_btn, redPoint_go;

    Ref<immortalDB> mDB;
    DeedSlot raising;  // ends when the server sends this hole alone

private:
    State stateOf(const Immortal::sImmortalInfo& info) const;
    bool isFull() const;
    // Returns one of the three numbers in the table's _opening.
    int32_t needed(int32_t place) const;
    void showState();

    Ref<Immortal::sImmortalInfo> mInfo;  // none until the server has sent it
    State mState = Unknown;
};
