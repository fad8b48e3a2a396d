/*
 * Tests the calls that the game makes to the phone's own classes, found by class and method name
 * and answered here from the device's setup. A listener made with Bridge::proxy has to be
 * registered before initialize and login, because their results come back as calls to it and not
 * as return values.
 */
#include "engine/platform/bridge.h"

#include "tests/kit/temporary_folder.h"

#include <gmock/gmock.h>

using namespace engine;
using testing::ElementsAre;

TEST(Bridge, AnswersForThePhoneWithWhatTheDeviceFileSays)
{
    TemporaryFolder folder;
    folder.write("hello.txt", "hi");
    Device::Channel& channel = Device::setup().channel;
    // Replaces the whole channel, so entries of its info must be set after this.
    channel = {
        .id = "7", .agent = "1", .initUrl = "http://127.0.0.1/init", .account = "{\"id\":5}"};
    channel.info.set("cldir", "assets/");

    std::vector<Text> told;
    const auto listener = Bridge::proxy(
        "com.orvel.channel.ChannelListener", [&](const Text& method, const ValueList& arguments) {
            // Notes the method, followed by its first argument if that is a text; onInitialized
            // therefore stands alone.
            told.push_back(arguments.size() && arguments[0].is<Text>()
                               ? method + " " + arguments[0].exact<Text>()
                               : method);
            return Value();
        });
    const auto agent = Bridge::find("com.orvel.channel.ChannelAgent")
                           ->call("getInstance", {})
                           .to<Ref<HostClass>>();
    agent->call("setEventListener", {listener});
    agent->call("initialize", {});
    agent->call("login", {"{}"});
    // The login reports the account from the device's setup, not the "{}" that was passed in.
    EXPECT_THAT(told, ElementsAre("onInitialized", "onLogin {\"id\":5}"));

    EXPECT_EQ(agent->call("getChannelID", {}), Value("7"));
    EXPECT_EQ(agent->call("getSdkInfo", {"cldir"}), Value("assets/"));
    // An unknown key gives an empty text, and so does the path below that climbs out of the
    // folder. An empty Value is kept for calls that nobody answers.
    EXPECT_EQ(agent->call("getSdkInfo", {"other"}), Value(""));
    EXPECT_EQ(agent->call("checkUseObb", {}), Value(false));
    EXPECT_EQ(agent->call("loadFileForPackage", {"hello.txt"}), Value("hi"));
    EXPECT_EQ(agent->call("loadFileForPackage", {"../hello.txt"}), Value(""));
}

TEST(Bridge, AnswersNoneForWhatTheDeviceLacks)
{
    // Even here find returns something that can be called, and the call gives an empty Value
    // instead of failing.
    EXPECT_EQ(Bridge::find("com.orvel.android.Compass")->call("north", {1}), Value());
    EXPECT_EQ(Bridge::find("com.orvel.android.DeviceTool")->call("fly", {}), Value());
}
