/*
 * Opens flower giving from a link whose third part is the receiver's role id and whose fourth is
 * his name.
 */
#include "core/global.h"
#include "core/text/parse.h"
#include "social/player_card/person.h"
#include "tasks/control/link.h"
#include "tasks/xml_data_parse.h"

void XmlDataParse::Link_local_flower(const ParsedLink& link)
{
    const Person receiver{.role = BQUtil::ParseInt64(link[2]), .name = link[3]};
    if (receiver.isHero())
        return Global::Alert("ALERT_FLOWER_NOT_SEND_SELF", true);
    receiver.openFlowerGiving();
}
