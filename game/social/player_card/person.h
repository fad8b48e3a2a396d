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

// Another player, as far as messages tell of him.
struct Person {
    int64_t role = 0;
    Text name;  // with the tag of his server
    int32_t level = 0;
    Portrait portrait;
    Text guild;  // empty if he has none, or if it isn't known

    static Person of(const CommonSpace::PlayerFacadeInfo& player);
    static Person of(const InterMsg::InterGhost& player);
    static Person of(const ChatItemParam& line);  // the speaker

    bool isHero() const;  // true for the player himself
    // Returns the record that the card and a private chat need, with the relation to the player.
    ValueMap contact() const;
    void openCard() const;  // shows the player a notice if it would be his own card
    void openPrivateChat() const;
    void openFlowerGiving() const;
    void openProposal() const;
};

// The widgets that show a person. A panel leaves out those that it doesn't have.
struct PersonWidgets {
    Ref<Sprite> icon, frame;
    Ref<Label> name, level;
};
void showPerson(const PersonWidgets& widgets, const Person& person);
