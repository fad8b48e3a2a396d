#include "economy/auction/market/goods_pages.h"

static constexpr int32_t perPage = 6;

void GoodsPages::begin(int32_t type)
{
    type_ = type;
    ++list_;
    forget();
}

void GoodsPages::forget()
{
    ids_.clear();
    asked_.clear();
    gone_.clear();
}

bool GoodsPages::shallAsk(int32_t page)
{
    if (!asked_.insert(page).second)
        return false;
    awaited_.push_back({list_, type_, page});
    return true;
}

// A reply names only the type and the page, so it may belong to an earlier list of the same type.
// Replies come in the order of the requests, which tells the lists apart.
bool GoodsPages::isAnswer(const ConsignmentAuction::SCMsg_Goods_Ntfy& reply)
{
    const auto request = std::ranges::find_if(awaited_, [&](const Asked& asked) {
        return asked.type == reply.iType && asked.page == reply.iPage;
    });
    if (request == awaited_.end())
        return false;
    const bool isCurrent = request->list == list_;
    awaited_.erase(awaited_.begin(), request + 1);
    return isCurrent;
}

void GoodsPages::take(const ConsignmentAuction::SCMsg_Goods_Ntfy& reply)
{
    constexpr int32_t longest = 100'000;
    const int32_t first = (reply.iPage - 1) * perPage, behind = first + reply.goods.size();
    ids_.resize(std::max(std::clamp<int32_t>(reply.iAllNum, 0, longest), behind));
    for (int32_t place = first; place < behind; ++place) {
        const int64_t id = auction::idOf(reply.goods[place - first]);
        if (const int32_t former = ids_.indexOf(id); former >= 0 && former != place) {
            ids_[former] = 0;  // the good has moved, since others before it have come or gone
            asked_.erase(pageOf(former));
        }
        ids_[place] = id;
    }
}

// Removes a good. The goods behind it move up on the server too, so a page may now begin with a
// good that isn't known here. Therefore each page can be asked for again. But the server may still
// list a good that can't be bought any more: if it comes and goes again, that changes nothing.
void GoodsPages::remove(int64_t id)
{
    if (ids_.remove(id) && gone_.insert(id).second)
        asked_.clear();
}

int32_t GoodsPages::pageOf(int32_t place)
{
    return place / perPage + 1;
}

int32_t GoodsPages::pages() const
{
    return (ids_.size() + perPage - 1) / perPage;
}
