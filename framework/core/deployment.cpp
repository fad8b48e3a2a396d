/*
 * Reads the deployment settings from a YAML file in the package. deployment() does so at its first
 * call and keeps the result; Deployment::read() first logs unknown keys, then copies the values it
 * needs. Missing texts stay empty, while a file that can't be parsed or converted gives a
 * Deployment with nothing but defaults.
 */
#include "core/deployment.h"

#include "engine/base/log.h"
#include "engine/platform/device.h"

#include <fmt/format.h>
#include <yaml-cpp/yaml.h>

static Text textAt(YAML::Node yaml)
{
    return yaml.IsScalar() ? yaml.Scalar() : Text();
}

static Deployment::FrameMasks readMasks(YAML::Node yaml)
{
    // The section may be absent, but if it is there it must be complete: as() throws for a missing
    // value or a list of the wrong length, and read() then gives up the whole file.
    if (!yaml)
        return {};
    return {yaml["header"].as<uint32_t>(), yaml["word"].as<std::array<uint32_t, 4>>(),
            yaml["tail"].as<std::array<uint8_t, 3>>()};
}

// Logs the keys that the client doesn't know, since they are misspelt. The log gets only their
// lines: without the blank behind its colon, a secret value is read as a part of the key.
static void reportUnknownKeys(const Text& path, const YAML::Node& file)
{
    // A new setting needs an entry here too, or it is reported as unknown. Some of these keys,
    // such as channel, are known without being read below. An empty set means that the key has no
    // parts.
    static const std::map<std::string_view, std::set<std::string_view>> known{
        {"platform", {}},
        {"productName", {}},
        {"version", {}},
        {"moviePlayer", {}},
        {"channel", {"id", "agent", "initUrl", "account", "info"}},
        {"hosts", {"config", "report", "pay"}},
        {"defaultServer", {"ip", "port"}},
        {"roleRecordSalt", {}},
        {"giftFetchKey", {}},
        {"lotteryKey", {}},
        {"crashReportAppId", {}},
        {"kestrel", {"reportUrl", "appId"}},
        {"frameMasks", {"header", "word", "tail"}},
    };
    const auto report = [&](const YAML::Node& key) {
        Log::error(fmt::format("{}, line {}: there is no such key", path, key.Mark().line + 1));
    };
    for (const auto& entry : file) {
        const auto found = known.find(entry.first.Scalar());
        if (found == known.end())
            report(entry.first);
        else if (entry.second.IsMap())
            for (const auto& part : entry.second)
                if (!found->second.contains(part.first.Scalar()))
                    report(part.first);
    }
}

Deployment Deployment::read(const Text& path)
{
    try {
        // Not const on purpose of the lookups: on a const Node a missing key gives an invalid
        // node, on which IsScalar() throws, and here it gives an undefined one, which textAt()
        // turns into an empty text.
        YAML::Node file = YAML::LoadFile(path);
        reportUnknownKeys(path, file);
        return {
            .configHost = textAt(file["hosts"]["config"]),
            .reportHost = textAt(file["hosts"]["report"]),
            .payHost = textAt(file["hosts"]["pay"]),
            .defaultIP = textAt(file["defaultServer"]["ip"]),
            .defaultPort = textAt(file["defaultServer"]["port"]),
            .roleRecordSalt = textAt(file["roleRecordSalt"]),
            .giftFetchKey = textAt(file["giftFetchKey"]),
            .lotteryKey = textAt(file["lotteryKey"]),
            .crashReportAppId = textAt(file["crashReportAppId"]),
            .kestrelReportUrl = textAt(file["kestrel"]["reportUrl"]),
            .kestrelAppId = textAt(file["kestrel"]["appId"]),
            .frameMasks = readMasks(file["frameMasks"]),
        };
    } catch (const YAML::Exception& problem) {
        // A file that can't be opened has no mark and thus no line. Marks count lines from 0,
        // hence the 1 added.
        Log::error(problem.mark.is_null()
                       ? "can't read " + path
                       : fmt::format("can't read {}, line {}", path, problem.mark.line + 1));
        return {};
    }
}

// Returns the one shared object, so a change made through the reference is seen by all later
// callers.
Deployment& deployment()
{
    static Deployment settings = Deployment::read(Device::packagePath() + "/deployment.yaml");
    return settings;
}
