#pragma once

#include <functional>
#include <memory>

namespace engine {

// Runs the work at the start of the next frame.
void inNextFrame(std::function<void()> work);

// Something that will be there in a later frame.
template<class T>
class Async {
public:
    explicit Async(std::function<T()> work)
    {
        inNextFrame([state = state_, work = std::move(work)] {
            state->done = true;  // whatever comes: who waits for it goes on
            state->result = work();
        });
    }

    bool done() const { return state_->done; }
    const T& result() const { return state_->result; }  // none before, and when it failed

private:
    struct State {
        bool done = false;
        T result{};
    };
    std::shared_ptr<State> state_ = std::make_shared<State>();
};

}
