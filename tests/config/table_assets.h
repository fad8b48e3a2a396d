#pragma once

#include "config/client_config_db.h"
#include "tests/kit/temporary_folder.h"
#include "tools/package/tables.h"

// Table files as a game designer writes them, and the asset made of them.
struct TableFiles {
    TemporaryFolder folder;

    void write(const Text& table, std::string_view rows) const
    {
        folder.write(table + ".yaml", rows);
    }
    Bytes packed() const { return packTables(folder.path); }
    Ref<ClientConfigDB> read() const
    {
        auto asset = make<ClientConfigDB>();
        asset->read(packed());
        return asset;
    }
};
