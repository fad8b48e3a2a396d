#pragma once

#include "engine/names.h"
#include "engine/widgets/label.h"
#include "ui/kit/effect_slot.h"

struct StarPulseDB;

// Where a row of the star veins belongs. Its id says so: 406, then two digits each.
struct StarPlace {
    static StarPlace of(int32_t id);
    int32_t baseRow() const;  // that of the page before any star is lit
    auto operator<=>(const StarPlace&) const = default;

    int32_t chapter = 0, page = 0, level = 0;
};

class StarVeinTopBtnData : public Component {
public:
    void Init(const Text& name, int32_t number, bool isBright);
    void Btn_Click();

    Ref<Sprite> btnspr;
    Ref<Label> btnlabel;
    Ref<Node> redpoint;

    int32_t chapter = 0;
    Callback<int32_t> chosen;
};

class StarVeinXingIconData : public Component {
public:
    void Init(const Text& name, int32_t number, bool isReached);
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

// One of the materials that light the next star, each with its own chance.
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
