#pragma once

#include "economy/auction/auction_goods.h"

#include <set>

// One list of goods, as far as the server has told it: six at a time, and each page only once.
class GoodsPages {
public:
    void begin(int32_t type);  // another list
    void forget();             // the same one anew

    bool shallAsk(int32_t page);  // false if it has been asked for
    bool isAnswer(const ConsignmentAuction::SCMsg_Goods_Ntfy& reply);  // and not to an earlier list
    void take(const ConsignmentAuction::SCMsg_Goods_Ntfy& reply);
    void remove(int64_t id);

    static int32_t pageOf(int32_t place);
    int32_t pages() const;
    const List<int64_t>& ids() const { return ids_; }  // 0 for one that isn't known yet

private:
    struct Asked {
        int32_t list, type, page;
    };

    List<int64_t> ids_;
    std::set<int32_t> asked_;
    std::vector<Asked> awaited_;
    int32_t list_ = 0, type_ = 0;
};
