/*
 * Tells the player about a gained artifact, in the chat and in an announcement. hear() notes the
 * artifact, and the chat message waits until tellChat(), announce() or the next hear() sends it.
 * untold_ is cleared once told, while typeId_ stays for the announcement.
 */
#include "growth/artifacts/artifact_news.h"

#include "config/json_db.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "growth/artifacts/artifact.h"
#include "settings/functions/system_open_util.h"
#include "settings/unlock/unlock_param.h"
#include "tables/hjwq_update_configDB.h"

void ArtifactNews::hear(int32_t typeId)
{
    // An artifact that is still untold must be told before it is overwritten, so two gains in a
    // row give two messages.
    tellChat();
    untold_ = typeId_ = typeId;
}

void ArtifactNews::tellChat()
{
    // 0 means that nothing waits. The exchange clears the id, so further calls stay silent.
    if (const int32_t gained = std::exchange(untold_, 0))
        MsgDispatch::SendMsg(LocalMsgType::CLIENT_GET_ITEM_CHATMESSAGE,
                             ValueMap{{"typeId", gained}, {"num", 1}});
}

void ArtifactNews::announce(const Text& stayKey)
{
    tellChat();
    // The chat has been told by now, so an artifact without a row only loses its announcement.
    const Ref<hjwq_update_configDB> row = JsonDB::hjwq_update_configDBDict.get(typeId_);
    if (!row)
        return;
    // The id is copied, because the button may be clicked after another artifact has replaced
    // typeId_.
    const auto look = [typeId = typeId_] {
        constexpr int32_t holyDevices = 1099;
        const bool isSoldier = artifacts::kindOf(typeId) == artifacts::GodSoldier;
        SystemOpenUtil::OpenPanel(isSoldier ? FunctionId::godSoldiers : holyDevices, typeId);
    };
    announceUnlocked(UnlockParam::BuildTwoButtonParam(row->_unlock_id, Global::GetTip(stayKey),
                                                      Global::GetTip("B_A_P_D_11276"), {}, look));
}

void ArtifactNews::display(int32_t typeId)
{
    // Uses only the given id, and leaves an artifact that waits for its chat message alone.
    if (const Ref<hjwq_update_configDB> row = JsonDB::hjwq_update_configDBDict.get(typeId)) {
        announceUnlocked(row->_unlock_id);
    }
}
