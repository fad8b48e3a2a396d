#pragma once

#include "engine/names.h"

namespace InterMsg {
struct InterGuild;
}

// The guild of the own character, as the client knows it.
namespace OwnGuild {

Text name();                         // empty without one
Ref<InterMsg::InterGuild> record();  // none until the server has told of it

void ask();  // for its record, and for its members, who can't come without it
void askMembers();
void askApplicants();

bool isAwayElseTold();  // from its territory; who is there reads it

// The way to the next level. At the highest one the text says so, and the share is 1.
struct Growth {
    Text text;  // "450/1000"
    float share;
};
Growth growth(int32_t level, int32_t construction);

}
