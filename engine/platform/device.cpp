/*
 * Gathers what is known of the device into one Setup and serves the functions of Device from it.
 * detect() fills it at first use, from the system and then from the package's file, whose values
 * win. The getters read the Setup anew at each call, so a change made through setup() or
 * usePackage() shows at once. Actions such as opening an address go through its function members,
 * which can be replaced.
 */
#include "engine/platform/device.h"

#include "engine/base/log.h"
#include "engine/platform/text_entry.h"

#include <SDL.h>
#include <ifaddrs.h>
#include <net/if.h>
#include <spawn.h>
#include <sys/utsname.h>
#include <sys/wait.h>
#include <unistd.h>
#include <yaml-cpp/yaml.h>

#include <filesystem>
#include <fstream>
#include <random>

namespace engine {

namespace {

// Returns whether a network interface is a phone's modem. All others count as a local network.
bool isCarrier(std::string_view interface)
{
    return interface.starts_with("ppp") || interface.starts_with("wwan") ||
           interface.starts_with("rmnet");
}

Network detectNetwork()
{
    ifaddrs* all = nullptr;
    if (getifaddrs(&all) != 0)
        return Network::None;
    Network found = Network::None;
    for (const ifaddrs* at = all; at; at = at->ifa_next) {
        const bool connected =
            at->ifa_addr && (at->ifa_flags & IFF_RUNNING) && !(at->ifa_flags & IFF_LOOPBACK) &&
            (at->ifa_addr->sa_family == AF_INET || at->ifa_addr->sa_family == AF_INET6);
        // A local network wins over a modem whatever the order of the list. With rmnet0 before
        // wlan0 the result goes from Carrier to Local, and after that no entry changes it.
        if (connected && found != Network::Local)
            found = isCarrier(at->ifa_name) ? Network::Carrier : Network::Local;
    }
    freeifaddrs(all);
    return found;
}

float readBattery()
{
    int percent = -1;
    SDL_GetPowerInfo(nullptr, &percent);
    // SDL reports -1 when it can't tell, as on a machine without a battery. That counts as full.
    return percent < 0 ? 1 : float(percent) / 100;
}

void playMovieWith(const List<Text>& player, const Text& path)
{
    // The path goes onto a clone, so that the command in the setup doesn't grow with each movie.
    List<Text> command = player.clone();
    command.add(path);
    std::vector<char*> arguments;
    // The pointers lead into the texts of `command`, which must stay unchanged until the process
    // has started. No shell is involved, so a path with spaces remains one argument.
    for (Text& part : command.view())
        arguments.push_back(part.data());
    arguments.push_back(nullptr);

    pid_t process = 0;
    // Waiting for the player's end blocks the caller, which is what playMovie() promises, and also
    // collects the finished process.
    if (posix_spawnp(&process, arguments[0], nullptr, nullptr, arguments.data(), environ) == 0)
        waitpid(process, nullptr, 0);
    else
        Log::error("can't start the movie player " + command[0]);
}

Text firstLine(const char* path)
{
    Text line;
    std::ifstream file(path);
    std::getline(file, line);
    return line;
}

Text dataFolder()
{
    // An empty variable counts as unset. With "/data" the folder is "/data/client".
    if (const char* folder = std::getenv("XDG_DATA_HOME"); folder && *folder)
        return Text(folder) + "/client";
    const char* home = std::getenv("HOME");
    return Text(home ? home : "/tmp") + "/.local/share/client";
}

Text programFolder()
{
    std::error_code ignored;
    return std::filesystem::read_symlink("/proc/self/exe", ignored).parent_path();
}

Platform platformNamed(const Text& name)
{
    static const Map<Text, Platform> names{{"android", Platform::Android},
                                           {"iphone", Platform::IPhone},
                                           {"mac", Platform::Mac},
                                           {"windows", Platform::Windows}};
    return names.get(name, Platform::Other);
}

void readChannel(Device::Channel& channel, const YAML::Node& file)
{
    channel.id = file["id"].as<Text>("");
    channel.agent = file["agent"].as<Text>("");
    channel.initUrl = file["initUrl"].as<Text>("");
    channel.account = file["account"].as<Text>("");
    for (const auto& entry : file["info"])
        channel.info.set(entry.first.as<Text>(), entry.second.as<Text>());
}

// Takes over the values of deployment.yaml. A missing name or version keeps what the setup had,
// while a missing platform means Android and an unknown one Other. When the file is malformed the
// error is logged, and the values read before it stay.
void readPackageFile(Device::Setup& setup)
{
    const Text path = setup.packagePath + "/deployment.yaml";
    if (!std::filesystem::exists(path))
        return;
    try {
        const YAML::Node file = YAML::LoadFile(path);
        setup.platform = platformNamed(file["platform"].as<Text>("android"));
        setup.productName = file["productName"].as<Text>(setup.productName);
        setup.version = file["version"].as<Text>(setup.version);
        // Emptied first, because a second package would otherwise append its command to the first
        // one's.
        setup.moviePlayer = {};
        for (const YAML::Node& part : file["moviePlayer"])
            setup.moviePlayer.add(part.as<Text>());
        if (const YAML::Node channel = file["channel"])
            readChannel(setup.channel, channel);
    } catch (const YAML::Exception& problem) {
        Log::error(path + ": " + problem.what());
    }
}

Device::Setup detect()
{
    utsname system{};
    uname(&system);

    Device::Setup setup;
    setup.memoryMb = SDL_GetSystemRAM();
    setup.hostName = system.nodename;
    setup.model = firstLine("/sys/devices/virtual/dmi/id/product_name");
    setup.osText = Text(system.sysname) + " " + system.release;
    setup.productName = "client";
    setup.version = "1.0.0";
    setup.dataPath = dataFolder();
    setup.packagePath = programFolder() + "/package";

    setup.network = detectNetwork;
    setup.battery = readBattery;
    setup.openExternal = [](const Text& url) { return SDL_OpenURL(url.c_str()) == 0; };
    setup.setClipboard = TextEntry::setClipboard;
    setup.keepAwake = [](bool awake) {
        awake ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();
    };
    setup.playMovie = [](const Text& path, MovieMode) {
        // The player is looked up when a movie starts, not here: the setup is still being made,
        // and a package chosen later may name another.
        if (const List<Text>& player = Device::setup().moviePlayer; !player.empty())
            playMovieWith(player, path);
        else
            Log::plain("no movie player is set up for " + path);
    };
    // Must come after the defaults above, because it needs the package path and overrides some of
    // them.
    readPackageFile(setup);
    return setup;
}

Text makeId()
{
    std::random_device random;
    Text id;
    // Each round adds one hex digit, 4 random bits, so the id has 128 bits. 16 divides the range
    // of the generator evenly, which makes all digits equally likely.
    for (int i = 0; i < 32; ++i)
        id += "0123456789abcdef"[random() % 16];
    return id;
}

}

Device::Setup& Device::setup()
{
    static Setup setup = detect();
    return setup;
}

void Device::usePackage(const Text& folder)
{
    // The folder must be set first, since readPackageFile() takes the path from the setup.
    setup().packagePath = folder;
    readPackageFile(setup());
}

Platform Device::platform()
{
    return setup().platform;
}

int Device::screenWidth()
{
    return setup().screenWidth;
}

int Device::screenHeight()
{
    return setup().screenHeight;
}

int Device::memoryMb()
{
    return setup().memoryMb;
}

// An id in the setup goes before the stored one and isn't saved. Otherwise the first call makes an
// id and later starts read it back from the settings.
Text Device::id()
{
    if (!setup().id.empty())
        return setup().id;
    if (!Settings::has("deviceId"))
        Settings::set("deviceId", makeId());
    return Settings::getText("deviceId");
}

Text Device::hostName()
{
    return setup().hostName;
}

Text Device::model()
{
    return setup().model;
}

Text Device::osText()
{
    return setup().osText;
}

Text Device::productName()
{
    return setup().productName;
}

Text Device::version()
{
    return setup().version;
}

Text Device::dataPath()
{
    return setup().dataPath;
}

Text Device::packagePath()
{
    return setup().packagePath;
}

Network Device::network()
{
    return setup().network();
}

float Device::battery()
{
    return setup().battery();
}

bool Device::openExternal(const Text& url)
{
    const bool isWebAddress = url.starts_with("http://") || url.starts_with("https://");
    // Refuses spaces and control characters anywhere in the address. The bytes are compared as
    // unsigned, because as signed chars the bytes of non-ASCII letters would be negative and count
    // as control characters.
    const bool isPlain = std::ranges::none_of(url, [](uint8_t c) { return c <= ' ' || c == 0x7f; });
    if (isWebAddress && isPlain)
        return setup().openExternal(url);
    Log::warning("refused to open an address that is not of the web");
    return false;
}

void Device::setClipboard(const Text& text)
{
    setup().setClipboard(text);
}

void Device::playMovie(const Text& path, MovieMode mode)
{
    setup().playMovie(path, mode);
}

void Device::keepAwake(bool awake)
{
    setup().keepAwake(awake);
}

}
