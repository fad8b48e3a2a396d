#pragma once

#include "core/model_manager.h"
#include "core/time/answer_slot.h"

#include <map>

// Asks other players for their friendship, but nobody again while his answer is awaited.
class FriendRequests : public ModelBase {
public:
    static constexpr int32_t friendship = 100;  // the kind of relation that friends have

    void Init() override;
    void send(int64_t role);

private:
    void relationChanged(const ValueMap& contact);

    std::map<int64_t, DeedSlot> awaited;  // by role id
};
