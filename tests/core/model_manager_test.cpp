/*
 * Checks how logic objects are shared, ended and called by name. SampleLogic and FailingLogic
 * write each step into one static story, which is emptied before each test. The teardown disposes
 * of the models, so no logic object passes from one test to the next.
 */
#include "core/custom_behavior.h"
#include "core/model_manager.h"

#include "engine/reflection/registry.h"
#include "engine/scene/scene.h"
#include "tests/core/sample_logic.h"

#include <gmock/gmock.h>

using LogicLibrary::FailingLogic;
using LogicLibrary::SampleLogic;
using testing::ElementsAre;

namespace {

struct Logic : testing::Test {
    void SetUp() override { SampleLogic::story.clear(); }
    void TearDown() override { ModelManager::Dispose(); }
};

TEST_F(Logic, OneObjectOfAClassServesAllUntilTheReturnToTheLogin)
{
    const Ref<SampleLogic> logic = ModelManager::Get<SampleLogic>();
    EXPECT_EQ(ModelManager::Get<SampleLogic>(), logic);
    EXPECT_EQ(ModelManager::Get("LogicLibrary.SampleLogic"), logic);
    ModelManager::Get<FailingLogic>();
    ModelManager::Dispose();
    // FailingLogic throws at its end, yet Dispose() returns normally.
    EXPECT_THAT(SampleLogic::story, ElementsAre("init", "end", "failing end"));

    MsgDispatch::SendMsg("Sample_Hear", {}, true);  // the old object hears nothing any more
    EXPECT_NE(ModelManager::Get<SampleLogic>(), logic);
    EXPECT_THAT(SampleLogic::story, ElementsAre("init", "end", "failing end", "init"));
}

TEST_F(Logic, MayEndInItsOwnHandler)
{
    ModelManager::Get<SampleLogic>();
    // The handler disposes of its own object and then still uses it, so the object has to outlive
    // the call.
    MsgDispatch::SendMsg("Sample_End", {}, true);
    App::step(0.02);
    EXPECT_THAT(SampleLogic::story, ElementsAre("init", "end", "ended itself"));
}

TEST_F(Logic, AViewCallsItsLogicByName)
{
    const Ref<CustomBehavior> view = Node::create("view")->add<CustomBehavior>();
    view->CallMethodNoParam("Hear");  // the view has no logic yet
    EXPECT_FALSE(view->GetLogic<SampleLogic>());
    view->LoadLogic("SampleLogic");
    view->CallMethodNoParam("Hear");
    view->CallMethodOneParam("Take", 5);
    // A name without a method is passed over.
    view->CallMethodNoParam("Missing");
    // No "init" appears, so LoadLogic doesn't run Init() as ModelManager::Get does.
    EXPECT_THAT(SampleLogic::story, ElementsAre("heard", "took 5"));
    EXPECT_THROW(view->GetLogic<FailingLogic>(), KindFault);
    EXPECT_THROW(view->LoadLogic("NoLogic"), NameFault);
}

}
