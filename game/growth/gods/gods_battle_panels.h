#pragma once

#include "core/custom_behavior.h"
#include "growth/gods/gods_parts.h"

namespace engine {
class Grid;
class ScrollView;
}
class UI3DModel;

// A battle slot, which is locked, empty, or shows its god.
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

// The panel of the battle slots. In a fight the player can turn into the gods who stand there.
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

// A god in the list from which the player fills a slot. It has the god's skills, and the button
// that places or removes him.
class GodsSystemGoBattleSelectItemView : public BQBaseData {
public:
    using God = LogicLibrary::GodsSystemPanelLogic::God;

    void InitShowInfo(const God& god, const Ref<engine::ScrollView>& list, bool isFirst,
                      int32_t depth, int32_t slot);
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

// The panel in which the player chooses the god for a slot.
class GodsSystemGoBattleSelectPanelView : public CustomBehavior {
public:
    void Init(const Value& param) override;  // the parameter is the slot's number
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
