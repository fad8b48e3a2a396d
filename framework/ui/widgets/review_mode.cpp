/*
 * Chooses between two sets of nodes when the component is created: the set for the review if
 * _is_songshen is 1 in entry 1 of the client settings, otherwise, or without that entry, the
 * normal set.
 */
#include "ui/widgets/review_mode.h"

#include "config/json_db.h"
#include "core/diagnostics/log.h"
#include "tables/client_configDB.h"

static void setActive(const List<Ref<Node>>& nodes, bool active)
{
    for (const Ref<Node>& node : nodes)
        node->setActive(active);
}

void BuffSongShen::onCreate()
try {
    const auto settings = JsonDB::Get_client_configDB(1);
    const bool isReviewed = settings && settings->_is_songshen == 1;
    // The order decides about a node in both lists: it ends up shown during a review and hidden
    // otherwise.
    if (isReviewed)
        setActive(objNormalList, false);
    setActive(isReviewed ? objSongShenList : objNormalList, true);
    if (!isReviewed)
        setActive(objSongShenList, false);
} catch (const std::exception& failure) {
    LoggerHelper::Debug(Text("Buff送审错误:") + failure.what());
}
