#pragma once

#include "core/events/event_ids.h"
#include "core/global.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "tests/kit/playing.h"
#include "ui/dialog/tip_param.h"

#include <gmock/gmock.h>

// The game with a silent server, in whose place the test speaks to the in-game controller.
class Controlling : public Playing {
protected:
    explicit Controlling(Player player = Veteran);

    // Makes a message and lets `fill` set its fields.
    template<class Message>
    static Ref<Message> with(const std::function<void(Message&)>& fill)
    {
        const auto message = make<Message>();
        fill(*message);
        return message;
    }
    // Replaces a method. The list fills with the arguments of its calls.
    List<ValueList> watch(const char* className, const char* methodName);
    static void tell(EventId event, const Value& param = {});  // heard at once

    UIMsgReceive& ui;
};
