#pragma once

#include "engine/names.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"

struct headiconDB;

// What the purchase dialog is opened with.
struct HeadIconParam : Object {
    int32_t _iconId = 0;
    int32_t _propId = 0, _needPropNum = 0;  // the price: an item and its count
    Callback<> _clickItemMethod;            // runs once the portrait is bought
};

// A portrait that the player can choose. A tap on a locked one leads to where it is won, or to its
// purchase.
class AttributeHeadIcon : public Component {
public:
    enum State { Worn, Owned, Locked };  // portraits are listed in this order

    void Init(int32_t iconid, const Text& iconName, const Text& getWay, int32_t panelId);
    void SetState(bool isOwned);
    void SetRedPoint(bool isMarked);
    void RefreshIconBg();
    void ClickItem();

    int32_t IconId() const;
    int32_t ActType() const;

    Ref<Sprite> iconBg, icon;
    Ref<Node> shield, redPoint, actProp, selected;
    Ref<Label> getWayLabel, propNum;
    Ref<TextureWidget> propTex;

    State m_State = Locked;
    bool isActive = false;

private:
    enum Kind { WonElsewhere = 1, Bought };

    void buy();
    void bought();

    Ref<headiconDB> row;  // none for the portrait that everybody has
    int32_t iconId = 0, goPanelId = 0;
    int32_t price = 0, priceItem = 0;
};

// Lists the worn portrait first, then those that the player owns, then the locked ones.
class AttributeHeadIconGrid : public Grid {
protected:
    void sortCells(List<Ref<Node>>& cells) override;
};
