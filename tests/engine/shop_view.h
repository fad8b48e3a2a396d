#pragma once

#include "engine/assets/resource.h"
#include "engine/widgets/controls.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"

// A panel of the kind that features have: a list of offers, of which one can be bought.
namespace TemplateTest {

using namespace engine;

class OfferItemData : public Component {
public:
    Ref<Label> name_lbl;
    Ref<Sprite> buy_btn;
    int bought = 0;

    void Buy_Click();
};

class PriceTag : public Component {
public:
    Ref<Label> price_lbl;
};

class ShopPanelData : public Component {
public:
    Ref<Label> title_lbl;
    Ref<Node> close_btn;
    Ref<ScrollView> offers_sv;
    Ref<Grid> offers_grid;
    Ref<OfferItemData> offer;
    Ref<PriceTag> total;
    List<Ref<Sprite>> stars;
    Ref<Slider> amount_sld;
    Ref<TextInput> search_input;
    Ref<Toggle> cheap_tgl;
    Ref<Node> chosen;
    Ref<ShopPanelData> other;
    Ref<Panel> panel;
    int columns = 1;
    Text closedBy;

    void Close_Click(Ref<Node> button);
};

// An asset of the client's own class, whose name is the ending of its file.
class PriceTable : public DataAsset {
public:
    int count = 0;
    void read(const Bytes& content) override;
};

}
