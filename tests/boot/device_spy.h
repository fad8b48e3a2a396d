#pragma once

#include "core/text/format_text.h"
#include "engine/platform/bridge.h"
#include "engine/reflection/registry.h"

namespace {  // keeps this class out of the registry

// Stands between the client and a class of the device for one test, and notes each call.
class DeviceSpy {
public:
    struct Call {
        Text method;
        ValueList arguments;
    };

    // With `passOn` the device's own class still answers.
    DeviceSpy(Text className, bool passOn) : className_(std::move(className))
    {
        Bridge::add(className_, watching(passOn ? own_ : nullptr));
        forgetHandles();
    }
    DeviceSpy(const DeviceSpy&) = delete;
    ~DeviceSpy()
    {
        Bridge::add(className_, own_);
        forgetHandles();
    }

    // Gives the method this answer from now on, in the place of the device's own.
    void answer(const Text& method, const Value& answer) const { answers_.set(method, answer); }

    std::vector<Text> methods() const
    {
        std::vector<Text> names;
        for (const Call& call : *calls_)
            names.push_back(call.method);
        return names;
    }
    // Returns the arguments of all calls of the method since this was last asked for it.
    std::vector<ValueList> take(const Text& method) const
    {
        std::vector<ValueList> found;
        for (const Call& call : *calls_)
            if (call.method == method)
                found.push_back(call.arguments);
        std::erase_if(*calls_, [&](const Call& call) { return call.method == method; });
        return found;
    }

private:
    Ref<HostClass> watching(Ref<HostClass> host) const
    {
        return Bridge::proxy("", [=, this, calls = calls_, answers = answers_](
                                     const Text& method, const ValueList& arguments) {
            calls->push_back({method, arguments});
            if (answers.has(method))
                return Value(answers.at(method));
            const Value answer = host ? host->call(method, arguments) : Value();
            return answer.is<Ref<HostClass>>() ? watching(answer.to<Ref<HostClass>>()) : answer;
        });
    }
    void forgetHandles() const
    {
        if (className_.ends_with("ChannelAgent"))
            Registry::setStatic("Orvel.ChannelAgent", "agentObject", {});
        if (className_.ends_with("AudioPlayer"))
            Registry::setStatic("Orvel.AudioPlayer", "audioPlayerClass", {});
    }

    Text className_;
    Map<Text, Value> answers_;
    Ref<HostClass> own_ = Bridge::find(className_);
    std::shared_ptr<std::vector<Call>> calls_ = std::make_shared<std::vector<Call>>();
};

}
