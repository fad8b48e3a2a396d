/*
 * Declares two logic classes whose calls can be read afterwards, one of them failing at its end.
 */
#pragma once

#include "core/model_manager.h"

namespace LogicLibrary {

// Writes down what happens to it.
class SampleLogic : public ModelBase {
public:
    // Static, so it outlives the objects.
    static inline std::vector<Text> story;

    SampleLogic();
    void Init() override;
    void Dipsose() override;

private:
    void Hear();
    void Take(int number);
    void End();
};

class FailingLogic : public ModelBase {
public:
    void Dipsose() override;
};

}
