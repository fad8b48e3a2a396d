#include "sandbox/economy/shop_server.h"

#include "config/json_db.h"
#include "tables/shop_itemDB.h"

namespace sandbox {

void ShopServer::onOpen()
{
    answer("shop", 101, &ShopServer::sell);
}

void ShopServer::sell(Session& session, const shopsystem::C2S_ReqBuyItem& order)
{
    const Ref<shop_itemDB> offer = JsonDB::shop_itemDBDict.get(order.nid);
    const int64_t count = int32_t(order.nbuynum);
    if (offer && count > 0 && take(session, offer->_moneyid, offer->_price * count))
        give(session, offer->_itemid, offer->_buypile * count);
}

}
