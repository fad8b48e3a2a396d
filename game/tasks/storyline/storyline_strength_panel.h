/*
 * Declares a panel whose private steps work from one meal_configDB row: showAward needs the row
 * alone, while showButton also takes a state number.
 */
#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"

// A forward declaration is enough, because this header takes the row only by reference.
struct meal_configDB;

// The meal that is served now, and the button to claim it.
class StorylineStrengthPanel : public BQBaseData {
public:
    void OnClickGet();
    void OnClickClose();

    Ref<Sprite> titleSpr, btnGet;
    Ref<Label> tipsLabel;
    Ref<TextureWidget> strengthTypeTex;
    Ref<Grid> itemGrid;

protected:
    void onCreate() override;
    void onStart() override;

private:
    void OnRefreshData();
    void RefreshUI();
    void showAward(const meal_configDB& config);
    void showButton(const meal_configDB& config, int32_t state);
    void closeAsOver();

    DeedSlot eating;
};
