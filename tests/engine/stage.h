#pragma once

#include "tests/engine/interface.h"
#include "tests/engine/test_model.h"

namespace engine {

// A scene for things that files describe, with the test model beside them.
class Stage : public Interface {
protected:
    Stage();
    ~Stage() override;

    Ref<Object> load(const Text& name, const Text& content);
    Ref<Node> place(const Text& keys, const Ref<Node>& parent = {});  // of a template, in one line
    std::vector<Text> takeErrors();

    std::vector<ResourceFile> beside = TestModel().files();

private:
    std::vector<Text> errors_;
};

testing::AssertionResult isAt(const Ref<Node>& node, Vec3 place);

}
