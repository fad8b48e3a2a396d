#pragma once

#include "sandbox/server/server_part.h"

namespace sandbox {

// Ranks all players whom the local world knows, ten to a page.
class ChartServer : public ServerPart {
public:
    void onOpen() override;
    std::vector<const Role*> ranked(int32_t chart);
    std::vector<const Role*> officials();  // the highest reputation first

private:
    struct Entry {
        const Role* role = nullptr;
        int64_t value = 0;
        const Role* mate = nullptr;
        Text name, detail;  // the name of a guild; the name of a pet, or the id of a wife
        int32_t level = 0;
        int64_t pet = 0;
    };

    static bool isOf(const Entry& entry, const Role& role);
    std::vector<Entry> rank(int32_t chart);
    std::vector<Entry> entriesOf(int32_t chart);
    std::vector<Entry> guilds();
    std::vector<Entry> couples();
    std::vector<Entry> pets();
    void tellPage(Session& session, int32_t chart, int32_t page);
    void tellLooks(Session& session, int64_t role);
};

}
