/*
 * Provides desktop versions of the phone's classes, as tables from method names to functions that
 * take a list of arguments. makeHostClasses() builds the set that the bridge looks up by full
 * class name. Methods that answer later, such as a login, do so by calling a listener object that
 * was handed over before. State such as the listener or the brightness lives in shared cells that
 * the functions of one class hold together.
 */
#include "engine/platform/host_classes.h"

#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/platform/device.h"
#include "engine/platform/web.h"
#include "engine/scene/scene.h"

#include <SDL_messagebox.h>

namespace engine {

namespace {

// Serves methods that have no effect here. Listing them keeps HostMethods::call() from logging a
// warning at each call.
Value nothing(const ValueList&)
{
    return {};
}

// Reads a file of the package as text. A path that leads out of the folder, a missing file and an
// empty one all give an empty text, so the caller can't tell them apart.
Value readPackageText(const ValueList& arguments)
{
    const auto path = arguments[0].to<Text>();
    const auto content =
        staysInside(path) ? readFile(Device::packagePath() + "/" + path) : std::nullopt;
    return content ? Text(content->begin(), content->end()) : Text();
}

// Tells the till of a purchase. The till is a web address in deployment.yaml that credits the
// player with what he bought. Without one this returns none.
Ref<WebRequest> tellTill(const Text& till, const ValueList& purchase)
{
    if (till.empty()) {
        Log::warning("there is no shop to pay in on this device");
        return nullptr;
    }
    Form form;
    // The arguments come in a fixed order: buyer, order, product, price. to_string() writes six
    // decimals, so a price of 4.99 is sent as "4.990000".
    form.add("buyer", purchase[0].to<Text>());
    form.add("order", purchase[1].to<Text>());
    form.add("product", purchase[2].to<Text>());
    form.add("price", std::to_string(purchase[3].to<double>()));
    return WebRequest::post(till, form);
}

// Stands in for the channel's login and shop. A login succeeds at once, with the account that
// deployment.yaml names.
Ref<HostClass> makeChannelAgent()
{
    // The functions below are copied into the table, so they share the listener through a pointer
    // to one cell. A listener that is set later replaces the former for all of them. As long as
    // none is set, tell() drops the event.
    const auto listener = std::make_shared<Ref<HostClass>>();
    const auto tell = [listener](const char* method, const ValueList& arguments) {
        if (*listener)
            (*listener)->call(method, arguments);
        return Value();
    };
    // Looks the channel up at each call, so that a package chosen after this object was made still
    // counts.
    const auto channel = []() -> Device::Channel& { return Device::setup().channel; };

    const Map<Text, HostMethods::Body> methods{
        {"setEventListener",
         [=](const ValueList& arguments) {
             *listener = arguments[0].to<Ref<HostClass>>();
             return Value();
         }},
        {"getChannelID", [=](const ValueList&) { return Value(channel().id); }},
        {"getAgentID", [=](const ValueList&) { return Value(channel().agent); }},
        {"getInitUrl", [=](const ValueList&) { return Value(channel().initUrl); }},
        {"getSdkInfo",
         [=](const ValueList& arguments) {
             return Value(channel().info.get(arguments[0].to<Text>()));
         }},
        {"initialize", [=](const ValueList&) { return tell("onInitialized", {true}); }},
        {"login",
         [=](const ValueList&) {
             // The missing account is only logged. The listener still hears onLogin, with an empty
             // account.
             if (channel().account.empty())
                 Log::warning("deployment.yaml names no account to log in with");
             return tell("onLogin", {channel().account});
         }},
        {"logout", [=](const ValueList&) { return tell("onLogout", {}); }},
        {"pay",
         [=, told = List<Ref<WebRequest>>()](const ValueList& purchase) {
             // The list keeps a running request alive after this call returns. Finished ones are
             // cleared at the next purchase, and one that comes while a request still runs is
             // dropped without a message.
             told.removeIf([](const Ref<WebRequest>& request) { return request->done(); });
             if (!told.empty())  // one purchase at a time; on a phone a dialog covers the buttons
                 return Value();
             if (const Ref<WebRequest> request = tellTill(channel().info.get("till"), purchase))
                 told.add(request);
             return Value();
         }},
        {"checkUseObb", [](const ValueList&) { return Value(false); }},
        {"getObbDecoPath", [](const ValueList&) { return Value(Text()); }},
        {"loadFileForPackage", readPackageText},
        {"extrascallback", nothing},
        {"reportEnterZone", nothing},
        {"reportCreateRole", nothing},
        {"reportLoginRole", nothing},
        {"reportLogoutRole", nothing},
        {"reportLevelUp", nothing},
        {"socialActive", nothing},
        {"commonUToS", nothing},
    };
    // Two objects play the parts of a Java class and its single instance: the outer knows only
    // getInstance, which returns the same agent at each call, and the agent has the real methods.
    const auto agent = make<HostMethods>("ChannelAgent", methods);
    const auto agentClass = Map<Text, HostMethods::Body>{
        {"getInstance", [agent](const ValueList&) { return Value(agent); }}};
    return make<HostMethods>("ChannelAgent", agentClass);
}

Ref<HostClass> makeDeviceTool()
{
    // One cell serves the setter and both getters, so they agree. The value is merely remembered;
    // the screen doesn't change.
    const auto brightness = std::make_shared<float>(1.0f);
    const auto getBrightness = [=](const ValueList&) { return Value(*brightness); };
    return make<HostMethods>(
        "DeviceTool", Map<Text, HostMethods::Body>{
                          {"getDeviceID", [](const ValueList&) { return Value(Device::id()); }},
                          {"getVersion", [](const ValueList&) { return Value(Device::version()); }},
                          {"finish",
                           [](const ValueList&) {
                               App::quit();
                               return Value();
                           }},
                          {"setScreenBrightness",
                           [=](const ValueList& arguments) {
                               *brightness = arguments[0].to<float>();
                               return Value();
                           }},
                          {"getScreenBrightness", getBrightness},
                          {"getUserScreenBrightness", getBrightness},
                          {"getNotchScreenHeight", [](const ValueList&) { return Value(0.0f); }},
                      });
}

// Shows a dialog. Behind its title and message, the arguments hold a label and a listener for each
// button. The first button is the default.
Value showDialog(const ValueList& arguments)
{
    const auto title = arguments[0].to<Text>(), message = arguments[1].to<Text>();
    List<Text> labels;
    std::vector<SDL_MessageBoxButtonData> buttons;
    // Labels stand at 2, 4 and so on, each with its listener behind it. The condition leaves out a
    // last label that has no listener.
    for (int i = 2; i + 1 < arguments.size(); i += 2)
        labels.add(arguments[i].to<Text>());
    // The buttons hold pointers into the labels, so they are made in a second loop, when the list
    // of labels no longer grows and its texts stay in place.
    for (int i = 0; i < labels.size(); ++i)
        buttons.push_back(
            {i == 0 ? Uint32(SDL_MESSAGEBOX_BUTTON_RETURNKEY_DEFAULT) : 0, i, labels[i].c_str()});

    const SDL_MessageBoxData box{
        SDL_MESSAGEBOX_INFORMATION, nullptr,        title.c_str(), message.c_str(),
        int(buttons.size()),        buttons.data(), nullptr};
    // The call blocks until the dialog is closed. The button's id is its position, which leads
    // back to its listener: button 1 has its label at 4 and its listener at 3 + 2 * 1 = 5. If no
    // button was picked, the value stays below 0 and nobody is called.
    int picked = -1;
    if (SDL_ShowMessageBox(&box, &picked) != 0)
        Log::warning("can't show the dialog \"" + title + "\": " + message);
    else if (picked >= 0)
        arguments[3 + 2 * picked].to<Ref<HostClass>>()->call("onPick", {});
    return {};
}

// Keeps the report of the last error in the data folder, because a desktop has no service to send
// it to.
class CrashReport final : public HostClass {
public:
    // Collects the details of the report from separate calls. "initialize" forgets the user and
    // the last report, so an error that was already written is written again, but it keeps the
    // channel. The exchange makes sure that the log gets this listener once, however often the
    // handler is enabled.
    Value call(const Text& method, const ValueList& arguments) override
    {
        if (method == "setDefaults")
            channel_ = arguments[0].to<Text>();
        else if (method == "initialize")
            user_ = last_ = "";
        else if (method == "setUserId")
            user_ = arguments[0].to<Text>();
        else if (method == "enableExceptionHandler" && !std::exchange(isWatching_, true))
            Log::received().add({this, &CrashReport::keep});
        return {};
    }

private:
    void keep(const Text& text, const Text& place, LogType type)
    {
        if (type != LogType::Exception)
            return;
        const Text report = "version: " + Device::version() + "\nchannel: " + channel_ +
                            "\nuser: " + user_ + "\n" + text + " in " + place + "\n";
        // Compares with the report before, and remembers the new one in the same step. The file
        // holds one report, the latest. As the user is part of the text, the same error after a
        // change of user is written anew.
        if (std::exchange(last_, report) != report)  // the same error may come in every frame
            replaceFile(Device::dataPath() + "/last_crash.txt", report);
    }

