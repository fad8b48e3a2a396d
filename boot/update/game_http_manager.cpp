#include "boot/update/game_http_manager.h"

#include "boot/config.h"
#include "boot/project_root.h"
#include "config/table_text.h"
#include "core/event_bus.h"
#include "core/event_ids.h"
#include "engine/device.h"

Ref<GameHttpManager> GameHttpManager::_instance()
{
    return instance ? instance : Node::create("GameHttpManager")->add<GameHttpManager>();
}

void GameHttpManager::onCreate()
{
    instance = this;
    listen(LocalMsgType::UPDATE_LOAD_DEP_COMPLETE, &GameHttpManager::LoadDepeAbCallback);
}

void GameHttpManager::LoadDepeAbCallback()
{
    LoadUILongstandingWindow();
}

void GameHttpManager::LoadUILongstandingWindow()
{
    ProjectRoot::_instance()->LoadLongstandingWindow();
}

Text GameHttpManager::GetDomainName()
{
    if (config::configDomainName.empty()) {
        const List<Text> parts = TableText::entries(Device::setup().channel.initUrl, ',');
        if (parts.size() >= 2) {
            config::configDomainName = parts[1];
            config::useHttps = parts[0].find("https") != Text::npos;
        }
    }
    return config::configDomainName;
}
