/*
 * Asks the web for the login's notices and opens the notice board with them. A routine sends the
 * query and waits, then the answer is parsed and turned into a list of BullentinData for the
 * panel. A failed request, an unreadable answer or an empty list opens no board.
 */
#include "assets/config.h"
#include "boot/login/login_controller.h"
#include "boot/sdk/game_sdk_manager.h"
#include "core/diagnostics/log.h"
#include "core/game_config.h"
#include "core/text/json.h"
#include "engine/platform/web.h"
#include "main_screen/notice_board/notice_board.h"
#include "ui/panels/ui_manager.h"

void LoginController::Open_BullentinPanel()
{
    // Ends a query that is still waiting, so that two answers can't both open the board.
    stopRoutine(bullentinCor);
    if (!GameConfigManager::IsMarlSDK())
        bullentinCor = startRoutine(PostBullentin());
}

Routine LoginController::PostBullentin()
{
    // Remembered before the wait. If the login was open then and has closed since, the answer is
    // dropped; a query made elsewhere still shows its notices.
    const bool isAtLogin = UIManager::IsPanelDisplay("login");
    Form query;
    query.add("spid", GameSdkManager::_instance()->GetChannel());
    query.add("server", "1");
    query.add("type", "1");
    query.add("vip_level", "0");
    const auto notices = WebRequest::get(config::noticeQueryUrl + "?" + query.encoded());
    co_await request(notices);
    if (!notices->error().empty()) {
        LoggerHelper::Debug(notices->error());
        co_return;
    }
    const bool hasGoneOn = isAtLogin && !UIManager::IsPanelDisplay("login");
    if (hasGoneOn)
        co_return;
    m_BullentinDatas = {};  // a new list, since an open board still shows the old one
    InitBullentin(notices->text());
}

// The handler covers the whole body, so a fault in parsing or conversion ends as an empty list,
// just like "data" that isn't a list.
static ValueList noticesIn(const Text& text)
try {
    const Value data = parseJson(text).to<ValueMap>().get("data");
    return data.is<ValueList>() ? data.exact<ValueList>() : ValueList();
} catch (const Fault& problem) {
    LoggerHelper::Debug(Text("the bulletin is unreadable: ") + problem.what());
    return {};
}

void LoginController::InitBullentin(const Text& text)
{
    const ValueList notices = text.empty() ? ValueList() : noticesIn(text);
    if (notices.empty())
        return;
    for (const Value& notice : notices) {
        const auto data = make<BullentinData>();
        data->Content = BQJsonUtil::GetStringSafe(notice, "content", {});
        data->Img_url = BQJsonUtil::GetStringSafe(notice, "img_url", {});
        data->Title = BQJsonUtil::GetStringSafe(notice, "title", {});
        data->Tpye = BQJsonUtil::GetStringSafe(notice, "info_type", {});
        LoggerHelper::Debug(data->Content);
        m_BullentinDatas.add(data);
    }
    UIManager::Open("bullentinpanel", ValueMap{{"content", m_BullentinDatas}});
}
