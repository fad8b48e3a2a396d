/*
 * Reads the kernel's tables of TCP sockets and judges a port by the accounts that listen there.
 * Both port queries scan the tables anew through listeners() and compare each owner with the
 * effective user of this process. Nothing is kept between calls, so an answer describes only the
 * moment of its reading.
 */
#include "engine/platform/other_accounts.h"

#include "engine/base/log.h"
#include "engine/platform/device.h"

#include <filesystem>
#include <fstream>
#include <sstream>
#include <string>
#include <vector>

#include <unistd.h>

namespace engine {

namespace {

struct Listener {
    uint16_t port;
    uid_t account;
    uint64_t socket;
};

// Returns the sockets that listen on this machine. The system lists them in two files.
std::vector<Listener> listeners()
{
    constexpr const char* listening = "0A";
    std::vector<Listener> found;
    for (const char* list : {"/proc/net/tcp", "/proc/net/tcp6"}) {
        std::ifstream file(list);
        for (std::string line; std::getline(file, line);) {
            std::istringstream fields(line);
            std::string number, address, peer, state, queues, timer, retransmits, timeout;
            Listener one{};
            // The heading line drops out here, because its words don't parse as an account number.
            if (fields >> number >> address >> peer >> state >> queues >> timer >> retransmits >>
                    one.account >> timeout >> one.socket &&
                state == listening) {
                // The address is hexadecimal, as in 0100007F:1F90, where the part after the colon
                // gives port 8080.
                one.port = uint16_t(std::stoul(address.substr(address.find(':') + 1), nullptr, 16));
                found.push_back(one);
            }
        }
    }
    return found;
}

}

std::set<uint16_t> portsOfPlayer()
{
    std::set<uint16_t> own, others;
    for (const Listener& one : listeners())
        (one.account == geteuid() ? own : others).insert(one.port);
    // A port can be in both sets, for instance with one listener on IPv4 and another on IPv6.
    std::erase_if(own, [&](uint16_t port) { return others.contains(port); });
    return own;
}

std::set<uint64_t> trustedListeners(uint16_t port)
{
    constexpr uid_t administrator = 0;
    std::set<uint64_t> sockets;
    for (const Listener& one : listeners()) {
        if (one.port != port)
            continue;
        // One foreign listener voids the whole result, even sockets already collected.
        if (one.account != geteuid() && one.account != administrator)
            return {};
        sockets.insert(one.socket);
    }
    return sockets;
}

void closeDataFolder()
{
    const Text folder = Device::dataPath();
    std::error_code problem;
    std::filesystem::create_directories(folder, problem);
    // Replaces the mode with 0700, also for a folder that existed before.
    std::filesystem::permissions(folder, std::filesystem::perms::owner_all, problem);
    if (problem)
        Log::error(folder + " is open to others: " + problem.message());
}

}
