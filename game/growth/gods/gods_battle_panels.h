#pragma once

#include "core/custom_behavior.h"
#include "growth/gods/gods_parts.h"

namespace engine {
class Grid;
}
class UI3DModel;

// A battle slot: locked, empty, or with its god.
class GodsSystemGoBattleItemView : public BQBaseData {
public:
    void InitInfo(const LogicLibrary::GodsSystemPanelLogic::Slot& slot, int32_t number);
    void Add1Click();

    int32_t posIndex = 0;
    Ref<Sprite> model_spr, add1_go;
    Ref<Label> name_lbl;

private:
    void unlock(const LogicLibrary::GodsSystemPanelLogic::SlotCost& cost);

    Ref<UI3DModel> figure_;
};

// The slots from which the player turns into a god.
class GodsSystemGoBattlePanelView : public CustomBehavior {
public:
    void HelpClick();
    void CloseClick();

    List<Ref<GodsSystemGoBattleItemView>> slots;

protected:
    void onCreate() override;
    void onStart() override;

private:
    void refresh();
};

// A god who may go into battle, with his skills.
class GodsSystemGoBattleSelectItemView : public BQBaseData {
public:
    using God = LogicLibrary::GodsSystemPanelLogic::God;

    void InitShowInfo(const God& god, bool isFirst, int32_t slot);
    void BattleClick();

    Ref<GodsSystemMainLeftItemView> god;
    Ref<Grid> leftSkillItem_grid, rightSkillItem_grid;
    Ref<GodsSystemMainSkillItemView> skillItemBlueprint;
    Ref<Node> chosen_go;
    Ref<Label> battleBtn_lbl;

private:
    int32_t god_ = 0, slot_ = 0;
    LogicLibrary::GodsSystemPanelLogic::SlotDeed deed_ = {};
};

// Chooses the god for a slot.
class GodsSystemGoBattleSelectPanelView : public CustomBehavior {
public:
    void Init(const Value& param) override;  // the slot
    void MaskCloseClick();

    Ref<Grid> item_grid;
    Ref<GodsSystemGoBattleSelectItemView> itemBlueprint;
    Ref<Node> none_tf;

protected:
    void onCreate() override;

private:
    void CreatItemList();

    int32_t slot_ = 0;
};
