#include "engine/platform/other_accounts.h"

#include "engine/base/log.h"
#include "engine/platform/device.h"

#include <filesystem>
#include <fstream>
#include <set>
#include <sstream>
#include <string>
#include <unistd.h>

namespace engine {

// The accounts of those who listen at the port, as one of the system's two lists tells them.
static std::set<uid_t> listeners(const char* list, uint16_t port)
{
    constexpr const char* listening = "0A";
    std::ifstream file(list);
    std::set<uid_t> accounts;
    for (std::string line; std::getline(file, line);) {
        std::istringstream fields(line);
        std::string number, address, peer, state, queues, timer, retransmits;
        uid_t account = 0;
        if (fields >> number >> address >> peer >> state >> queues >> timer >> retransmits >>
                account &&
            state == listening &&
            std::stoul(address.substr(address.find(':') + 1), nullptr, 16) == port)
            accounts.insert(account);
    }
    return accounts;
}

bool isAnsweredByPlayer(uint16_t port)
{
    constexpr uid_t administrator = 0;
    std::set<uid_t> accounts = listeners("/proc/net/tcp", port);
    accounts.merge(listeners("/proc/net/tcp6", port));
    const bool isAnswered = !accounts.empty();
    accounts.erase(administrator);
    accounts.erase(geteuid());
    return isAnswered && accounts.empty();
}

void closeDataFolder()
{
    const Text folder = Device::dataPath();
    std::error_code problem;
    std::filesystem::create_directories(folder, problem);
    std::filesystem::permissions(folder, std::filesystem::perms::owner_all, problem);
    if (problem)
        Log::error(folder + " is open to others: " + problem.message());
}

}
