/*
 * Declares the widgets for one buff, as an icon and as a list row, each split into a data part and
 * a logic part. The data part holds the widgets and passes clicks and its destruction to callbacks
 * that the logic's bind sets.
 */
#pragma once

#include "core/custom_behavior.h"
#include "core/time/slots.h"
#include "engine/widgets/label.h"
#include "engine/widgets/tweener.h"
#include "ui/panels/view_logic.h"

namespace InterMsg {
struct InterStatus;
}
struct buff_msgDB;

// One buff on a bar.
class BuffIconData : public BQBaseData {
public:
    void OnIconClick();

    Ref<Sprite> spriteIcon;
    DataCallLogic LogicOnIconClick, LogicOnDestroy;

protected:
    void onCreate() override;
    void onDestroy() override;
};

// One buff in a bar's list: its name with the time left, and what it does.
class BuffItemData : public BQBaseData {
public:
    Ref<Sprite> spriteIcon;
    Ref<Label> label1, label2;
    Ref<PositionTween> tweenPosition;  // moves a description that is too long
    DataCallLogic LogicOnDestroy;

protected:
    void onCreate() override;
    void onDestroy() override;
};

namespace LogicLibrary {

class BuffManagerLogic;

class BuffIconLogic : public ViewLogic<BuffIconData> {
public:
    BuffIconLogic();

    void Init(const Ref<BuffManagerLogic>& manager, const Ref<InterMsg::InterStatus>& ns,
              const Ref<buff_msgDB>& def);
    void LogicOnIconClick();
    void LogicOnDestroy();

private:
    void bind() override;

    // Set by Init, so an icon can't handle a click before that.
    Ref<BuffManagerLogic> managerLogic;
    // Keeps the buff's nowDura up to date, and is stopped when the icon is destroyed.
    CountdownSlot corCutTime{this};
};

class BuffItemLogic : public ViewLogic<BuffItemData> {
public:
    BuffItemLogic();

    void Init(const Ref<BuffManagerLogic>& manager, const Ref<InterMsg::InterStatus>& ns,
              const Ref<buff_msgDB>& def);
    void LogicOnDestroy();

private:
    void bind() override;
    // Sets the text and starts the scrolling only if the text is wider than its room.
    void describe(const Text& description);

    CountdownSlot timeCor{this};
};

}
