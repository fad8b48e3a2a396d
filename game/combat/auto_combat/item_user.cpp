#include "combat/auto_combat/item_user.h"

#include "core/global.h"
#include "core/helpers/check_func_helper.h"
#include "net/inter_client.h"
#include "protocol/records/item.h"
#include "protocol/records/item_def.h"
#include "tables/itemdefDB.h"

void ItemUser::UseItem(const Ref<InterMsg::InterItem>& it, int32_t useCount, int32_t systemID)
{
    constexpr int32_t giftBox = 9;
    const Ref<InterMsg::InterItemDef> definition = InterClient::TryGetItemDesp(it->mTypeID);
    if (definition && !(definition->DB->_sub_type == giftBox && CheckFuncHelper::checkBagFull()))
        Global::mInterClient->BagUseItem(it->mPosition, it->mTypeID, useCount, systemID, 0);
}
