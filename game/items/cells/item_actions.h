#pragma once

#include "items/cells/item_param.h"
#include "items/chosen_piece.h"

struct ButtonParam;
struct itemdefDB;

// What the player can do with a held piece of a growth system's equipment, from its icon. The
// actions concern the piece that he has tapped, whatever the icon shows by the time he confirms.
class ItemActions : public Object {
public:
    ItemActions(Ref<PubItemInitData> icon, Ref<InterMsg::InterItem> item);

    // Returns the buttons of the piece's tip.
    List<Ref<ButtonParam>> buttons(PubItemUIType panel, const Ref<itemdefDB>& row);
    void wearOrTakeOff();
    static void showSources();

private:
    static void change();
    void strengthen();
    void showSuit();
    void wear();
    void takeOff();
    void askToDestroy();

    void openPage(int32_t tag, const Text& eventWhenOpen);
    void confirmSuitLoss(const Callback<>& yes);
    bool replacesSuitPiece() const;
    Callback<> whileUnchanged(const Callback<>& action);

    Ref<PubItemInitData> icon;
    ChosenPiece piece;
    int32_t position, typeId;
};
