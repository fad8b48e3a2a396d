#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"

// A wine as the seller offers it.
struct WineDetail {
    Text name;  // also the name of its item
    Text btn_drink_text;
    // 1: btn_drink_text holds the seconds until the player may drink again.
    int32_t btn_drink_state = 0;
    std::optional<Text> btn_cube_text;
    int32_t exp = 0;
    Text descript;
    int32_t page = 1, order = 0, pageItemMaxNum = 0;
    uint32_t npcID = 0;
    int32_t btn_num = 0, btn_cube_state = 0;  // only scripts use these
};

class Wine : public Component {
public:
    void setDetail(const WineDetail& detail);
    void SetButtonTextAndCountDown(const Text& text);  // "120,1": text and state of the button
    void SetIconAndNumAndEffect();
    void DrinkButtonClick();
    void CubeButtonClick();
    int32_t GetItemId() const;
    void SetScrollView(const Value&) {}  // does nothing; for scripts that still call it

    Ref<Node> itemIcon, cube;
    Ref<Label> name_lbl, exp, descript, drinkButtonText, cubeButtonText, haveNum;

private:
    int32_t slot() const;
    void RefreshButtonText();
    void order(int32_t command);
    void CountOver();

    WineDetail detail;
    DeedSlot ordering;
    CountdownSlot untilNext{this};
};

// All wines that a seller offers, page by page.
class WineListData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // takes what the seller has said
    void PreviousClick();
    void NextClick();
    void CloseClick();

    Ref<Grid> wine_grid;
    Ref<Wine> wine_pref;
    Ref<Label> page_lbl;

protected:
    void onCreate() override;

private:
    void hear(const ValueMap& window);
    void list(const Text& offer);
    void change(const Text& button);
    void turnTo(int32_t page);
    void showPage(int32_t page);

    List<WineDetail> wines;
    int32_t page = 1;
    uint32_t seller = 0;
};
