#pragma once

#include "core/time/slots.h"
#include "items/chosen_piece.h"
#include "ui/panels/view_logic.h"

class ButtonEffectData;
namespace InterMsg {
struct InterItem;
}
namespace engine {
class Label;
}

// Offers a better item, and puts it on by itself after four seconds. It is opened with the item's
// position and type id, as a list of two.
class ChangItemTipsData : public CustomBehavior {
public:
    void Init(const Value& param) override;
    void ChangeItem_Click();
    void Close();

    Ref<Label> NAME, ZHANDOULI, TIME;
    Ref<ButtonEffectData> mEffect;

protected:
    void onCreate() override;
    void onStart() override;
    void onDestroy() override;
};

namespace LogicLibrary {

class ChangItemTipsLogic : public ViewLogic<ChangItemTipsData> {
public:
    ChangItemTipsLogic();

    void Start();
    void BQUIInit(const ValueMap& request);
    void ChangeItem_Click();
    void Close();
    void OnDestroy();

    int32_t position = 0, typeID = 0;
    Ref<InterMsg::InterItem> It;  // none before the server has told of it
    Text autoEquipTip;

private:
    void bind() override;
    void describe();
    Routine countDown();

    ChosenPiece worn;  // what the offered item would replace
    RoutineSlot counting{this};
};

}