    Text channel_, user_, last_;
    bool isWatching_ = false;
};

Ref<HostClass> makeWebView()
{
    return make<HostMethods>("GameWebView", Map<Text, HostMethods::Body>{
                                                {"open", [](const ValueList& arguments) {
                                                     // Opens the page in the system's browser instead of
                                                     // a view in the game. Device::openExternal() refuses
                                                     // what is no web address, and its answer is not
                                                     // passed on.
                                                     Device::openExternal(arguments[0].to<Text>());
                                                     return Value();
                                                 }}});
}

}

Map<Text, Ref<HostClass>> makeHostClasses()
{
    using Methods = Map<Text, HostMethods::Body>;
    // The keys must match the names given to Bridge::find() letter for letter. A name that is not
    // in this list still yields an object there, but one whose methods do nothing except log a
    // warning.
    return {
        {"com.orvel.channel.ChannelAgent", makeChannelAgent()},
        {"com.orvel.android.DeviceTool", makeDeviceTool()},
        {"com.orvel.android.DialogManager",
         make<HostMethods>("DialogManager",
                           Methods{{"showMessage", showDialog}, {"showConfirm", showDialog}})},
        {"com.orvel.android.CrashReport", make<CrashReport>()},
        {"com.orvel.android.GameWebView", makeWebView()},
        {"com.orvel.android.AudioPlayer", makeVoicePlayer()},
        {"com.orvel.android.AudioRecorder", makeVoiceRecorder()},
        // A desktop shows no reminders while the game is closed.
        {"com.orvel.android.LocalNotification",
         make<HostMethods>("LocalNotification", Methods{{"SetRepeatingNotification", nothing},
                                                        {"CancelNotification", nothing}})},
    };
}

}
