#pragma once

#include "economy/auction/auction_goods.h"

#include <set>

// The goods of one list, as far as the server has sent them. It sends them in pages of six, and
// each page is asked for only once.
class GoodsPages {
public:
    void begin(int32_t type);  // starts another list
    void forget();             // starts the same list again

    bool shallAsk(int32_t page);  // false if the page has already been asked for
    // Returns false if the reply belongs to an earlier list.
    bool isAnswer(const ConsignmentAuction::SCMsg_Goods_Ntfy& reply);
    void take(const ConsignmentAuction::SCMsg_Goods_Ntfy& reply);
    void remove(int64_t id);

    static int32_t pageOf(int32_t place);
    int32_t pages() const;
    const List<int64_t>& ids() const { return ids_; }  // 0 for a good that isn't known yet

private:
    struct Asked {
        int32_t list, type, page;
    };

    List<int64_t> ids_;
    std::set<int32_t> asked_;
    std::set<int64_t> gone_;  // the goods that were removed
    std::vector<Asked> awaited_;
    int32_t list_ = 0, type_ = 0;
};
