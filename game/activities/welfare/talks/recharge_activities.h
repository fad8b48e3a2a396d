#pragma once

#include "core/custom_behavior.h"
#include "items/cells/item_cells.h"

namespace engine {
class Grid;
class Label;
class ScrollView;
class Sprite;
}

class RechargeActivityButton : public CustomBehavior {
public:
    void newInit(const Text& activity);  // "name|id"
    void Init(const Text& name, int32_t id);
    void SetButtonLight(bool isLit);
    void OnClick();

    int32_t GetId() const;

    Ref<Sprite> spriteBg;
    Ref<Label> labelName;

private:
    int32_t btnId = 0;
    bool isLight = false;
};

class RechargeRow : public CustomBehavior {
public:
    void InitRow(const Text& row);  // "words*item&count|item&count"
    void HandleItemContent(const Text& icons);

    Ref<Label> labelText;
    Ref<Grid> itemPanel;
};

// The panel 充值活动. An NPC talk lists the activities as text. When the player chooses one,
// another talk tells what it is about.
class RechargeActivityData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // takes the talk with the list of activities
    void OnButtonClick(int32_t id);
    void OnRechargeClick();
    void OnMallClick();
    void Close();

    Ref<RechargeActivityButton> buttonResource;
    Ref<RechargeRow> rowResource;
    Ref<Grid> rechargeButtonItemTran, rechargeRowTran;
    Ref<ScrollView> words_sv, rows_sv;
    Ref<Label> labelText;

protected:
    void onCreate() override;

private:
    void OnNpcTalkWindow(const ValueMap& talk);
    void HandleLeftContent(const Text& msg);
    void HandleRightContent(const Text& msg);
};
