#pragma once

#include "tests/engine/interface.h"
#include "tests/engine/test_model.h"

namespace engine {

// A scene for models and other things that files describe. The files of the test model lie beside
// these.
class Stage : public Interface {
protected:
    Stage();
    ~Stage() override;

    Ref<Object> load(const Text& name, const Text& content);
    // Makes a thing whose layout has these keys.
    Ref<Node> place(const Text& keys, const Ref<Node>& parent = {});
    std::vector<Text> takeErrors();

    std::vector<ResourceFile> beside = TestModel().files();

private:
    std::vector<Text> errors_;
};

testing::AssertionResult isAt(const Ref<Node>& node, Vec3 place);

}
