#pragma once

#include "items/tips/mat_item_tip_data.h"

// The tip has two bodies for equipment, one for the shown piece and one for the worn piece beside
// it. This names the widgets of one body by what they show.
struct EquipTipBody {
    enum Section { Stars, Special, Basic, Excellent, Wash, Gems };

    static EquipTipBody shown(const MatItemTipData& tip);
    static EquipTipBody compared(const MatItemTipData& tip);

    void clear() const;  // empties the body and hides it
    void hideSections() const;
    // Fits the height to the content, as far as the screen allows, and returns it.
    float fitHeight() const;

    Ref<Node> root;
    Ref<Label> name;
    Ref<Sprite> banner, frame;  // both show the colour of the quality
    Ref<Node> effects;
    Ref<TextureWidget> icon;
    Ref<Node> wornMark, excellentStars;
    Ref<Label> kind, level, timeLeft, basePower, power;

    Ref<ScrollView> scroll;
    List<Ref<Node>> sections;
    List<Ref<Sprite>> stars;
    Ref<Label> specialTitle, specialGrade, special;
    Ref<Label> basicTitle, basic;
    Ref<Label> excellent;
    Ref<Label> washTitle, wash;
    Ref<Node> gemHint, holes;
    List<Ref<Node>> holeLocks;
    List<Ref<TextureWidget>> holeIcons;
    List<Ref<Label>> holeLabels;

    Ref<Node> suit;  // the suit of a growth system
    Ref<Label> suitTitle;
    Ref<Table> suitTiers;
    Ref<Node> godSuit;
    Ref<Label> godSuitParts;
    Ref<Grid> godSuitRows;
    Ref<Table> levels;  // the levels of a god-hood, in the place of all sections
    Ref<Label> thisLevel, nextLevel, lastLevel;
};
