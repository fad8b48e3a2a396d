#include "boot/game_http_reported_manager.h"

#include "boot/config.h"
#include "boot/update/game_http_manager.h"
#include "core/encodings.h"
#include "core/game_config.h"
#include "core/timers.h"
#include "engine/device.h"
#include "engine/web.h"
#include "net/network_helper.h"

#include <fmt/ranges.h>

Ref<GameHttpReportedManager> GameHttpReportedManager::_instance()
{
    if (!instance)
        instance = Node::create("GameHttpReportedManager")->add<GameHttpReportedManager>();
    return instance;
}

void GameHttpReportedManager::StartApp()
{
    if (!std::exchange(StartAppFirst, true))
        send("10000",
             {GameConfigManager::GetOs(), Device::osText(), Device::model(), Device::id()});
}

void GameHttpReportedManager::send(const Text& code, const List<Text>& more)
{
    if (GameHttpManager::GetDomainName().empty())
        return;
    const List<Text> fields{code,
                            Device::setup().channel.id,
                            Device::id(),
                            Device::version(),
                            config::assetsVersion,
                            NetworkHelper::GetNetworkState(),
                            std::to_string(TimerManager::GetCurrentTime())};
    fields.addAll(more);
    startRoutine(CheckUrlValid(config::GetLogReportDataUrl(),
                               fmt::format("{}", fmt::join(fields.view(), "\t"))));
}

// Nobody waits for the answer; a report that is lost is lost.
Routine GameHttpReportedManager::CheckUrlValid(Text url, Text record)
{
    Form form;
    form.add("data", Base64::EncodeBase64(record, true, true));
    co_await request(WebRequest::post(url, form));
}
