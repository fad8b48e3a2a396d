#pragma once

#include "engine/names.h"
#include "social/player_card/player_widgets.h"

namespace CommonSpace {
struct PlayerFacadeInfo;
}
namespace InterMsg {
struct InterGhost;
}
struct ChatItemParam;

// Another player, as any message tells of him.
struct Person {
    int64_t role = 0;
    Text name;  // with the mark of his server
    int32_t level = 0;
    Portrait portrait;
    Text guild;  // empty: unknown, or none

    static Person of(const CommonSpace::PlayerFacadeInfo& player);
    static Person of(const InterMsg::InterGhost& player);
    static Person of(const ChatItemParam& line);  // who has said it

    bool isHero() const;  // the player himself
    // The record that his card and a private chat want, with what he is to the hero.
    ValueMap contact() const;
    void openCard() const;  // tells the player when it would be his own
    void openPrivateChat() const;
    void openFlowerGiving() const;
    void openProposal() const;
};

// Those of its widgets that a panel has.
struct PersonWidgets {
    Ref<Sprite> icon, frame;
    Ref<Label> name, level;
};
void showPerson(const PersonWidgets& widgets, const Person& person);
