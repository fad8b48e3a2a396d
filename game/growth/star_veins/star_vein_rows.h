#pragma once

#include "engine/names.h"
#include "engine/widgets/label.h"
#include "ui/kit/effect_slot.h"

struct StarPulseDB;

// The chapter, page and star (level) to which a row of StarPulseDB belongs. The row's id consists
// of 406 and two digits for each of them.
struct StarPlace {
    static StarPlace of(int32_t id);
    int32_t baseRow() const;  // the id of the page's row before any star is lit
    auto operator<=>(const StarPlace&) const = default;

    int32_t chapter = 0, page = 0, level = 0;
};

class StarVeinTopBtnData : public Component {
public:
    void Init(const Text& name);
    void setChapter(int32_t number, bool isBright);
    void Btn_Click();

    Ref<Sprite> btnspr;
    Ref<Label> btnlabel;
    Ref<Node> redpoint;

    int32_t chapter = 0;
    Callback<int32_t> chosen;
};

class StarVeinXingIconData : public Component {
public:
    void Init(const Text& name, int32_t chapter, int32_t number);
    void Btn_Click();

    Ref<Sprite> starspr;
    Ref<Label> starlabel;
    Ref<Node> redpoint;

    int32_t page = 0;
    Callback<int32_t> chosen;
};

class StarVeinPointData : public Component {
public:
    void show(const StarPulseDB& star, bool isLit);
    void LoadEff();
    void Btn_Click();

    Ref<Sprite> pointSpr, lighton;

    int32_t level = 0;
    Callback<int32_t> chosen;

private:
    EffectSlot shine{this};
};

// One of the materials that can light the next star. Each has its own chance of success.
class StarVeinUpLvlItemData : public Component {
public:
    void SetInfo(int32_t itemId, int32_t needNum, int32_t successRate);
    void Fresh();
    void MaterialClick();
    bool isHeld() const;

    Ref<Node> itemParent_tf;

    int32_t mItemID = 0, mNeedNum = 0, mSuccessRate = 0;
    Callback<Ref<StarVeinUpLvlItemData>> chosen;
};
