#pragma once

#include "engine/names.h"

namespace InterMsg {
struct InterGuild;
}

// The guild of the player's character, as the client knows it.
namespace OwnGuild {

Text name();                         // empty without a guild
Ref<InterMsg::InterGuild> record();  // none until the server has sent it

void ask();  // for the record and the members; only with the record can the members come
void askMembers();
void askApplicants();

bool isAwayElseTold();  // away from its territory; if the player is there, a notice says so

// The guild's way to its next level. At the highest one the text says so, and the share is 1.
struct Growth {
    Text text;  // "450/1000"
    float share;
};
Growth growth(int32_t level, int32_t construction);

}
