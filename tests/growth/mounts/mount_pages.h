/*
 * Gives the tests of the mount's pages a common ground: a player of level 60, and a silenced
 * server whose replies come from the test alone. A test opens a page by its Function, then calls
 * tell() with a message, and looks at the page or at the mountInfo that the logic keeps.
 */
#pragma once

#include "config/json_db.h"
#include "growth/mounts/mount_base_panel_logic.h"
#include "messages/Mount.h"
#include "sandbox/growth/mounts/mount_server.h"
#include "settings/functions/system_open_util.h"
#include "tests/kit/playing.h"

// The pages of the mount's window, before a server that says only what the test says.
struct MountPages : Playing {
    enum Function {
        Advancing = 123501,
        Skills = 123502,
        Bloodlines = 123503,
        Washing = 123504,
        Feeding = 123505
    };

    static Ref<MountBasePanelLogic> logic() { return ModelManager::Get<MountBasePanelLogic>(); }
    static const Ref<Mount::S_C_MountData>& mount() { return logic()->mountInfo; }
    static List<Ref<Mount::attrKeyValue>> values(const std::map<int32_t, int64_t>& values)
    {
        return sandbox::mountValues(values);
    }
    void openPage(Function function)
    {
        SystemOpenUtil::OpenPanel(function);
        frames();
        // Drops what the page sent while opening, so that later checks see only what the test
        // caused.
        requests();
    }
    void tell(int32_t talk, const Ref<Object>& message) const
    {
        replyToWindow(2012, talk, message);
    }

protected:
    using Playing::Playing;
    void SetUp() override
    {
        empty(JsonDB::guide_configDBDict);
        reachLevel(60);
        silenceServer();
    }
};
