#pragma once

#include "core/model_manager.h"
#include "core/time/answer_slot.h"

#include <map>

// Asks others for their friendship: each once, until he has agreed.
class FriendRequests : public ModelBase {
public:
    static constexpr int32_t friendship = 100;  // among the relations

    void Init() override;
    void send(int64_t role);

private:
    void relationChanged(const ValueMap& contact);

    std::map<int64_t, DeedSlot> awaited;  // by role id
};
